#include "kit/CountControls.h"

#include <charconv>

#include "kit/BaseLayer.h"

void CountControls::bind(Node& place, std::function<void(int wanted)> asked, bool keeps) {
    slider_ = &place.get<Slider>("Slider_1");
    field_ = dynamic_cast<EditBox*>(place.find("TextField_1"));
    keeps_ = keeps;
    const auto step = [&](const char* button, int by) {
        Bound::actOn(place.get<Button>(button), [this, asked, by] { asked(shown_ + by); });
    };
    step("btn_minus", -1);
    step("btn_plus", 1);
    slider_->changed.on(place.life(), [this, asked] { asked(static_cast<int>(slider_->value())); });
    if (!field_) return;
    field_->edited.on(place.life(), [this, asked](stage::EditEvent event) {
        if (event == stage::EditEvent::returned) asked(read());
    });
}

int CountControls::read() const {
    std::string text = field_->text();
    std::erase(text, ',');
    int number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error == std::errc() && end == text.data() + text.size()) return number;
    return keeps_ ? shown_ : 0;
}

void CountControls::show(int count, int most) {
    shown_ = count;
    slider_->setMaximum(most);
    slider_->setValue(count);
    slider_->setEnabled(most > 0);
    if (field_) field_->setText(std::to_string(count));
}

/*
 * Turns clicks, drags and typed text into requests for a number, and shows the number that the
 * listener settles on. The listener passed to bind() is expected to answer by calling show(),
 * whose count and limit are the base of the next request. The callbacks hold `this`, so the object
 * must stay where it is as long as the bound node lives.
 */
#include "kit/CountControls.h"

#include <charconv>

#include "kit/BaseLayer.h"

void CountControls::bind(Node& place, std::function<void(int wanted)> asked, bool keeps) {
    slider_ = &place.get<Slider>("Slider_1");
    field_ = dynamic_cast<EditBox*>(place.find("TextField_1"));
    keeps_ = keeps;
    const auto step = [&](const char* button, int by) {
        // Not limited here: at 0 the minus button asks for -1, and the listener has to reject or
        // clamp it.
        Bound::actOn(place.get<Button>(button), [this, asked, by] { asked(shown_ + by); });
    };
    step("btn_minus", -1);
    step("btn_plus", 1);
    slider_->changed.on(place.life(), [this, asked] {
        constexpr double rounding = 1e-9;  // a ball at 30 of 100 stands at 29.999…
        dragged_ = static_cast<int>(slider_->percent() * most_ / 100 + rounding);
        // dragged_ is set only during this call, so that a show() from within the listener can
        // tell a drag from other changes.
        asked(*dragged_);
        dragged_.reset();
    });
    if (!field_) return;
    field_->edited.on(place.life(), [this, asked](stage::EditEvent event) {
        if (event == stage::EditEvent::returned) asked(read());
    });
}

// "1,250" gives 1250. Empty text, "12a" and a number too large for int all take the fallback.
int CountControls::read() const {
    std::string text = field_->text();
    std::erase(text, ',');
    int number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error == std::errc() && end == text.data() + text.size()) return number;
    return keeps_ ? shown_ : 0;
}

void CountControls::show(int count, int most, int whole) {
    shown_ = count;
    most_ = most;
    // The ball stays where the finger has dragged it, unless another number was accepted.
    if (count != dragged_) slider_->setPercent(most > 0 ? 100.0 * count / (whole ? whole : most) : 0);
    slider_->setEnabled(most > 0);
    if (field_ && !field_->editing()) field_->setText(std::to_string(count));  // what is being typed stays
}

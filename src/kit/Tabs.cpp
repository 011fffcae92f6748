/*
 * A tap passes through mayOpen to select, which marks the tab by disabling its button, then calls
 * the show callback.
 */
#include "kit/Tabs.h"

#include "kit/BaseLayer.h"

void Tabs::wire(Node& root, const std::vector<std::string>& names, std::function<void(int)> show) {
    buttons_.clear();
    current_ = -1;
    show_ = std::move(show);
    for (const std::string& name : names) add(root.get<Button>(name));
}

void Tabs::add(Button& button) {
    Bound::actOn(button, [this, tab = count()] {
        if (!mayOpen || mayOpen(tab)) select(tab);
    });
    buttons_.push_back(&button);
}

void Tabs::select(int tab) {
    mark(tab);
    // The copy keeps the callback alive if it calls wire, which replaces show_.
    if (const auto show = show_) show(tab);
}

void Tabs::mark(int tab) {
    current_ = tab;
    for (int i = 0; i < count(); ++i) buttons_[i]->setEnabled(i != tab);
}

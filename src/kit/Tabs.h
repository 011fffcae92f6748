#pragma once
#include "kit/ui.h"

// Buttons of which one is the chosen one: that one is switched off, which the style `tab` shows as chosen. A member of
// the window that holds the buttons.
//
//     tabs_.wire(*this, {"tab_mark", "tab_friend"}, [this](int tab) { show(tab); });
//     tabs_.select(0);
class Tabs {
public:
    Tabs() = default;
    Tabs(const Tabs&) = delete;

    // Takes the buttons of these names below `root`, in place of those it had; more may be added.
    void wire(Node& root, const std::vector<std::string>& names, std::function<void(int tab)> show);
    void add(Button& button);

    void select(int tab);  // and shows it
    void mark(int tab);    // only the buttons; -1 for none
    int current() const { return current_; }
    int count() const { return static_cast<int>(buttons_.size()); }
    Button& button(int tab) const { return *buttons_.at(tab); }

    std::function<bool(int tab)> mayOpen;  // asked at a tap, where set; it says itself why not

private:
    std::vector<Button*> buttons_;
    std::function<void(int)> show_;
    int current_ = -1;
};

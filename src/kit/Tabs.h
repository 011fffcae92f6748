#pragma once
#include "kit/ui.h"

// A group of buttons of which one is chosen. The chosen button is switched off, and the style `tab` shows that as
// chosen. The object is a member of the window that holds the buttons.
//
//     tabs_.wire(*this, {"tab_mark", "tab_friend"}, [this](int tab) { show(tab); });
//     tabs_.select(0);
class Tabs {
public:
    Tabs() = default;
    Tabs(const Tabs&) = delete;

    // Uses the buttons with these names below `root` instead of the former ones. More buttons may be added.
    void wire(Node& root, const std::vector<std::string>& names, std::function<void(int tab)> show);
    void add(Button& button);

    void select(int tab);  // marks the tab and shows it
    void mark(int tab);    // only marks the tab; -1 for none
    int current() const { return current_; }
    int count() const { return static_cast<int>(buttons_.size()); }
    Button& button(int tab) const { return *buttons_.at(tab); }

    // Asked at a tap if it is set; tells the player itself why a tab stays closed.
    std::function<bool(int tab)> mayOpen;

private:
    std::vector<Button*> buttons_;
    std::function<void(int)> show_;
    int current_ = -1;
};

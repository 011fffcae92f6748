#pragma once
#include <functional>

#include "kit/ui.h"

// What a player chooses a number with: btn_minus, Slider_1, btn_plus and, where he may type it, TextField_1, all below
// one node. They only ask for a number; whoever listens decides and shows it.
class CountControls {
public:
    // What is typed and is no number asks for 0, or, where `keeps`, for what is shown.
    void bind(Node& place, std::function<void(int wanted)> asked, bool keeps = false);
    void show(int count, int most);

private:
    int read() const;

    Slider* slider_ = nullptr;
    EditBox* field_ = nullptr;
    int shown_ = 0;
    bool keeps_ = false;
};

#pragma once
#include <functional>
#include <optional>

#include "kit/ui.h"

// The controls by which a player chooses a number: btn_minus, Slider_1, btn_plus and, where the number can be typed,
// TextField_1, all below one node. They only ask for a number; the listener decides which one is shown.
class CountControls {
public:
    // Typed text that is no number asks for 0, or, with `keeps`, for the number that is shown.
    void bind(Node& place, std::function<void(int wanted)> asked, bool keeps = false);
    // The slider's full width stands for `whole`, or for `most` without one.
    void show(int count, int most, int whole = 0);

private:
    int read() const;

    Slider* slider_ = nullptr;
    EditBox* field_ = nullptr;
    int shown_ = 0, most_ = 0;
    std::optional<int> dragged_;  // the number that the slider asks for just now
    bool keeps_ = false;
};

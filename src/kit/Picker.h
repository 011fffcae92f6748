#pragma once
#include "kit/BaseLayer.h"

// What pickers share: the choice goes back to the window that opened them just before they close.
class Picker : public BaseLayer {
protected:
    Picker(std::string_view layout, std::string_view confirmButton);

    virtual void handBack() = 0;  // the player has confirmed
};

#pragma once
#include "kit/BaseLayer.h"

// Base of windows in which the player picks something. The choice goes back to the opener just before the window
// closes.
class Picker : public BaseLayer {
protected:
    Picker(std::string_view layout, std::string_view confirmButton);

    virtual void handBack() = 0;  // called when the player has confirmed
};

#pragma once
#include <string_view>

#include "kit/BaseLayer.h"

// The text of an empty list. Its position is its middle.
class MessageLayer : public BaseWidget {
public:
    explicit MessageLayer(std::string_view value) {
        LoadUI("text");
        setAnchor(0.5, 0.5);
        ui<Label>("Text_1").setText(value);
    }
};

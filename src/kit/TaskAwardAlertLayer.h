#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "data/values.h"
#include "kit/BaseLayer.h"

// A list of rewards with one button: what was received, or what the button will claim.
class TaskAwardAlertLayer : public BaseLayer {
public:
    struct Options {
        std::function<void()> callback{};  // after the button has closed the window; a tap beside it only closes
        bool buttonEnabled = true;
        std::string buttonText{};  // "" is the usual one
    };
    TaskAwardAlertLayer(const std::vector<data::DropTriple>& dropGroups, Options options);
    explicit TaskAwardAlertLayer(const std::vector<data::DropTriple>& dropGroups)
        : TaskAwardAlertLayer(dropGroups, Options{}) {}
};

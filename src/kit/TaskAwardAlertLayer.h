#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "data/values.h"
#include "kit/BaseLayer.h"

// A list of rewards with one button. It shows received rewards, or rewards that the button will claim.
class TaskAwardAlertLayer : public BaseLayer {
public:
    struct Options {
        // Runs after the button has closed the window; a tap beside the window only closes it.
        std::function<void()> callback{};
        bool buttonEnabled = true;
        std::string buttonText{};  // "" means the usual text
    };
    TaskAwardAlertLayer(const std::vector<data::DropTriple>& dropGroups, Options options);
    explicit TaskAwardAlertLayer(const std::vector<data::DropTriple>& dropGroups)
        : TaskAwardAlertLayer(dropGroups, Options{}) {}
};

#pragma once
#include <functional>

#include "kit/BaseLayer.h"

// What the farms bring and what the army eats, with a way to the farms.
class SoldierResDescLayer : public BaseLayer {
public:
    explicit SoldierResDescLayer(std::function<void()> leave = {});  // `leave`: the player goes to the farms

private:
    std::function<void()> leave_;
};

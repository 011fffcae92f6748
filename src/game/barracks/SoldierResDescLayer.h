#pragma once
#include <functional>

#include "kit/BaseLayer.h"

// Compares the output of the farms with the food that the army eats, and leads to the farms.
class SoldierResDescLayer : public BaseLayer {
public:
    explicit SoldierResDescLayer(std::function<void()> leave = {});  // `leave` runs when the player goes to the farms

private:
    std::function<void()> leave_;
};

#pragma once
#include <functional>

// What the player gets for all his generals' stars together.
namespace PubCollectionReward {
void open(std::function<void()> closed = {});
}

#pragma once
#include <functional>

// The rewards for the total number of stars of all generals.
namespace PubCollectionReward {
void open(std::function<void()> closed = {});
}

#pragma once

// The gift for staying online.
namespace ActivityLimitedReward {
void createLayer();
}

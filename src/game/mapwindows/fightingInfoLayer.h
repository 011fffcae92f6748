#pragma once

// The details of a march on the world map.
namespace fightingInfoLayer {

void createLayer(long long queueId);

}  // namespace fightingInfoLayer

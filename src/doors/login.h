#pragma once
#include "stage/node.h"

// What the player sets on this device: sound, power saving, voice; and the ways to notices, servers and codes.
namespace settingLayer {
stage::NodePtr create();
}

// The channel through which the client was downloaded.
namespace sdkManager {
enum Report { enterGame = 1, leaveGame = 4 };
void addPlayerInfo(int report);  // tells it who plays
}  // namespace sdkManager

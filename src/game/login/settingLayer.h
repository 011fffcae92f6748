#pragma once
#include "stage/node.h"

// What the player sets on this device: sound, power saving, voice; and the ways to notices, servers and codes.
namespace settingLayer {
stage::NodePtr create();
}

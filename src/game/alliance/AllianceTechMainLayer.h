#pragma once
#include <functional>

// The technologies of the alliance, for its members.
namespace AllianceTechMainLayer {
void open(std::function<void()> onCloseCallback = {});  // called when the player closes it
}

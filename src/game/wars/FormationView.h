#pragma once
#include "data/wars.h"

// The two armies and two skills that the player takes into a war's battle.
namespace FormationView {
void open(data::War war);
}

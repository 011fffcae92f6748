#pragma once
#include "data/wars.h"

// The window in which the player chooses two armies and two skills for a battle of either war.
namespace FormationView {
void open(data::War war);
}

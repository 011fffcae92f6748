#pragma once
#include "stage/node.h"

// Two soldiers who walk through the city, sit down at times and give a tip.
namespace homeMapTispSoldier {
stage::NodePtr create();
}

// The fires of a city that burns.
namespace homeMapFire {
stage::NodePtr create();
}

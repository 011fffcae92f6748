#pragma once
#include "stage/node.h"

// Two soldiers who walk about the city and now and then sit down to say something.
namespace homeMapTispSoldier {
stage::NodePtr create();
}

// The city burns.
namespace homeMapFire {
stage::NodePtr create();
}

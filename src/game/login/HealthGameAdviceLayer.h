#pragma once
#include "stage/node.h"

// The health advice that games in this region must show first. It blocks every touch while it is on the screen.
namespace HealthGameAdviceLayer {
stage::NodePtr create();
}

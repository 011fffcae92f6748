#pragma once
#include "stage/node.h"

// The advice that games show in this region before anything else. While it stands nothing can be touched.
namespace HealthGameAdviceLayer {
stage::NodePtr create();
}

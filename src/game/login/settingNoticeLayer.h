#pragma once
#include "stage/node.h"

// The choice of what the server may notify this device of. It is sent when the window closes.
namespace settingNoticeLayer {
stage::NodePtr create();
}

#pragma once
#include "stage/node.h"

// The choice of notifications that this device gets from the server. It is sent when the window closes.
namespace settingNoticeLayer {
stage::NodePtr create();
}

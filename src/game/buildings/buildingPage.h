#pragma once
#include "kit/BaseLayer.h"

namespace data {
struct Build;
}

// Functions that the two windows about one building share. Both use the layout "building_upgrade_main".
namespace buildingPage {

void showText(const BaseLayer& window, const data::Build& row);
void showPicture(const BaseLayer& window, const data::Build& row);
void showLevel(const BaseLayer& window, int level);

}  // namespace buildingPage

#pragma once

// The soldiers who stand on the drill ground of the home city.
namespace homeMapArmyShow {

void reviewShowWithServerData();  // shows them anew; nothing while the city isn't there

}  // namespace homeMapArmyShow

#pragma once

// The trees of the lord's talents.
namespace MasterTalentView {
void createLayer(int talentId = 0);  // with that one in view
}

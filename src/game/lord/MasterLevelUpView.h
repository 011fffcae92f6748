#pragma once

// The lord has reached a new level: what it brings.
namespace MasterLevelUpView {
void createLayer();
}

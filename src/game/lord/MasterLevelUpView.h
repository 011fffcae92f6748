#pragma once

struct Player;

// The lord has reached a new level: what it brings.
namespace MasterLevelUpView {
void createLayer(const Player& now, const Player& before);  // nothing unless his level has risen
bool getViewIsOpen();                                       // the tutorial shows no step meanwhile
}  // namespace MasterLevelUpView

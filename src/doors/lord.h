#pragma once

// The lord, who is the player's own figure: the page with treasures, talents and skills, new levels, and VIP.
//
// The lord's level, name and portrait are in the `Player` record (state/PlayerMode.h). Treasures, talents and skills
// are in state/MasterMode.h. VIP has a level, which points raise, and must be activated for a time. Some privileges,
// such as more armies, need only the level.

#include <functional>
#include <string>

#include "kit/BaseLayer.h"

struct Player;
namespace data {
struct Talent;
}

// The lord's own page: gear, talents, skills.
namespace MasterView {
void createLayer();
}

// The trees of the lord's talents.
namespace MasterTalentView {
void createLayer(int talentId = 0);  // scrolls to that talent
}

// The lord's active skills.
namespace mianSkillView {
void createLayer();
}

// The VIP levels with their privileges.
namespace VIPMainLayer {

void open();
void playLevelupTips();  // points at the button that raises the level, when the window is open

}  // namespace VIPMainLayer

// Offers items that activate VIP. `changed` runs when the window closes, if an item was used.
namespace VIPActiveExpUp {

void showActivePop(std::function<void()> changed = {});

}  // namespace VIPActiveExpUp

// Celebrates a new level of the lord and shows its gifts.
namespace MasterLevelUpView {
void createLayer(const Player& now, const Player& before);  // does nothing unless the level has risen
bool getViewIsOpen();                                       // the tutorial shows no step while this is true
}  // namespace MasterLevelUpView

// The common part of the player's own page and the page of another lord.
namespace lordPage {

// Fills the controls bust, head, code, nick, camp, job, guild, power, kills, level_bar and level_text. `guild` is the
// name of the lord's alliance, or empty.
void show(BaseLayer& window, const Player& lord, const std::string& guild);

}  // namespace lordPage

// The lord's progress in one kind of talent.
namespace talents {

enum class State { locked, open, learnt, atTop };
struct Shown {
    const data::Talent* row = nullptr;  // row of the learnt level, or of the first level
    int level = 0;
    State state = State::locked;
};
Shown shownOf(int kind);

}  // namespace talents

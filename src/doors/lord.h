#pragma once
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
void createLayer(int talentId = 0);  // with that one in view
}

// The lord's active skills.
namespace mianSkillView {
void createLayer();
}

// VIP levels and what each of them brings.
namespace VIPMainLayer {

void open();
void playLevelupTips();  // points at the button that raises the level, in the window that is open

}  // namespace VIPMainLayer

// Items that activate VIP, used from the bag or bought and used at once. `changed` runs when the window closes after
// something was used.
namespace VIPActiveExpUp {

void showActivePop(std::function<void()> changed = {});

}  // namespace VIPActiveExpUp

// The lord has reached a new level: what it brings.
namespace MasterLevelUpView {
void createLayer(const Player& now, const Player& before);  // nothing unless his level has risen
bool getViewIsOpen();                                       // the tutorial shows no step meanwhile
}  // namespace MasterLevelUpView

// What the lord's own page and that of another lord both tell.
namespace lordPage {

// Fills bust, head, code, nick, camp, job, guild, power, kills, level, level_bar and level_text. `guild` is the name of
// his alliance, or empty.
void show(BaseLayer& window, const Player& lord, const std::string& guild);

}  // namespace lordPage

// How far the lord has come in a kind of talent.
namespace talents {

enum class State { locked, open, learnt, atTop };
struct Shown {
    const data::Talent* row = nullptr;  // of the level learnt, or the first one
    int level = 0;
    State state = State::locked;
};
Shown shownOf(int kind);

}  // namespace talents

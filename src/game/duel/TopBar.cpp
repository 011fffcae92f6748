/*
 * Fills one panel per side from the log and the current round. Each side has two health bars:
 * LoadingBar_2 jumps to the new value, and LoadingBar_1 trails behind it. All health passes
 * through showHP, which also stops a trailing bar still on its way; a new round then sets both
 * bars at once, while setHP starts a new drain.
 */
#include "game/duel/TopBar.h"

#include "core/localization.h"
#include "core/resManager.h"
#include "data/tables.h"
#include "kit/gameTools.h"
#include "state/format.h"

namespace duel {
namespace {
// The trailing bar rests 0.28 seconds, then drains for 0.48.
constexpr double drainWait = 0.28, drainSeconds = 30 * 0.016;
}

TopBar::TopBar(const std::array<std::string, 2>& playerNames) {
    add(gameTools::LoadVelaUI("Arena_character", gameTools::Place::topCenter));
    for (const Side side : {A, B}) panel(side).get<Label>("Text_name1_0").setText(playerNames[side]);
}

void TopBar::kel_onSeasonStateChange(const StepLog& log, int season) {
    for (const Side side : {A, B})
        for (int slot = 1; slot <= bouts; ++slot) {
            // With three bouts and season 2, slots 1, 2 and 3 show bouts 2, 3 and 1.
            const int bout = (season + slot - 2) % bouts + 1;  // the current bout first, then the others in order
            const data::General& general = *g_data->general.find(log.corners[side].hero(bout).hero_configId);
            Node& head = panel(side).get("Image_tou" + std::to_string(slot));
            head.get<Image>("head").setPath(resManager::getResPath(general.general_icon));
            if (slot == 1) {
                panel(side).get<Label>("Text_name1").setText(g_tr(general.general_name));
                continue;
            }
            const Win win = log.season(bout).win;
            // Only bouts before the current one get a mark; for later ones all three are hidden.
            head.get("won").setVisible(bout < season && win == winOf(side));
            head.get("lost").setVisible(bout < season && win == winOf(other(side)));
            head.get("drawn").setVisible(bout < season && win == Win::draw);
        }
}

void TopBar::kel_onRoundStateChange(const Round& round, int number) {
    setText("Text_7", std::to_string(number));
    for (const Side side : {A, B}) {
        const Hero& hero = round.of(side).origin_heroPart;
        panel(side).get<LoadingBar>("LoadingBar_1").setPercent(showHP(side, hero.hero_current_hp, hero.hero_max_hp));
    }
}

double TopBar::showHP(Side side, int current, int most) {
    // A maximum of zero gives an empty bar instead of a division by zero; 450 of 600 gives 75.
    const double percent = most > 0 ? 100.0 * current / most : 0;
    panel(side).get<Label>("Text_zdl").setText(gameTools::groupedCount(current) + "/" + gameTools::groupedCount(most));
    panel(side).get<LoadingBar>("LoadingBar_2").setPercent(percent);
    panel(side).get("LoadingBar_1").stopAll();
    return percent;
}

void TopBar::setHP(Side side, int current, int most) {
    const double goal = showHP(side, current, most);
    LoadingBar& trailing = panel(side).get<LoadingBar>("LoadingBar_1");
    // Time starts below zero, and the clamp holds the bar at `start` until the wait is over. From
    // 80 to 50, it stands at 65 after 0.52 seconds. A hit during a drain starts from where the bar
    // is then, so it doesn't jump.
    trailing.eachFrame([&trailing, goal, start = trailing.percent(), time = -drainWait](double seconds) mutable {
        time += seconds;
        trailing.setPercent(std::lerp(start, goal, std::clamp(time / drainSeconds, 0.0, 1.0)));
        // Comes after setPercent, so the last step lands exactly on the goal.
        if (time >= drainSeconds) trailing.stopAll();
    });
}

}  // namespace duel

#include "core/clock.h"
#include "doors/army.h"
#include "game/army/PreCrossView.h"
#include "standin/siege/schedule.h"
#include "tests/pictures/gallery.h"

namespace war_armies_pictures {

void callTo(Play& play, War war) {
    const standin::Json noFields = standin::Json::object();
    standin::Call call{play.server, play.player(), noFields, g_clock->getCurServerTime()};
    standin::siege::openBattle(call, war);
}

void choose(Play& play, War war) {
    callTo(play, war);
    battleSettingView::createLayer({.x = 20, .y = 20, .war = war}, [](long long, bool) {});
    play.wait(0.6);
}

SCREEN(war_armies_guild) {
    callTo(play, War::guild);
    DrillView::open(War::guild);
    play.wait(0.6);
}

SCREEN(war_armies_city) {
    callTo(play, War::city);
    DrillView::open(War::city);
    play.wait(0.6);
}

SCREEN(war_armies_free_place) {
    callTo(play, War::city);
    const standin::Json noFields = standin::Json::object();
    standin::Call call{play.server, play.player(), noFields, g_clock->getCurServerTime()};
    // Cuts the first army down to three units, which leaves a place free. The battle must be open
    // by now, and the window must not be, or it would show the army as it was.
    standin::siege::withBattle(call, War::city,
                               [](standin::siege::Battle& battle) { battle.player().armies[0].units.resize(3); });
    DrillView::open(War::city);
    play.wait(0.6);
}

SCREEN(war_armies_soldiers) {
    callTo(play, War::guild);
    DrillView::open(War::guild);
    play.wait(0.6);
    // Follows the first row to its left half and the army button there, so rows must not be empty.
    const Node& first = play.find("rows")->children().front()->get("left").get("btn_army");
    play.tapAt(first.toWorld({first.width() / 2, first.height() / 2})).wait(0.5);
}

SCREEN(war_armies_choice_guild) { choose(play, War::guild); }
SCREEN(war_armies_choice_city) { choose(play, War::city); }

SCREEN(war_armies_picker) {
    PreCrossView::open();
    play.wait(0.5);
}

}  // namespace war_armies_pictures

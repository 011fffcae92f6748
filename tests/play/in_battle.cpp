#include "tests/play/in_battle.h"

#include "core/clock.h"
#include "standin/siege/schedule.h"

namespace siege = standin::siege;

namespace {
const standin::Json noFields = standin::Json::object();
}

InBattle::InBattle(War which, int status, Home home, PreparedWorld world) : InCity(std::move(world)), which(which) {
    standin::Call call{server, player(), noFields, g_clock->getCurServerTime()};
    siege::openBattle(call, which);
    // change() makes a Call of its own, but the battle begins at the time of the one that opened
    // it.
    change([&](siege::Battle& battle) { siege::begin(battle, call.now); });
    leapTo(status, home);
}

siege::Battle InBattle::battle() { return siege::restored(siege::roundOf(player(), which)["battle"]); }

void InBattle::change(const std::function<void(siege::Battle&)>& edit) {
    standin::Call call{server, player(), noFields, g_clock->getCurServerTime()};
    siege::withBattle(call, which, edit);
}

void InBattle::leapTo(int status, Home home) {
    change([&](siege::Battle& battle) {
        siege::leapTo(battle, status);
        siege::Fighter& own = battle.player();
        const std::vector<int> zones = siege::zonesOpenTo(battle, own);
        constexpr int behindTheWalls = 2;
        // A player who already has a zone stays there. An attacker gets the first open zone, a
        // defender the third, so at least three must be open to a defender.
        if (home == placed && own.zone == 0 && !zones.empty())
            siege::moveHome(battle, own, battle.attacks(own.side) ? zones.front() : zones.at(behindTheWalls));
    });
    war().RequestAllData();
    war().info.RequestData();
}

siege::Building InBattle::first(SiegeRole role) {
    const siege::Battle now = battle();
    const auto found = std::ranges::find(now.buildings, role, &siege::Building::role);
    // Without a match the caller gets a default Building, not an error.
    return found == now.buildings.end() ? siege::Building{} : *found;
}

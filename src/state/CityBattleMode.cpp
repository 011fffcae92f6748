#include "state/CityBattleMode.h"

#include "core/clock.h"
#include "host/fresh.h"
#include "state/ready.h"

namespace {
struct FirstDate : Model<FirstCityBattle> {
    FirstDate() : Model("", "city_battle/getFirstCityBattleDate") {}
};
constinit host::Fresh<FirstDate> m;
}  // namespace

bool CityBattleMode::isOpen() { return ready(*m) && m->held()->date < g_clock->getCurServerTime(); }

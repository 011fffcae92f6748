// What other modules call already and a later feature will bring. Each function gives the answer that means "nothing
// there", and is named once in the log; only what a player's tap opens says so on the screen. Each feature has a
// section, its includes too, so that taking one out touches no other.
#include "core/localization.h"
#include "host/log.h"
#include "kit/airBox.h"

namespace {

[[maybe_unused]] void missing(const char* what) { host::warnOnce(std::string("not built yet: ") + what); }

// What a player's tap was to open.
void notOpenYet(const char* what) {
    missing(what);
    g_airBox->show(g_tr("notOpenYet"));
}

[[maybe_unused]] stage::NodePtr noScreen(const char* what) {
    missing(what);
    return nullptr;
}

}  // namespace

// ---- contests
#include "game/contests/ActivityHuangJinQiYi.h"
#include "game/contests/ActivityJadeMainLayer.h"
#include "game/contests/strongholdFindView.h"
void ActivityJadeMainLayer::open() { notOpenYet("ActivityJadeMainLayer"); }
void ActivityHuangJinQiYi::show() { notOpenYet("ActivityHuangJinQiYi"); }
void strongholdFindView::open() { notOpenYet("strongholdFindView"); }

// ---- god generals
#include "game/gods/GodGeneralEnhance.h"
#include "state/GodGeneralMode.h"
void GodGeneralEnhance::open(int) { notOpenYet("GodGeneralEnhance"); }
GodGeneralMode::GodSkill GodGeneralMode::getLevelFormula(const data::General&, const PlayerGeneral*) {
    missing("GodGeneralMode::getLevelFormula");
    return {};
}
std::optional<GodGeneralMode::BattleSkill> GodGeneralMode::getBattleSkillFormula(const data::General&,
                                                                                 const PlayerGeneral&, int) {
    missing("GodGeneralMode::getBattleSkillFormula");
    return {};
}
bool GodGeneralMode::isShowBubble() { return false; }

// ---- wars
#include "game/wars/CityMap.h"
#include "game/wars/CityShop.h"
#include "game/wars/CityTechnologyLayer.h"
void CityShop::open(int) { notOpenYet("CityShop"); }
void CityMap::open() { notOpenYet("CityMap"); }
stage::NodePtr CityContentRight::create(int) { return noScreen("CityContentRight"); }

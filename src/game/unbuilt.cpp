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

// ---- advisor
#include "game/advisor/FaqView.h"
#include "game/advisor/PowerView.h"
#include "game/advisor/RaidersMainView.h"
void FaqView::open() { notOpenYet("FaqView"); }
void PowerView::open() { notOpenYet("PowerView"); }
void RaidersMainView::open() { notOpenYet("RaidersMainView"); }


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

// ---- king
#include "game/army/battleManager.h"
#include "game/king/kingActivityLayer.h"
#include "game/king/kingEnthroneLayer.h"
#include "game/king/kingInfoLayer.h"
#include "game/king/kingNoticeLayer.h"
void kingInfoLayer::open() { notOpenYet("kingInfoLayer"); }
void kingEnthroneLayer::open() { notOpenYet("kingEnthroneLayer"); }
void kingNoticeLayer::createLayer(const Value&) { missing("kingNoticeLayer"); }
void battleManager::showTown(const BuildServerData&) { notOpenYet("battleManager::showTown"); }
void kingActivityLayer::open() { notOpenYet("kingActivityLayer"); }

// ---- observatory
#include "game/observatory/CornucopiaView.h"
void CornucopiaView::open(int) { notOpenYet("CornucopiaView"); }

// ---- rankings
#include "game/rankings/RankView.h"
void RankView::open() { notOpenYet("RankView"); }

// ---- war hall
#include "game/warhall/BattleRecordInfoView.h"
void BattleRecordInfoView::open(long long) { notOpenYet("BattleRecordInfoView"); }
#include "game/warhall/BattleHallInfoView.h"
#include "game/warhall/BattleHallView.h"
#include "game/warhall/BattleRecordView.h"
void BattleRecordView::open() { notOpenYet("BattleRecordView"); }
void BattleHallView::open() { notOpenYet("BattleHallView"); }
void BattleHallInfoView::open(const Rally&, const RallyActions&) { notOpenYet("BattleHallInfoView"); }
void BattleInviteView::open(const RallyEntry&) { notOpenYet("BattleInviteView"); }

// ---- wars
#include "game/wars/CityMap.h"
#include "game/wars/CityShop.h"
#include "game/wars/CityTechnologyLayer.h"
void CityShop::open(int) { notOpenYet("CityShop"); }
void CityMap::open() { notOpenYet("CityMap"); }
stage::NodePtr CityContentRight::create(int) { return noScreen("CityContentRight"); }

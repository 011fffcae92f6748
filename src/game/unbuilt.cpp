// What other modules call already and a later feature will bring. Each function gives the answer that means "nothing
// there", and is named once in the log; only what a player's tap opens says so on the screen.
#include "core/localization.h"
#include "game/activity/ActivityBanner.h"
#include "game/activity/ActivityMainLayer.h"
#include "game/activity/activityWindows.h"
#include "game/alliance/AllianceMainLayer.h"
#include "game/alliance/AllianceMainView.h"
#include "game/alliance/CityShop.h"
#include "game/alliance/kingNoticeLayer.h"
#include "game/army/battleManager.h"
#include "game/battle/battleGenerals.h"
#include "game/battle/panels.h"
#include "game/chat/ChatLayer.h"
#include "game/city/buildingWindows.h"
#include "game/generals/GodGeneralMode.h"
#include "game/guide/RaidersMainView.h"
#include "game/guide/gameFeatures.h"
#include "game/guide/guideManager.h"
#include "game/lord/PowerView.h"
#include "game/mail/AttackedNotice.h"
#include "game/mail/MailBaseLayer.h"
#include "game/mail/MailContentWritePop.h"
#include "game/mail/MailHelper.h"
#include "game/mapwindows/mapWindows.h"
#include "game/smithy/SmithyBaseLayer.h"
#include "game/smithy/SmithyData.h"
#include "game/stars/CornucopiaView.h"
#include "game/warhall/BattleHallInfoView.h"
#include "game/warhall/kingActivityLayer.h"
#include "host/log.h"
#include "kit/airBox.h"

namespace {

void missing(const char* what) { host::warnOnce(std::string("not built yet: ") + what); }

// What a player's tap was to open.
void notOpenYet(const char* what) {
    missing(what);
    g_airBox->show(g_tr("notOpenYet"));
}

stage::NodePtr noScreen(const char* what) {
    missing(what);
    return nullptr;
}

}  // namespace

// ---- the frame around the maps
stage::NodePtr battlePanel::createGuildWar() { return noScreen("the panel of the guild war"); }
stage::NodePtr battlePanel::createCityBattle() { return noScreen("the panel of the city battle"); }
void battlePanel::viewChangeShow() {}
void battlePanel::updatePlayerInfo() {}
void battlePanel::showBeacon(bool) {}

// ---- the tutorial
const data::GuideSteps* GuideManager::getLastShowStep() const { return nullptr; }
void GuideManager::takeProgress(const Value&) {}
void GuideManager::resume() {}
void gameFeatures::gotoGameFeature(int, const Para&) { notOpenYet("gameFeatures"); }
bool GuideManager::execute() { return false; }
Json GuideManager::getToSaveStepId() const { return {}; }
void GuideManager::registComponent(int, stage::Node&) {}

// ---- opened from the city's buildings
void CollegeView::open() { notOpenYet("CollegeView"); }
void FightPrepare::show() { notOpenYet("FightPrepare"); }
void BattleHallView::open() { notOpenYet("BattleHallView"); }
void MillLayer::open() { notOpenYet("MillLayer"); }
void GodGeneralEnhance::open(int) { notOpenYet("GodGeneralEnhance"); }
void SmithyBaseLayer::open(Page) { notOpenYet("SmithyBaseLayer"); }
bool ActivityMainLayer::isAnyOpen(Type) { return false; }
bool ActivityMainLayer::checkIsHaveTip(Type) { return false; }
void ActivityMainLayer::showType(Type) { notOpenYet("ActivityMainLayer"); }

// ---- opened from the world map
void AllianceManorDescription::open(const BuildServerData&) { notOpenYet("AllianceManorDescription"); }
void AllianceManorLayer::open(int) { notOpenYet("AllianceManorLayer"); }
void AllianceManorLayer::openToPlace(Tile) { notOpenYet("AllianceManorLayer"); }
void AllianceManorInfoLayer::open(int, const BuildServerData&) { notOpenYet("AllianceManorInfoLayer"); }
void AllianceManorResource::open(Page, const BuildServerData&) { notOpenYet("AllianceManorResource"); }
void AllianceMoveInvite::open(Tile) { notOpenYet("AllianceMoveInvite"); }
void kingInfoLayer::open() { notOpenYet("kingInfoLayer"); }
void kingEnthroneLayer::open() { notOpenYet("kingEnthroneLayer"); }

// ---- generals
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

// ---- windows, notices and effects
bool SmithyData::showView(int, int) { return false; }
void CornucopiaView::open(int) { notOpenYet("CornucopiaView"); }
void CityShop::open(int) { notOpenYet("CityShop"); }
void ActivityBanner::show(int) { missing("ActivityBanner"); }
void ActivityBanner::showAll() { missing("ActivityBanner"); }
void ActivityMainLayer::show(int) { notOpenYet("ActivityMainLayer"); }
bool MailHelper::isAttackedWhenOffline() { return false; }
void MailContentWritePop::open(const std::string&) { notOpenYet("MailContentWritePop"); }
void AttackedNotice::show() { missing("AttackedNotice"); }
void kingNoticeLayer::createLayer(const Value&) { missing("kingNoticeLayer"); }

// ---- opened from pickers and information windows
GeneralMode::General battleGenerals::getCrossGeneralById(int) { return nullptr; }
GeneralMode::General battleGenerals::getCityBattleGeneralById(int) { return nullptr; }
void SmithyBaseLayer::advance(int) { notOpenYet("SmithyBaseLayer"); }
void SmithyBaseLayer::advanceWorn(int, int) { notOpenYet("SmithyBaseLayer"); }
void battleManager::showTown(const BuildServerData&) { notOpenYet("battleManager::showTown"); }
void BattleHallInfoView::open(const Rally&, const RallyActions&) { notOpenYet("BattleHallInfoView"); }
void BattleInviteView::open(const RallyEntry&) { notOpenYet("BattleInviteView"); }
void kingActivityLayer::open() { notOpenYet("kingActivityLayer"); }
void allianceMainView::close() {}

// ---- opened from the bottom menu
void AllianceMainLayer::open() { notOpenYet("AllianceMainLayer"); }
void MailBaseLayer::open() { notOpenYet("MailBaseLayer"); }

// ---- opened from the top bar
void PowerView::open() { notOpenYet("PowerView"); }
void activity_signAward::open() { notOpenYet("activity_signAward"); }
void ActivityLimitedReward::createLayer() { notOpenYet("ActivityLimitedReward"); }
void ActivityJadeMainLayer::open() { notOpenYet("ActivityJadeMainLayer"); }
void ActivityHuangJinQiYi::show() { notOpenYet("ActivityHuangJinQiYi"); }
void strongholdFindView::open() { notOpenYet("strongholdFindView"); }
void RankView::open() { notOpenYet("RankView"); }
void CityMap::open() { notOpenYet("CityMap"); }

// ---- opened from the chat line and the buttons beside it
void ChatLayer::open() { notOpenYet("ChatLayer"); }
void RaidersMainView::open() { notOpenYet("RaidersMainView"); }

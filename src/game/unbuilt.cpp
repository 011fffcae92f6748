// What other modules call already and a later feature will bring. Each function gives the answer that means "nothing
// there", and is named once in the log; only what a player's tap opens says so on the screen.
#include "core/localization.h"
#include "game/activity/ActivityBanner.h"
#include "game/activity/ActivityMainLayer.h"
#include "game/alliance/AllianceMainView.h"
#include "game/alliance/CityShop.h"
#include "game/alliance/kingNoticeLayer.h"
#include "game/army/DrillView.h"
#include "game/army/battleSettingView.h"
#include "game/battle/battleGenerals.h"
#include "game/battle/panels.h"
#include "game/camps/SoldierUpgrade.h"
#include "game/city/homeMapArmyShow.h"
#include "game/city/homeMapLayer.h"
#include "game/city/homeScreenEffect.h"
#include "game/frame/changeMapScene.h"
#include "game/frame/overlay.h"
#include "game/generals/GodGeneralMode.h"
#include "game/generals/PubLayer.h"
#include "game/guide/gameFeatures.h"
#include "game/guide/guideManager.h"
#include "game/items/UseResourceView.h"
#include "game/items/recastView.h"
#include "game/login/screens.h"
#include "game/login/sdkManager.h"
#include "game/mail/AttackedNotice.h"
#include "game/mail/MailHelper.h"
#include "game/smithy/SmithyBaseLayer.h"
#include "game/smithy/SmithyData.h"
#include "game/stars/CornucopiaView.h"
#include "game/warhall/BattleHallInfoView.h"
#include "game/world/fightingInfoLayer.h"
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

// ---- before the game
stage::NodePtr LoginLayer::create() { return noScreen("LoginLayer"); }
stage::NodePtr CGLayer::create() { return noScreen("CGLayer"); }
stage::NodePtr loading::create() { return noScreen("loading"); }
void sdkManager::addPlayerInfo(int) { missing("sdkManager"); }
void sdkManager::exitGame() { missing("sdkManager"); }

// ---- the frame around the maps
int changeMapScene::getCurrentMapStatus() { return m_MapEnum::home; }
void changeMapScene::changeToHome(bool, std::function<void()>) { missing("changeMapScene"); }
void changeMapScene::changeToWorld(bool, std::function<void()>) { notOpenYet("changeMapScene"); }
void changeMapScene::gotoWorld_BigTileIndex(int, int, std::function<void()>) { notOpenYet("changeMapScene"); }
void changeMapScene::gotoHome_Place(int, std::function<void()> callback) {
    missing("changeMapScene");
    if (callback) callback();
}
stage::NodePtr mainSurfaceMerryGoRound::create() { return noScreen("mainSurfaceMerryGoRound"); }
stage::NodePtr mainSurfaceMenu::create() { return noScreen("mainSurfaceMenu"); }
void mainSurfaceMenu::showGatherIcon(const Value&) {}
void mainSurfaceMenu::closeGatherIcon() {}
std::optional<stage::Vec2> mainSurfaceMenu::getBagBtnPos() { return {}; }
stage::NodePtr mainSurfaceChat::create() { return noScreen("mainSurfaceChat"); }
void mainSurfaceChat::onUpdateTaskGuideHand() {}
void mainSurfaceChat::createFindMosterHand() {}
stage::NodePtr mainSurfacePlayer::create() { return noScreen("mainSurfacePlayer"); }
std::optional<stage::Vec2> mainSurfacePlayer::getPositionWorldSpace(int) { return {}; }
void mainSurfacePlayer::playHarvest(int) {}
stage::NodePtr mainSurfaceQueue::create() { return noScreen("mainSurfaceQueue"); }
stage::NodePtr mainSurfacePosition::create() { return noScreen("mainSurfacePosition"); }
stage::NodePtr mainSurfaceQueueWorld::create() { return noScreen("mainSurfaceQueueWorld"); }
stage::NodePtr mainSurfaceEventBar::create() { return noScreen("mainSurfaceEventBar"); }
stage::NodePtr mainSurfaceAllianceInvite::create() { return noScreen("mainSurfaceAllianceInvite"); }
stage::NodePtr battlePanel::createGuildWar() { return noScreen("the panel of the guild war"); }
stage::NodePtr battlePanel::createCityBattle() { return noScreen("the panel of the city battle"); }

// ---- the home city
stage::Node* homeMapLayer::getBuildButtonWithPlace(int) { return nullptr; }
std::string_view homeScreenEffect::getCurrentWeather() { return "sunshine"; }

// ---- the tutorial
const data::GuideSteps* GuideManager::getLastShowStep() const { return nullptr; }
void GuideManager::takeProgress(const Value&) {}
void gameFeatures::gotoGameFeature(int, const Para&) { notOpenYet("gameFeatures"); }
bool GuideManager::execute() { return false; }
void GuideManager::registComponent(int, stage::Node&) {}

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

// ---- windows, notices and effects
void PubLayer::openPubAndPositonGeneral(int) { notOpenYet("PubLayer"); }

// ---- the home city

bool SmithyData::showView(int, int) { return false; }
void CornucopiaView::open(int) { notOpenYet("CornucopiaView"); }
void CityShop::open(int) { notOpenYet("CityShop"); }
void UseResourceView::show(int, std::function<void()>) { notOpenYet("UseResourceView"); }
void ActivityBanner::show(int) { missing("ActivityBanner"); }
void ActivityBanner::showAll() { missing("ActivityBanner"); }
void ActivityMainLayer::show(int) { notOpenYet("ActivityMainLayer"); }
bool MailHelper::isAttackedWhenOffline() { return false; }
void AttackedNotice::show() { missing("AttackedNotice"); }
void recastView::checkShowForInGame_haveGuide() { missing("recastView"); }
void recastView::checkShowForInGame_notGuide() { missing("recastView"); }
void kingNoticeLayer::createLayer(const Value&) { missing("kingNoticeLayer"); }

// ---- opened from pickers and information windows
GeneralMode::General battleGenerals::getCrossGeneralById(int) { return nullptr; }
GeneralMode::General battleGenerals::getCityBattleGeneralById(int) { return nullptr; }
void DrillView::open(int) { notOpenYet("DrillView"); }
bool SoldierUpgrade::getUpSoldierIsLock(int) { return false; }
void SoldierUpgrade::createLayer(int, std::function<void()>) { notOpenYet("SoldierUpgrade"); }
void SmithyBaseLayer::advance(int) { notOpenYet("SmithyBaseLayer"); }
void SmithyBaseLayer::advanceWorn(int, int) { notOpenYet("SmithyBaseLayer"); }
void homeMapArmyShow::reviewShowWithServerData() {}
void battleSettingView::createLayer(const March&, std::function<void(long long, bool)>) {
    notOpenYet("battleSettingView");
}
void BattleHallInfoView::open(const Rally&, const RallyActions&) { notOpenYet("BattleHallInfoView"); }
void BattleInviteView::open(const RallyEntry&) { notOpenYet("BattleInviteView"); }
void fightingInfoLayer::createLayer(long long) { notOpenYet("fightingInfoLayer"); }
void allianceMainView::close() {}

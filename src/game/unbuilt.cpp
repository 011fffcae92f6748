// What other modules call already and a later feature will bring. Each function gives the answer that means "nothing
// there", and is named once in the log; only what a player's tap opens says so on the screen.
#include "core/localization.h"
#include "game/activity/ActivityBanner.h"
#include "game/activity/ActivityMainLayer.h"
#include "game/alliance/AllianceMainLayer.h"
#include "game/alliance/AllianceMainView.h"
#include "game/alliance/CityShop.h"
#include "game/alliance/kingNoticeLayer.h"
#include "game/army/DrillView.h"
#include "game/army/battleSettingView.h"
#include "game/battle/battleGenerals.h"
#include "game/battle/panels.h"
#include "game/camps/SoldierUpgrade.h"
#include "game/city/TowerView.h"
#include "game/city/homeMapArmyShow.h"
#include "game/city/homeMapLayer.h"
#include "game/city/homeScreenEffect.h"
#include "game/entry/gameStateManager.h"
#include "game/frame/changeMapScene.h"
#include "game/frame/overlay.h"
#include "game/generals/GodGeneralMode.h"
#include "game/generals/PubLayer.h"
#include "game/guide/gameFeatures.h"
#include "game/guide/guideManager.h"
#include "game/items/BagView.h"
#include "game/items/RedeemCodeLayer.h"
#include "game/items/UseResourceView.h"
#include "game/items/recastView.h"
#include "game/login/screens.h"
#include "game/lord/MasterView.h"
#include "game/lord/PowerView.h"
#include "game/lord/VIPMainLayer.h"
#include "game/mail/AttackedNotice.h"
#include "game/mail/MailBaseLayer.h"
#include "game/mail/MailHelper.h"
#include "game/smithy/SmithyBaseLayer.h"
#include "game/smithy/SmithyData.h"
#include "game/stars/CornucopiaView.h"
#include "game/tasks/TaskMainLayer.h"
#include "game/warhall/BattleHallInfoView.h"
#include "game/world/fightingInfoLayer.h"
#include "game/world/jumpMapLayer.h"
#include "game/world/worldMapLayer_bigMap.h"
#include "host/log.h"
#include "kit/airBox.h"
#include "stage/widgets/image.h"
#include "stage/window.h"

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

stage::NodePtr ground(const char* picture) {
    auto land = std::make_shared<stage::Image>(picture);
    land->setFit(stage::Image::Fit::stretch);
    land->setSize(stage::designSize);
    return land;
}

}  // namespace

// ---- the frame around the maps
void mainSurfaceChat::createFindMosterHand() {}
stage::NodePtr mainSurfaceQueueWorld::create() { return noScreen("mainSurfaceQueueWorld"); }
void mainSurfaceQueueWorld::viewChangeShow() {}
stage::NodePtr mainSurfaceEventBar::create() { return noScreen("mainSurfaceEventBar"); }
void mainSurfaceEventBar::viewChangeShow() {}
stage::NodePtr mainSurfaceAllianceInvite::create() { return noScreen("mainSurfaceAllianceInvite"); }
void mainSurfaceAllianceInvite::viewChangeShow() {}
bool mainSurfaceAllianceInvite::isViewShowing() { return false; }
void mainKingWarLayer::viewChangeShow() {}
stage::NodePtr battlePanel::createGuildWar() { return noScreen("the panel of the guild war"); }
stage::NodePtr battlePanel::createCityBattle() { return noScreen("the panel of the city battle"); }
void battlePanel::viewChangeShow() {}
void battlePanel::showBeacon(bool) {}

// ---- the maps: the land is there, what stands on it isn't
stage::NodePtr homeMapLayer::create() {
    auto land = ground("screen/home_land.png");
    land->entered.on([land = land.get()] {
        g_gameStateManager->tryNoticeFirstInGame();
        mainSurfaceMenu::showJoinGuildTip();
        mainSurfaceMenu::onGuildTipUpdate();
        land->every(12, [] {
            mainSurfaceMenu::onGuildTipUpdate();
            mainSurfaceChat::checkTaskGuideHandShow();
        });
    });
    return land;
}
void homeMapLayer::playGoWorld() {}
void homeMapLayer::playFromWorldComeBack() {}
void homeMapLayer::moveToCenterForGuide(int) {}
void homeMapLayer::moveToCenterAndOpenInterfaceForGuide(int) {}
stage::NodePtr worldMapLayer_bigMap::create(int x, int y) {
    auto land = ground("screen/world_land.png");
    land->entered.on([land = land.get(), x, y] {
        g_gameStateManager->tryNoticeFirstInGame();
        mainSurfacePosition::updateShow_bigTileIndex(x, y);
        land->every(25, [] { mainSurfaceMenu::onGuildTipUpdate(); });
    });
    return land;
}
void worldMapLayer_bigMap::playGoHome() {}
void worldMapLayer_bigMap::playFromHomeComeBack() {}
void worldMapLayer_bigMap::closeSmallMenu() {}
void worldMapLayer_bigMap::closeInputMenu() {}
void worldMapLayer_bigMap::changeBigTileIndex_Manual(int x, int y, bool) {
    mainSurfacePosition::updateShow_bigTileIndex(x, y);
}
void worldMapLayer_bigMap::changeBigTileIndexAndOpenInterface_Manual(int x, int y, bool) {
    mainSurfacePosition::updateShow_bigTileIndex(x, y);
}

// ---- the home city
stage::Node* homeMapLayer::getBuildButtonWithPlace(int) { return nullptr; }
std::string_view homeScreenEffect::getCurrentWeather() { return "sunshine"; }

// ---- the tutorial
const data::GuideSteps* GuideManager::getLastShowStep() const { return nullptr; }
void GuideManager::takeProgress(const Value&) {}
void GuideManager::resume() {}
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

// ---- opened from the settings
void homeMapLayer::onPowerSaveOpen() {}
void homeMapLayer::onPowerSaveClose() {}
void homeScreenEffect::onPowerSaveOpen() {}
void homeScreenEffect::onPowerSaveClose() {}
void RedeemCodeLayer::open() { notOpenYet("RedeemCodeLayer"); }
void AllianceMainLayer::open() { notOpenYet("AllianceMainLayer"); }
void BagView::open() { notOpenYet("BagView"); }
void MailBaseLayer::open() { notOpenYet("MailBaseLayer"); }
void TaskMainLayer::open() { notOpenYet("TaskMainLayer"); }
void jumpMapLayer::open() { notOpenYet("jumpMapLayer"); }
void TowerView::open() { notOpenYet("TowerView"); }

// ---- opened from the top bar
void MasterView::createLayer() { notOpenYet("MasterView"); }
void PowerView::open() { notOpenYet("PowerView"); }
void VIPMainLayer::open() { notOpenYet("VIPMainLayer"); }

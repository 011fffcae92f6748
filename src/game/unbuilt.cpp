// What the screens above call and later features will bring. Each gives the answer that its callers expect of nothing.
#include "game/alliance/kingNoticeLayer.h"
#include "game/battle/panels.h"
#include "game/frame/changeMapScene.h"
#include "game/frame/overlay.h"
#include "game/guide/guideManager.h"
#include "game/items/recastView.h"
#include "game/login/screens.h"
#include "game/login/sdkManager.h"
#include "host/log.h"
#include "kit/ChargeTipOnce.h"
#include "kit/ItemAutoConvertPop.h"
#include "kit/screenFire.h"

namespace {

void missing(const char* what) { host::warnOnce(std::string("not built yet: ") + what); }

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
void changeMapScene::changeToHome(bool, std::function<void()>) { missing("changeMapScene"); }
stage::NodePtr mainSurfaceMerryGoRound::create() { return noScreen("mainSurfaceMerryGoRound"); }
stage::NodePtr mainSurfaceMenu::create() { return noScreen("mainSurfaceMenu"); }
void mainSurfaceMenu::showGatherIcon(const Value&) { missing("mainSurfaceMenu"); }
stage::NodePtr mainSurfaceChat::create() { return noScreen("mainSurfaceChat"); }
void mainSurfaceChat::onUpdateTaskGuideHand() {}
stage::NodePtr mainSurfacePlayer::create() { return noScreen("mainSurfacePlayer"); }
stage::NodePtr mainSurfaceQueue::create() { return noScreen("mainSurfaceQueue"); }
stage::NodePtr mainSurfacePosition::create() { return noScreen("mainSurfacePosition"); }
stage::NodePtr mainSurfaceQueueWorld::create() { return noScreen("mainSurfaceQueueWorld"); }
stage::NodePtr mainSurfaceEventBar::create() { return noScreen("mainSurfaceEventBar"); }
stage::NodePtr mainSurfaceAllianceInvite::create() { return noScreen("mainSurfaceAllianceInvite"); }
stage::NodePtr battlePanel::createGuildWar() { return noScreen("the panel of the guild war"); }
stage::NodePtr battlePanel::createCityBattle() { return noScreen("the panel of the city battle"); }

// ---- the tutorial
const data::GuideSteps* GuideManager::getLastShowStep() const { return nullptr; }
void GuideManager::takeProgress(const Value&) {}

// ---- notices and effects
void recastView::checkShowForInGame_haveGuide() { missing("recastView"); }
void recastView::checkShowForInGame_notGuide() { missing("recastView"); }
void kingNoticeLayer::createLayer(const Value&) { missing("kingNoticeLayer"); }
void ItemAutoConvertPop::show(const std::vector<data::DropTriple>&) { missing("ItemAutoConvertPop"); }
void ChargeTipOnce::check() { missing("ChargeTipOnce"); }
stage::NodePtr screenFire::create() { return noScreen("screenFire"); }

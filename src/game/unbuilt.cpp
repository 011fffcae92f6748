// What other modules call already and a later feature will bring. Each function gives the answer that means "nothing
// there", and is named once in the log; only what a player's tap opens says so on the screen.
#include "core/localization.h"
#include "game/alliance/CityShop.h"
#include "game/city/homeMapLayer.h"
#include "game/city/homeScreenEffect.h"
#include "game/frame/changeMapScene.h"
#include "game/frame/overlay.h"
#include "game/generals/GodGeneralMode.h"
#include "game/generals/PubLayer.h"
#include "game/guide/gameFeatures.h"
#include "game/guide/guideManager.h"
#include "game/smithy/SmithyData.h"
#include "game/stars/CornucopiaView.h"
#include "game/items/UseResourceView.h"
#include "game/surface/mainSurfaceMenu.h"
#include "host/log.h"
#include "kit/airBox.h"

namespace {

void missing(const char* what) { host::warnOnce(std::string("not built yet: ") + what); }

// What a player's tap was to open.
void notOpenYet(const char* what) {
    missing(what);
    g_airBox->show(g_tr("notOpenYet"));
}

}  // namespace

GodGeneralMode::GodSkill GodGeneralMode::getLevelFormula(const data::General&, const PlayerGeneral*) {
    missing("GodGeneralMode::getLevelFormula");
    return {};
}

std::optional<GodGeneralMode::BattleSkill> GodGeneralMode::getBattleSkillFormula(const data::General&,
                                                                                 const PlayerGeneral&, int) {
    missing("GodGeneralMode::getBattleSkillFormula");
    return {};
}

const data::GuideSteps* guideManager::getLastShowStep() {
    missing("guideManager::getLastShowStep");
    return nullptr;
}

std::optional<stage::Vec2> mainSurfaceMenu::getBagBtnPos() {
    missing("mainSurfaceMenu::getBagBtnPos");
    return {};
}

stage::Node* homeMapLayer::getBuildButtonWithPlace(int) {
    missing("homeMapLayer");
    return nullptr;
}

std::string_view homeScreenEffect::getCurrentWeather() {
    missing("homeScreenEffect");
    return "sunshine";
}

void changeMapScene::gotoHome_Place(int, std::function<void()> callback) {
    missing("changeMapScene");
    if (callback) callback();
}

std::optional<stage::Vec2> mainSurfacePlayer::getPositionWorldSpace(int) {
    missing("mainSurfacePlayer");
    return {};
}
void mainSurfacePlayer::playHarvest(int) {}

bool SmithyData::showView(int, int) { return false; }

void changeMapScene::changeToWorld(bool, std::function<void()>) { notOpenYet("changeMapScene::changeToWorld"); }
void mainSurfaceChat::createFindMosterHand() { missing("mainSurfaceChat::createFindMosterHand"); }
void gameFeatures::gotoGameFeature(int, const Para&) { notOpenYet("gameFeatures::gotoGameFeature"); }
void CornucopiaView::open(int) { notOpenYet("CornucopiaView"); }
void PubLayer::openPubAndPositonGeneral(int) { notOpenYet("PubLayer"); }
void CityShop::open(int) { notOpenYet("CityShop"); }
void UseResourceView::show(int, std::function<void()>) { notOpenYet("UseResourceView::show"); }

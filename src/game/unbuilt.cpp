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

// ---- observatory
#include "game/observatory/CornucopiaView.h"
void CornucopiaView::open(int) { notOpenYet("CornucopiaView"); }

// ---- rankings
#include "game/rankings/RankView.h"
void RankView::open() { notOpenYet("RankView"); }

// ---- tutorial
#include "game/guide/guideManager.h"
const data::GuideSteps* GuideManager::getLastShowStep() const { return nullptr; }
void GuideManager::takeProgress(const Value&) {}
void GuideManager::resume() {}
void GuideManager::clearGuideLayer() {}
bool GuideManager::execute() { return false; }
Json GuideManager::getToSaveStepId() const { return {}; }
void GuideManager::registComponent(int, stage::Node&) {}

// ---- wars
#include "game/wars/CityMap.h"
#include "game/wars/CityShop.h"
#include "game/wars/CityTechnologyLayer.h"
void CityShop::open(int) { notOpenYet("CityShop"); }
void CityMap::open() { notOpenYet("CityMap"); }
stage::NodePtr CityContentRight::create(int) { return noScreen("CityContentRight"); }

// What other modules call already and a later feature will bring. Each function gives the answer that means "nothing
// there", and is named once in the log; only what a player's tap opens says so on the screen.
#include "game/generals/GodGeneralMode.h"
#include "game/guide/guideManager.h"
#include "game/surface/mainSurfaceMenu.h"
#include "host/log.h"

namespace {

void missing(const char* what) { host::warnOnce(std::string("not built yet: ") + what); }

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

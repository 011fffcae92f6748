#pragma once
#include <array>

#include "core/Consts.h"
#include "state/PlayerBuildMode.h"

// The state of recurring work in the city: training in the camps and the workshop, research, and healing.
namespace chores {

enum class State { missing = -1, idle, working, askHelp, finished };

struct Camp {
    int kind;
    const char *label, *collect;
    int tipMenu;  // button of the ring menu that speeds up the job with items
};
inline constexpr std::array<Camp, 5> camps = {{
    {m_BuildOriginType::infantry, "camp_infantry", "soldier/finishRecruit", 129},
    {m_BuildOriginType::cavalry, "camp_cavalry", "soldier/finishRecruit", 131},
    {m_BuildOriginType::archers, "camp_archer", "soldier/finishRecruit", 133},
    {m_BuildOriginType::car, "camp_catapults", "soldier/finishRecruit", 135},
    {m_BuildOriginType::workshop, "warFactory", "trap/finishProduce", 137},
}};

struct Job {
    State state = State::idle;
    long long count{};
    std::string name;  // name of the soldiers or traps in training
    PlayerBuildMode::Build building;
};
Job jobOf(const Camp& camp);
Job getTreatStatus();
State getScienceStatus();

}  // namespace chores

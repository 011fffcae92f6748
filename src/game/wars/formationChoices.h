#pragma once
#include <functional>

#include "game/wars/warReplies.h"
#include "kit/ui.h"

namespace formation {

constexpr int generalsOfAnArmy = 6, skillsCarried = 2;

long long countPower(int generalId);

// Fills "head", "name" and "known_1" to "known_3" below a node. Shows "no_skill" for a general without skills.
void showGeneral(Node& cell, int generalId);
void showSkillIcon(Image& icon, int skillId);  // hides the icon without a skill

}  // namespace formation

struct GeneralChoice {
    int generalId{};
    bool selected{};
};

// Chooses up to six generals for an army.
namespace SelGeneralView {
void open(std::vector<GeneralChoice> choices, std::function<void(const std::vector<int>&)> confirmed);
}

// Chooses up to two of the skills that the player's generals know.
namespace SelSkillView {
void open(const FormationRecord& record, std::function<void(const std::vector<FormationSkillEntry>&)> confirmed);
}

#pragma once
#include <functional>
#include <optional>

#include "data/wars.h"

// The window where the player chooses an army for a march.
namespace battleSettingView {

struct March {
    int x{}, y{};
    int fightType{};                 // Consts::FightType
    int powerType{};                 // Consts::FightCostPowerType: what it costs in stamina
    bool isJiJie = false;            // he calls to a rally: no faster march
    std::function<void()> viewed{};  // he goes to see an army that is out
    std::optional<data::War> war{};  // on whose map it is, and with whose armies
};
// `sent` hears which army goes, and whether it marches faster for stamina.
void createLayer(const March& march, std::function<void(long long armyId, bool useMove)> sent);

// For whoever sent an army, once the server has let it go.
void playMarchSound();

}  // namespace battleSettingView

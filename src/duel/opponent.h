#pragma once
#include "data/contests.h"
#include "duel/stepLog.h"

// The choices of the computer. It knows where the other fighter will stand. Its rank decides how often it uses that.
namespace duel {

enum WeaponType { SHORT = 1, MIDDLE, LONG };

// The abilities of a fighter in this round.
struct Profile {
    int hitRate{};  // per ten thousand
    double move_range{};
    bool can_move{}, can_skill{};
    int weapon_type{};
    Reach attack, skill;
    Stand current;
};
Profile profileOf(const Turn& turn, int duelRankId);

Choice chooseAgainst(const Profile& self, const Profile& target, Point targetGoesTo, const data::Duel_map_para& floor,
                     const data::Draw& draw);

// Chooses for both sides in automatic play. The player's fighter knows the enemy's choice, the enemy only a forecast.
struct BothChoices {
    Choice own, enemy;
};
BothChoices chooseBoth(const Profile& own, const Profile& enemy, const data::Duel_map_para& floor,
                       const data::Draw& draw);

}  // namespace duel

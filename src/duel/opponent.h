#pragma once
#include "data/contests.h"
#include "duel/stepLog.h"

// The computer's play. It is told where the other one will stand; its rank decides how often it makes use of that.
namespace duel {

enum WeaponType { SHORT = 1, MIDDLE, LONG };

// What a fighter can do in this round.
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

// For automatic play: the player's fighter plans against the enemy's true place, the enemy against a forecast.
struct BothChoices {
    Choice own, enemy;
};
BothChoices chooseBoth(const Profile& own, const Profile& enemy, const data::Duel_map_para& floor,
                       const data::Draw& draw);

}  // namespace duel

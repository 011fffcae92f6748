#pragma once
#include "duel/fighter.h"

// The two sides of a match as the server sends them. `inputOf` turns them into the input of a duel.
namespace duel {

struct PkGeneral {
    int general_id{}, lv{1}, skill_lv{}, weapon_id{}, armor_id{}, horse_id{}, zuoji_id{};
    double force_rate{}, intelligence_rate{}, governing_rate{}, charm_rate{}, political_rate{};
};

struct PkLineup {
    long long player_id{};
    std::string nick;
    int server_id{}, duel_rank_id{}, score{};
    PkGeneral general_1, general_2, general_3;
    std::map<std::string, double> buff;

    std::array<PkGeneral, bouts> generals() const { return {general_1, general_2, general_3}; }
    std::string shownName() const { return "S" + std::to_string(server_id) + " " + nick; }
    bool complete() const;  // true when the tables have all three generals
};

constexpr int generalRow(int generalId) { return generalId > 0 && generalId < 1000000 ? generalId * 100 + 1 : 0; }

// The player controls `self`. Both line-ups must be complete.
PkInfo inputOf(const PkLineup& self, const PkLineup& target, long long pkId);

}  // namespace duel

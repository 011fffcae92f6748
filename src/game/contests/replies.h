#pragma once
#include <string>
#include <vector>

#include "data/values.h"

// Replies about the contests.
namespace contests {

// "player_arrow" of Arrow/main.
struct Archer {
    struct Holdings {
        long long medal{}, arrow{};
        int general_1{}, general_2{}, general_3{};
    };
    struct Rank {
        int rank{}, avatar_id{}, server_id{};
        std::string nick, guild_short_name;
        std::string best_general_total;
    };
    double myMaxTarget{};
    std::string myLocalRank, myGlobalRank;
    Holdings playerArrowInfo;
    std::vector<Rank> sysLocalRank, sysGlobalRank;
};

// "activity_para" of Arrow/main.
struct ArcheryRules {
    struct Advantage {
        int campId{};
        long long beginTime{}, endTime{};
    };
    struct Good {
        int id{};
        data::DropTriple drop;
        long long price{};  // price of one in medals
    };
    struct Rung {
        int from{}, to{};
        std::vector<data::DropTriple> drop;
    };
    long long arcEndTime{};  // server time at which shooting ends; the exchange goes on
    std::vector<Advantage> advantageGeneral;
    long long arrowPrice{}, prayPrice{};
    std::vector<Good> shop;
    std::vector<Rung> localRank, globalRank;
};

// An entry of the answer to Arrow/doArchery.
struct Shot {
    double general_target1{}, general_target2{}, general_target3{};
    long long medalTotal{};
};

// An entry of map/findItem.
struct FoundItemEntry {
    int x{}, y{};
    long long guild_id{};
    std::string guild_name, player_nick;
};

// An entry of limit_match/rank and limit_match/historyTop.
struct MatchPlayer {
    std::string nick;
    long long score{};
    int avatar{};
};

}  // namespace contests

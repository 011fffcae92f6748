#pragma once
#include <map>
#include <string>
#include <vector>

#include "data/values.h"

// What the server tells the pages: mostly the "activity_para" of their activity.
namespace activity {

using Drops = std::vector<data::DropTriple>;

struct Prize {
    Drops drop;
};
using Prizes = std::map<int, Prize>;  // by the count that earns each

// How far the player is on a ladder or at the wheel.
struct Progress {
    long long days{}, gem{}, counter{};
    std::vector<int> flag;  // the thresholds that he has claimed

    bool claimed(int threshold) const { return std::ranges::count(flag, threshold) > 0; }
};

struct Wheel {
    std::string memo;
    std::vector<Drops> wheel;
    Prizes reward;
    int gem{};
};

struct Offer {
    struct Need {
        int type{}, id{};
        long long need{}, have{};
    };
    long long exchangId{};
    int limit{}, has{};  // a limit of 0 is none
    std::vector<Need> consume;
    Drops drop;

    bool usedUp() const { return limit > 0 && has >= limit; }
};

struct Sacrifice {
    long long end_time{};
    int itemId{}, gem{}, gemMulti{};
    std::string memo;
    std::vector<Prize> wheel;
};

struct SaleGood {
    int id{};
    Drops drop;
    int price{}, limit{}, num{};
};
struct SaleRound {
    long long beginTime{}, endTime{};  // both belong to it
    std::vector<SaleGood> items;
};
struct SaleDay {
    std::vector<SaleRound> ar;
    std::string time;
    long long gem{};
};

}  // namespace activity

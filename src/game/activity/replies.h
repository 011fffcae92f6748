#pragma once
#include <map>
#include <string>
#include <vector>

#include "data/values.h"

// Replies for the pages: mostly the "activity_para" of their activity.
namespace activity {

using Drops = std::vector<data::DropTriple>;

struct Prize {
    Drops drop;
};
using Prizes = std::map<int, Prize>;  // prizes by the count that earns them

// The player's progress on a ladder or at the wheel.
struct Progress {
    long long days{}, gem{}, counter{};
    std::vector<int> flag;  // claimed thresholds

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
    int limit{}, has{};  // allowed and used exchanges; a limit of 0 allows any number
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
    long long beginTime{}, endTime{};  // server time; both seconds belong to the round
    std::vector<SaleGood> items;
};
struct SaleDay {
    std::vector<SaleRound> ar;
    std::string time;
    long long gem{};
};

}  // namespace activity

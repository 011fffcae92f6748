#pragma once
#include <string>
#include <string_view>

#include "data/values.h"

// Buffs: named values that raise or lower some quantity of the game. The server computes them; these tables name them.
namespace data {

struct Tables;

enum class BuffKind { rate = 1, fixed };  // a rate counts ten thousandths

struct Buff {  // res/data/Buff.json
    int id{};
    std::string name;  // the key of the value in the player's buff block
    int description{}, starting_num{};
    BuffKind buff_type{};
};

struct Buff_temp {  // res/data/Buff_temp.json
    int id{}, buff_id{}, buff_num{}, buff_desc{};
};

struct Treasure_Buff {  // res/data/Treasure_Buff.json
    int id{}, count_min{}, count_max{};
    Ints buff_temp_id;
    int language_id{}, buff_value{}, img{};
};

// What a buff does to a number; a kind without a name leaves it as it is. Negative values count as 0.
struct BuffValue {
    BuffKind type{};
    int value{};

    int raised(int amount) const;         // a capacity, a stat: rounded up
    double lowered(double amount) const;  // a price, not rounded
    double shortened(double seconds) const;
    std::string shown() const;  // "25%" or "25"; nothing for other kinds
};

// The buff with that key, or nothing.
const Buff* buffNamed(std::string_view name);

// The tier that a number of jades has reached, or nothing.
const Treasure_Buff* jadeTier(int jades);

// How many jades the next tier still needs; 0 when the top tier is reached.
int jadesToNextTier(int jades);

void indexBuffs(const Tables& tables);

}  // namespace data

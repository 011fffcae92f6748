#pragma once
#include <string>
#include <string_view>

#include "data/values.h"

// Buffs: named values that raise or lower a quantity of the game. The server computes them; these tables give their
// names.
namespace data {

struct Tables;

enum class BuffKind { rate = 1, fixed };  // a rate is in ten thousandths

struct Buff {  // res/data/Buff.json
    int id{};
    std::string name;  // key of the value in the player's buff block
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

// The effect of a buff on a number. An unknown kind changes nothing, and negative values count as 0.
struct BuffValue {
    BuffKind type{};
    int value{};

    int raised(int amount) const;         // for a capacity or an attribute; rounded up
    double lowered(double amount) const;  // for a price; not rounded
    double shortened(double seconds) const;
    std::string shown() const { return shown(type, value); }  // "25%" or "25"; empty for other kinds
    static std::string shown(BuffKind type, double value);    // the same for a value with a fraction
};

// The buff with that key, or null.
const Buff* buffNamed(std::string_view name);

// The tier that is reached with a number of jades, or nothing.
const Treasure_Buff* jadeTier(int jades);

// Number of jades that are missing for the next tier; 0 at the top tier.
int jadesToNextTier(int jades);

void indexBuffs(const Tables& tables);

}  // namespace data

#pragma once
#include <optional>
#include <string>

#include "stage/node.h"
#include "state/map/mapRecords.h"

namespace data {
struct Map_Element;
}
class BattleMap;

// What stands at the foot of an element of a battle map: whose it is, how much it can still take, what it is doing.
namespace siegeTitles {

// What the player is shown of an element at this second; some of it only one side may see.
struct Status {
    std::optional<double> durability;  // percent
    std::optional<int> garrison;
    struct Ring {
        std::string look;  // "gcc" ram, "yt" ladder, "cn" crossbow, "tsc" catapult, "xiufu" repair
        double percent = 0;
        std::string text;
        bool ready = false;
    };
    std::optional<Ring> ring;
    bool noEntry = false;  // there is nothing left for it to do
};
Status statusOf(const BattleMap& map, const BuildServerData& build);

std::string nameOf(const BattleMap& map, const BuildServerData& build, const data::Map_Element& row);

stage::NodePtr create(const BattleMap& map, const BuildServerData& build, const data::Map_Element& row);

}  // namespace siegeTitles

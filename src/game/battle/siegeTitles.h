#pragma once
#include <optional>
#include <string>

#include "stage/node.h"
#include "state/map/mapRecords.h"

namespace data {
struct Map_Element;
}
class BattleMap;

// The plates below the elements of a battle map, with the owner, the durability and the current work.
namespace siegeTitles {

// The texts on the plate at this moment. Some are visible to one side only.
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
    bool noEntry = false;  // nothing is left to do there
};
Status statusOf(const BattleMap& map, const BuildServerData& build);

std::string nameOf(const BattleMap& map, const BuildServerData& build, const data::Map_Element& row);

stage::NodePtr create(const BattleMap& map, const BuildServerData& build, const data::Map_Element& row);

}  // namespace siegeTitles

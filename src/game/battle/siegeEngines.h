#pragma once
#include <functional>

#include "stage/armature.h"
#include "state/map/mapRecords.h"

namespace data {
struct Map_Element;
}
class BattleMap;

// The moving figure of a ram, a ladder, a crossbow or a catapult. It stands on the element's own picture.
class SiegeEngine : public stage::Armature {
public:
    using Armature::Armature;

    // Returns null for an element that is no engine.
    static std::shared_ptr<SiegeEngine> create(const BattleMap& map, const BuildServerData& build,
                                               const data::Map_Element& row);
    static SiegeEngine* of(const BattleMap& map, long long element);  // null while the engine is far from the view

    // Calls `hit` when the stroke ends, unless another stroke begins before.
    void attack(std::function<void()> hit);
};

#pragma once
#include <functional>

#include "stage/armature.h"
#include "state/map/mapRecords.h"

namespace data {
struct Map_Element;
}
class BattleMap;

// The moving figure of a ram, a ladder, a crossbow or a catapult; the element's own picture is only its ground.
class SiegeEngine : public stage::Armature {
public:
    using Armature::Armature;

    // Nothing for what is no engine.
    static std::shared_ptr<SiegeEngine> create(const BattleMap& map, const BuildServerData& build,
                                               const data::Map_Element& row);
    static SiegeEngine* of(const BattleMap& map, long long element);  // nothing while it is far from the view

    // `hit` follows the stroke, unless another one begins before its end.
    void attack(std::function<void()> hit);
};

/*
 * Hands out the one shared model for the rebels' invasion, bound to Map/getHjNpc.
 */
#include "state/huangjinNpcData.h"

#include "host/fresh.h"

namespace {
struct Invasion : Model<HuangjinNpcInfo> {
    Invasion() : Model("", "Map/getHjNpc") {}
};
constinit host::Fresh<Invasion> invasion;
}  // namespace

Model<HuangjinNpcInfo>& huangjinNpcData::model() { return *invasion; }

/*
 * Keeps the number of the current map, which is home at the start.
 */
#include "state/map/mapStatus.h"

#include "host/fresh.h"

namespace {
struct State {
    int map = m_MapEnum::home;
};
constinit host::Fresh<State> m;
}  // namespace

int changeMapScene::getCurrentMapStatus() { return m->map; }
void changeMapScene::setCurrentMapStatus(int map) { m->map = map; }

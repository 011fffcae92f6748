/*
 * Clears the remembered search levels and boss element after the base reset.
 */
#include "state/MapCollectMode.h"

void MapCollectMode::forget() {
    Model::forget();
    monsterLevel_ = bossLevel_ = std::nullopt;
    boss_ = {};
}

#pragma once
#include "core/clock.h"
#include "state/requestManager.h"
#include "tests/data/fixture.h"
#include "tests/play/play.h"

// Hands the models a block as a reply would bring it.
inline void give(const char* block, const Json& content) {
    g_requestManager->onRequestAutoUpdate(toValue({{block, content}}));
}

inline std::int64_t now() { return g_clock->getCurServerTime(); }

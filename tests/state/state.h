#pragma once
#include "core/clock.h"
#include "state/requestManager.h"
#include "tests/data/fixture.h"
#include "tests/play/play.h"

// Hands the models a block as a reply would bring it.
inline void give(const char* block, const Json& content) {
    g_requestManager->onRequestAutoUpdate(toValue({{block, content}}));
}

constexpr int day = 86400;  // seconds

// A city whose only building is an office of that level.
inline void buildCity(int level) {
    give("PlayerBuild",
         {{"1", {{"id", 1}, {"build_id", 1000 + level}, {"origin_build_id", 1}, {"build_level", level}}}});
}

// Braces around a single Json would only copy it.
inline Json list(std::vector<Json> elements) { return elements; }

// What the stand-in answers, written as the client writes.
inline standin::Json fromServer(const Json& json) { return standin::Json::parse(json.dump()); }

inline std::int64_t now() { return g_clock->getCurServerTime(); }

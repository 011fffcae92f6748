#pragma once
#include "core/clock.h"
#include "state/requestManager.h"
#include "tests/data/fixture.h"
#include "tests/play/play.h"

// Gives a block to the models, as if a reply had brought it.
inline void give(const char* block, const Json& content) {
    g_requestManager->onRequestAutoUpdate(toValue({{block, content}}));
}

constexpr int day = 86400;  // seconds

// Makes a city whose only building is the main building at that level.
inline void buildCity(int level) {
    give("PlayerBuild",
         {{"1", {{"id", 1}, {"build_id", 1000 + level}, {"origin_build_id", 1}, {"build_level", level}}}});
}

// Makes a list of Json values. Braces around a single value would only copy it.
inline Json list(std::vector<Json> elements) { return elements; }

// Converts the client's Json to the stand-in's, for answers.
inline standin::Json fromServer(const Json& json) { return standin::Json::parse(json.dump()); }

inline std::int64_t now() { return g_clock->getCurServerTime(); }

#pragma once
#include <string>

#include "game/world/mapGrid.h"
#include "game/world/mapMarches.h"

// What tells the world map and the two battle maps apart; all else about them is the same.
struct MapParams {
    int map;  // m_MapEnum
    const MapGrid& grid;
    const MarchKinds& marches;
    const char* controller;  // of the server: "map"

    std::string method(const char* name) const { return std::string(controller) + "/" + name; }
};

// Of that map (m_MapEnum); of the world's where none is meant.
const MapParams& mapParams(int map);

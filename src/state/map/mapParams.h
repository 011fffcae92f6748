#pragma once
#include <string>
#include <string_view>

#include "state/map/mapGrid.h"
#include "state/map/mapMarches.h"

// What tells the world map and the two battle maps apart; what each shows and opens stands in its class.
struct MapParams {
    int map;  // m_MapEnum
    const MapGrid& grid;
    const MarchKinds& marches;
    const char* controller;  // of the server: "map"
    const char* orders;      // the same, as it is spelt for what concerns one march
    double zoom;             // at which it is first shown
    bool toldWhole;          // each answer tells of all that stands on it, wherever the player looks

    std::string method(std::string_view name) const;  // with the controller before it
};

// Of that map (m_MapEnum); of the world's where none is meant.
const MapParams& mapParams(int map);

#pragma once
#include <string>
#include <string_view>

#include "state/map/mapGrid.h"
#include "state/map/mapMarches.h"

// The numbers and names that differ between the world map and the two battle maps. Each map also has a class, which
// decides how things look there and what a tap opens.
struct MapParams {
    int map;  // m_MapEnum
    const MapGrid& grid;
    const MarchKinds& marches;
    const char* controller;  // the server's name for the map's methods, such as "map"
    const char* orders;      // another spelling of `controller`, which the server expects in orders about one march
    double zoom;             // zoom when the map is first shown
    bool toldWhole;          // true: each answer describes the whole map, not only the part around the view

    std::string method(std::string_view name) const;  // full name of a request, such as "map/acceQueue"
};

// The parameters of a map of m_MapEnum; the world map's for any other number.
const MapParams& mapParams(int map);

#pragma once
#include "kit/ui.h"
#include "state/map/mapGrid.h"

class MapLayer;

// Points from the middle of the screen to the player's castle while that is out of sight, says how far it is, and leads
// there when it is tapped. It makes room for an open ring, whose buttons may lie anywhere.
class HomeArrow : public Image {
public:
    HomeArrow(MapLayer& map, Vec2 center, double radius_y, double radius_x);
    void arrowUpdate(Tile current, Tile home, Vec2 currentPositionCenter);

private:
    MapLayer& map_;
    Vec2 center_, radius_;
    Label* distance_;
    bool away_ = false;  // the castle is out of sight
};

// Turns while the map waits for news that are slow to come.
class MapLoading : public Image {
public:
    MapLoading();
    void show(bool waits);

private:
    int soon_ = 0;
};

#pragma once
#include "kit/ui.h"
#include "state/map/mapGrid.h"

class MapLayer;

// An arrow that points to the player's castle while the castle is out of sight, with the distance. A tap leads there.
// The arrow hides while a ring is open, because it could cover the ring's buttons.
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

// A wheel that turns while the map waits for a slow answer.
class MapLoading : public Image {
public:
    MapLoading();
    void show(bool waits);

private:
    int soon_ = 0;
};

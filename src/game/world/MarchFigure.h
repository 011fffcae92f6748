#pragma once
#include <memory>

#include "stage/node.h"
#include "state/map/mapRecords.h"

class MapLayer;
struct MarchTroops;

// The ends of a march, as points of the map.
struct MarchWay {
    stage::Vec2 beginPosition, endPosition;
};

// A march as it is seen on the map. It moves by the server's time and fights when it arrives.
class MarchFigure : public stage::Node {
public:
    static std::shared_ptr<MarchFigure> create(MapLayer& map, const QueueServerData& march, const MarchWay& way,
                                               MarchTroops troops);
    virtual bool touchEnable() const = 0;  // until it arrives
    virtual bool fights() const = 0;       // the battle at the target is being shown
};

// Whether the march is the player's own or heads for something of the player's.
bool isAboutSelfQueue(const MapLayer& map, const QueueServerData& march);

// The line of arrows along which a march moves.
namespace worldMapLayer_line {
stage::NodePtr create(const MapLayer& map, const QueueServerData& march, const MarchWay& way);
}

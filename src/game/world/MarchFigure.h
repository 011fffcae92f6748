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

// An army on its way: it walks by the server's time, fights when it arrives, and can be tapped until then.
class MarchFigure : public stage::Node {
public:
    static std::shared_ptr<MarchFigure> create(MapLayer& map, const QueueServerData& march, const MarchWay& way,
                                               MarchTroops troops);
    virtual bool touchEnable() const = 0;
};

// It is the player's own, or aimed at something of his.
bool isAboutSelfQueue(const MapLayer& map, const QueueServerData& march);

// The line that it walks along; its pattern flows towards the end.
namespace worldMapLayer_line {
stage::NodePtr create(const MapLayer& map, const QueueServerData& march, const MarchWay& way);
}

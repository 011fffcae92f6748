#pragma once
#include "game/world/mapGrid.h"
#include "game/world/mapRecords.h"

// The windows about what stands on a map; see mapRingClick.cpp for who opens them.
namespace resInfoLayer {  // what such an element is
void open(int elementId);
}
namespace mapPlayerInfoView {  // another lord
void open(long long player);
}
namespace detectLayer {  // scouts go out
void open(const BuildServerData& target);
}
namespace cityBufferLayer {  // what works on the own castle
void open();
}
namespace mapResGetInfoLayer {  // who gathers there
void open(const BuildServerData& field, bool isStronghold = false);
}
namespace AllianceManorLayer {  // the alliance's buildings
void open(int elementId);
void openToPlace(Tile tile);  // to put one there
}  // namespace AllianceManorLayer
namespace AllianceManorInfoLayer {
void open(int elementId, const BuildServerData& build);
}
namespace AllianceManorResource {  // its warehouse
enum Page { store = 1, take };
void open(Page page, const BuildServerData& build);
}  // namespace AllianceManorResource
namespace AllianceMoveInvite {  // a member is to move his castle there
void open(Tile tile);
}
namespace kingInfoLayer {
void open();
}
namespace kingEnthroneLayer {
void open();
}

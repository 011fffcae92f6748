// The home city: its map, the buildings on it and the ring of buttons around each.
//
// - Other features use `homeMapLayer`. The map's own files (game/city/homeMap*.cpp) share the state in homeMapState.h.
// - A tap on a building opens its ring (smallBuildMenu). smallMenuClick.cpp has a row for each button with its
//   action. The table Build lists the buttons of each building.
// - homeMapHelper.cpp lists the marks of a building in two tables, bubbles and effects. Each row names the buildings
//   that have the mark, and its condition.
// - A new bubble takes a row there, and one in homeAir.cpp with its picture and the action of a tap.
// - homeMapTimers.cpp lists the regular checks while the city is shown.
// - docs/city.md tells how the map and its pictures are made.
#pragma once
#include <functional>
#include <string>

#include "data/value.h"
#include "stage/node.h"

struct PlayerBuild;
namespace data {
struct Build;
}

// Functions that the ring menus, the bubbles over buildings and the windows about buildings share.
namespace homeBuilding {

// Stores a building's new record from a reply and redraws its place. Ignores anything that isn't a record.
void take(const data::Value& record);
void takeFinished(const data::Value& record);  // the same, with the effect of a finished building

// Finishes a running upgrade at once. This is free in its last minutes; earlier, the player is asked to pay gems.
void offerToFinish(const PlayerBuild& building, std::function<void()> finished = {});

// Leads to a building that an upgrade requires, or to a place where it can be built.
void leadTo(int configId);
// Points a finger at an empty place for that building. A tap there offers the building first. Does nothing for null.
void leadToPlotFor(const data::Build* wanted);

// The same as a tap on the building: opens its window, or says which building has to be raised first.
void enterObservatory();
void enterShrine();

}  // namespace homeBuilding

// The map of the home city. While it isn't shown, these functions do nothing and return null or 0. A place is an id of
// Build_position.
namespace homeMapLayer {
stage::NodePtr create();                  // for the map root
int getClearingWithBuildID(int buildID);  // an empty place for such a building, or 0; works without the map, too

// ---- the nodes of a place
stage::Node* getBuildButtonWithPlace(int place);     // the button of the building
stage::Node* getBuildImageViewWithPlace(int place);  // the building's picture
stage::Node* getBubbleWithPlace(int place);          // the bubble that a tap on the building fires; null without one
stage::Node*
getMapNormalizationPanel();  // holds the plates and effects of all places; their names begin with the place

// ---- the menu around a building
void closeSmallBuildMenu();
void setTipMenuID(int tipMenuId);  // points out a button of the open ring; 0 removes the mark

// ---- the camera
void moveToCenterForGuide(int place);                  // scrolls the place to the middle
void moveToCenterAndOpenInterfaceForGuide(int place);  // the same, and opens its ring or points at it
void moveToOriginForBuildSelect();                     // back to the view before the choice of what to build
void playGoWorld();                                    // for the way to the world map; shows nothing
void playFromWorldComeBack();                          // the player comes back: the city zooms in
void playGuide_1(std::function<void()> endCallback);   // the tutorial's scene at the wall

// ---- the blur around the chosen building
void openBlurForBuildInterface(bool direct = false);  // direct: at once, not together with the camera
void closeBlurForBuildInterface(bool direct = false);

void onPowerSaveOpen();  // saving power stops the water and the weather
void onPowerSaveClose();
}  // namespace homeMapLayer

// The soldiers on the drill ground of the home city, and those who walk there from their camps.
namespace homeMapArmyShow {
void reviewShowWithServerData();  // shows as many as the player has now
void pushArmy(int kind);          // a soldier of that kind (m_SoldierOriginType) walks there
}  // namespace homeMapArmyShow

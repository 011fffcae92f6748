#pragma once
#include <functional>
#include <string>

#include "data/value.h"
#include "stage/node.h"

struct PlayerBuild;
namespace data {
struct Build;
}

// What the ring menus, the bubbles over buildings and the windows about them share.
namespace homeBuilding {

// Takes a building's new record from a reply; the place redraws itself. What is no record changes nothing.
void take(const data::Value& record);
void takeFinished(const data::Value& record);  // and lights the building up: it has just been built or raised

// Ends a running upgrade: for nothing in its last minutes, before them for gems when the player agrees to the price.
void offerToFinish(const PlayerBuild& building, std::function<void()> finished = {});

// Leads to the building that an upgrade still needs, or to where it can be built.
void leadTo(int configId);
// Leads to an empty place that takes it, where the choice of what to build begins with it. Nothing for no building.
void leadToPlotFor(const data::Build* wanted);

}  // namespace homeBuilding

// The map of the home city. Nothing happens and nothing is given while it isn't shown. Places are ids of
// Build_position.
namespace homeMapLayer {
stage::NodePtr create();                  // for the map root
int getClearingWithBuildID(int buildID);  // an empty place that takes such a building, or 0; works without the map too

// ---- the nodes of a place
stage::Node* getBuildButtonWithPlace(int place);     // the building, as what is tapped
stage::Node* getBuildImageViewWithPlace(int place);  // its picture
stage::Node* getBubbleWithPlace(int place);          // the bubble that a tap on the building fires, too
stage::Node* getMapNormalizationPanel();             // holds every place's plates and effects, named after it

// ---- the menu around a building
void closeSmallBuildMenu();
void setTipMenuID(int tipMenuId);  // marks the open ring's button that the player should press; 0 marks none

// ---- the camera
void moveToCenterForGuide(int place);                  // scrolls that building place to the middle
void moveToCenterAndOpenInterfaceForGuide(int place);  // and opens its menu
void moveToOriginForBuildSelect();                     // back to where the player was before he chose what to build
void playGoWorld();                                    // the player leaves for the world map
void playFromWorldComeBack();                          // and comes back: the city draws near
void playGuide_1(std::function<void()> endCallback);   // the tutorial's scene at the wall

// ---- all but what matters is blurred
void openBlurForBuildInterface(bool direct = false);  // direct: at once, else along with the camera
void closeBlurForBuildInterface(bool direct = false);

void onPowerSaveOpen();  // no moving water and no weather while power is saved
void onPowerSaveClose();
}  // namespace homeMapLayer

// The soldiers who stand on the drill ground of the home city, and those who walk there from their camps.
namespace homeMapArmyShow {
void reviewShowWithServerData();  // shows anew how many there are
void pushArmy(int kind);          // one of that kind (m_SoldierOriginType) walks to the ground
}  // namespace homeMapArmyShow

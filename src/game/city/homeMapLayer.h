#pragma once
#include <functional>
#include <map>
#include <string>

#include "doors/city.h"
#include "game/city/PlaceEntry.h"
#include "stage/node.h"

class smallBuildMenu;

// The map of the home city. While it isn't shown, these functions do nothing and return null or 0. A place is an id of
// Build_position.
namespace homeMapLayer {

// ---- the places
void onClickPlace(int place);           // the same as a tap there
const PlaceEntry* getEntry(int place);  // the building that is drawn there; null for an empty place
const std::map<int, PlaceEntry>& getEntries();
// Draws the building of that record at the place; without a record the place is drawn empty.
void updateBuildingWithMsgDataAndPlace(PlayerBuildMode::Build record, int place);
void updateWithAutoMsg();      // draws each place whose building has changed
void backgroundCheckChange();  // draws the land that fits the main building's level

// ---- the nodes of a place
stage::Node* getShowArmyRootNode();  // the holder of the figures on the drill ground
void addAutoEffectTop(int place, stage::NodePtr effect);
void addAutoEffectBottom(int place, stage::NodePtr effect);

// ---- the menu around a building
void openSmallBuildMenu(int place);
smallBuildMenu* getSmallBuildMenu();  // null while none is open

// ---- bars and tips
void addOrEnableProgress(const stage::Node& anchor, const PlaceEntry& entry);
void removeProgress(int place);
stage::Vec2 convertToProgressNodeSpace(stage::Vec2 worldPoint);
void showCitySoldierTips(stage::Vec2 at, int tip, double seconds);  // a row of City_tips
void showTip(stage::Vec2 at, const std::string& text, double seconds);
void bubbleFired();      // a tap has fired a bubble: the next refresh is left out
bool takeBubbleFired();  // whether that happened since the last call

// ---- the camera
void jumpToCenterWithPositionForGuide(stage::Vec2 point);  // at once; the point is one of the map
void moveToCenterWithPositionForGuide(stage::Vec2 point);
void moveToCenterAndScaleToConstForGuide(int place);  // the camera also zooms in
void createHand(int place);                           // shows a finger that points at the place
void removeHand();
void moveToCenterForBuildSelect(int place);  // zooms in while the player chooses what to build

// ---- the blur around the chosen building
void openBlurForSmallMenu();
void closeBlurForSmallMenu();
void updateShowScreenGaussianBlur();

}  // namespace homeMapLayer

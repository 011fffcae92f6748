#pragma once
#include <functional>
#include <map>
#include <string>

#include "doors/city.h"
#include "game/city/PlaceEntry.h"
#include "stage/node.h"

class smallBuildMenu;

// The map of the home city. Nothing happens and nothing is given while it isn't shown. Places are ids of
// Build_position.
namespace homeMapLayer {

// ---- the places
void onClickPlace(int place);           // as a tap there does
const PlaceEntry* getEntry(int place);  // what stands there, as it is drawn; nothing for an empty place
const std::map<int, PlaceEntry>& getEntries();
// Shows what the record says at that place; without a record the place is empty.
void updateBuildingWithMsgDataAndPlace(PlayerBuildMode::Build record, int place);
void updateWithAutoMsg();      // every place whose building has changed
void backgroundCheckChange();  // the land that the main building's level calls for

// ---- the nodes of a place
stage::Node* getShowArmyRootNode();  // holds the drill ground's figures
void addAutoEffectTop(int place, stage::NodePtr effect);
void addAutoEffectBottom(int place, stage::NodePtr effect);

// ---- the menu around a building
void openSmallBuildMenu(int place);
smallBuildMenu* getSmallBuildMenu();  // the open one

// ---- bars and tips
void addOrEnableProgress(const stage::Node& anchor, const PlaceEntry& entry);
void removeProgress(int place);
stage::Vec2 convertToProgressNodeSpace(stage::Vec2 worldPoint);
void showCitySoldierTips(stage::Vec2 at, int tip, double seconds);  // a row of City_tips
void showTip(stage::Vec2 at, const std::string& text, double seconds);
void bubbleFired();      // by a tap: the next refresh leaves it alone
bool takeBubbleFired();  // whether one did since the last question

// ---- the camera
void jumpToCenterWithPositionForGuide(stage::Vec2 point);  // a point of the map, at once
void moveToCenterWithPositionForGuide(stage::Vec2 point);
void moveToCenterAndScaleToConstForGuide(int place);  // and draws nearer
void createHand(int place);                           // a finger that points at it
void removeHand();
void moveToCenterForBuildSelect(int place);  // draws near for the choice of what to build there

// ---- all but what matters is blurred
void openBlurForSmallMenu();
void closeBlurForSmallMenu();
void updateShowScreenGaussianBlur();

}  // namespace homeMapLayer

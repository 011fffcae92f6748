#pragma once
#include <functional>
#include <map>
#include <string>

#include "game/city/PlaceEntry.h"
#include "stage/node.h"

class smallBuildMenu;

// The map of the home city. Nothing happens and nothing is given while it isn't shown. Places are ids of
// Build_position.
namespace homeMapLayer {

stage::NodePtr create();  // for the map root

// ---- the places
void onClickPlace(int place);           // as a tap there does
const PlaceEntry* getEntry(int place);  // what stands there, as it is drawn; nothing for an empty place
const std::map<int, PlaceEntry>& getEntries();
// Shows what the record says at that place; without a record the place is empty.
void updateBuildingWithMsgDataAndPlace(PlayerBuildMode::Build record, int place);
void updateWithAutoMsg();                 // every place whose building has changed
void backgroundCheckChange();             // the land that the main building's level calls for
int getClearingWithBuildID(int buildID);  // an empty place that takes such a building, or 0; works without the map too

// ---- the nodes of a place
stage::Node* getBuildButtonWithPlace(int place);     // the building, as what is tapped
stage::Node* getBuildImageViewWithPlace(int place);  // its picture
stage::Node* getShowArmyRootNode();                  // holds the drill ground's figures
stage::Node* getMapNormalizationPanel();             // holds every place's plates and effects, named after it
void addAutoEffectTop(int place, stage::NodePtr effect);
void addAutoEffectBottom(int place, stage::NodePtr effect);

// ---- the menu around a building
void openSmallBuildMenu(int place);
void closeSmallBuildMenu();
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
void moveToCenterForGuide(int place);                  // scrolls that building place to the middle
void moveToCenterAndScaleToConstForGuide(int place);   // and draws nearer
void moveToCenterAndOpenInterfaceForGuide(int place);  // and opens its menu
void createHand(int place);                            // a finger that points at it
void removeHand();
void moveToCenterForBuildSelect(int place);           // draws near for the choice of what to build there
void moveToOriginForBuildSelect();                    // and back to where the player was
void playGoWorld();                                   // the player leaves for the world map
void playFromWorldComeBack();                         // and comes back: the city draws near
void playGuide_1(std::function<void()> endCallback);  // the tutorial's scene at the wall

// ---- all but what matters is blurred
void openBlurForSmallMenu();
void closeBlurForSmallMenu();
void updateShowScreenGaussianBlur();
void openBlurForBuildInterface(bool direct = false);  // direct: at once, else along with the camera
void closeBlurForBuildInterface(bool direct = false);

void onPowerSaveOpen();  // no moving water while power is saved
void onPowerSaveClose();

}  // namespace homeMapLayer

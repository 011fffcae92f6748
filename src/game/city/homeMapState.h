#pragma once
#include <array>
#include <map>
#include <optional>
#include <string_view>

#include "game/city/PlaceEntry.h"
#include "stage/widgets/map_view.h"

class HomeBlur;

// The state that the files of the home city's map (homeMap*.cpp) share. All other files use homeMapLayer.h.
namespace homeMap {

// The nodes and the data of the map. The nodes from `land` to `menus`, except `blur`, are as large as the map. Later
// ones lie above earlier ones. All nodes are null while the city isn't shown.
struct State {
    stage::Node* root = nullptr;  // the whole city, as large as the screen
    stage::Node* arrivalZoom = nullptr;
    stage::Node* selectZoom = nullptr;  // zooms in while the player chooses what to build
    stage::MapView* view = nullptr;

    stage::Node* land = nullptr;      // the layout with background, places and plates
    stage::Node* soldiers = nullptr;  // on the drill ground; may be null
    stage::Node* effects = nullptr;
    stage::Node* bars = nullptr;
    HomeBlur* blur = nullptr;
    stage::Node* bubbleTouch = nullptr;
    stage::Node* tips = nullptr;
    stage::Node* menus = nullptr;

    stage::Node* plates = nullptr;        // "Panel_dw" of the layout
    std::map<int, stage::Node*> widgets;  // the building places
    std::map<int, PlaceEntry> entries;    // the drawn buildings; an empty place has no entry
    std::array<int, 2> background{};      // sprites of "Image_1" and "Image_2"; 0 before the first

    bool bubbleFired = false;
    // The place that the finger points at. `menu` is the button to press in the ring there, or on an empty place the
    // building to choose.
    struct Errand {
        int place = 0, menu = 0;
    } errand;
    struct Look {
        stage::Vec2 offset;
        double seconds;  // duration of the camera's way to the place
    };
    std::optional<Look> beforeSelect;  // the view before the choice of what to build
};

State& state();

void build();  // builds the map in the view
void showMovingWater(bool moving);
void drawCity(stage::Canvas& canvas);  // for the blur, without menus and tips
void showCity(bool drawn);             // turns the ordinary drawing on or off

stage::Node* widget(int place);  // null for an unknown place
// One of the place's nodes in "Panel_dw": plate(1001, "_Image_15").
stage::Node* plate(int place, std::string_view ending);
void showNamePlates();  // of all buildings inside the city, or only of the one with an open ring
// From now on the plates and the bar of a building fade while a control of the frame lies over one of them. Otherwise
// scraps of their words would look out between the buttons. `root` is the node of the whole city.
void fadeCoveredPlates(stage::Node& root);

enum Tag {
    menuTag = 1901,
    handTag = 1902,
    zoomTag = 1903,
    fireTag = 1906,
    storyTag = 1907,
    fade1Tag = 1908,
    fade2Tag = 1909,
};

}  // namespace homeMap

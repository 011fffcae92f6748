#pragma once
#include <array>
#include <map>
#include <optional>
#include <string_view>

#include "game/city/PlaceEntry.h"
#include "stage/widgets/map_view.h"

class HomeBlur;

// What the files of the home city's map (homeMap*.cpp) share. Others go through homeMapLayer.h.
namespace homeMap {

// The layout of the map and everything on it. All nodes are as large as the map and lie on its lower left corner,
// later ones above earlier ones.
struct State {
    stage::Node* root = nullptr;  // nothing while the city isn't shown: then none of the others is there either
    stage::Node* arrivalZoom = nullptr;
    stage::Node* selectZoom = nullptr;  // nearer, while the player chooses what to build
    stage::MapView* view = nullptr;

    stage::Node* land = nullptr;      // the layout: background, places, plates
    stage::Node* soldiers = nullptr;  // of the drill ground; may be missing
    stage::Node* effects = nullptr;
    stage::Node* bars = nullptr;
    HomeBlur* blur = nullptr;
    stage::Node* bubbleTouch = nullptr;
    stage::Node* tips = nullptr;
    stage::Node* menus = nullptr;

    stage::Node* plates = nullptr;        // "Panel_dw" of the layout
    std::map<int, stage::Node*> widgets;  // of the places
    std::map<int, PlaceEntry> entries;    // what is drawn at them; nothing for an empty place
    std::array<int, 2> background{};      // the sprites that "Image_1" and "Image_2" show; 0 before the first

    bool bubbleFired = false;
    // Where the finger points, and the button that is to be pressed in the ring there; on an empty place, what is to be
    // built.
    struct Errand {
        int place = 0, menu = 0;
    } errand;
    struct Look {
        stage::Vec2 offset;
        double seconds;  // the way there took
    };
    std::optional<Look> beforeSelect;  // where the player was before choosing what to build
};

State& state();

void build();  // lays out the map in the view
void showMovingWater(bool moving);
void drawCity(stage::Canvas& canvas);  // without menus and tips, for the blur
void showCity(bool drawn);             // whether it is drawn by itself

stage::Node* widget(int place);  // nothing for an unknown place
// One of the place's nodes in "Panel_dw": plate(1001, "_Image_15").
stage::Node* plate(int place, std::string_view ending);
void showNamePlates();  // those inside the city; while a menu is open, only that of its building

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

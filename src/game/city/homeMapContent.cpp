// Builds the map of the home city and handles the touches on it.
#include "core/Consts.h"
#include "core/display.h"
#include "core/saveCache.h"
#include "data/tables.h"
#include "game/city/homeBlurLayer.h"
#include "game/city/homeLife.h"
#include "game/city/homeMapArmyShow.h"
#include "game/city/homeMapHelper.h"
#include "game/city/homeMapLayer.h"
#include "game/city/homeMapState.h"
#include "game/city/spriteWave.h"
#include "kit/gameTools.h"
#include "stage/canvas.h"
#include "stage/director.h"
#include "stage/widgets/tap.h"

namespace {

// decorate gives these names and showMovingWater looks the nodes up by them, so both must use the
// same ones.
constexpr const char *waveName = "wave", *waterfallName = "waterfall";

// Gives the sheet the size of the map, so all sheets share the map's coordinates. A null sheet
// yields null and adds nothing, which leaves the field in the state null.
Node* addSheet(Node& map, NodePtr sheet = std::make_shared<Node>()) {
    if (!sheet) return nullptr;
    sheet->setSize(map.size());
    return map.add(std::move(sheet));
}

// Mirror images of the land beyond its left, right and lower edge. They are seen while the player chooses what to build
// near an edge, since the camera then leaves the map.
class Beyond : public Node {
public:
    // Keeps plain pointers to the two images. They stay valid because this node is added to the
    // land that holds them.
    explicit Beyond(const Node& land)
        : halves_{&land.get<Image>("Image_1"), &land.get<Image>("Image_2")}, whole_(land.size()) {}

protected:
    void draw(stage::Canvas& canvas) override {
        for (const Image* half : halves_) {
            if (!half->picture()) continue;
            const Size size = half->size();
            const Vec2 here = half->position();
            // Reflects the image at the left edge, x = 0. On a map 2000 wide, halves at 0 and
            // 1000, each 1000 wide, go to -1000 and -2000. Adding twice the map's width reflects
            // them at the right edge instead, to 3000 and 2000.
            const double mirrored = -here.x - size.width;
            // Each half is drawn five times: left and right of the map, straight below it, and in
            // both lower corners, where it is flipped both ways.
            for (const bool below : {false, true}) {
                const double y = below ? -size.height : 0;
                if (below) canvas.picture(half->picture(), {here.x, y, size.width, size.height}, false, true);
                for (const double x : {mirrored, mirrored + 2 * whole_.width})
                    canvas.picture(half->picture(), {x, y, size.width, size.height}, true, below);
            }
        }
    }

private:
    std::array<const Image*, 2> halves_;
    Size whole_;
};

void decorate(Node& ground) {
    const auto put = [&ground](NodePtr thing, const char* name, Vec2 place) {
        thing->setName(name);
        thing->setPosition(place);
        ground.add(std::move(thing));
    };
    const auto animation = [](const char* name) {
        auto moving = gameTools::LoadVelaAni(name);
        moving->play("Animation1");
        return moving;
    };
    const NodePtr wave = spriteWave::create();
    wave->setAnchor(0.5, 0.5);
    put(wave, waveName, {3134, 468});
    put(animation("Effect_Ship"), "ship", {3185, 685});
    put(animation("Effect_ZhuChengPuBu"), waterfallName, {2580, 715});
    constexpr int onTheBridge = 4;  // the layout draws the bridge there
    if (auto walkers = homeMapTispSoldier::create()) ground.add(std::move(walkers), onTheBridge);
    // Has to come after the wave and the waterfall are on the ground, since they are looked up
    // there by name.
    homeMap::showMovingWater(g_saveCache->number("power_save") == 0);
}

// ---- touches

// Runs the action of the bubble at that point. Returns false when there is no bubble.
bool fireBubbleAt(Vec2 point) {
    // Returns right after the first hit. The action may change the entries and remove bubbles, so
    // neither loop may go on after it.
    for (const auto& [place, entry] : homeMapLayer::getEntries())
        for (Bubble* bubble : homeMapHelper::getAirs(place)) {
            if (!bubble->isCanClick() || !bubble->contains(point)) continue;
            const PlaceEntry held = entry;  // a copy, since the action may redraw the place
            // Compared before the bubble fires, since firing may remove it. The finger goes away
            // only if it points at this very place.
            const bool raises = bubble == homeMapHelper::getAir(place, AirType::levelUp_free);
            if (raises && homeMap::state().errand.place == place) homeMapLayer::removeHand();
            homeMapLayer::bubbleFired();
            bubble->fire(held);
            return true;
        }
    return false;
}

// A finger that begins on a bubble may be drawn over others to fire them, too. The map doesn't scroll meanwhile.
void installBubbles(Node& glass) {
    const auto scroll = [](bool on) {
        // The view is looked up anew each time, because the city may be gone when the finger is
        // lifted.
        if (stage::MapView* view = homeMap::state().view) view->setScrollable(on);
    };
    glass.onTouch({
        .begin =
            [scroll](const stage::Touch& touch) {
                // A touch that hits no bubble is refused, which leaves it to the map and the
                // buildings.
                if (!fireBubbleAt(touch.place)) return stage::Answer::refuse;
                homeMapLayer::closeSmallBuildMenu();
                scroll(false);
                return stage::Answer::claim;
            },
        .move = [](const stage::Touch& touch) { fireBubbleAt(touch.place); },
        .end = [scroll](const stage::Touch&) { scroll(true); },
        .cancel = [scroll](const stage::Touch&) { scroll(true); },
        .watches = true,  // the glass covers the whole city, and most touches belong to the buildings below it
    });
}

// Cancels the taps of all other fingers before the work runs.
template <class Work>
auto alone(Work work) {
    // Takes any arguments and drops them, so the same wrapper fits handlers with different
    // parameters.
    return [work](auto&&...) {
        stage::director().cancelTouches();
        work();
    };
}

void installPlace(int place, Button& widget) {
    // Looks the picture up at each touch and does without it if the place has none. Both the end
    // and the cancelling of a touch must lighten it again, or the building would stay dark.
    const auto darken = [&widget](bool dark) {
        if (Node* picture = widget.child("Image_diji")) picture->setShader(dark ? "shader_OverlayBlack" : "");
    };
    widget.onClick(alone([place] { homeMapLayer::onClickPlace(place); }));
    widget.onTouch({
        .begin =
            [&widget, darken](const stage::Touch& touch) {
                if (!widget.contains(touch.place)) return stage::Answer::refuse;
                darken(true);
                // Watching leaves the click itself to the button.
                return stage::Answer::watch;
            },
        .end = [darken](const stage::Touch&) { darken(false); },
        .cancel = [darken](const stage::Touch&) { darken(false); },
        .watches = true,
    });
}

void installPlaces(homeMap::State& map) {
    for (const data::Build_position& row : g_data->build_position) {
        // The layout names each place by its id in the table. A place missing there gets no
        // widget, and homeMap::widget returns null for it from then on.
        auto* widget = dynamic_cast<Button*>(map.land->child(std::to_string(row.id)));
        if (!widget) {
            host::warn("the map of the home city has no place ", row.id);
            continue;
        }
        map.widgets[row.id] = widget;
        installPlace(row.id, *widget);
    }
}

}  // namespace

void homeMap::build() {
    State& map = state();
    const NodePtr land = stage::loadLayout("map_1");
    const Size size = land->size(), screen = g_display->size;
    map.view->setContentSize(size);
    // The lower limit keeps the map at least as large as the screen in both directions. A screen
    // 1800 wide on a map 2000 wide raises it from 0.75 to 0.9.
    map.view->setZoomRange(std::max({0.75, screen.width / size.width, screen.height / size.height}), 1.6);

    Node& content = map.view->content();
    // The order of these sheets matters. The blur is added after the land, soldiers, effects and
    // bars, which it stands in for, and before the tips and menus, which stay sharp.
    map.land = addSheet(content, land);
    map.plates = &land->get("Panel_dw");
    map.soldiers = addSheet(content, homeMapArmyShow::create());
    map.effects = addSheet(content);
    map.bars = addSheet(content);
    map.blur = content.add(homeBlurLayer::create({drawCity, showCity}));
    map.bubbleTouch = addSheet(content);
    map.tips = addSheet(content);
    map.menus = addSheet(content);

    land->add(std::make_shared<Beyond>(*land), -1);
    Node& ground = land->get("Panel_1");
    decorate(ground);
    stage::onTap(ground, alone([] { homeMapLayer::closeSmallBuildMenu(); }));
    installBubbles(*map.bubbleTouch);
    installPlaces(map);
    // Needs the widgets that installPlaces has just collected. Places without a building are
    // passed on as well, with a null building.
    for (const auto& [place, widget] : map.widgets)
        homeMapLayer::updateBuildingWithMsgDataAndPlace(g_PlayerBuildMode->FindBuild_Place(place), place);
    homeMapLayer::backgroundCheckChange();
}

void homeMap::showMovingWater(bool moving) {
    // Does nothing before the map is built or after the city is gone.
    const Node* land = state().land;
    if (!land) return;
    for (const char* water : {waveName, waterfallName}) land->get("Panel_1").get(water).setVisible(moving);
}

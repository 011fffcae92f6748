#include "game/world/mapPlacement.h"

#include <algorithm>

#include "core/Consts.h"
#include "core/localization.h"
#include "core/musicManager.h"
#include "core/resManager.h"
#include "data/tables.h"
#include "doors/frame.h"
#include "game/world/MapLayer.h"
#include "game/world/mapMenus.h"
#include "kit/BaseLayer.h"
#include "kit/gameTools.h"
#include "kit/msgBox.h"
#include "kit/screenRoom.h"
#include "state/AllianceMode.h"
#include "state/BagMode.h"
#include "state/PlayerMode.h"
#include "state/format.h"
#include "state/unionMoveCity.h"

using mapPlacement::Placing;
using stage::Answer, stage::Touch;

namespace {

enum class Mode { move_city = 1, build, invite };

constexpr int c_move_city_item_id = 21300, allianceMoveItem = 21400;
constexpr int c_move_city_gem_count = 10000, gemsInBattle = 1000;
constexpr double frameIsFull = 0.6;  // seconds until the frame around a map that was just entered is complete
constexpr Color freeTint{0, 255, 0}, takenTint{255, 0, 0};

Tile operator+(Tile a, Tile b) { return {a.x + b.x, a.y + b.y}; }
Tile operator-(Tile a, Tile b) { return {a.x - b.x, a.y - b.y}; }

// The step by which the map scrolls while a finger drags the copy near an edge of the view.
Tile edgeStep(Vec2 finger, Size view) {
    constexpr double sides = 230, top = 190, bottom = 200;
    constexpr Tile steps[3][3] = {{{0, 1}, {-1, 1}, {-1, 0}},  // left edge: at the bottom, between, at the top
                                  {{1, 1}, {0, 0}, {-1, -1}},
                                  {{1, 0}, {1, -1}, {0, -1}}};
    const auto band = [](double at, double low, double high) { return at < low ? 0 : at > high ? 2 : 1; };
    return steps[band(finger.x, sides, view.width - sides)][band(finger.y, bottom, view.height - top)];
}

// The item that pays for moving the castle there; null if the player has to pay with gems.
const data::Item* moveItem(Tile to) {
    if (gameTools::canUseUnionMoveCity(to.x, to.y)) return g_data->item.find(allianceMoveItem);
    return g_BagMode->findItemNumberById(c_move_city_item_id) > 0 ? g_data->item.find(c_move_city_item_id) : nullptr;
}

// The copy of the element, with its buttons.
class Ghost : public Node {
public:
    Ghost(MapLayer& map, const data::Map_Element& row, Mode mode, Placing placing)
        : map_(map), row_(row), mode_(mode), placing_(std::move(placing)) {
        const int side = data::footprintSide(row);
        setName("ghost");
        setSize({MapGrid::m_SingleSize.width * side, MapGrid::m_SingleSize.height * side});
        setAnchor(0.5, 0.5 / side);  // the middle of the origin, which is the lowest tile
        addTiles();
        addButtons();
        onTouch({.begin = [this](const Touch& touch) { return grab(touch); },
                 .move = [this](const Touch& touch) { drag(touch); },
                 .end =
                     [this](const Touch&) {
                         letGo();
                         makeRoom();
                     },
                 .cancel = [this](const Touch&) { letGo(); }});
        moveTo(placing_.start);
        later(0, [this] { makeRoom(); });
        later(frameIsFull, [this] { makeRoom(); });
        // The map may learn only later what stands here, and somebody may settle meanwhile.
        every(0.5, [this] {
            if (!held_) moveTo(origin_);
        });
    }

private:
    enum Z { ground, buttons = 100 };  // the pieces lie between them, nearer ones above

    bool inBattle() const { return map_.params.map != m_MapEnum::world; }
    int gems() const { return inBattle() ? gemsInBattle : c_move_city_gem_count; }

    void addTiles() {
        for (std::size_t i = 0; i < row_.x_y.size(); ++i) {
            const data::TileOffset offset = row_.x_y[i];
            const Vec2 foot = MapGrid::oPosition_offsetBigTileIndex_2_nPosition({width() / 2, 0}, offset);
            const auto stand = [&](const std::string& picture, int z) {
                Image* image = add(std::make_shared<Image>(picture), z);
                image->setAnchor(0.5, 0);
                image->setPosition(foot);
                return image;
            };
            masks_.push_back(stand("worldmap_image_input_mask.png", ground));
            if (i < row_.img.size())
                stand(resManager::getResPath(row_.img[i]), buttons - 1 + offset.dx + offset.dy)->setOpacity(127);
        }
    }

    void addButtons() {
        panel_ = add(std::make_shared<stage::Standing>(), buttons);
        panel_->setPosition(width() / 2, 0);
        Node* layout = panel_->add(stage::loadLayout("worldMap_03"));
        layout->setPosition(-layout->width() / 2, -layout->height());
        if (inBattle()) panel_->setScale(0.95 / map_.params.zoom);  // the same size as rings on that map
        get("price").setVisible(mode_ == Mode::move_city);
        auto& ok = get<Button>("btn_place");
        if (mode_ != Mode::move_city)
            ok.setCaption(
                g_tr(mode_ == Mode::build ? "worldmap_build_menu_button_OK_BD" : "worldmap_build_menu_button_OK_IV"));
        Bound::actOn(ok, [this] { confirm(); });
        const auto leave = [this] {
            g_musicManager->playEffect(g_SOUNDS_CANCLE_PATH());
            map_.closeInputMenu();
            if (placing_.onCancel) placing_.onCancel();
        };
        Bound::actOn(get("btn_leave"), leave, Taps::silent);
        stage::tapByBackKey(get("btn_leave"));
    }

    // ---- its place

    void moveTo(Tile origin) {
        if (!map_.grid.has(origin)) return;
        origin_ = origin;
        setPosition(map_.grid.bigTileIndex_2_positionCenter(origin));
        for (std::size_t i = 0; i < masks_.size(); ++i)
            masks_[i]->setColor(isFree(row_.x_y[i], origin) ? freeTint : takenTint);
        get<Button>("btn_place").setEnabled(fits(origin));
        if (mode_ == Mode::move_city) showPrice();
    }

    bool fits(Tile origin) const {
        return std::ranges::all_of(row_.x_y, [&](data::TileOffset offset) { return isFree(offset, origin); });
    }

    // A castle may move to a place that overlaps its present one, but not to the same place.
    bool isFree(data::TileOffset offset, Tile origin) const {
        const Tile tile = origin + Tile{offset.dx, offset.dy};
        const auto there = map_.getTileData_bigTileIndex(tile);
        if (!there) return map_.grid.has(tile);
        const BuildServerData* home = mode_ == Mode::move_city ? map_.sync()->getMyHomeBuildServerData() : nullptr;
        return home && there->element == home->id && origin != Tile{home->x, home->y};
    }

    // Moves the view until nothing of the frame covers the buttons.
    void makeRoom() {
        if (held_) return;
        if (const auto clear = mapMenus::clearView(map_, *this, screenRoom::seenOf(*panel_)))
            map_.changePosition_Manual(*clear, true);
    }

    void showPrice() {
        const data::Item* item = moveItem(origin_);
        get<Image>("currency")
            .setPath(item ? resManager::getResPath(item->res_icon)
                          : gameTools::getCurrencyIcon(Consts::AllCurrencyType::Gem));
        get<Label>("count").setText(gameTools::groupedCount(item ? 1 : gems()));
    }

    void confirm() {
        if (mode_ != Mode::move_city || moveItem(origin_)) return finish();
        g_msgBox->showConsume(
            gems(), g_tr("worldmap_build_menu_move_consumption_tip", {{"cnt", gameTools::groupedCount(gems())}}),
            bound([this](long long) { finish(); }));
    }

    void finish() {
        map_.closeInputMenu();
        if (placing_.onOK) placing_.onOK(origin_);
    }

    // ---- dragging

    Tile tileUnder(const Touch& touch) const {
        return map_.grid.position_2_bigTileIndex(map_.worldPosition_2_position(touch.place));
    }

    Answer grab(const Touch& touch) {
        const double w = width(), h = height();
        const Diamond outline{{w / 2, h}, {0, h / 2}, {w / 2, 0}, {w, h / 2}};
        if (held_ || !outline.contains(toNode(touch.place))) return Answer::refuse;
        held_ = tileUnder(touch);
        map_.setMapScrollViewTouchEnabled(false);
        panel_->setVisible(false);
        return Answer::claim;
    }

    void drag(const Touch& touch) {
        if (!held_) return;
        if (const Tile tile = tileUnder(touch); map_.grid.has(tile) && tile != *held_) carry(tile - *held_);
        step_ = edgeStep(map_.getWorldPointInMapScrollView(touch.place), map_.getMapScrollViewSize());
        if (step_ == Tile{0, 0})
            stop(std::exchange(sliding_, 0));
        else if (!isRunning(sliding_))
            sliding_ = every(0.2, [this] { slide(); });
    }

    void carry(Tile by) {
        held_ = *held_ + by;
        moveTo(origin_ + by);
    }

    // Scrolls the map below the finger until its edge is reached.
    void slide() {
        const Tile before = map_.getBigTileIndex_CurrentLookAt();
        map_.offsetAddBigTileIndex_Manual(step_);
        carry(map_.getBigTileIndex_CurrentLookAt() - before);
    }

    void letGo() {
        if (!std::exchange(held_, std::nullopt)) return;
        stop(std::exchange(sliding_, 0));
        panel_->setVisible(true);
        map_.setMapScrollViewTouchEnabled(true);
    }
    void onExit() override { letGo(); }  // a second finger can remove the copy during a drag

    MapLayer& map_;
    const data::Map_Element& row_;
    const Mode mode_;
    const Placing placing_;
    std::vector<Image*> masks_;  // in the order of the element's tiles
    Node* panel_ = nullptr;
    Tile origin_, step_;
    std::optional<Tile> held_;  // tile under the finger during a drag
    int sliding_ = 0;
};

void open(int elementId, Mode mode, Placing placing) {
    auto& map = static_cast<MapLayer&>(currentMap());  // every map is a MapLayer
    const data::Map_Element* row = g_data->map_element.find(elementId);
    if (!map.shown() || !row) return;
    map.closeSmallMenu();
    map.closeInputMenu();
    map.layer(MapLayer::m_InputNode)->make<Ghost>(map, *row, mode, std::move(placing));
}

}  // namespace

void mapPlacement::openInputMenu_moveCity(Placing placing) {
    g_AllianceMode->reqAllAllianceData();  // the price depends on the place of the leader's castle
    open(getMyHome_mapElementID(), Mode::move_city, std::move(placing));
}

void mapPlacement::openInputMenu_build(int elementId, Placing placing) {
    open(elementId, Mode::build, std::move(placing));
}

void mapPlacement::openInputMenu_invite(Placing placing) {
    g_AllianceMode->reqAllAllianceData();
    open(data::kFirstCastleElement, Mode::invite, std::move(placing));
}

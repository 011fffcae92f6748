/*
 * Shows the whole world on one page, on which a tap on a tile or a mark moves the map there and
 * closes the page. MapInit loads the land first, since pointOf scales tiles to the land's size and
 * places the view ring, the royal city and the castles and forts by it. The alliance's forts are
 * added later, when the server answers. Buttons hide and show the zones and the alliance's marks.
 */
#include "doors/mapwindows.h"

#include "core/display.h"
#include "core/localization.h"
#include "doors/world.h"
#include "kit/BaseLayer.h"
#include "kit/gameTools.h"
#include "state/AllianceMode.h"
#include "state/PlayerMode.h"
#include "state/format.h"
#include "state/kingInfoData.h"

namespace {

using gameTools::Place;

constexpr Tile royalCity{619, 619};
// Levels of the fields in each zone, from the rim inwards.
constexpr const char* zoneLevels[] = {"1-3", "2-4", "3-5", "4-6", "5-7", "6-8"};

class SmallMapWindow : public BaseLayer {
public:
    SmallMapWindow() {
        setAnchor(0.5, 0.5);
        setPosition(g_display->center);
        // The page opens at double size and shrinks to its normal size within half a second.
        setScale(2);
        run(stage::scaleTo(0.5, 1));
        MapInit();
        add(gameTools::LoadVelaUI("worldMap_02_2", Place::leftTop));
        closeOn("btn_close");
        add(gameTools::LoadVelaUI("worldMap_02_3", Place::leftBottom));
        showViewCentre();
        showRoyalCity();
        InfoOnOff();
        createMapBuild();
    }

private:
    void MapInit() {
        add(stage::loadLayout("worldmap_02"));
        auto& scroll = ui<ScrollView>("scroll");
        scroll.setSize(g_display->visibleSize);
        scroll.setContentSize(size());
        stage::putCorner(scroll, g_display->left_bottom);
        // Centres the content: a page 1600 wide in a view of 1000 is placed at -300, so that 300
        // are hidden on either side.
        scroll.setPlace({(scroll.width() - width()) / 2, (scroll.height() - height()) / 2});
        // The counter goes up before it is used, so "1-3" goes to tishi1 and "6-8" to tishi6.
        for (int zone = 0; const char* levels : zoneLevels)
            setText("tishi" + std::to_string(++zone), g_tr("SmallMapResLevel") + levels);
        Node& land = ui("land");
        const auto tapped = [this, &land](const stage::Touch& touch) {
            // The touch is first converted to the land's own coordinates, as the page can be
            // scrolled. Taps beside the grid do nothing.
            const Tile tile = worldGrid.out_position_2_bigTileIndex(land.toNode(touch.place), land.size());
            if (worldGrid.has(tile)) goTo(tile);
        };
        stage::onTap(land, stage::TapHandler{.tap = tapped});
    }

    // The reverse of the conversion in the tap handler. The result is in the land's coordinates,
    // so the nodes placed with it must share its origin.
    Vec2 pointOf(Tile tile) const { return worldGrid.out_bigTileIndex_2_position(tile, ui("land").size()); }

    void goTo(Tile tile) {
        currentMap().goTo(tile);
        close();
    }

    void showViewCentre() {
        Node& ring = ui("view");
        ring.setPosition(pointOf(worldMap().getBigTileIndex_CurrentLookAt()));
        ring.run(stage::forEver(stage::sequence({stage::scaleTo(0.6, 0.5), stage::scaleTo(0.6, 1)})));
    }

    void showRoyalCity() {
        ui("palace").setPosition(pointOf(royalCity));
        regBtnCallback("palace", [this] { goTo(royalCity); });
        Node& opening = ui("opening");
        // Hangs the sign below the palace: with a palace 80 high, it sits 40 under the city's
        // point.
        opening.setPosition(pointOf(royalCity) - Vec2{0, ui("palace").height() / 2});
        auto& time = opening.get<Label>("time");
        // The layout's colour is taken here, before the first update can turn the text green, so
        // that it can be restored after the war.
        const auto update = [&caption = opening.get("caption"), &time, waiting = time.color()] {
            const bool atWar = g_kingInfo->isKingBattleStarted();
            caption.setVisible(!atWar);
            time.setText(atWar ? g_tr("kwar_Opening")
                               : gameTools::convertSecondToString(g_kingInfo->kingBattleSoonTime()));
            time.setColor(atWar ? Color{30, 230, 30} : waiting);
        };
        // Fills in the sign at once; the timer alone would leave the layout's text for the first
        // second.
        update();
        opening.every(1, update);
    }

    // ---- the buttons that show and hide marks

    void InfoOnOff() {
        add(gameTools::LoadVelaUI("worldMap_02_4", Place::rightBottom));
        toggle("btn_levels", ui("zones"));
        toggle("btn_alliance", ui("alliance_marks"));
        // Both ends of the slide are reckoned from the position at the start, not the current one.
        // So a tap in mid-slide, which stops the running move, can't make the panel drift. With x
        // at 800 and a width of 200, it moves between 800 and 1000.
        actOn("btn_toggles", [this, shown = ui("toggles").position()] {
            Node& toggles = ui("toggles");
            togglesOut_ = !togglesOut_;
            toggles.stopAll();
            toggles.run(stage::moveTo(0.2, togglesOut_ ? shown + Vec2{toggles.width(), 0} : shown));
            ui("btn_toggles").setRotation(togglesOut_ ? 180 : 0);
        });
    }

    void toggle(const char* button, Node& layer) {
        Node& off = ui(button).get("off");
        off.setVisible(!layer.visible());
        actOn(button, [&off, &layer] {
            // The "off" sign shows while the layer is hidden. It must be set before the layer is
            // switched, because it reads the old state.
            off.setVisible(layer.visible());
            layer.setVisible(!layer.visible());
        });
    }

    // ---- the marks of castles and forts

    // A mark is a copy of its picture in the legend.
    void addMark(const char* layer, const char* kind, Tile tile) {
        if (!worldGrid.has(tile)) return;
        Node* mark = ui(layer).add(ui("legend").get(kind).clone());
        // The middle of the picture's lower edge stands on the tile.
        mark->setAnchor(0.5, 0);
        mark->setPosition(pointOf(tile));
        regBtnCallback(mark, [this, tile](Node&) { goTo(tile); });
    }

    void createMapBuild() {
        const auto player = g_PlayerMode->GetData();
        if (!player) return;
        // The own castle needs no alliance and has a layer of its own, so btn_alliance doesn't
        // hide it. The loop over the members leaves the player out, or the castle would be marked
        // twice.
        addMark("own_mark", "castle", {player->x, player->y});
        if (!g_AllianceMode->getSelfHaveAlliance()) return;
        const long long leader = g_AllianceMode->getBaseData()->leader_player_id;
        const auto members = g_AllianceMode->getGuildPlayers();
        for (const GuildMember& member : *members)
            if (member.player_id != player->id)
                addMark("alliance_marks", member.player_id == leader ? "leader" : "member",
                        {member.Player.x, member.Player.y});
        constexpr int forts = 1;
        // If the request fails, the castles stay without forts. A fort that lacks a coordinate
        // gets -1 there, and addMark drops tiles outside the grid.
        post("guild/viewGuildBuild", {{"type", forts}}, [this](const Reply& reply) {
            if (!reply) return;
            reply.data.each([this](auto, const Value& fort) {
                addMark("alliance_marks", "fort",
                        {static_cast<int>(fort["x"].integer(-1)), static_cast<int>(fort["y"].integer(-1))});
            });
        });
    }

    // True while the panel of buttons is pushed aside.
    bool togglesOut_ = false;
};

}  // namespace

void smallMapLayer::open() { openWindow<SmallMapWindow>(); }

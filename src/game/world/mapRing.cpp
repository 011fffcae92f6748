/*
 * Picks and shows the ring of buttons that opens on an element, a bare tile or a march. For
 * elements and marches the current records give a list number, the data tables turn it into button
 * ids, and Ring puts those into fixed cells of its layout. A pressed button has the map close the
 * ring and then runs the stored action, by default mapRingClick::onClick, with a Target copied
 * when the ring was made. Checks in each frame close the ring once its element has gone or moved,
 * its tile is taken, or its march has ended, fights or has changed type.
 */
#include <algorithm>
#include <cmath>
#include <optional>
#include <span>

#include "core/Consts.h"
#include "core/clock.h"
#include "core/localization.h"
#include "core/resManager.h"
#include "data/tables.h"
#include "doors/frame.h"
#include "doors/guide.h"
#include "doors/mapwindows.h"
#include "game/world/MapLayer.h"
#include "game/world/MarchFigure.h"
#include "game/world/mapMenus.h"
#include "game/world/mapRingClick.h"
#include "kit/BaseLayer.h"
#include "kit/gameTools.h"
#include "kit/screenRoom.h"
#include "state/AllianceMode.h"
#include "state/PlayerBuildMode.h"
#include "state/format.h"
#include "state/kingInfoData.h"

// The rings of buttons around what was tapped on a map.

using Kind = data::m_MapOriginType;
using Q = QueueTypes;

namespace {

// ---- the buttons of an element: each function gives the number of its list in Map_build_menu

struct Asked {
    const MapLayer& map;
    const BuildServerData& build;
    // Must stay above `me` and `guild`: members are initialized in the order of their declaration,
    // and both read `us`.
    const MapSide us = map.side();
    const long long me = us.player, guild = us.side;
    // Id 0 means that nobody owns the element. Without the first test, an unowned element would
    // count as the player's own if the side's player id were 0 too.
    bool mine() const { return build.player_id != 0 && build.player_id == me; }
    bool ours() const { return us.shares(build); }
    bool rising() const { return build.status == m_MapBuildStatus::build; }

    enum Whose { own, ally, stranger };
    // Whether an army of that side does this type of work at the element.
    bool works(int type, Whose whose = own) const {
        // A march of the player counts as `own` and never as `ally`, so the two can be asked for
        // apart. With the default, an ally's army that works here gives false.
        return std::ranges::any_of(map.getCurrentQueueDatas().Queue, [&](const auto& entry) {
            const QueueServerData& march = entry.second;
            if (march.to_map_id != build.id || march.type != type) return false;
            if (march.player_id == me) return whose == own;
            return whose == (us.shares(march) ? ally : stranger);
        });
    }
};
bool hasWarHall() { return g_PlayerBuildMode->FindBuild_OriginID(m_BuildOriginType::battleHall) != nullptr; }

// Status comes before durability, so a fort that is still being built gets the building lists
// however low its durability is. A finished fort of the player's side at 800 of 1000 gives 6 while
// the player's army repairs it and 5 otherwise; at 1000 of 1000 it gives 4 with a defending army
// and 1 without.
int fortKey(const Asked& a) {
    if (!a.guild) return 9;
    if (!a.ours()) return hasWarHall() ? 7 : 8;
    if (a.rising()) return a.works(Q::TYPE_GUILDBASE_BUILD) ? 3 : 2;
    if (a.build.durability < a.build.max_durability) return a.works(Q::TYPE_GUILDBASE_REPAIR) ? 6 : 5;
    return a.works(Q::TYPE_GUILDBASE_DEFEND) ? 4 : 1;
}
// Once the tower stands, armies no longer matter and the list is 1. During building, 4 means that
// the player's own army takes part; an ally's army there still gives 2.
int towerKey(const Asked& a) {
    if (!a.ours()) return 3;
    return !a.rising() ? 1 : a.works(Q::TYPE_GUILDTOWER_BUILD) ? 4 : 2;
}
// Unlike a tower, a finished field still depends on the player's army: 4 while it gathers here, 1
// if it doesn't.
int allianceFieldKey(const Asked& a) {
    if (!a.ours()) return 5;
    if (a.rising()) return a.works(Q::TYPE_GUILDCOLLECT_BUILD) ? 3 : 2;
    return a.works(Q::TYPE_GUILDCOLLECT_ING) ? 4 : 1;
}
int warehouseKey(const Asked& a) {
    if (!a.ours()) return 3;
    return !a.rising() ? 1 : a.works(Q::TYPE_GUILDWAREHOUSE_BUILD) ? 4 : 2;
}
// The state of a field comes from the armies that gather there, not from its own record. The
// player's army is asked for first, then an ally's, then a stranger's, so the closest relation
// wins if several marches match; with no gatherer the list is 1.
int fieldKey(const Asked& a) {
    if (a.works(Q::TYPE_COLLECT_ING)) return 3;
    if (a.works(Q::TYPE_COLLECT_ING, Asked::ally)) return 2;
    return a.works(Q::TYPE_COLLECT_ING, Asked::stranger) ? 4 : 1;
}
// Asks for the player's own castle before that of the side, so it gets list 1 whatever `shares`
// says about it.
int castleKey(const Asked& a) {
    if (a.mine()) return 1;
    if (a.ours()) return a.works(Q::TYPE_CITYASSIST_ING) ? 5 : 2;
    return hasWarHall() ? 3 : 4;
}
// During the battle the holder doesn't matter: everyone in an alliance gets 2. Outside it the list
// depends on whether no side, the player's side or another one holds the castle.
int kingCastleKey(const Asked& a) {
    if (!a.guild) return 5;
    if (g_kingInfo->isKingBattleStarted()) return 2;
    return a.us.of(a.build) == 0 ? 1 : a.ours() ? 3 : 4;
}
// The reverse of the king's castle: here the holder matters only while the battle runs, and before
// that the list is 1 for everyone in an alliance.
int campKey(const Asked& a) {
    if (!a.guild) return 6;
    if (!g_kingInfo->isKingBattleStarted()) return 1;
    if (a.us.of(a.build) == 0) return 2;
    if (!a.ours()) return 5;
    // Three types of march count as defending, because an army can stand here alone, as a rally or
    // as a part of somebody's rally. In each case the player gets list 4.
    const bool defends = a.works(Q::TYPE_KINGTOWN_DEFENCE) || a.works(Q::TYPE_KINGGATHERBATTLE_DEFENCE) ||
                         a.works(Q::TYPE_KINGGATHERBATTLE_DEFENCEASIST);
    return defends ? 4 : 3;
}
// Ownership goes by player first, so 3 is for the player's own stronghold and 2 for one that
// another member of the side holds.
int strongholdKey(const Asked& a) {
    if (a.build.player_id == 0) return 1;
    return a.mine() ? 3 : a.ours() ? 2 : 4;
}

// Both ends belong to the range. An entry for a single kind has the same value twice.
struct KeyOf {
    int first, last;  // kinds of elements
    int (*key)(const Asked&);
};
// keyOf takes the first range that holds the kind. Entries such as guild_gold to guild_iron rely
// on the enum's values lying next to each other, so a kind added between them would get that
// entry's function too.
constexpr KeyOf keys[] = {
    {Kind::guild_fort, Kind::guild_fort, fortKey},          {Kind::guild_tower, Kind::guild_tower, towerKey},
    {Kind::guild_gold, Kind::guild_iron, allianceFieldKey}, {Kind::guild_cache, Kind::guild_cache, warehouseKey},
    {Kind::world_gold, Kind::world_iron, fieldKey},         {Kind::player_home, Kind::player_home, castleKey},
    {Kind::king_castle, Kind::king_castle, kingCastleKey},  {Kind::camp_middle, Kind::camp_low, campKey},
    {Kind::stronghold, Kind::stronghold, strongholdKey}};

// ---- the buttons of a march: the number of its list

int marchKey(const MapLayer& map, const QueueServerData& march) {
    const long long me = map.side().player;
    const bool own = march.player_id != 0 && march.player_id == me;
    const MarchKinds& kinds = map.params.marches;
    const QueueDatas& all = map.getCurrentQueueDatas();
    // Must come before the test for foreign marches, because a rally led by somebody else has a
    // list of its own, 6, if one of the player's marches has it as parent. Without such a march it
    // gives 4, like other foreign marches.
    if (kinds.is(march, isGatherGotoType)) {
        if (own) return 5;
        const bool rides = std::ranges::any_of(all.Queue, [&](const auto& entry) {
            return entry.second.player_id == me && entry.second.parent_queue_id == march.id;
        });
        return rides ? 6 : 4;
    }
    if (!own) return 4;
    // The return from the middle of a rally gives 8, the other returns 3. They are sorted out
    // before the wider test for rally types below, which would answer 7 for a type that belongs to
    // both groups.
    if (kinds.is(march, isGatherReturnType) || march.type == Q::TYPE_GATHERD_MIDRETURN)
        return march.type == Q::TYPE_GATHERD_MIDRETURN ? 8 : 3;
    if (kinds.is(march, isGatherType)) return 7;
    if (march.type == Q::TYPE_GUILDWAREHOUSE_FETCHGOTO) return 10;
    if (march.type == Q::TYPE_GUILDWAREHOUSE_FETCHRETURN) return 11;
    const auto owner = all.Player.find(march.player_id);
    // A march is on its way home if its goal is the place in its owner's record. With the owner at
    // 10, 20, an own scout bound for 10, 20 gives 9 and one bound for 11, 20 gives 2. If the
    // owner's record is absent, the march counts as outward bound.
    const bool home = owner != all.Player.end() && owner->second.x == march.to_x && owner->second.y == march.to_y;
    if (kinds.is(march, isDetectType)) return home ? 9 : 2;
    if (kinds.is(march, isFetchItemType)) return home ? 13 : 12;
    return home ? 3 : 1;
}

// ---- the ring

constexpr int slots = 9, firstGuideComponent = 7000000, speedUp = 136;
// Row n - 1 holds the cells for n buttons, in the order of the ids. Three ids, for example, go to
// cells 1, 8 and 9. The length of this table is also the limit of buttons in a ring.
constexpr int slotsOf[][5] = {{1}, {6, 7}, {1, 8, 9}, {2, 6, 3, 7}, {1, 4, 8, 9, 5}};
// Seconds that the buttons take to reach their places, and also the time for which presses are
// ignored.
constexpr double springs = 0.45;

std::string placeText(int x, int y) { return "X:" + std::to_string(x) + " Y:" + std::to_string(y); }

// Keeps a reference to the map, which must outlive it. The ring doesn't remove itself but asks the
// map to close it, so the map can drop its own hold on it.
class Ring : public stage::Standing {
public:
    Ring(MapLayer& map, Vec2 at, const data::Ints& ids, std::function<void(int id)> act)
        : map_(map), act_(std::move(act)), layout_(add(stage::loadLayout("worldMap_01"))) {
        setPosition(at);
        // Ids past the fifth are dropped. With no ids all nine cells stay hidden and only the rest
        // of the layout shows, which also keeps count - 1 below from wrapping around.
        const std::size_t count = std::min(ids.size(), std::size(slotsOf));
        for (int slot = 1; slot <= slots; ++slot) {
            Node& cell = layout_->get("cell_" + std::to_string(slot));
            cell.setVisible(false);
            if (!count) continue;
            const std::span used(slotsOf[count - 1], count);
            const auto here = std::ranges::find(used, slot);
            if (here != used.end()) put(cell, ids[static_cast<std::size_t>(here - used.begin())]);
        }
        // Until then the buttons are still flying, and a second tap on the map could hit one that
        // passes under the finger.
        later(springs, [this] { open_ = true; });
    }

    template <class T = Node>
    T& ui(std::string_view name) const {
        return layout_->get<T>(name);
    }
    // A tap beside the buttons only closes the ring.
    void coverMap() {
        onTouch({.begin = [](const stage::Touch&) { return stage::Answer::claim; },
                 .end = [this](const stage::Touch&) { map_.closeSmallMenu(); }});
    }
    // Shows the button that bookmarks the place.
    void offerBookmark(std::function<void()> mark) {
        ui("bookmark").setVisible(true);
        const auto act = [this, mark = std::move(mark)] {
            mark();
            map_.closeSmallMenu();
        };
        Bound::actOn(ui("bookmark"), act, Taps::silent);
    }

    // Lowers the bar with the coordinates until it doesn't cover the element's plates.
    void stayBelow(const Node& title) {
        constexpr double gap = 4;
        Node& bar = ui("bar");
        // Starts from the original height on each call, not from the current one, so the bar comes
        // back up when the plates move away. With its usual middle at -50, a height of 30 and a
        // plate whose lower edge is at -60, it goes to -60 - 4 - 15 = -79.
        double y = barHeight_;
        for (const stage::Rect& plate : screenRoom::seenOf(title))
            y = std::min(y, layout_->toNode({plate.x, plate.y}).y - gap - bar.height() / 2);
        bar.setPosition(bar.position().x, y);
    }

    // Gives the world rectangles that the ring will cover once it has opened. The buttons are
    // measured around their resting places, because at the start they are still small and near the
    // middle.
    std::vector<stage::Rect> places() const {
        std::vector<stage::Rect> places{ui("bar").worldBox()};
        for (const auto& [cell, home] : cells_) {
            const Vec2 half{cell->width() / 2, cell->height() / 2};
            const Vec2 least = layout_->toWorld(home - half), most = layout_->toWorld(home + half);
            places.push_back({least.x, least.y, most.x - least.x, most.y - least.y});
        }
        return places;
    }

    void setTipMenuID(int id) {
        // Removes the old tip first, so at most one shows. An id that has no button in this ring
        // therefore just clears the tip.
        if (Node* earlier = layout_->find("tip")) earlier->remove();
        Node* button = layout_->find("order_" + std::to_string(id));
        if (!button) return;
        auto* tip = button->add(gameTools::LoadVelaAni("Effect_XinShouYuanKuangXunHuan"));
        tip->setName("tip");
        tip->setPosition(button->width() / 2, button->height() / 2);
        tip->play("Animation1", stage::Armature::looped);
    }

private:
    // On a battle map the button buys without a question, so the price stands on it.
    static void showPrice(Node& cell) {
        const auto cost = mainSurfaceQueueWorld::getGuildWarSpeedCost();
        if (!cost.icon) return;
        Node* badge = cell.add(stage::loadLayout("tubiaotie1"));
        badge->setPosition((cell.width() - badge->width()) / 2, 22);
        badge->get<Label>("Text_1_0").setText(gameTools::groupedCount(cost.count));
        Node& place = badge->get("Image_1");
        cost.icon->setAnchor(0.5, 0.5);
        cost.icon->setPosition(place.width() / 2, place.height() / 2);
        // Fits the icon to the height of its place: an icon 60 high in a place of 30 gets scale
        // 0.5. The lower bound of 1 prevents a division by zero for an icon without height.
        cost.icon->setScale(place.height() / std::max(1.0, cost.icon->height()));
        place.add(cost.icon);
    }

    // The constructor has already registered the buttons with the guide, so a step that points at
    // one of them can find it now.
    void onEnter() override { g_guideManager->execute(); }

    void put(Node& cell, int id) {
        const data::Build_menu_type* row = g_data->build_menu_type.find(id);
        // An id without a row leaves its cell hidden. The other buttons keep their cells, so the
        // ring then has a gap.
        if (!row) return;
        cell.setVisible(true);
        cell.get<Label>("name").setText(g_tr(row->name));
        auto& button = cell.get<Button>("button");
        button.get<Image>("icon").setPath(resManager::getResPath(row->img));
        button.setName("order_" + std::to_string(id));
        const auto press = [this, id] {
            if (!open_) return;
            // Closing can destroy the ring and `act_` with it, so the action is copied out first.
            // It runs after the closing so that a window it opens doesn't meet the old ring.
            const auto act = act_;
            map_.closeSmallMenu();
            act(id);
        };
        Bound::actOn(button, press, Taps::silent);
        g_guideManager->registComponent(firstGuideComponent + id, button);
        if (id == speedUp && map_.params.map != m_MapEnum::world) showPrice(cell);

        const Vec2 home = cell.position();
        // The resting place must be read before the next lines move the cell towards the middle. A
        // cell at 120, 80 starts from 30, 20 at half size and springs back out.
        cells_.emplace_back(&cell, home);
        cell.setPosition(home * 0.25);
        cell.setScale(0.5);
        cell.run(stage::eased(stage::moveTo(springs, home), stage::bounceOut));
        cell.run(stage::scaleTo(0.2, 1));
    }

    MapLayer& map_;
    std::function<void(int)> act_;
    Node* layout_;
    // Reads the layout through `ui`, so it has to be declared after `layout_`.
    const double barHeight_ = ui("bar").position().y;
    std::vector<std::pair<Node*, Vec2>> cells_;  // with the places where they come to rest
    bool open_ = false;
};

// The amount left in a field, less what an army has gathered there until now.
long long amountLeft(const MapLayer& map, const BuildServerData& field) {
    double left = field.resource;
    for (const auto& [id, march] : map.getCurrentQueueDatas().Queue) {
        if (march.to_map_id != field.id || march.type != Q::TYPE_COLLECT_ING) continue;
        const double gone = g_clock->getCurServerTime() - static_cast<double>(march.create_time);
        // The speed is per minute and the clock in seconds. A field of 1000 with an army that
        // gathers 120 a minute has 1000 - 120 / 60 * 90 = 820 left after 90 seconds. A start that
        // lies ahead of the clock counts as no time, so the amount never exceeds the record.
        left -= march.target_info.speed / 60 * std::max(0.0, gone);
        break;
    }
    return static_cast<long long>(std::max(0.0, std::ceil(left)));
}

template <class Records>
auto found(const Records& records, long long id) {
    // Returns a copy, so a Target stays usable after an answer of the server has replaced the
    // records.
    const auto entry = records.find(id);
    return entry == records.end() ? std::nullopt : std::optional(entry->second);
}

// The march's newest record. The march may have been sped up from the list of marches while its ring was open.
const QueueServerData& latest(const MapLayer& map, const QueueServerData& march) {
    // If the march has gone, the result refers to the argument itself, so the argument has to live
    // as long as the result is used.
    const auto& marches = map.getCurrentQueueDatas().Queue;
    const auto now = marches.find(march.id);
    return now == marches.end() ? march : now->second;
}

}  // namespace

std::optional<int> mapMenus::keyOf(const MapLayer& map, const BuildServerData& build) {
    const int kind = build.map_element_origin_id;
    for (const KeyOf& entry : keys)
        if (kind >= entry.first && kind <= entry.last) return entry.key({map, build});
    return {};
}

std::vector<stage::Rect> mapMenus::placesOf(const Node* ring) {
    const auto* shown = dynamic_cast<const Ring*>(ring);
    return shown ? shown->places() : std::vector<stage::Rect>{};
}

std::optional<Vec2> mapMenus::clearView(const MapLayer& map, const Node& node, const std::vector<stage::Rect>& places) {
    const Vec2 way = screenRoom::wayToFree(places, map.noticesPlace());
    // No shift means that the places are already free, and the caller needs no new view.
    if (way == Vec2{}) return {};
    const Vec2 here = node.position(), goal = map.worldPosition_2_position(map.position_2_worldPosition(here) + way);
    // The view moves against the shift: to bring the node 40 to the right on the screen's map, the
    // point looked at goes 40 to the left, from 500 to 460.
    return map.getPosition_CurrentLookAt() + here - goal;
}

void mapMenus::setTipMenuID(MapLayer& map, int tipMenuId) {
    if (auto* ring = dynamic_cast<Ring*>(map.getSmallMenu())) ring->setTipMenuID(tipMenuId);
}

// Returns null for a kind without an entry in `keys`, so callers must expect no ring. Otherwise
// the list decides the buttons once; a later change of the element's state doesn't rebuild them.
NodePtr mapMenus::createForBuild(MapLayer& map, const BuildServerData& build) {
    const auto key = keyOf(map, build);
    if (!key) return nullptr;
    return createForBuild(map, build, data::elementMenu(build.map_element_origin_id, *key), mapRingClick::onClick);
}

NodePtr mapMenus::createForBuild(MapLayer& map, const BuildServerData& build, const data::Ints& ids, OnClick onClick) {
    const data::Map_Element* row = g_data->map_element.find(build.map_element_id);
    if (!row) return nullptr;
    const AreaDatas& all = map.sync()->getCurrentAreaDatas();
    const mapRingClick::Target target{.row = row,
                                      .build = build,
                                      .march = {},
                                      .player = found(all.Player, build.player_id),
                                      .guild = found(all.Guild, build.guild_id),
                                      .tile = {build.x, build.y}};
    const Vec2 middle = map.grid.bigTileIndex_2_buildCenterPosition(target.tile, *row);
    auto ring = std::make_shared<Ring>(map, middle, ids, [target, onClick](int id) { onClick(id, target); });
    std::string text = placeText(build.x, build.y);
    const int kind = build.map_element_origin_id;
    if (kind >= Kind::world_gold && kind <= Kind::world_iron) {
        // The currency follows from the position in the range: world_gold gives 1 and the next
        // kind 2.
        ring->ui<Image>("resource").setPath(gameTools::getCurrencyIcon(kind - Kind::world_gold + 1));
        text += "   " + gameTools::groupedCount(amountLeft(map, build));
    }
    ring->ui<Label>("place").setText(text);
    if (map.params.map == m_MapEnum::world && !(kind == Kind::player_home && map.side().owns(build)))
        ring->offerBookmark([target] { collectLayer::add(target.tile, target.row, &*target.build); });
    // Holds the ring as a bare pointer. The ring stores this function itself, and a shared pointer
    // in it would keep the ring alive for ever.
    const auto makeRoom = [&map, ring = ring.get(), id = build.id] {
        if (const Node* title = map.getBuildTitleNode(id)) ring->stayBelow(*title);
    };
    ring->entered.on(makeRoom);
    ring->eachFrame([&map, makeRoom, id = build.id, tile = target.tile](double) {
        makeRoom();
        const auto& builds = map.getCurrentAreaDatas().Map;
        const auto now = builds.find(id);
        const bool stands = now != builds.end() && Tile{now->second.x, now->second.y} == tile;
        if (!stands) map.closeSmallMenu();  // the castle has moved away
    });
    return ring;
}

NodePtr mapMenus::createForTile(MapLayer& map, Tile tile) {
    const mapRingClick::Target target{
        .row = nullptr, .build = {}, .march = {}, .player = {}, .guild = {}, .tile = tile};
    auto ring = std::make_shared<Ring>(map, map.grid.bigTileIndex_2_positionCenter(tile),
                                       data::emptyTileMenu(g_AllianceMode->isAllianceManager()),
                                       [target](int id) { mapRingClick::onClick(id, target); });
    ring->ui<Label>("place").setText(placeText(tile.x, tile.y));
    ring->coverMap();
    ring->offerBookmark([tile] { collectLayer::add(tile); });
    ring->eachFrame([&map, tile](double) {
        if (map.hasMapElement_bigTileIndex(tile)) map.closeSmallMenu();  // somebody has settled there
    });
    return ring;
}

NodePtr mapMenus::createForTeam(MapLayer& map, const QueueServerData& march) {
    return createForTeam(map, march, mapRingClick::onClick);
}

// The ring and the view move with the march.
NodePtr mapMenus::createForTeam(MapLayer& map, const QueueServerData& march, OnClick onClick) {
    const QueueDatas& all = map.getCurrentQueueDatas();
    const mapRingClick::Target target{.row = nullptr,
                                      .build = {},
                                      .march = march,
                                      .player = found(all.Player, march.player_id),
                                      .guild = found(all.Guild, march.guild_id),
                                      .tile = {march.to_x, march.to_y}};
    // Runs after the ring has been closed, so it captures the map and copies but nothing of the
    // ring. The figure is looked up again because the march can have ended or become untouchable
    // since the ring opened.
    const auto act = [&map, target, onClick](int id) {
        const MarchFigure* figure = map.getTeamInterface(target.march->id);
        if (!figure || !figure->touchEnable()) return;
        mapRingClick::Target now = target;
        now.march = latest(map, *target.march);
        onClick(id, now);
    };
    const MarchFigure* figure = map.getTeamInterface(march.id);
    auto ring =
        std::make_shared<Ring>(map, figure ? figure->position() : Vec2{}, data::marchMenu(marchKey(map, march)), act);
    std::string text = placeText(march.to_x, march.to_y) + " ";
    if (target.guild) text += "(" + target.guild->short_name + ")";
    if (target.player) text += target.player->nick;
    ring->ui<Label>("place").setText(text);
    ring->ui("time").setVisible(true);
    ring->ui("way").setVisible(true);
    ring->coverMap();
    Bound::actOn(
        ring->ui("bar"), [&map, goal = target.tile] { map.goTo(goal); }, Taps::silent);
    const auto follow = [&map, ring = ring.get(), march] {
        const MarchFigure* figure = map.getTeamInterface(march.id);
        if (!figure || figure->fights()) return map.closeSmallMenu();  // the ring would cover the battle
        // An army that has turned back has other buttons.
        if (latest(map, march).type != march.type) return map.closeSmallMenu();
        ring->setPosition(figure->position());
        map.changePosition_Manual(figure->position(), false);
        // Reads the newest end time in each frame, so speeding the march up shows at once. The
        // bound keeps the text at zero when the time is over but the record is still there.
        const double left = static_cast<double>(latest(map, march).end_time) - g_clock->getCurServerTime();
        ring->ui<Label>("time").setText(gameTools::convertSecondToString(std::max(0.0, left)));
    };
    // Sets position, view and time right away, so the ring doesn't show old values before its
    // first frame.
    follow();
    ring->eachFrame([follow](double) { follow(); });
    // `follow` moves the view in each frame and would fight with the player's scrolling, so
    // scrolling is off for as long as the ring is shown.
    ring->entered.on([&map] { map.setMapScrollViewTouchEnabled(false); });
    ring->exited.on([&map] { map.setMapScrollViewTouchEnabled(true); });
    return ring;
}

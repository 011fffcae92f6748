/*
 * Chooses and builds the ring of buttons for a tapped element or march, and carries out the button
 * that is pressed. For an element, situationOf() gathers the facts from the map and the war,
 * keyOf() turns them into the number of a list of buttons, and mapMenus builds the ring from that
 * list. A press comes back through onClick(), which looks up the button's id in `actions`. No
 * state is kept between the two steps, so an action works out the war anew from the map on the
 * screen.
 */
#include "game/battle/battleRing.h"

#include <algorithm>

#include "core/musicManager.h"
#include "data/tables.h"
#include "doors/army.h"
#include "doors/frame.h"
#include "doors/mapwindows.h"
#include "game/battle/BattleMap.h"
#include "game/battle/GuildWarFuHuoDianLayer.h"
#include "game/battle/battleDialogs.h"
#include "game/world/mapMenus.h"
#include "game/world/mapRingClick.h"
#include "host/log.h"
#include "kit/HelpInfoBox.h"
#include "state/PlayerBuildMode.h"
#include "state/war/WarState.h"

using battleRing::Situation;
using mapRingClick::Target;

namespace {

using Q = BattleQueueTypes;

// ---- the choice of buttons

// The type of march of the crew of an engine.
int stayOn(SiegeRole role) {
    // The result must match the type of the marches that man the engine, because crewOf() finds a
    // crew by it and withdraw() calls one back by it. Roles not named here count as catapults.
    switch (role) {
        case SiegeRole::ram:
            return Q::TYPE_HAMMER_ING;
        case SiegeRole::ladder:
            return Q::TYPE_LADDER_ING;
        case SiegeRole::crossbow:
            return Q::TYPE_CROSSBOW_ING;
        default:
            return Q::TYPE_CATAPULT_ING;
    }
}

Situation::Holder whose(const MapSide& us, const auto& record) {
    // Whatever is neither owned nor shared is a foe, so a record without an owner must be sorted
    // out before this is called, as situationOf() does with player_id 0.
    return us.owns(record) ? Situation::me : us.shares(record) ? Situation::friend_ : Situation::foe;
}

// Several armies may share an engine. The player's own army counts first, then a friend's.
Situation::Holder crewOf(const BattleMap& map, const BuildServerData& engine, SiegeRole role) {
    const MapSide us = map.side();
    // Relies on the order me < friend_ < foe in Holder: a foe's march followed by a friend's gives
    // friend_, and one of the player's own then gives me. `nobody` is the smallest value and would
    // win each comparison, so "no crew yet" is kept as an empty optional.
    std::optional<Situation::Holder> holder;
    for (const auto& [id, march] : map.getCurrentQueueDatas().Queue)
        if (march.to_map_id == engine.id && march.type == stayOn(role))
            holder = std::min(holder.value_or(Situation::foe), whose(us, march));
    return holder.value_or(Situation::nobody);
}

// The gate that a ram attacks. It stands in the same zone.
const SiegePlace* gateOf(const BattleMap& map, const BuildServerData& ram) {
    // Compares zones only, so the first gate listed for the ram's zone is taken. The result is
    // null if the zone has no gate.
    for (const SiegePlace& place : siegePlaces(map.mode.war))
        if (place.role == SiegeRole::gate && place.area == ram.area) return &place;
    return nullptr;
}

// In the guild war, crossbows 1 and 2 guard the outer gate, and the others the ladder.
bool guardsNothing(const BattleMap& map, const BuildServerData& crossbow) {
    const SiegePlace* place = map.war().getLocalSpBuildDataBy_xy(crossbow.x, crossbow.y);
    // In a city no crossbow becomes useless this way, and neither does one that isn't among the
    // known places.
    if (map.mode.isCity() || !place) return false;
    return place->build_num <= 2 ? map.isBroken(siegePlace(War::guild, data::kGateA))
                                 : map.isHeld(siegePlace(War::guild, data::kLadder));
}

Situation situationOf(const BattleMap& map, const BuildServerData& build, SiegeRole role) {
    const WarState& war = map.war();
    Situation is{.role = role, .attacker = war.IsAttacker(), .insideCity = !war.IsDoorMap()};
    // An owner of 0 leaves the holder at nobody. For homes and catapults this is the final answer,
    // while rams, ladders and crossbows replace it below with the holder of their crew.
    if (build.player_id != 0) is.holder = whose(map.side(), build);
    switch (role) {
        case SiegeRole::gate:
            is.spent = build.durability <= 0;
            break;
        case SiegeRole::ram:
        case SiegeRole::ladder:
            is.holder = crewOf(map, build, role);
            // Only a city has rams and ladders that are closed to a besieger because they stand in
            // another side's zone. In the guild war this stays false.
            is.foreign = map.mode.isCity() && build.area != war.sideId();
            is.spent = role == SiegeRole::ram ? map.isBroken(gateOf(map, build))
                                              : data::ladderHeld(map.mode.settings(), build.resource);
            break;
        case SiegeRole::crossbow:
            is.holder = crewOf(map, build, role);
            is.spent = guardsNothing(map, build);
            break;
        case SiegeRole::catapult:
            // The holder remains the owner in the record here, since crewOf() isn't asked for
            // catapults.
            is.foreign = !war.IsSelfOccupationArea(build.area);
            break;
        case SiegeRole::home:
            is.warHall = g_PlayerBuildMode->FindBuild_OriginID(m_BuildOriginType::battleHall) != nullptr;
            break;
        default:
            break;
    }
    return is;
}

// ---- the actions of the buttons

War shownWar() { return warModeOfMap(changeMapScene::getCurrentMapStatus()).war; }

// One type of target serves the rings of elements and those of marches, so an action checks that
// the part it needs is there and otherwise does nothing.
void spy(const Target& at) {
    if (at.build) battleSpyView::open(shownWar(), at.build->x, at.build->y);
}
void march(const Target& at) {
    if (at.build) battleManager::gotoAttack2GuildWar(*at.build);
}
void withdraw(const Target& at) {
    if (!at.build) return;
    // The engine's role gives the type of march to call back, so the withdrawal concerns the crew
    // and not another march to the same place.
    battleManager::gotoBackStayQueue(at.build->id, stayOn(warMode(shownWar()).roleOf(at.build->map_element_origin_id)));
}
void explain(const Target& at) {
    if (at.row) HelpInfoBox::show(at.row->help_type_id);
}
void recall(const Target& at) {
    if (at.march) battleManager::gotoBackQueue(*at.march);
}
void details(const Target& at) {
    if (at.march) fightingInfoLayer::createLayer(at.march->id);
}
void speedUp(const Target& at) {
    if (at.march) battleManager::speedDialog(*at.march);
}
void leave(const Target&) { changeMapScene::changeToHome(); }
void armies(const Target&) { DrillView::open(shownWar()); }
void relocate(const Target&) { GuildWarFuHuoDianLayer::show(shownWar()); }
void nothing(const Target&) {}

// Ties a button's id to its function. An id that a list of buttons uses must have an entry here,
// or a press only logs a warning. `sounds` is set for buttons that play the confirming sound
// before they act, which is all that button 116 does.
struct Action {
    int id;  // row of Build_menu_type
    void (*act)(const Target&);
    bool sounds = false;
};
// clang-format off
constexpr Action actions[] = {
    {112, spy, true}, {113, spy, true}, {114, march, true}, {116, nothing, true}, {117, nothing}, {118, leave, true},
    {189, spy}, {190, explain}, {191, armies}, {192, relocate},                                // homes
    {134, recall, true}, {135, details, true}, {136, speedUp, true},                           // marches
    {168, march, true}, {169, spy}, {170, withdraw}, {171, explain},                           // ram
    {172, march, true}, {173, explain},                                                        // gate
    {174, march, true}, {175, spy}, {176, withdraw, true}, {177, explain},                     // crossbow
    {178, march, true}, {179, spy}, {180, withdraw, true}, {181, explain},                     // ladder
    {182, march, true}, {183, spy}, {184, withdraw, true}, {185, explain}, {186, march, true}, // catapult
    {187, march, true}, {188, explain}};                                                       // base
// clang-format on

void onClick(int id, const Target& target) {
    const auto action = std::ranges::find(actions, id, &Action::id);
    if (action == std::end(actions)) return host::warnOnce("not found func id : " + std::to_string(id));
    if (action->sounds) g_musicManager->playEffect(g_SOUNDS_SURE_PATH());
    action->act(target);
}

// Battle maps are zoomed out further than the world map. This keeps the buttons at the same size.
stage::NodePtr fitted(const BattleMap& map, stage::NodePtr ring) {
    // At a zoom of 0.5 the ring is scaled by 1.9, which makes up for the smaller map. A ring that
    // couldn't be built stays null.
    if (ring) ring->setScale(0.95 / map.params.zoom);
    return ring;
}

}  // namespace

int battleRing::keyOf(const Situation& is) {
    enum { free = 1, friends, mine, closed, toBeTaken };
    // Indexed by Holder, so its order must follow that enum: nobody gives 1, me gives 3, friend_
    // gives 2 and foe gives 4. The numbers are those of the lists in the table, so they can't be
    // changed here alone.
    constexpr int byHolder[] = {free, mine, friends, closed};
    switch (is.role) {
        case SiegeRole::gate:
        case SiegeRole::base:
            // situationOf() never marks a base as spent, so for a base only the side of the player
            // counts.
            return is.attacker && !is.spent ? 1 : 2;
        case SiegeRole::ram:
        case SiegeRole::ladder:
            // Rams and ladders serve the attackers alone. A spent engine is closed even to its own
            // crew, unlike a crossbow.
            return !is.attacker || is.spent || is.foreign ? closed : byHolder[is.holder];
        case SiegeRole::crossbow:
            // A crossbow with nothing left to guard is closed only when it is empty. If the
            // player's army still mans it, the result is 3, so that list applies until the army
            // has left.
            return is.attacker || (is.spent && is.holder == Situation::nobody) ? closed : byHolder[is.holder];
        case SiegeRole::catapult:
            // A foe's catapult gives 5 in a foreign zone and also inside the city, but 4 in the
            // player's own zone outside it. An empty one gives 4 in a foreign zone and 1
            // elsewhere.
            if (is.foreign) return is.holder == Situation::nobody ? closed : toBeTaken;
            return is.holder == Situation::foe && is.insideCity ? toBeTaken : byHolder[is.holder];
        case SiegeRole::home:
            // The war hall matters only for homes that are neither the player's nor a friend's.
            return is.holder == Situation::me ? 1 : is.holder == Situation::friend_ ? 2 : is.warHall ? 3 : 4;
        default:
            return 1;
    }
}

stage::NodePtr battleRing::createForBuild(BattleMap& map, const BuildServerData& build) {
    const int kind = build.map_element_origin_id;
    const SiegeRole role = map.mode.roleOf(kind);
    // Elements without a role in the siege get their list from the general rules of the map menus.
    // keyOf() here would answer 1 for them.
    const auto key = role == SiegeRole::none ? mapMenus::keyOf(map, build) : keyOf(situationOf(map, build, role));
    if (!key) {
        host::warnOnce("error : not found table with map_element_origin_id = " + std::to_string(kind));
        return nullptr;
    }
    // All homes share one row of the table, whatever their own kind is. Other elements use the row
    // of their kind.
    const data::Ints& ids = data::elementMenu(role == SiegeRole::home ? data::kBattleHomeMenu : kind, *key);
    const stage::NodePtr ring = mapMenus::createForBuild(map, build, ids, onClick);
    if (ring && role == SiegeRole::crossbow) ring->setPosition(ring->position() + stage::Vec2{50, 0});
    return fitted(map, ring);
}

stage::NodePtr battleRing::createForTeam(BattleMap& map, const QueueServerData& march) {
    return fitted(map, mapMenus::createForTeam(map, march, onClick));
}

/*
 * Joins the map engine to the state of a war and adds fog, homes in the colours of the sides,
 * siege engines and the choice of a respawn point. Opening the map forgets the previous battle;
 * after that each reply passes through onMapUpdate, which records whose homes stand, updates the
 * war state, panels and fog, and hands over to MapLayer. Between replies, pushes add fallen gates
 * and ladders to fallen_, which isBroken and isHeld consult beside the last known elements. The
 * guild war and the city battle share this code and differ through mode.
 */
#include "game/battle/BattleMap.h"

#include <algorithm>

#include "core/Consts.h"
#include "core/gameCommon.h"
#include "data/tables.h"
#include "game/battle/battleNews.h"
#include "game/battle/battleRing.h"
#include "game/battle/enterEffect.h"
#include "game/battle/panels.h"
#include "game/battle/siegeEngines.h"
#include "game/battle/siegeTitles.h"
#include "game/world/MarchTroops.h"
#include "game/world/mapElementDisplay.h"
#include "kit/ui.h"
#include "state/GroundData.h"
#include "state/war/WarState.h"

namespace {

// The middle tiles of the guild war's zones.
constexpr Tile fogPosList[] = {{36, 70}, {60, 57}, {35, 48}, {27, 25}, {51, 25}};
constexpr int attackersCamp = 6, defendersCamp = 7;  // sections inside the city

std::string landOf(War war, int mapType) {
    // The map type matters only in the city battle, where everything but 2, even 0, gives the
    // first land.
    return war == War::guild ? "guildwar" : mapType == 2 ? "citybattle_2" : "citybattle_1";
}

// The zone of a player who has no choice; 0 for a player who may choose.
int automaticZone(const WarState& war) {
    if (!war.mode.automaticRespawn) return 0;
    // On the door map an attacker's side id doubles as the zone number, while a defender gets 0
    // and may choose.
    if (war.IsDoorMap()) return war.IsAttacker() ? static_cast<int>(war.sideId()) : 0;
    return war.IsAttacker() ? attackersCamp : defendersCamp;
}

}  // namespace

BattleMap& battleMap(War war) {
    // Both pointers start out null, so the map must have been created before this is called.
    if (war == War::guild) return *g_guildWarMap;
    return *g_cityBattleMap;
}

std::string strategicMapPicture(War war, int mapType) { return "siege/plan_" + landOf(war, mapType) + ".png"; }

std::string getServerPreName(long long id) {
    constexpr long long perServer = 1'000'000;
    // 12345678 / 1000000 is 12, which gives "S12 "; an id below a million gives "S " without a
    // number.
    return "S" + (id >= perServer ? std::to_string(id / perServer) : "") + " ";
}

// The base is built before the member mode exists, so warMode is asked twice instead of reading
// mode.map.
BattleMap::BattleMap(War war) : MapLayer(warMode(war).map), mode(warMode(war)) {}

WarState& BattleMap::war() const { return warState(mode.war); }

MapSide BattleMap::side() const {
    const WarState& state = war();
    const auto me = state.player.held();
    const auto [x, y] = state.GetPosition();
    return {state.playerId(), state.sideId(), mode.isCity(), {x, y}, mode.kinds.home, me ? me->avoid_battle_time : 0};
}

// ---- building

std::string BattleMap::land() const { return landOf(mode.war, m_currentMapType); }

void BattleMap::onCreate(Node& root) {
    // The first reply is drawn in the colours of the sides, so the player's side has to be known before.
    war().info.GetData();
    war().player.GetData();
    // Has to come before land() is used below, because the type selects the ground picture.
    m_currentMapType = war().GetCurrentMapType();
    fallen_.clear();
    sides_.clear();
    // A request is tied to the node of the map that sent it. If rereads_ stayed set from an
    // earlier map, onBattleUntold would never send another one.
    knowsPlayer_ = rereads_ = false;

    auto* ground = layer(m_BuildNode)->add(std::make_shared<Image>("worldmap/ground_" + land() + ".png"), -1);
    // Width and height are scaled separately, so the picture fills the map whatever its own size.
    ground->setScale(grid.m_MapContentSize.width / ground->width(), grid.m_MapContentSize.height / ground->height());

    const auto listen = [&](int event, GameCommon::Handler handler) {
        g_gameCommon->addEventHandler(event, std::move(handler), root.life());
    };
    war().player.changed.on(root.life(), [this](const BattlePlayer& now, const BattlePlayer& before) {
        if (now.x != before.x || now.y != before.y)  // a foe has sent the home away, so the arrow points elsewhere
            onLookAt(getBigTileIndex_CurrentLookAt(), getPosition_CurrentLookAt());
    });
    listen(mode.event, [this](const Value& push) { onMapEvent(push["Data"]); });
    if (!mode.isCity()) return;
    // In the city battle an army that comes home leads to a new map request 0.8 seconds later.
    listen(Consts::CustomEvent::Queue, [this](const Value& push) {
        if (sync() && push["msg"].text() == "backHome")
            sync()->pacing.RequestSecondsAfter(0.8, MapPacing::m_Event_want::myQueueEnd);
    });
}

// Places the newcomer at once if the player's record is already held; otherwise onMapUpdate does
// it after the first reply that brings the record.
void BattleMap::onCreated() { placeNewcomer(); }

void BattleMap::placeNewcomer() {
    const auto me = war().player.held();
    if (me && me->is_in_map == 0) battlePanel::chooseRespawnPoint(mode.war, automaticZone(war()));
}

void BattleMap::onLookAt(Tile bigTileIndex, Vec2 position) {
    battlePanel::updateShow_arrow(mode.war, bigTileIndex, side().home, position);
}

// ---- news

void BattleMap::onMapUpdate(const Value& answer) {
    // A reply without "block" leaves the pushed falls in place, so a broken gate doesn't look
    // whole again.
    if (answer.has("block")) fallen_.clear();
    // Entries are added or overwritten but not removed here, so sideOf still knows a player whose
    // home has fallen.
    for (const auto& [id, build] : getCurrentAreaDatas().Map)
        if (build.map_element_origin_id == mode.kinds.home) sides_[build.player_id] = mode.sideOf(build);
    // The war state takes the answer first, because the checks and the fog below read from it.
    war().takeMapReply(answer);
    if (mode.roundBanner) enterEffect::playBattleRondAnimation();
    battlePanel::onMapUpdate(mode.war, answer);
    // Comes up with each reply for as long as the player has made no selection.
    if (!mode.automaticRespawn && war().player.held() && !war().hasSelectedOnMap())
        battlePanel::chooseRespawnPoint(mode.war);
    // The map was built without an answer from the server. Only now is it known whether the player has a home on it.
    if (answer.has(mode.playerKey) && !std::exchange(knowsPlayer_, true) && layer(m_BuildNode)->running())
        placeNewcomer();
    if (mode.fog) updateFog();
    MapLayer::onMapUpdate(answer);
}

// Before the first reply the status may belong to the last war.
bool BattleMap::isOver() const { return knowsPlayer_ && war().status() == StatusType::STATUS_FINISH; }

// Without a spinner, because it would block the map in the middle of a fight.
void BattleMap::refreshArmies() {
    mode.isCity() ? g_groundData->RequestSycCityBattleData({}, Busy::no)
                  : g_groundData->RequestSycCrossData({}, Busy::no);
}

bool BattleMap::decidesBattles() const {
    // A finished battle isn't among these, which is why onBattleUntold also asks isOver.
    const int status = war().status();
    return status == StatusType::STATUS_READY || status == StatusType::STATUS_ATTACK ||
           status == StatusType::STATUS_DEFEND;
}

// A march got no result, perhaps because the round has ended. Many marches may call this at once; only one request
// runs.
void BattleMap::onBattleUntold() {
    // The flag is set last in the chain. Set earlier, it could stay on without a request that
    // would clear it.
    if (!shown() || !(decidesBattles() || isOver()) || std::exchange(rereads_, true)) return;
    // The flag is cleared for a failed reply too, so the next march without a result can ask
    // again.
    const auto answered = [this](const Reply& reply) {
        rereads_ = false;
        if (reply) war().info.accept(reply.data);
    };
    g_vhHttp->post(mode.methods.battleInfo, Json::object(), layer(m_BuildNode)->bound(answered), Busy::quiet);
}

stage::Rect BattleMap::noticesPlace() const { return battleNews::noticesPlace(); }

// Attackers see the zones that they have opened. Defenders see everything within their walls, and the zones outside in
// which one of them has a home.
void BattleMap::updateFog() {
    if (!shown()) return;
    // This is a copy, so closing zones for the defenders doesn't alter the war state. If 1 to 5
    // are open and the homes outside are all in zone 2, only zone 1 is erased and gets fog.
    std::set<int> open = war().GetCurrentArea();
    if (!war().IsAttacker()) {
        const auto homes = getSelfGuildPlayerBuilds();
        for (const int outside : {1, 2})
            if (!std::ranges::count(homes, outside, &BuildServerData::area)) open.erase(outside);
    }
    Node& fogs = *layer(m_FogNode);
    for (int zone = 1; zone <= std::ssize(fogPosList); ++zone) {
        const std::string name = "fog" + std::to_string(zone);
        Node* fog = fogs.child(name);
        if (fog && open.contains(zone)) {
            // Without its name the fading fog is no longer found by the next update. If the zone
            // closes again within that second, a new fog is added instead of relying on one about
            // to vanish.
            fog->setName("");
            fog->run(stage::sequence({stage::fadeOut(1), stage::removeSelf()}));
        } else if (!fog && !open.contains(zone)) {
            fog = fogs.add(stage::loadLayout("fog_0" + std::to_string(zone)));
            fog->setName(name);
            // Zones count from 1, the list from 0.
            fog->setPosition(grid.bigTileIndex_2_positionCenter(fogPosList[zone - 1]));
        }
    }
}

// ---- the elements on the map

const BuildServerData* BattleMap::getSpBuildDataBy_xy(int x, int y) const {
    return sync() ? sync()->getBuildServerData_originBigTileIndex({x, y}) : nullptr;
}

bool BattleMap::isBroken(const SiegePlace* gate) const {
    // With no gate given, or no element on its tile, the answer is false: an unknown gate counts
    // as not broken.
    const BuildServerData* build = gate ? getSpBuildDataBy_xy(gate->x, gate->y) : nullptr;
    return build && (build->durability <= 0 || std::ranges::count(fallen_, Tile{gate->x, gate->y}));
}

bool BattleMap::isHeld(const SiegePlace* ladder) const {
    const BuildServerData* build = ladder ? getSpBuildDataBy_xy(ladder->x, ladder->y) : nullptr;
    return build && (data::ladderHeld(mode.settings(), build->resource) ||
                     std::ranges::count(fallen_, Tile{ladder->x, ladder->y}));
}

std::vector<const BuildServerData*> BattleMap::getSelfGuildPlayerBuilds() const {
    const MapSide us = side();
    std::vector<const BuildServerData*> homes;
    for (const auto& [id, build] : getCurrentAreaDatas().Map)
        if (build.map_element_origin_id == us.homeKind && us.shares(build)) homes.push_back(&build);
    return homes;
}

long long BattleMap::sideOf(long long player) const {
    const auto known = sides_.find(player);
    return known == sides_.end() ? 0 : known->second;
}

int BattleMap::getOccupationCampBySecionId(int section) const {
    // Section 0 and below match no home, so the result for them is 0.
    std::map<int, int> homes;  // by camp
    for (const auto& [id, build] : getCurrentAreaDatas().Map)
        if (build.map_element_origin_id == mode.kinds.home && section > 0 && build.section == section)
            ++homes[build.camp_id];
    int holder = 0, most = 0;
    for (const auto& [camp, count] : homes) {
        // An equal count clears the holder, and only a larger one sets it again. Counts of 2, 2
        // and 3 give the first camp, then 0, then the third camp.
        if (count >= most) holder = count > most ? camp : 0;
        most = std::max(most, count);
    }
    return holder;
}

std::optional<long long> BattleMap::getYunTiProgressTime(int x, int y) const {
    // The first climb found towards this tile decides; without one the result is empty, not 0.
    for (const auto& [id, march] : getCurrentQueueDatas().Queue)
        if (march.type == BattleQueueTypes::TYPE_LADDER_ING && march.to_x == x && march.to_y == y)
            return march.end_time;
    return {};
}

// ---- the look of elements and marches

NodePtr BattleMap::createBody(int piece, const BuildServerData& build, const data::Map_Element& row) {
    if (row.origin_id != mode.kinds.home) return MapLayer::createBody(piece, build, row);
    // Only homes have a picture for each side; all other elements are left to the base class.
    return std::make_shared<ElementBody>(piece, row, side().shares(build) ? row.img_self : row.img_enemy);
}

ElementDress BattleMap::createDress(const BuildServerData& build, const data::Map_Element& row) {
    ElementDress dress = worldMapLayer_buildEffect::create(*this, build, row);
    dress.title = siegeTitles::create(*this, build, row);
    if (auto engine = SiegeEngine::create(*this, build, row)) {
        // The engine takes the place of the low part, and what was there, if anything, is added
        // after it so that it isn't lost.
        const NodePtr flag = std::exchange(dress.low, std::make_shared<Node>());
        dress.low->add(std::move(engine));
        if (flag) dress.low->add(flag);
    }
    // The range of a catapult depends on whether the player's side holds the area it stands in.
    if (row.origin_id == mode.kinds.catapult)
        dress.top = worldMapLayer_buildEffect::createRange(*this, build, row, war().IsSelfOccupationArea(build.area));
    return dress;
}

MarchTroops BattleMap::createTroops(const QueueServerData& march, const MarchWay& way) {
    return worldMapLayer_teamDisplay::create(*this, march, way, mode.isCity());
}

NodePtr BattleMap::createMenu(const BuildServerData& build) { return battleRing::createForBuild(*this, build); }
NodePtr BattleMap::createMenu(const QueueServerData& march) { return battleRing::createForTeam(*this, march); }

#pragma once
#include "core/Consts.h"
#include "core/clock.h"
#include "core/gameCommon.h"
#include "data/tables.h"
#include "doors/frame.h"
#include "game/battle/BattleMap.h"
#include "state/map/mapParams.h"
#include "state/war/WarState.h"
#include "tests/play/play.h"

// A battle without a simulation. The server answers each request of the map with `reply`, which a test or picture can
// change. The player belongs to side 1, which attacks. Side 2 defends.
struct StagedSiege {
    using Json = standin::Json;
    static constexpr long long me = 1'000'007;

    StagedSiege(Play& play, War war, int status = StatusType::STATUS_ATTACK) : play(play), mode(warMode(war)) {
        reply["battleInfo"] = {{"id", 1},
                               {"status", status},
                               {"real_start_time", now() - 60},
                               {"guild_1_id", 1},
                               {"guild_2_id", 2},
                               {"guild_1_name", "虎贲"},
                               {"guild_2_name", "玄甲"},
                               {"guild_1_avatar", 1001},
                               {"guild_2_avatar", 1004},
                               {"attack_area", {1, 2}},
                               {"camp_id", 2},
                               {"attack_camp", 1},
                               {"defend_camp", 2},
                               {"melee_time", now() - 60},
                               {"change_time", now() - 60}};
        reply["queue"]["Queue"] = Json::object();
        // Only a city war has a second map, which begins once the status is past
        // STATUS_CLAC_SEIGE. Places of the other map are left out of the reply.
        const int mapType = mode.isCity() && status > StatusType::STATUS_CLAC_SEIGE ? 2 : 1;
        for (const SiegePlace& place : siegePlaces(war))
            if (place.mapType == mapType) put(place.id, place.elementId, {place.x, place.y})["area"] = place.area;
        // The player's tile depends on the map: (33, 63) outside a city war, otherwise (15, 27) on
        // the first map and (38, 43) on the second.
        const Tile tile = !mode.isCity() ? Tile{33, 63} : mapType == 1 ? Tile{15, 27} : Tile{38, 43};
        home(me, 1, tile);
        // The player's own record repeats the tile, side and area of the home made above, so a
        // test that moves one has to move the other. The last change of place lies 600 seconds
        // back, well before the battle's start 60 seconds ago.
        reply[mode.playerKey] = {
            {"player_id", me}, {"guild_id", 1}, {"camp_id", 1},   {"x", tile.x}, {"y", tile.y},
            {"area", 1},       {"section", 1},  {"is_in_map", 1}, {"status", 1}, {"change_location_time", now() - 600}};
        // Reads `reply` at the time of the request, so edits made after the constructor are
        // included.
        const auto tellAll = [this](standin::Call& call) { call.data = reply; };
        answer(mapParams(mode.map).method("showBlockNQueue"), tellAll);
        answer(mode.methods.battleInfo, tellAll);
        answer("Cross/getAllPlayerList", [](standin::Call& call) {
            call.data = Json::object();
            // Gives nine players for each side, with levels 21 to 29. The avatars go round: 2, 3,
            // 4, 1, then 2 again.
            for (const int guild : {2, 1})
                for (int i = 1; i <= 9; ++i)
                    call.data[std::to_string(guild)].push_back(
                        {{"nick", (guild == 1 ? "先锋" : "守将") + std::to_string(i)},
                         {"guild_id", guild},
                         {"level", 20 + i},
                         {"avatar_id", 1 + i % 4}});
        });
        // Hands the reply to the war state directly, so the client knows the battle before its map
        // has sent a request.
        map().war().takeMapReply(valueOf(reply));
    }

    static long long now() { return static_cast<long long>(g_clock->getCurServerTime()); }
    static Value valueOf(const Json& json) { return Value::parse(json.dump()).value(); }
    BattleMap& map() const { return battleMap(mode.war); }

    void answer(std::string method, std::function<void(standin::Call&)> with) {
        for (char& letter : method) letter = static_cast<char>(std::tolower(letter));
        play.server.answers[method] = std::move(with);
    }

    // Adds an element or replaces the one with that id, and returns the stored record so that
    // callers can add fields. The row has to exist in the table, since its origin is read without
    // a fallback.
    Json& put(long long id, int row, Tile tile) {
        return reply["block"]["Map"][std::to_string(id)] = {
                   {"id", id},
                   {"map_element_id", row},
                   {"map_element_origin_id", g_data->map_element.find(row)->origin_id},
                   {"x", tile.x},
                   {"y", tile.y},
                   {"status", 1},
                   {"durability", 1000},
                   {"max_durability", 1000},
                   {"rowversion", 1}};
    }

    // The home has the id of its player.
    Json& home(long long player, int side, Tile tile) {
        // The name ends in the last three digits of the id, without leading zeros: 1000007 becomes
        // 诸侯7.
        reply["block"]["Player"][std::to_string(player)] = {{"id", player},
                                                            {"nick", "诸侯" + std::to_string(player % 1000)},
                                                            {"wall_durability", 700},
                                                            {"wall_durability_max", 1000}};
        // The row number is built from the kind of home in this war: a kind of 15 would give 1520.
        // That row has to be in the table, as `put` requires.
        Json& home = put(player, mode.kinds.home * 100 + 20, tile);
        home.update({{"player_id", player}, {"guild_id", side}, {"camp_id", side}, {"area", 1}, {"section", 1}});
        return home;
    }

    // The element has to have been put before, because its version is read here. The version rises
    // after the update, so 1 becomes 2 even though `fields` doesn't mention it.
    void change(long long id, const Json& fields) {
        Json& build = reply["block"]["Map"][std::to_string(id)];
        build.update(fields);
        build["rowversion"] = build["rowversion"].get<int>() + 1;
    }

    // The march is caught halfway: with `seconds` at 30 it began 30 seconds ago and ends in 30, so
    // it takes 60 in all.
    Json& march(int id, int type, long long player, int side, Tile from, Tile to, int seconds) {
        return reply["queue"]["Queue"][std::to_string(id)] = {{"id", id},
                                                              {"type", type},
                                                              {"player_id", player},
                                                              {"guild_id", side},
                                                              {"camp_id", side},
                                                              {"from_x", from.x},
                                                              {"from_y", from.y},
                                                              {"to_x", to.x},
                                                              {"to_y", to.y},
                                                              {"create_time", now() - seconds},
                                                              {"end_time", now() + seconds},
                                                              {"rowversion", 1}};
    }

    // The place with that role and number on the current map.
    const SiegePlace& place(SiegeRole role, int number = 1) const {
        // The map type comes from the client's current state, so the same role and number can mean
        // another place after a change of map. A match has to exist, since the result is
        // dereferenced at once.
        return *std::ranges::find_if(siegePlaces(mode.war), [&](const SiegePlace& place) {
            return place.role == role && place.build_num == number && place.mapType == map().war().GetCurrentMapType();
        });
    }

    void enter() { changeBattleScene::changeToWorld(mode.war, true); }
    // Unlike the function of that name in onMap, this doesn't wait, so the caller has to run the
    // frames in which the answer arrives.
    void tell() { map().requestMapAllData_Manual(); }
    void push(const Json& event) { g_gameCommon->dispatchEvent(mode.event, valueOf({{"Data", event}})); }
    // Sends only the event and leaves `reply` alone. The durability there stays as it was, so a
    // later `tell` brings back the old value unless `change` has lowered it too. Here from_y
    // travels as text and the other coordinates as numbers.
    void strike(const char* type, const SiegePlace& from, Tile to, int damage) {
        push({{"type", type},
              {"from_x", from.x},
              {"from_y", std::to_string(from.y)},
              {"to_x", to.x},
              {"to_y", to.y},
              {"reduce", damage}});
    }

    Play& play;
    const WarMode& mode;
    Json reply = Json::object();
};

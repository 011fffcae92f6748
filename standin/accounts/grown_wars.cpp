// The grown account in the wars: the blocks of both battle maps, and the alliance's rallies.
#include "data/tables.h"
#include "standin/accounts/grown.h"
#include "standin/land.h"
#include "standin/marches.h"
#include "standin/profiles.h"

namespace standin::grown {
namespace {

// Adds the war side of the account: two battle maps, an attack on an ally, a gathering army and a
// rally against the raider. addWars makes one fighter for each map, adds the fields peculiar to it
// and passes it to addBattleMap, which stores the blocks under the map's prefix. It needs the
// lord, at least four generals, army 502 and the member list, so it runs after the city and the
// neighbours. The guild_id 88 written here is the same number as allianceId among the neighbours.
// raider supplies one enemy to the rally, the attack, the chat and the bookmarks.
Json fighter(const Player& player, std::int64_t now) {
    return {{"player_id", player.id},
            {"guild_id", 88},
            {"nick", player.blocks.at("Player").at("nick")},
            {"avatar_id", 2},
            {"x", 20},
            {"y", 22},
            {"is_in_map", 1},
            {"is_dead", 0},
            {"dead_time", 0},
            {"dead_times", 0},
            {"change_location_time", now - 600},
            {"wall_durability", 2700},
            {"wall_durability_max", 3000},
            {"avoid_battle_time", 0},
            {"status", 1},
            {"buff", {{"troop_max_plus", 200}, {"troop_max_plus_percent", 500}}}};
}

// The seven blocks of one battle map. Those of the two maps differ only in their prefix and in the name of the side.
void addBattleMap(Player& player, const std::string& mode, const char* side, Json own) {
    // Joins prefix and name into the block's key, so Cross and PlayerArmy give CrossPlayerArmy.
    const auto block = [&](const char* name) -> Json& { return player.blocks[mode + name]; };
    block("Player") = std::move(own);
    block("PlayerSoldier") = {{{"soldier_id", 10009}, {"num", 1800}}, {{"soldier_id", 20009}, {"num", 1200}}};
    Json& generals = block("PlayerGeneral") = Json::array();
    Json& armies = block("PlayerArmy") = Json::object();
    Json& units = block("PlayerArmyUnit") = Json::array();
    constexpr int firstArmy = 801, armyCount = 2, perArmy = 2;
    for (int i = 0; i < armyCount * perArmy; ++i) {
        const int army = firstArmy + i / perArmy;
        // A copy, because the general goes on serving in army 501 at home and only the copy may
        // get the battle army's id. These are the first four of the list, the gods.
        Json general = player["PlayerGeneral"][i];
        general["army_id"] = army;
        // Both generals of an army write this record with the same values, so the second write
        // changes nothing.
        armies[std::to_string(army)] = {
            {"id", army}, {"position", i / perArmy + 1}, {"status", 0}, {"fill_soldier_time", 0}};
        // The last general, second in army 802, has no soldiers.
        units.push_back({{"id", i + 1},
                         {"army_id", army},
                         {"unit", i % perArmy + 1},
                         {"general_id", general["general_id"]},
                         {"soldier_id", i == 3 ? 0 : 10009},
                         {"soldier_num", i == 3 ? 0 : 400}});
        generals.push_back(std::move(general));
    }
    // The key ends in the side's name, CrossGuild or CityBattleCamp. Lists without buffs are
    // written as Json::object() so that they remain objects like the filled ones.
    block(side) = {{"buff_relocation", 10},
                   {"buff_move_ids", {{"10001", 6}}},
                   {"buff_cityattack_ids", Json::object()},
                   {"buff_buildattack_ids", {{"10003", 5}}},
                   {"buff_relocation_ids", Json::object()},
                   {"buff_enemyreturn_ids", Json::object()}};
    block("PlayerMasterskill") = {{{"skill_id", 10098}, {"rest_times", 2}}, {{"skill_id", 10105}, {"rest_times", 1}}};
}

Json rally(const Player& player, std::int64_t now) {
    // The same arithmetic as idOf. Ids, nicks and avatars below repeat rows of the table of people
    // and have to be changed together with it.
    const long long allies = player.id / 1'000'000 * 1'000'000;
    const auto march = [&](int id, long long who, const char* nick, int avatar, int arrived) -> Json {
        return {{"id", id},
                {"player_id", who},
                {"player_nick", nick},
                {"player_avatar", avatar},
                {"guild_name", "函谷关"},
                {"arrived", arrived}};
    };
    // The one who called the rally has arrived and alone carries the target and the times: called
    // 300 seconds ago, with 1500 left. It must stay first, because addWars reads create_time from
    // entry 0.
    Json first = march(7001, allies + 2103, "执戈", 8, 1);
    first.update({{"from_x", 621},
                  {"from_y", 600},
                  {"create_time", now - 300},
                  {"end_time", now + 1500},
                  {"maxGatherNum", 6},
                  {"target_info",
                   {{"type", "attackPlayer"},
                    {"element_id", data::castleElement(static_cast<int>(numberIn(raider(), "fuya_build_level")))->id},
                    {"to_x", raider()["x"]},
                    {"to_y", raider()["y"]},
                    {"to_player_nick", raider()["nick"]},
                    {"to_player_avatar", raider()["avatar_id"]},
                    {"guild_name", raider()["guild_name"]}}},
                  {"invite", Json::array()}});
    Json second = march(7002, allies + 2102, "邯郸少年", 3, 0);
    // The second ally is still on the road, with arrived 0, and gets there in 90 seconds.
    second["there"] = now + 90;
    return Json::array({std::move(first), std::move(second)});
}

}  // namespace

const Json& raider() {
    // Worked out at the first call and kept for the whole run, so every account has the same enemy
    // and the reference stays valid. An empty list of lords would make at(0) throw.
    static const Json lord = lordsOf(archRivals, 1).at(0);
    return lord;
}

void addWars(Player& player, std::int64_t now) {
    Json inGuildWar = fighter(player, now), inCityBattle = fighter(player, now);
    inGuildWar["area"] = 1;
    inCityBattle["section"] = 1;
    inCityBattle["camp_id"] = 1;
    addBattleMap(player, "Cross", "Guild", std::move(inGuildWar));
    addBattleMap(player, "CityBattle", "Camp", std::move(inCityBattle));

    player["CityBattleScience"] = {{{"science_type", 11}, {"science_level", 2}, {"science_exp", 560000}},
                                   {{"science_type", 20}, {"science_level", 1}, {"science_exp", 40000}}};

    // The lord only watches this attack: the defender is the ally 2105 from the table of people,
    // with nick and avatar repeated by hand.
    Json attack = {{"isAttacker", false},
                   {"attackerGuild", raider()["guild_name"]},
                   {"attackerNick", raider()["nick"]},
                   {"attackerAvatar", raider()["avatar_id"]},
                   {"attackerX", raider()["x"]},
                   {"attackerY", raider()["y"]},
                   {"defenderGuild", "函谷关"},
                   {"defenderNick", "青梅"},
                   {"defenderAvatar", 14},
                   {"defenderX", 605},
                   {"defenderY", 603},
                   {"type", "player"},
                   {"create_time", now - 60},
                   {"end_time", now + 400}};
    // The army that is out has reached a field and gathers there.
    sendOut(player, 502, 101, 634, 612, 0, now - 400);
    // The march was sent with a start 400 seconds back, so it has to be settled up to now before
    // the account is used.
    settleMarches(player, now);
    Json gathering = rally(player, now);
    // Those in the rally were online when it was called. Both last wrote in the chat about two
    // hours ago, so this moves them to 300 seconds ago. It has to be done before gathering is
    // moved away below.
    for (const Json& entry : gathering) wasOnline(player, entry["player_id"], numberIn(gathering[0], "create_time"));
    // gatherArmy is a list of rallies and each rally a list of marches, hence the extra array
    // around gathering.
    player.hidden["war"] = {{"gatherArmy", Json::array({std::move(gathering)})},
                            {"attackArmy", Json::array({std::move(attack)})}};
}

}  // namespace standin::grown

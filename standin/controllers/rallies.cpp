// Rallies and the battle log.
#include "standin/rallies.h"

#include <climits>

#include "data/tables.h"
#include "standin/alliances.h"
#include "standin/city.h"
#include "standin/controllers.h"
#include "standin/encounters.h"
#include "standin/land.h"
#include "standin/marches.h"
#include "standin/rules.h"

namespace standin {
namespace {

enum Arrived { onTheWay, waits, hasLeft };
constexpr int places = 6, volunteers = 2, thinking = 8, onTheRoad = 15;  // allies and their seconds
constexpr int alliedHall = 16;                                           // whose troops an ally brings

int intIn(const Json& record, const char* field) { return static_cast<int>(numberIn(record, field)); }

Json entryOf(Call& call, long long id, const Json& person, Arrived arrived) {
    return {{"id", id},
            {"player_id", numberIn(person, "id")},
            {"player_nick", person["nick"]},
            {"player_avatar", person["avatar_id"]},
            {"guild_name", call.player["Guild"].value("name", "")},
            {"arrived", arrived}};
}

Json ownEntry(Call& call, long long id, long long army) {
    Json entry = entryOf(call, id, personOf(call.player, call.now), waits);
    entry["army_id"] = army;
    return entry;
}

void tellOfChange(Call& call) { call.world.push(call.player.id, {{"type", "gather"}}); }

void freeArmy(Call& call, const Json& entry) {
    if (numberIn(entry, "player_id") != call.player.id) return;
    Json& marches = marchesOf(call.player);
    if (const Json* march = findBy(marches, "id", numberIn(entry, "id"))) marches.erase(march - &marches[0]);
    if (Json* army = findBy(call.change("PlayerArmy"), "id", numberIn(entry, "army_id"))) (*army)["status"] = 0;
}

void waitUntil(Json& march, std::int64_t now, std::int64_t end) {
    march.update({{"to_x", march["from_x"]},
                  {"to_y", march["from_y"]},
                  {"to_map_id", march["from_map_id"]},
                  {"end_time", end},
                  {"accelerate_info", {{"second", end - now}}}});
}

// ---- requests

Json& gathering(Call& call, const char* field) {
    for (Json& rally : ralliesOf(call.player))
        if (numberIn(rally[0], "id") == call.number(field) && numberIn(rally[0], "arrived") != hasLeft) return rally;
    throw Refused{nothingRuns};
}

Json& ownRally(Call& call, const char* field) {
    Json& rally = gathering(call, field);
    if (numberIn(rally[0], "player_id") != call.player.id) throw Refused{noRight};
    return rally;
}

void gotoGather(Call& call) {
    Json& rally = gathering(call, "queueId");
    if (std::ssize(rally) >= numberIn(rally[0], "maxGatherNum") || findBy(rally, "player_id", call.player.id))
        throw Refused{queueFull};
    Json* army = findBy(call.change("PlayerArmy"), "id", call.number("armyId"));
    if (!army || numberIn(*army, "status") != 0) throw Refused{generalMarches};
    if (rally[0]["target_info"]["type"] != "attackBoss") dropShield(call);
    // The army is at the rally point at once, and stands in the list of marches while it waits.
    Json& march = sendOut(call.player, call.number("armyId"), waitsForRally, intIn(rally[0], "from_x"),
                          intIn(rally[0], "from_y"), 0, call.now);
    payForMarch(call, march, Consts::FightCostPowerType::CostNpcTeamAid);
    waitUntil(march, call.now, numberIn(rally[0], "end_time"));
    rally.push_back(ownEntry(call, numberIn(march, "id"), call.number("armyId")));
}

void dissolve(Call& call, const Json& rally) {
    for (const Json& entry : rally) freeArmy(call, entry);
    Json& all = ralliesOf(call.player);
    all.erase(&rally - &all[0]);
}

void callbackStayQueue(Call& call) {
    for (Json& rally : ralliesOf(call.player)) {
        const Json* entry = findBy(rally, "id", call.number("queueId"));
        if (!entry || numberIn(*entry, "arrived") != waits || numberIn(*entry, "player_id") != call.player.id) continue;
        if (entry == &rally[0]) return dissolve(call, rally);
        freeArmy(call, *entry);
        return rally.erase(entry - &rally[0]);
    }
    Json* march = findBy(marchesOf(call.player), "id", call.number("queueId"));
    if (!march || !turnBack(call.player, *march, call.now)) throw Refused{nothingRuns};
}

void kickGather(Call& call) {
    Json& rally = ownRally(call, "parentQueueId");
    const Json* entry = findBy(rally, "player_id", call.number("targetPlayerId"));
    if (!entry || entry == &rally[0]) throw Refused{badRequest};
    rally.erase(entry - &rally[0]);
}

// Made-up allies follow an invitation, one after the other.
void sendGatherMail(Call& call) {
    Json& leader = ownRally(call, "queueId")[0];
    std::int64_t when = call.now;
    for (const Json& id : call.fields.value("toPlayer", Json::array()))
        if (Json* ally = id.is_number() ? findBy(leader["invite"], "player_id", id) : nullptr)
            (*ally)["comes"] = when += thinking / 2;
}

Json& battleLogs(Call& call) {
    Json& logs = call.world.shared["battleLogs"];
    if (!logs.is_array()) logs = Json::array();
    return logs;
}

bool isOurs(Call& call, const Json& log) { return numberIn(log, "guild_id") == numberIn(call.player["Guild"], "id"); }

void getBattleLog(Call& call) {
    Json& list = call.data["log"] = Json::array();
    for (Json log : battleLogs(call)) {
        if (!isOurs(call, log) || call.number("type", numberIn(log, "type")) != numberIn(log, "type")) continue;
        log.erase("detail");
        list.insert(list.begin(), std::move(log));
    }
}

void getBattleLogDetail(Call& call) {
    call.data = Json::object();
    const Json* log = findBy(battleLogs(call), "id", call.number("battleLogId"));
    if (!log || !isOurs(call, *log)) return;
    Json& record = call.data["guildBattleLogDetail"] = *log;
    for (const char* field : {"type", "is_win"}) record[field] = record[field].dump();
    record["create_time"] = timeText(numberIn(*log, "create_time"));
}

// ---- what time brings

bool alliesCome(Call& call, Json& rally) {
    bool changed = false;
    for (std::size_t i = rally[0]["invite"].size(); i-- > 0;) {
        const Json& ally = rally[0]["invite"][i];
        const std::int64_t comes = numberIn(ally, "comes");
        if (comes == 0 || comes > call.now || std::ssize(rally) >= places) continue;
        Json entry = entryOf(call, 80'000'000 + numberIn(ally, "player_id"), ally, onTheWay);
        entry["there"] = comes + onTheRoad;
        rally[0]["invite"].erase(i);
        rally.push_back(std::move(entry));
        changed = true;
    }
    for (Json& entry : rally)
        if (numberIn(entry, "arrived") == onTheWay && entry.contains("there") && numberIn(entry, "there") <= call.now) {
            entry["arrived"] = waits;
            changed = true;
        }
    return changed;
}

Fighter madeUpFighter(long long id, std::string nick, int avatar) {
    return {id, std::move(nick), avatar, madeUpTroops(alliedHall, static_cast<unsigned>(id))};
}

Fighter fighterOf(const Json& entry) {
    return madeUpFighter(numberIn(entry, "player_id"), entry.value("player_nick", ""), intIn(entry, "player_avatar"));
}

// With the player's army in it, the rally is a march of his own from here on.
void setOff(Call& call, Json& rally) {
    const Json target = rally[0]["target_info"];
    const std::int64_t now = numberIn(rally[0], "end_time");
    Json allies = Json::array();
    for (Json& entry : rally) {
        entry["arrived"] = hasLeft;
        if (numberIn(entry, "player_id") != call.player.id)
            allies.push_back({{"player_id", entry["player_id"]},
                              {"player_nick", entry["player_nick"]},
                              {"player_avatar", entry["player_avatar"]}});
    }
    constexpr int unseenMarch = 120;
    rally[0].update({{"create_time", now}, {"end_time", now + unseenMarch}});
    Json* own = findBy(rally, "player_id", call.player.id);
    if (!own) return;
    freeArmy(call, *own);
    Json& march =
        sendOut(call.player, numberIn(*own, "army_id"), target["type"] == "attackTown" ? ralliesToTown : ralliesOut,
                intIn(target, "to_x"), intIn(target, "to_y"), numberIn(target, "id"), now);
    march.update({{"allies", std::move(allies)}, {"foe", target}});
    if (own == &rally[0]) march["room"] = capacity(call.player, Output::rallySize);
    (*own)["id"] = rally[0]["march"] = march["id"];
    rally[0]["end_time"] = march["end_time"];
}

bool isOver(Call& call, const Json& leader) {
    if (!leader.contains("march")) return numberIn(leader, "end_time") <= call.now;
    const Json* march = findBy(marchesOf(call.player), "id", numberIn(leader, "march"));
    return !march || !(numberIn(*march, "type") == ralliesOut || numberIn(*march, "type") == ralliesToTown);
}

void fightWithoutPlayer(Call& call, const Json& rally) {
    Party allies{{}, intIn(rally[0], "from_x"), intIn(rally[0], "from_y"), rally[0].value("guild_name", "")};
    for (const Json& entry : rally) allies.fighters.push_back(fighterOf(entry));
    const Battle battle = fight(std::move(allies), madeUpFoe(rally[0]["target_info"]));
    logBattle(call, battle, battleReport(battle, 1));
}

void settleAttacks(Call& call, Json& marches) {
    for (std::size_t i = marches.size(); i-- > 0;) {
        const Json& march = marches[i];
        if (numberIn(march, "end_time") > call.now) continue;
        const auto side = [&march](const std::string& who) {
            const auto number = [&](const char* field) { return march.value(who + field, 0); };
            return Party{{madeUpFighter(number("X"), march.value(who + "Nick", ""), number("Avatar"))},
                         number("X"),
                         number("Y"),
                         march.value(who + "Guild", "")};
        };
        const Battle battle = fight(side("attacker"), side("defender"));
        logBattle(call, battle, battleReport(battle, 1), march.value("isAttacker", false));
        marches.erase(i);
    }
}

}  // namespace

Json& ralliesOf(Player& player) {
    Json& war = player.hidden["war"];
    if (!war.is_object()) war = {{"gatherArmy", Json::array()}, {"attackArmy", Json::array()}};
    return war["gatherArmy"];
}

void startRally(Call& call, Json& march, std::int64_t wait) {
    Json leader = ownEntry(call, numberIn(march, "id"), numberIn(march, "army_id")), invite = Json::array();
    for (const Json& member : alliesOf(call.player)) {
        Json ally = member["Player"];
        ally["player_id"] = member["player_id"];
        if (std::ssize(invite) < volunteers) ally["comes"] = call.now + thinking * (1 + std::ssize(invite));
        invite.push_back(std::move(ally));
    }
    leader.update({{"from_x", march["from_x"]},
                   {"from_y", march["from_y"]},
                   {"create_time", call.now},
                   {"end_time", call.now + wait},
                   {"maxGatherNum", places},
                   {"target_info", rallyTarget(call, march)},
                   {"invite", std::move(invite)}});
    waitUntil(march, call.now, call.now + wait);
    tellOfChange(call);
    ralliesOf(call.player).push_back(Json::array({std::move(leader)}));
}

void settleRallies(Call& call) {
    if (!call.player.hidden.contains("war")) return;
    settleAttacks(call, call.player.hidden["war"]["attackArmy"]);
    Json& all = ralliesOf(call.player);
    for (std::size_t i = all.size(); i-- > 0;) {
        Json& rally = all[i];
        if (numberIn(rally[0], "arrived") != hasLeft) {
            const bool came = alliesCome(call, rally), due = numberIn(rally[0], "end_time") <= call.now;
            if (due) setOff(call, rally);
            if ((came || due) && findBy(rally, "player_id", call.player.id)) tellOfChange(call);
        } else if (isOver(call, rally[0])) {
            if (!rally[0].contains("march")) fightWithoutPlayer(call, rally);
            all.erase(i);
        }
    }
}

Party partyOn(Player& player, const Json& march) {
    Party party = partyOf(player, troopsIn(player, numberIn(march, "army_id")));
    long long room = march.value("room", INT_MAX);  // his own rally holds what his war hall allows
    for (const Troop& troop : party.fighters[0].troops) room -= troop.num;
    for (const Json& ally : march.value("allies", Json::array()))
        for (Troop& troop : party.fighters.emplace_back(fighterOf(ally)).troops)
            room -= troop.num = std::clamp(room, 0LL, troop.num);
    return party;
}

void logBattle(Call& call, const Battle& battle, Json report, bool allianceAttacked) {
    constexpr std::size_t kept = 100;
    const long long guild = call.player.blocks.contains("Guild") ? numberIn(call.player["Guild"], "id") : 0;
    if (guild == 0) return;
    Json& logs = battleLogs(call);
    Json log = {{"id", logs.empty() ? 5'000'001 : numberIn(logs.back(), "id") + 1},
                {"guild_id", guild},
                {"type", report["type"]},
                {"create_time", call.now},
                {"is_win", battle.won == allianceAttacked ? 1 : 0},
                {"detail", std::move(report)}};
    if (log["detail"].contains("wave")) log["a_list"] = log["detail"]["wave"];
    for (const auto& [prefix, party] : {std::pair{"attack_", &battle.attacker}, {"defend_", &battle.defender}}) {
        const Fighter& leader = party->fighters.at(0);
        const Json side = {{"player_id", leader.id},
                           {"player_name", leader.nick},
                           {"avatar_id", leader.avatar},
                           {"guild_id", party->guild.empty()                              ? 0
                                        : (party == &battle.attacker) == allianceAttacked ? guild
                                                                                          : 9001},
                           {"guild_name", party->guild},
                           {"x", party->x},
                           {"y", party->y}};
        for (const auto& [field, value] : side.items()) log[prefix + field] = value;
    }
    logs.push_back(std::move(log));
    if (logs.size() > kept) logs.erase(0);
    call.world.saveShared();
}

void addRallies(Methods& methods) {
    methods["Map/gotoGather"] = gotoGather;
    methods["Map/callbackStayQueue"] = methods["map/callbackStayQueue"] = callbackStayQueue;
    methods["Map/cancelGather"] = [](Call& call) { dissolve(call, ownRally(call, "queueId")); };
    methods["Map/kickGather"] = kickGather;
    methods["Mail/sendGatherMail"] = sendGatherMail;
    methods["Army/getBattleLog"] = getBattleLog;
    methods["Army/getBattleLogDetail"] = getBattleLogDetail;
}

}  // namespace standin

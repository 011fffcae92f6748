// The log of an alliance's battles, for its members.
#include "standin/alliances.h"
#include "standin/rallies.h"
#include "standin/records.h"

namespace standin {
namespace {

// Keeps a list of battles shared on the server and shows a player those of the own alliance.
// logBattle appends an entry with a short summary of both sides and the full report under
// "detail". The list request leaves the report out, and a second request fetches it for one
// battle. Entries carry a guild_id, and both requests check it through isOurs. New entries go to
// the end, so the oldest is first.
Json& battleLogs(Call& call) {
    Json& logs = sharedOnServer(call.world, call.player, "battleLogs");
    if (!logs.is_array()) logs = Json::array();
    return logs;
}

bool isOurs(Call& call, const Json& log) { return numberIn(log, "guild_id") == numberIn(call.player["Guild"], "id"); }

void getBattleLog(Call& call) {
    Json& list = call.data["log"] = Json::array();
    // Each entry is copied, so erasing its report and moving it leave the shared list untouched.
    for (Json log : battleLogs(call)) {
        // Without a "type" in the request the entry's own type is the default, so the comparison
        // always holds.
        if (!isOurs(call, log) || call.number("type", numberIn(log, "type")) != numberIn(log, "type")) continue;
        log.erase("detail");
        // Inserting at the front turns the stored order round, so the newest battle comes first.
        list.insert(list.begin(), std::move(log));
    }
}

void getBattleLogDetail(Call& call) {
    // This empty object is the answer when the battle is unknown or belongs to another alliance.
    call.data = Json::object();
    const Json* log = findBy(battleLogs(call), "id", call.number("battleLogId"));
    if (!log || !isOurs(call, *log)) return;
    Json& record = call.data["guildBattleLogDetail"] = *log;
    // Turns these two values into JSON text, so the number 1 becomes "1". Only the copy in the
    // answer changes.
    for (const char* field : {"type", "is_win"}) record[field] = record[field].dump();
    record["create_time"] = timeText(numberIn(*log, "create_time"));
}

}  // namespace

void logBattle(Call& call, const Battle& battle, Json report, bool allianceAttacked) {
    constexpr std::size_t kept = 100;
    const long long guild = call.player.blocks.contains("Guild") ? numberIn(call.player["Guild"], "id") : 0;
    if (guild == 0) return;
    Json& logs = battleLogs(call);
    // The id continues from the last entry, not from the list's length, so it keeps rising after
    // old entries are dropped: 5000140 is followed by 5000141.
    Json log = {{"id", logs.empty() ? 5'000'001 : numberIn(logs.back(), "id") + 1},
                {"guild_id", guild},
                {"type", report["type"]},
                {"create_time", call.now},
                {"is_win", battle.won ? 1 : 0},  // the row reads "attacker, result, defender"
                {"detail", std::move(report)}};
    // Copied out of the report because getBattleLog removes "detail".
    if (log["detail"].contains("wave")) log["a_list"] = log["detail"]["wave"];
    for (const auto& [prefix, party] : {std::pair{"attack_", &battle.attacker}, {"defend_", &battle.defender}}) {
        const Fighter& leader = party->fighters.at(0);
        // A side without a guild name gets 0. If the alliance attacked, the attacker gets its id
        // and the defender 9001. If it defended, the two are swapped.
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
    // One entry is added per call, so dropping the oldest one is enough to hold the limit.
    if (logs.size() > kept) logs.erase(0);
    call.world.saveShared();
}

void logAlliesBattle(Call& call, const Battle& battle, bool allianceAttacked) {
    constexpr int together = 600;  // seconds between the starts of accounts that have the same battles
    // The same two leaders' names within the time count as one battle: an entry 599 seconds old
    // blocks a new one, one of 600 does not.
    const auto isSame = [&](const Json& log) {
        return isOurs(call, log) && call.now - numberIn(log, "create_time") < together &&
               log.value("attack_player_name", "") == battle.attacker.fighters.at(0).nick &&
               log.value("defend_player_name", "") == battle.defender.fighters.at(0).nick;
    };
    if (std::ranges::none_of(battleLogs(call), isSame))
        logBattle(call, battle, battleReport(battle, 1), allianceAttacked);
}

void addBattleLog(Methods& methods) {
    methods["Army/getBattleLog"] = getBattleLog;
    methods["Army/getBattleLogDetail"] = getBattleLogDetail;
}

}  // namespace standin

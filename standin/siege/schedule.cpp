#include "standin/siege/schedule.h"

#include "data/tables.h"
#include "standin/rules.h"
#include "standin/siege/spoils.h"

namespace standin {
namespace siege {
namespace {

// A war's phases: the sign-up, two that lead to the battle, the battle, and two after it.
struct Phases {
    const char* key;
    int signUp;
    int battle() const { return signUp + 3; }
    int last() const { return signUp + 5; }
};
Phases phasesOf(War war) {
    return war == War::guild ? Phases{"guild", 0} : Phases{"city", Consts::CityBattleStatus::SIGN_NORMAL};
}

constexpr int shortPhase = 5, lastPhase = 45;

// The active skills that his generals know.
Json skillsOf(Player& player) {
    Json known = Json::array();
    for (const Json& general : player["PlayerGeneral"])
        for (const char* field : {"cross_skill_id_1", "cross_skill_id_2", "cross_skill_id_3"})
            if (const long long skill = numberIn(general, field); std::ranges::count(activeSkills, skill))
                known.push_back({{"generalId", general["general_id"]}, {"skillId", skill}});
    return known;
}

Json firstFormation(Player& player) {
    constexpr std::size_t generals = 6, skills = 2;
    Json formation = {{"army", Json::array({Json::array(), Json::array()})}, {"skill", skillsOf(player)}};
    for (std::size_t i = 0; i < std::min(generals, player["PlayerGeneral"].size()); ++i)
        formation["army"][i % 2].push_back(player["PlayerGeneral"][i]["general_id"]);
    while (formation["skill"].size() > skills) formation["skill"].erase(skills);
    return formation;
}

long long raidsOnPlayer(Battle& battle) {
    return std::ranges::count_if(battle.marches, [&](const March& march) {
        return march.stretch == March::going && march.target == battle.player().homeId();
    });
}

// What the records, rewards and rankings may want to know of a battle that is over.
Json lineOf(Battle& battle) {
    const Fighter& own = battle.player();
    Json line = battleInfo(battle);
    line.update({{"won", battle.winner == own.side}, {"score", own.score}, {"kills", own.kills}, {"time", battle.now}});
    return line;
}

void endBattle(Call& call, Json& round, Battle& battle) {
    round["history"].push_back(lineOf(battle));
    if (battle.war == War::city && battle.winner) round["owners"][std::to_string(battle.city)] = battle.winner;
    mailRewards(call, battle.war, round["history"].back());
    round["status"] = phasesOf(battle.war).battle() + 1;
    round["ends"] = battle.now + shortPhase;
}

void callToBattle(Call& call, War war, Json& round) {
    const int city = static_cast<int>(numberIn(round["sign"], "city_id"));
    const int owner = static_cast<int>(numberIn(round["owners"], std::to_string(city).c_str()));
    Battle battle = muster(call.player, war, numberIn(round, "number"), formationOf(call.player, war), city, owner);
    if (war == War::guild) {
        Json& chosen = round["chosen"];
        if (chosen.empty()) chosen.push_back(call.player.id);
        // A battle that he has left to others doesn't wait for him.
        if (std::ranges::find(chosen, Json(call.player.id)) == chosen.end()) begin(battle, call.now);
    }
    round.update({{"status", phasesOf(war).battle()}, {"ends", 0}, {"battle", saved(battle)}});
    writeBlocks(call, battle);
}

void nextPhase(Call& call, War war, Json& round) {
    const Phases phases = phasesOf(war);
    const int status = static_cast<int>(numberIn(round, "status")) + 1;
    if (status == phases.battle()) return callToBattle(call, war, round);
    if (status <= phases.last())
        return round.update({{"status", status},
                             {"ends", numberIn(round, "ends") + (status == phases.last() ? lastPhase : shortPhase)}});
    round.update({{"number", numberIn(round, "number") + 1}, {"status", phases.signUp}, {"ends", 0}});
    for (const char* field : {"signedUp", "applied", "chosen", "sign", "lordsUntil"}) round.erase(field);
}

void passTime(Call& call, War war, Json& round) {
    if (numberIn(round, "status") == phasesOf(war).battle())
        if (const Time played = numberIn(round["battle"], "now"); played > 0 && played < call.now)
            withBattle(call, war, [&](Battle& battle) {
                // What happened while the server was away is no news any more.
                constexpr int stale = 5;
                playUntil(battle, call.now - stale);
                battle.news.clear();
                playUntil(battle, call.now);
            });
    while (numberIn(round, "ends") > 0 && numberIn(round, "ends") <= call.now) nextPhase(call, war, round);
}

}  // namespace

Json& roundOf(Player& player, War war) {
    Json& round = player.hidden["siege"][phasesOf(war).key];
    if (!round.is_null()) return round;
    round = {{"number", 1}, {"status", phasesOf(war).signUp}, {"ends", 0}, {"history", Json::array()}};
    if (war == War::city) round["owners"] = {{"2001", 2}, {"2002", 3}};
    return round;
}

const Json& formationOf(Player& player, War war) {
    Json& formation = roundOf(player, war)["formation"];
    if (formation.is_null() || (formation["army"][0].empty() && formation["army"][1].empty()))
        formation = firstFormation(player);
    formation["total_skill"] = skillsOf(player);
    return formation;
}

void passTime(Call& call) {
    const auto wars = call.player.hidden.find("siege");
    if (wars == call.player.hidden.end()) return;
    for (const War war : {War::guild, War::city})
        if (const auto round = wars->find(phasesOf(war).key); round != wars->end()) passTime(call, war, *round);
}

void openBattle(Call& call, War war, int city) {
    Json& round = roundOf(call.player, war);
    if (war == War::guild)
        round["signedUp"] = true;
    else
        round["sign"] = {{"city_id", city}, {"sign_type", 3}, {"status", 1}};
    callToBattle(call, war, round);
}

void hurry(Player& player, Time now) {
    for (const War war : {War::guild, War::city}) {
        Json& round = roundOf(player, war);
        if (round.contains("lordsUntil")) round["lordsUntil"] = now;
        if (numberIn(round, "ends") > 0) round["ends"] = now - 2 * shortPhase;
        if (numberIn(round, "status") != phasesOf(war).battle()) continue;
        Battle battle = restored(round["battle"]);
        if (battle.status < StatusType::STATUS_ATTACK) battle.phaseEnds = now;
        round["battle"] = saved(battle);
    }
}

void withBattle(Call& call, War war, const std::function<void(Battle&)>& change) {
    Json& round = roundOf(call.player, war);
    if (!round.contains("battle")) throw Refused{notOpenYet};
    Battle battle = restored(round["battle"]);
    const bool wasOver = battle.status == StatusType::STATUS_FINISH;
    const long long raidsBefore = raidsOnPlayer(battle);
    change(battle);

    // The lookout counts the armies that come for him.
    const long long raids = raidsOnPlayer(battle);
    for (long long i = 0; i < std::abs(raids - raidsBefore); ++i)
        battle.news.push_back({{"type", raids > raidsBefore ? "attacked" : "finishattacked"}});
    for (Json& push : battle.news) call.world.push(call.player.id, std::move(push));
    writeBlocks(call, battle);
    round["battle"] = saved(battle);
    if (!wasOver && battle.status == StatusType::STATUS_FINISH) endBattle(call, round, battle);
}

}  // namespace siege

void addSiege(Methods& methods) {
    siege::addSignUps(methods);
    siege::addOrders(methods);
    siege::addArmies(methods);
    siege::addSpoils(methods);
}

}  // namespace standin

/*
 * Leads the guild war and the city battle through their phases, from the sign-up to the battle and
 * back to the next sign-up. Each player keeps a round for each war, with its phase, its history
 * and a saved copy of the battle. When time passes, a running battle is played up to the present
 * first, and then each phase whose end has come is left. Changes to a battle restore it from one
 * player's round, apply the change, and bring the result home to that player and to the other
 * human fighters. The end of a battle is handled once, in the change that finishes it.
 */
#include "standin/siege/schedule.h"

#include "core/localization.h"
#include "data/tables.h"
#include "standin/alliances.h"
#include "standin/controllers.h"
#include "standin/post.h"
#include "standin/rules.h"
#include "standin/siege/spoils.h"
#include "state/format.h"

namespace standin {
namespace siege {
namespace {

constexpr int shortPhase = 5;  // seconds; the guild war's icon is hidden in the two phases after a battle

// The active skills that the player's generals know.
Json skillsOf(Player& player) {
    Json known = Json::array();
    // A general may bring several skills, and two generals may bring the same one, so each entry
    // names the general as well.
    for (const Json& general : player["PlayerGeneral"])
        for (const char* field : {"cross_skill_id_1", "cross_skill_id_2", "cross_skill_id_3"})
            if (const long long skill = numberIn(general, field); std::ranges::count(activeSkills, skill))
                known.push_back({{"generalId", general["general_id"]}, {"skillId", skill}});
    return known;
}

Json firstFormation(Player& player) {
    // The generals are dealt out in turn: the first, third and fifth go to the first army, the
    // second, fourth and sixth to the second. Twelve make six for each. Of the skills, the first
    // two are kept.
    constexpr std::size_t generals = 12, skills = 2;  // fills both armies if the player has enough generals
    Json formation = {{"army", Json::array({Json::array(), Json::array()})}, {"skill", skillsOf(player)}};
    for (std::size_t i = 0; i < std::min(generals, player["PlayerGeneral"].size()); ++i)
        formation["army"][i % 2].push_back(player["PlayerGeneral"][i]["general_id"]);
    while (formation["skill"].size() > skills) formation["skill"].erase(skills);
    return formation;
}

// Only marches on their way to the player's home count. Once an army has arrived or turned back,
// it is no raid any more.
long long raidsOnPlayer(Battle& battle) {
    return std::ranges::count_if(battle.marches, [&](const March& march) {
        return march.stretch == March::going && march.target == battle.player().homeId();
    });
}

// The lookout announces each army that marches at the player, but only while the player is on the field.
void soundAlarms(Call& call, Battle& battle) {
    // Away from the field the number is taken as 0, so the alarms that are still on are ended by
    // the second loop.
    const long long raids = call.now <= battle.watchedAt + awayAfter ? raidsOnPlayer(battle) : 0;
    // The battle remembers how many alarms are on, and only the difference is sent: with 1 alarm
    // and 3 raids two more follow. The count lasts because bringHome saves the battle after this.
    for (; battle.alarms < raids; ++battle.alarms) call.world.push(call.player.id, {{"type", "attacked"}});
    for (; battle.alarms > raids; --battle.alarms) call.world.push(call.player.id, {{"type", "finishattacked"}});
}

// The facts about a finished battle that records, rewards and rankings may need.
Json lineOf(Battle& battle) {
    const Fighter& own = battle.player();
    Json line = battleInfo(battle);
    line.update({{"won", battle.winner == own.side}, {"score", own.score}, {"kills", own.kills}, {"time", battle.now}});
    return line;
}

// The player's kills and their place among the friends. Neither the result nor a report of the second round tells them.
std::string deedsOf(Battle& battle) {
    const Fighter& own = battle.player();
    const auto better = std::ranges::count_if(
        battle.fighters, [&](const Fighter& one) { return one.side == own.side && one.kills > own.kills; });
    // The place is one more than the number of friends with more kills, so equals share it: with
    // 50, 30 and 30 kills two players are second.
    return "你歼敌" + gameTools::groupedCount(own.kills) + "，居我盟第" + std::to_string(1 + better);
}

// Closes the round of one player. It runs once in each account, so the kills, the rewards and the
// history are those of that player.
void endBattle(Call& call, Json& round, Battle& battle) {
    round["history"].push_back(lineOf(battle));
    if (battle.war == War::city && battle.winner) round["owners"][std::to_string(battle.city)] = battle.winner;
    Json& lord = call.change("Player");
    lord["kill_soldier_num"] = numberIn(lord, "kill_soldier_num") + battle.player().kills;
    // Points into the history, so nothing may be added to it while the line is in use.
    const Json& line = round["history"].back();
    if (battle.war == War::guild)
        proclaim(call, (line["won"] == true ? "联盟争霸，我盟获胜！" : "联盟争霸，我盟落败。") + deedsOf(battle));
    mailRewards(call, battle.war, line);
    round["number"] = battle.id;  // the number must be new to allies as well, and an ally's may be higher
    round["status"] = phasesOf(battle.war).battle() + 1;
    // Counted from the last second of the battle and not from the call. If the player comes back
    // much later, the phases after the battle are already over and are passed in the same call.
    round["ends"] = battle.now + shortPhase;
}

std::string cityName(long long city) { return g_tr(g_data->country_city_map.find(city)->ctiy_name); }

void announceCity(Call& call, const Json& round) {
    // Relies on endBattle having written the line of this battle before the last phase comes.
    const Json& info = round["history"].back()["battleInfo"];
    const long long winner = numberIn(info, "win_camp"), before = numberIn(info, "camp_id");
    if (winner == 0) return;
    proclaim(call, g_tr(g_data->country_camp_list.find(winner)->camp_name) +
                       (winner == before ? " 守住了" : " 攻占了") + cityName(numberIn(info, "city_id")) + "！");
}

// Whether a player is about who wasn't chosen for this battle. It then begins without waiting for the fighters.
bool isLeftToOthers(Call& call, const Json& chosen, const std::vector<Player*>& allies) {
    constexpr Time around = 300;
    // Without allies it is enough that the player wasn't chosen. With allies, someone who wasn't
    // chosen must also have been seen less than 300 seconds ago, and this then holds for the
    // player too.
    const auto isOut = [&](const Player& one) { return !std::ranges::count(chosen, Json(one.id)); };
    if (allies.empty()) return isOut(call.player);
    const auto looksOn = [&](const Player* one) { return isOut(*one) && call.now - lastSeen(*one) < around; };
    return looksOn(&call.player) || std::ranges::any_of(allies, looksOn);
}

const char* summons(War war) { return war == War::guild ? "联盟争霸开战，诸将速往战场！" : "城战开战，诸将速往战场！"; }

void callToBattle(Call& call, War war, Json& round) {
    std::vector<Player*> allies;
    if (war == War::guild) {
        // The list must be full before it is shared and before the armies are mustered. In a city
        // battle there are no allies, and only the caller is called.
        fillPlaces(call, round["chosen"], perSide);
        shareSignUp(call);
        allies = alliesAtWar(call);
    }
    // One battle is mustered for all. Each account then gets a copy of it, seen by its own player.
    Battle battle = muster(call, war, round, allies);
    const auto summon = [&](Call& theirs) {
        // Has to come first, because the saved battle and the blocks both depend on whose view it
        // is. The round's end is set to 0, so that it doesn't move on by the clock while the
        // battle lasts.
        battle.lookAs(theirs.player.id);
        roundOf(theirs.player, war)
            .update(
                {{"status", phasesOf(war).battle()}, {"ends", 0}, {"called", theirs.now}, {"battle", saved(battle)}});
        writeBlocks(theirs, battle);
        proclaim(theirs, summons(war));
    };
    summon(call);
    for (Player* ally : allies) atAccount(call, *ally, summon);
}

// Calls again a player whose game was closed when the battle began, as long as it waits for them.
void callAgain(Call& call, War war, Json& round) {
    const long long called = numberIn(round, "called");
    // Someone who entered before the call was in the game and has heard it. Only a later entry
    // counts, and the mark is then erased, so the call is repeated once at most.
    if (called == 0 || called >= numberIn(call.player.hidden, "entered")) return;
    round.erase("called");
    if (numberIn(round, "status") == phasesOf(war).battle() && numberIn(round["battle"], "now") == 0)
        proclaim(call, summons(war));
}

// Tells a player who leaves the field how to come back. The battle goes on, and nothing in the city shows it.
void tellTheWayBack(Call& call, War war, const Json& round) {
    if (numberIn(round, "status") != phasesOf(war).battle()) return;
    proclaim(call, war == War::guild ? "我盟仍在激战，点「联盟争霸」可重返战场。"
                                     : cityName(numberIn(round["battle"], "city")) + "仍在激战，点「城战」可重返战场。");
}

bool isWatched(const Json& round, Time now) {
    const auto battle = round.find("battle");
    // A battle counts as watched for a while after the last look. Leaving the field sets that time
    // to 0, which ends it at once.
    return battle != round.end() && now <= numberIn(*battle, "watchedAt") + awayAfter;
}

// Prepares the round for the next sign-up.
void reopen(Json& round, int signUp) {
    // An end of 0 means that the sign-up has no time limit and stops the loop in passTime. The
    // history, the owners and the formation stay for the next round.
    round.update({{"status", signUp}, {"ends", 0}});
    for (const char* field : {"signedAt", "applied", "chosen", "sign", "lordsUntil"}) round.erase(field);
}

void nextPhase(Call& call, War war, Json& round) {
    const Phases phases = phasesOf(war);
    // Moves one phase on at a time. After a long absence passTime calls this again until the end
    // lies in the future or is 0.
    const int status = static_cast<int>(numberIn(round, "status")) + 1;
    if (status == phases.battle()) return callToBattle(call, war, round);
    if (war == War::guild && status == phases.signUp + 1) fillPlaces(call, round["chosen"], perSide);
    if (war == War::city && status == phases.last()) announceCity(call, round);
    if (status <= phases.last()) {
        // The new end is counted from the old one, so a late call doesn't stretch the phases.
        round.update({{"status", status}, {"ends", numberIn(round, "ends") + shortPhase}});
        if (war == War::guild && status < phases.battle()) shareSignUp(call);
        return;
    }
    // Asked before the round is reopened, while it still has the number of the battle that is
    // over. With a new season the cities have no owners.
    if (war == War::city && endsSeason(round)) {
        endSeason(call);
        round["owners"] = Json::object();
    }
    round["number"] = numberIn(round, "number") + 1;
    reopen(round, phases.signUp);
}

// Tells one player the news of a battle and stores it with them.
void bringHome(Call& call, Battle battle, bool ends) {
    // The battle is this player's own copy, so its news and reports can be moved out without
    // taking them from the allies.
    for (Told<Json>& push : battle.news)
        if (push.isFor(call.player.id)) call.world.push(call.player.id, std::move(push.thing));
    soundAlarms(call, battle);
    for (Told<Letter>& report : battle.reports) {
        if (!report.isFor(call.player.id)) continue;
        // A report is marked as new only if the player wasn't on the field.
        report.thing.more["read_flag"] = int(call.now <= battle.watchedAt + awayAfter);
        sendMail(call, std::move(report.thing));
    }
    writeBlocks(call, battle);
    Json& round = roundOf(call.player, battle.war);
    // Saved after the alarms, whose count has changed by then. The end comes last, so that the
    // stored battle is already the finished one.
    round["battle"] = saved(battle);
    if (ends) endBattle(call, round, battle);
}

void changeBattle(Call& call, const Json& round, const std::function<void(Battle&)>& change) {
    Battle battle = restored(round["battle"]);
    // Remembered before the change, so that later changes to a finished battle don't hand out the
    // rewards again.
    const bool wasOver = battle.status == StatusType::STATUS_FINISH;
    change(battle);
    for (const std::string& words : battle.cheers) comradeSays(call.world, call.player, words, call.now);
    const bool ends = !wasOver && battle.status == StatusType::STATUS_FINISH;
    bringHome(call, battle, ends);
    if (wasOver) return;  // the allies may already be in the next battle
    // The result goes to each human fighter who is found in the world, so that all copies of the
    // battle stay equal. Each gets it through their own eyes. The caller has already been served.
    for (const Fighter& one : battle.fighters)
        if (Player* ally = one.bot || one.id == call.player.id ? nullptr : call.world.findPlayer(one.id))
            atAccount(call, *ally, [&](Call& theirs) { bringHome(theirs, seenBy(battle, *ally), ends); });
}

void passTime(Call& call, War war, Json& round) {
    // A battle at time 0 hasn't begun. A guild war then waits for its fighters, unless
    // isLeftToOthers says that someone is looking on who wasn't chosen.
    if (numberIn(round, "status") == phasesOf(war).battle()) {
        const Time played = numberIn(round["battle"], "now");
        if (played > 0 && played < call.now)
            changeBattle(call, round, [&](Battle& battle) {
                // Events from the time when the server was off are no news any more.
                constexpr int stale = 5;
                // If the server was off from 1000 to 1600, the battle is played to 1595, that news
                // is dropped, and the last five seconds are played with news. Reports are kept
                // from the whole time. In normal play the first step has little or nothing to do.
                playUntil(battle, call.now - stale);
                battle.news.clear();
                playUntil(battle, call.now);
            });
        else if (played == 0 && war == War::guild && isLeftToOthers(call, round["chosen"], alliesAtWar(call)))
            changeBattle(call, round, [&](Battle& battle) { begin(battle, call.now); });
    }
    while (numberIn(round, "ends") > 0 && numberIn(round, "ends") <= call.now) nextPhase(call, war, round);
}

}  // namespace

Phases phasesOf(War war) {
    // The second value is the number of the sign-up. The numbers of the other phases are told by
    // phasesOf as well, so a status must be compared with the phases of its own war.
    return war == War::guild ? Phases{"guild", 0} : Phases{"city", Consts::CityBattleStatus::SIGN_NORMAL};
}

Json& roundOf(Player& player, War war) {
    // Creates the round at first use, so even a mere question through this function changes the
    // player. Where that must not happen, the round is looked up with find instead.
    Json& round = player.hidden["siege"][phasesOf(war).key];
    if (!round.is_null()) return round;
    round = {{"number", 1}, {"status", phasesOf(war).signUp}, {"ends", 0}, {"history", Json::array()}};
    if (war == War::city) round["owners"] = {{"2001", 2}, {"2002", 3}};
    return round;
}

bool isChannelOpen(const Player& player, War war) {
    const Phases phases = phasesOf(war);
    const auto wars = player.hidden.find("siege");
    if (wars == player.hidden.end() || !wars->contains(phases.key)) return false;
    const Json& round = (*wars)[phases.key];
    const long long status = numberIn(round, "status");
    // The guild war's channel is open from the sign-up to the end of the battle, for members of a
    // guild. The city's is open only during the battle.
    return war == War::guild ? guildOf(player) != 0 && status <= phases.battle() : status == phases.battle();
}

// The bots on the player's side, and only while a battle is on. Human allies are not among them.
std::vector<Json> comradesOf(Player& player, War war) {
    const Json& round = roundOf(player, war);
    if (numberIn(round, "status") != phasesOf(war).battle()) return {};
    std::vector<Json> lords;
    const Battle battle = restored(round["battle"]);
    for (const Fighter& one : battle.fighters)
        if (one.bot && one.side == battle.player().side)
            lords.push_back({{"id", one.id}, {"nick", one.nick}, {"avatar_id", one.avatar}});
    return lords;
}

const Json& formationOf(Player& player, War war) {
    // A formation that the player has made is kept. Only if it is missing or both armies are empty
    // is a first one put in its place. The list of known skills is made anew each time, because
    // the generals may have changed.
    Json& formation = roundOf(player, war)["formation"];
    if (formation.is_null() || (formation["army"][0].empty() && formation["army"][1].empty()))
        formation = firstFormation(player);
    formation["total_skill"] = skillsOf(player);
    return formation;
}

void fillPlaces(Call& call, Json& chosen, std::size_t places) {
    constexpr Time day = 86400;
    // Only an empty list gets the player and the allies seen within the last day. With 10 places
    // this stops at 6 names, and volunteers may take the rest. A second call therefore adds no
    // more than volunteers who aren't on the list yet.
    if (chosen.empty()) {
        chosen.push_back(call.player.id);
        for (const Player* ally : alliesAtWar(call))
            if (chosen.size() <= places / 2 && call.now - lastSeen(*ally) < day) chosen.push_back(ally->id);
    }
    for (const Json& member : volunteersOf(call))
        if (chosen.size() < places && !std::ranges::count(chosen, member["player_id"]))
            chosen.push_back(member["player_id"]);
}

void passTime(Call& call) {
    const auto wars = call.player.hidden.find("siege");
    if (wars == call.player.hidden.end()) return;
    // Only rounds that exist already are moved on. A player who has never touched a war gets none
    // from this.
    for (const War war : {War::guild, War::city})
        if (const auto round = wars->find(phasesOf(war).key); round != wars->end()) passTime(call, war, *round);
}

void leaveGuildWar(Call& call) {
    Json& round = roundOf(call.player, War::guild);
    const Phases phases = phasesOf(War::guild);
    const long long own = call.player.id, status = numberIn(round, "status");
    if (!round.contains("signedAt") || status > phases.battle()) return;
    // In a running battle the change is made from an ally's account, and changeBattle carries it
    // to the others. The id is copied beforehand, because in there the call belongs to the ally.
    if (const std::vector<Player*> allies = alliesAtWar(call); status == phases.battle() && !allies.empty())
        atAccount(call, *allies.front(), [own](Call& theirs) {
            withBattle(theirs, War::guild, [own](Battle& battle) { leaveField(battle, own); });
        });
    Json& chosen = round["chosen"];
    if (const auto place = std::ranges::find(chosen, Json(own)); place != chosen.end()) chosen.erase(place);
    // The order matters: the list without the player has to be shared before reopen erases it.
    shareSignUp(call);
    reopen(round, phases.signUp);
    // Without a stored battle, withBattle refuses any further order from the player.
    round.erase("battle");
}

bool isOnBattlefield(const Player& player, Time now) {
    const auto wars = player.hidden.find("siege");
    return wars != player.hidden.end() &&
           std::ranges::any_of(*wars, [now](const Json& round) { return isWatched(round, now); });
}

// Called when the player looks at another map, also after a new start of the game, which may have ended on the field.
void leaveBattlefield(Call& call) {
    const auto wars = call.player.hidden.find("siege");
    if (wars == call.player.hidden.end()) return;
    for (const War war : {War::guild, War::city}) {
        const auto round = wars->find(phasesOf(war).key);
        if (round == wars->end() || !round->contains("battle")) continue;
        // Comes before the check below, because a player whose game was closed at the call has not
        // watched the battle yet.
        callAgain(call, war, *round);
        // The player has left already or was never there, so the way back isn't told again.
        if (numberIn((*round)["battle"], "watchedAt") == 0) continue;
        withBattle(call, war, [](Battle& battle) { battle.watchedAt = 0; });
        tellTheWayBack(call, war, *round);
    }
}

// Goes straight to the battle and skips the phases of the sign-up, so it sets the marks that
// signing up would have left.
void openBattle(Call& call, War war, int city) {
    Json& round = roundOf(call.player, war);
    if (war == War::guild)
        round["signedAt"] = call.now;
    else
        round["sign"] = {{"city_id", city}, {"sign_type", 3}, {"status", 1}};
    callToBattle(call, war, round);
}

void hurry(World& world, Player& player, Time now) {
    const Json noFields = Json::object();
    Call call{world, player, noFields, now};
    for (const War war : {War::guild, War::city}) {
        Json& round = roundOf(player, war);
        if (round.contains("lordsUntil")) round["lordsUntil"] = now;
        // Each step adds 5 seconds to the old end. From 10 seconds ago, up to three phases are
        // over at once: those that end at 10 and 5 seconds ago and now.
        if (numberIn(round, "ends") > 0) round["ends"] = now - 2 * shortPhase;
        if (numberIn(round, "status") != phasesOf(war).battle()) continue;
        // Shortens only the time before the first fight. A fight that has begun keeps its end.
        withBattle(call, war, [now](Battle& battle) {
            if (battle.status < StatusType::STATUS_ATTACK) battle.phaseEnds = now;
        });
    }
}

// The way for orders to change a battle. It asks for a stored battle, not for the phase, so a
// finished one can still be changed, but then only in the caller's account.
void withBattle(Call& call, War war, const std::function<void(Battle&)>& change) {
    Json& round = roundOf(call.player, war);
    if (!round.contains("battle")) throw Refused{notOpenYet};
    changeBattle(call, round, change);
}

}  // namespace siege

void addSiege(Methods& methods) {
    siege::addSignUps(methods);
    siege::addOrders(methods);
    siege::addArmies(methods);
    siege::addSpoils(methods);
}

}  // namespace standin

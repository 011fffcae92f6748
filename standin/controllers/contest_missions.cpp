// The four missions of the alliances. They begin and end together.
#include "core/localization.h"
#include "data/tables.h"
#include "standin/activities.h"
#include "standin/alliances.h"
#include "standin/contests.h"
#include "standin/controllers.h"
#include "standin/encounters.h"
#include "standin/marches.h"
#include "standin/post.h"
#include "standin/rallies.h"
#include "standin/records.h"
#include "standin/rules.h"
#include "state/format.h"

namespace standin {
namespace {

constexpr int roundLasts = 1500, pause = 600;  // seconds
constexpr Mission missions[] = {donations, jadeHunt, invasion, strongholds};
// Points; `forHolding` each second.
constexpr int forDonation = 5000, forJade = 20000, forHolding = 250, forWave = 25000;
constexpr int waves = 5, betweenWaves = 60;
constexpr int holdsStronghold = 102;  // the type of a march in a stronghold

std::int64_t roundAt(const Json& clock, std::int64_t now) {
    return (now - numberIn(clock, "since")) / (roundLasts + pause);
}
std::int64_t startOfRound(const Json& clock, std::int64_t round) {
    return numberIn(clock, "since") + round * (roundLasts + pause);
}
std::int64_t endOf(const Json& clock) { return startOfRound(clock, numberIn(clock, "round")) + roundLasts; }
bool isMember(Player& player) { return player.blocks.contains("Guild") && numberIn(player["Guild"], "id") > 0; }

long long donated(Player& player) { return numberIn(player.hidden["deeds"], std::to_string(deed::donate).c_str()); }

Json clockFor(Player& player, const Json& since, std::int64_t now) {
    Json clock = {{"since", since}, {"scores", {0, 0, 0, 0, 0}}, {"donated", donated(player)}};
    clock["round"] = roundAt(clock, now);
    clock["paid"] = now >= endOf(clock);
    return clock;
}

// The player's part in the round that runs, or that has ended last:
//   since: start of the first round, the same for all on a server; round: its number;
//   scores: points that the player has brought, by mission; donated: donations before the round;
//   paid: the prizes have been sent; told: chests by mission that the player has heard of;
//   jade…: jade that the player has fetched;
//   watched: when the rebels set out; waves: how many of them have come, all of them once a wave was lost.
Json& clockOf(Call& call) {
    Json& clock = call.player.hidden["missions"];
    if (clock.contains("round")) return clock;
    Json& began = sharedOnServer(call.world, call.player, "missionsBegan");
    if (began.is_null()) began = call.now;
    return clock = clockFor(call.player, began, call.now);
}

// The clocks of the player's allies in the same round. An ally who has never looked at the missions has none.
std::vector<Json> alliedClocks(Call& call) {
    const Json& clock = clockOf(call);
    std::vector<Json> clocks;
    for (const Player* ally : playingAllies(call.world, call.player)) {
        Json theirs = ally->hidden.value("missions", Json::object());
        if (theirs.contains("round") && theirs["since"] == clock["since"] && theirs["round"] == clock["round"])
            clocks.push_back(std::move(theirs));
    }
    return clocks;
}

// The points that all members of the player's alliance have brought. All of them meet the same waves of the invasion.
long long pointsOf(Call& call, Mission mission) {
    long long points = clockOf(call)["scores"][mission];
    for (const Json& theirs : alliedClocks(call)) {
        const long long brought = theirs["scores"][mission];
        points = mission == invasion ? std::max(points, brought) : points + brought;
    }
    return points;
}

void score(Json& clock, Mission mission, long long points) {
    clock["scores"][mission] = clock["scores"][mission].get<long long>() + points;
}

// The best alliance comes first; the player's own one has the field `own`. The others gather points evenly while the
// missions run.
Json rankingOf(Player& player, long long ownScore, std::int64_t seconds) {
    constexpr int paces[] = {72, 46, 16};  // points a second
    Json ranking = Json::array();
    for (std::size_t rival = 0; rival < std::size(paces); ++rival)
        ranking.push_back(
            {{"name", alliancesOnMap[rival] + std::string("盟")}, {"score", paces[rival] * (seconds + 10)}});
    if (isMember(player))
        ranking.push_back({{"name", player["Guild"].value("name", "")}, {"score", ownScore}, {"own", 1}});
    std::stable_sort(ranking.begin(), ranking.end(),
                     [](const Json& a, const Json& b) { return a["score"] > b["score"]; });
    return ranking;
}

int ownPlace(const Json& ranking) {
    for (std::size_t i = 0; i < ranking.size(); ++i)
        if (ranking[i].contains("own")) return static_cast<int>(i + 1);
    return 0;
}

std::string nameOf(Mission mission) { return g_tr("allianceMissionTab" + std::to_string(mission)); }

void sendPrizes(Call& call, MailType type, Json facts, const std::vector<int>& drops) {
    if (!drops.empty()) sendMail(call, {Box::system, type, std::move(facts), triples(drops, 1)});
}

// A chest is announced as soon as its points are reached. It comes with the others when the missions end.
void tellOfChests(Call& call, Json& clock) {
    if (!isMember(call.player)) return;
    for (const Mission mission : missions) {
        const auto chests = data::contestPointRewards(mission);
        const long long points = pointsOf(call, mission);
        const auto reached =
            std::ranges::count_if(chests, [&](const auto* chest) { return points >= chest->min_point; });
        long long told = clock.value("told", Json::object()).value(std::to_string(mission), 0LL);
        if (reached <= told) continue;
        clock["told"][std::to_string(mission)] = reached;
        proclaim(call, nameOf(mission) + "满 " + gameTools::groupedCount(chests[reached - 1]->min_point) +
                           " 分，宝箱将在任务结束时寄到");
    }
}

// The alliance's place brings gifts that its leader shares out. A made-up leader gives the player one of each kind.
void shareGifts(Call& call, int place) {
    const Json& guild = call.player["Guild"];
    const auto won = data::leaderGifts(place);
    if (!won.empty() && !hasPlayingLeader(call)) {
        Json gifts = Json::array();
        for (const auto* gift : won) gifts.push_back({int{Consts::DropType::Props}, gift->item_id, 1});
        return sendGifts(
            call, MailType::GuildMissionGift,
            {{"guildName", guild.value("name", "")}, {"LeaderName", guild.value("leader_player_nick", "")}},
            std::move(gifts));
    }
    if (numberIn(guild, "leader_player_id") != call.player.id) return;
    Json alliance = ownAlliance(call);
    Json& gifts = giftsOf(alliance);
    for (const auto* gift : won) {
        const std::string item = std::to_string(gift->item_id);
        gifts[item] = numberIn(gifts, item.c_str()) + gift->max_count;
    }
    publish(call, std::move(alliance));
}

// One letter holds the chests of all missions, another one the prizes for the alliance's places in them.
void payPrizes(Call& call) {
    std::vector<int> chests, prizes;
    std::string places;
    long long total = 0;
    int best = 0;
    for (const Mission mission : missions) {
        const long long points = pointsOf(call, mission);
        if (points == 0) continue;
        total += points;
        for (const auto* chest : data::contestPointRewards(mission))
            if (points >= chest->min_point) chests.push_back(chest->drop);
        const int place = ownPlace(rankingOf(call.player, points, roundLasts));
        for (const auto* prize : data::contestRankRewards(mission))
            if (prize->min_point == place) prizes.push_back(prize->drop);
        best = best == 0 ? place : std::min(best, place);
        places += (places.empty() ? "" : "，") + nameOf(mission) + "第 " + std::to_string(place) + " 名";
    }
    if (best == 0) return;
    sendPrizes(call, MailType::GuildMissionScoreGift, {{"score", total}}, chests);
    sendPrizes(call, MailType::GuildMissionRankGift, {{"rank", best}}, prizes);
    proclaim(call, "联盟任务结束：" + places + (chests.empty() && prizes.empty() ? "" : "。奖励已寄到系统邮件"));
    shareGifts(call, best);
}

void getMissionRank(Call& call) {
    settleAllianceMissions(call);
    const Json& clock = clockOf(call);
    const bool over = call.now >= endOf(clock);
    const std::int64_t start = startOfRound(clock, numberIn(clock, "round") + over);
    call.data = Json::object();
    for (const Mission mission : missions) {
        const long long points = pointsOf(call, mission);
        const Json ranking = rankingOf(call.player, points, over ? roundLasts : call.now - start);
        call.data[std::to_string(mission)] = {{"activityStartTime", start},
                                              {"activityEndTime", start + roundLasts},
                                              {"myRank", ownPlace(ranking)},
                                              {"rank", ranking},
                                              {"myScore", points}};
    }
}

// ---- the invasion

// The finished fortress of the player's alliance, which the rebels attack; an empty object if there is none.
Json fortressOf(const Player& player) {
    for (const Json& page : player.hidden.value("territory", Json::object()))
        for (const Json& building : page) {
            const auto* row = g_data->map_element.find(numberIn(building, "map_element_id"));
            if (row && row->origin_id == data::m_MapOriginType::guild_fort && numberIn(building, "status") != 0)
                return {{"x", building["x"]}, {"y", building["y"]}, {"id", building["id"]}};
        }
    return Json::object();
}

std::int64_t arrivalOf(const Json& clock, long long wave) { return numberIn(clock, "watched") + wave * betweenWaves; }

// Puts a wave's battle into the log. Made-up allies fight it with as many soldiers as the result needs. The player's
// own troops lose nothing.
void logWave(Call& call, long long wave, bool beaten) {
    const auto* row = g_data->huangjin_attack_mob.find(wave);
    if (!row || !isMember(call.player)) return;
    const Json fortress = fortressOf(call.player);
    Party rebels{{{.nick = "戎狄大军"}}}, garrison = partyOf(call.player, {});
    rebels.x = garrison.x = static_cast<int>(numberIn(fortress, "x"));
    rebels.y = garrison.y = static_cast<int>(numberIn(fortress, "y"));
    Fighter& allies = garrison.fighters[0] = {.nick = garrison.guild, .avatar = 1};
    for (const data::SoldierGroup& group : row->type_and_count) {
        rebels.fighters[0].troops.push_back(troopOf(0, group.soldier, group.count));
        allies.troops.push_back(troopOf(0, group.soldier, beaten ? group.count * 3LL / 2 : group.count * 2LL / 3));
    }
    const Battle battle = fight(std::move(rebels), std::move(garrison));
    Json report = battleReport(battle, BattleSubType::HuangJin);
    report["wave"] = wave;
    logBattle(call, battle, std::move(report), false);
    if (!beaten) damageFortress(call, numberIn(fortress, "x"), numberIn(fortress, "y"));
}

// Counts the player's armies in the fortress and at home.
long long defenders(Player& player) {
    constexpr int inFortress = 705;
    return std::ranges::count_if(player["PlayerArmy"], [&](const Json& army) {
        if (numberIn(army, "leader_general_id") == 0) return false;
        const Json* march = findBy(marchesOf(player), "army_id", numberIn(army, "id"));
        return !march || numberIn(*march, "type") == inFortress;
    });
}

void rewardDefence(Call& call, long long beaten) {
    if (const auto* row = g_data->huangjin_attack_mob.find(beaten))
        sendPrizes(call, MailType::HuangJinGift, {{"wave", beaten}}, {row->drop});
}

// The made-up allies beat the first two waves alone. Each further one takes another of the players' armies. A wave that
// finds the fortress gone has won.
void meetWaves(Call& call, Json& clock) {
    constexpr int byAllies = 2;
    const bool stands = !fortressOf(call.player).empty();
    const std::int64_t until = std::min(call.now, endOf(clock));
    for (long long wave = numberIn(clock, "waves") + 1; wave <= waves && arrivalOf(clock, wave) <= until; ++wave) {
        long long armies = defenders(call.player);
        for (Player* ally : playingAllies(call.world, call.player)) armies += defenders(*ally);
        const bool beaten = stands && wave <= byAllies + armies;
        clock["waves"] = beaten ? wave : waves;
        const auto hasMet = [wave](const Json& theirs) { return numberIn(theirs, "waves") >= wave; };
        // The allies share one battle.
        if (stands && std::ranges::none_of(alliedClocks(call), hasMet)) logWave(call, wave, beaten);
        if (beaten) score(clock, invasion, forWave);
        if (beaten && wave < waves) continue;
        return rewardDefence(call, beaten ? wave : wave - 1);
    }
}

// The rebels set out when the first member looks for them.
void awaitRebels(Call& call) {
    std::int64_t setOut = call.now;
    for (const Json& theirs : alliedClocks(call))
        if (theirs.contains("watched")) setOut = std::min<std::int64_t>(setOut, theirs["watched"]);
    atAllAccounts(call, [setOut](Call& member) {
        if (member.player.hidden.contains("missions")) clockOf(member).emplace("watched", setOut);
    });
}

void getHjNpc(Call& call) {
    enum { waits, runs, over };
    const Json& clock = clockOf(call);
    settleAllianceMissions(call);
    const bool missionsAreOn = missionsRun(call.player, call.now) && isMember(call.player);
    if (missionsAreOn) raiseFortress(call);
    const Json fortress = fortressOf(call.player);
    const bool on = missionsAreOn && !fortress.empty();
    if (on) awaitRebels(call);
    Json coming = Json::array();
    for (long long wave = numberIn(clock, "waves") + 1; on && wave <= waves && coming.size() < 2; ++wave)
        coming.push_back({{"npcId", wave}, {"arrive_time", arrivalOf(clock, wave)}});
    call.data = {{"hasBase", !fortress.empty()},
                 {"pos", fortress},
                 {"guildHuangjin",
                  {{"status", !on              ? waits
                              : coming.empty() ? over
                                               : runs}}},
                 {"npc", coming}};
}

// ---- jade and strongholds

void gotoFetchItem(Call& call) {
    constexpr int fetches = 603;
    const Landmark* jade = siteAt(call.number("x"), call.number("y"));
    if (!jade || jade->element != data::kJadeElement || !isContested(call.player, *jade, call.now))
        throw Refused{targetGone};
    dropShield(call);
    sendOut(call.player, 0, fetches, jade->x, jade->y, jade->id, call.now);
}

// After a while the lord of a rival alliance tries to take the stronghold, once.
void contest(Call& call, Json& march) {
    constexpr int after = 30, hall = 8;
    if (march.contains("contested") || call.now < numberIn(march, "create_time") + after) return;
    march["contested"] = true;
    const Party rival{
        {{firstMadeUp, rivals[0], 3, madeUpTroops(hall, 0)}}, march["to_x"], march["to_y"], "河西盟", "河西"};
    Party holder = partyOn(call, march);
    holder.x = rival.x;
    holder.y = rival.y;
    if (!holdOut(call, std::move(holder), rival, BattleSubType::JudianFight)) turnBack(call.player, march, call.now);
}

bool isInStronghold(const Json& march) {
    const Landmark* site = siteAt(numberIn(march, "to_x"), numberIn(march, "to_y"));
    return site && site->element == data::kStrongholdElement;
}

void scoreHolding(Json& clock, Json& march, std::int64_t now) {
    const std::int64_t since = march.value("scoredUntil", numberIn(march, "create_time"));
    const std::int64_t until = std::max(since, std::min(now, endOf(clock)));
    score(clock, strongholds, forHolding * (until - since));
    march["scoredUntil"] = until;
    march["held"] = numberIn(march, "held") + until - since;
}

// An army in a stronghold scores until the missions end, and then comes home.
void holdStrongholds(Call& call, Json& clock) {
    for (Json& march : marchesOf(call.player)) {
        if (numberIn(march, "type") != holdsStronghold || !isInStronghold(march)) continue;
        march["target_info"]["speed"] = forHolding * 3600;
        march["end_time"] = std::max<std::int64_t>(endOf(clock), numberIn(march, "create_time"));
        scoreHolding(clock, march, call.now);
        if (call.now < endOf(clock)) contest(call, march);
    }
}

// ---- from round to round

void countPoints(Call& call, Json& clock) {
    holdStrongholds(call, clock);  // also when the missions are over: an army that arrives then comes home at once
    if (clock["paid"] == true) return;
    clock["scores"][donations] = (donated(call.player) - numberIn(clock, "donated")) * forDonation;
    if (clock.contains("watched")) meetWaves(call, clock);
}

void payMembers(Call& call, Json& clock) {
    if (clock["paid"] == true) return;
    if (call.now < endOf(clock)) return tellOfChests(call, clock);
    clock["paid"] = true;
    if (!isMember(call.player)) return;
    if (const long long met = numberIn(clock, "waves"); met < waves) rewardDefence(call, met);
    payPrizes(call);
}

void beginRound(Call& call, Json& clock) {
    if (roundAt(clock, call.now) != numberIn(clock, "round")) clock = clockFor(call.player, clock["since"], call.now);
}

}  // namespace

const Landmark* siteAt(long long x, long long y) {
    if (x < 0 || y < 0 || x >= areas * areaSide || y >= areas * areaSide) return nullptr;
    for (const Landmark& site : contestSitesOf(areaAt(x, y)))
        if (site.x == x && site.y == y) return &site;
    return nullptr;
}

bool missionsRun(const Player& player, std::int64_t now) {
    const auto clock = player.hidden.find("missions");
    return clock != player.hidden.end() && seesActivities(player) &&
           now < startOfRound(*clock, roundAt(*clock, now)) + roundLasts;
}

bool isContested(const Player& player, const Landmark& site, std::int64_t now) {
    if (!missionsRun(player, now)) return false;
    return site.element == data::kStrongholdElement ||
           !player.hidden["missions"].contains("jade" + std::to_string(site.id));
}

void fetchJade(Call& call, const Json& march) {
    const Landmark* jade = siteAt(numberIn(march, "to_x"), numberIn(march, "to_y"));
    const std::int64_t arrival = numberIn(march, "end_time");  // may be long ago, if the server was off meanwhile
    if (!jade || !isContested(call.player, *jade, arrival)) return;
    Json& clock = clockOf(call);
    clock["jade" + std::to_string(jade->id)] = 1;
    score(clock, jadeHunt, forJade);
    Json& lord = call.change("Player");
    lord["hsb"] = numberIn(lord, "hsb") + 1;
}

bool leaveStronghold(Call& call, Json& march) {
    if (!isInStronghold(march)) return false;
    scoreHolding(clockOf(call), march, numberIn(march, "end_time"));
    return true;
}

void reportStronghold(Call& call, Json& march) {
    constexpr int stratagems = 11300;
    if (!march.contains("held") || numberIn(march, "type") == holdsStronghold) return;
    const int found = static_cast<int>(numberIn(march, "held"));  // one for each second
    march.erase("held");
    Json drop = Json::array();
    if (found > 0) {
        drop.push_back({int{Consts::DropType::Resource}, stratagems, found});
        give(call, {Consts::DropType::Resource, stratagems, found});
        proclaim(call, "<#255,214,110#>据点所得|：" + listed(drop));
    }
    sendMail(call, {Box::gathering,
                    MailType::OccupyReport,
                    {{"element_id", int{data::kStrongholdElement}},
                     {"x", march["from_x"]},
                     {"y", march["from_y"]},
                     {"drop", std::move(drop)}}});
}

Json rebelMarch(Player& player, std::int64_t now) {
    constexpr int ofRebels = 731, tiles = 7;
    constexpr long long firstId = 900'000'000'000;
    if (!missionsRun(player, now) || !player.hidden["missions"].contains("watched")) return nullptr;
    const Json &clock = player.hidden["missions"], fortress = fortressOf(player);
    const long long wave = numberIn(clock, "waves") + 1, x = numberIn(fortress, "x"), y = numberIn(fortress, "y");
    if (wave > waves || fortress.empty()) return nullptr;
    return {{"id", firstId + arrivalOf(clock, wave)},
            {"type", ofRebels},
            {"from_x", x + (wave % 2 ? tiles : -tiles)},
            {"from_y", y - tiles},
            {"to_x", x},
            {"to_y", y},
            {"to_map_id", fortress["id"]},
            {"create_time", arrivalOf(clock, wave - 1)},
            {"end_time", arrivalOf(clock, wave)},
            {"accelerate_info", {{"second", betweenWaves}}},
            {"rowversion", 1}};
}

// All members take each step together, so that everybody counts what the others have brought.
void settleAllianceMissions(Call& call) {
    for (void (*step)(Call&, Json&) : {countPoints, payMembers, beginRound})
        atAllAccounts(call, [step](Call& member) {
            if (member.player.hidden.contains("missions")) step(member, clockOf(member));
        });
}

int throwDie(Player& player, int sides) {
    const long long throws = numberIn(player.hidden, "throws") + 1;
    player.hidden["throws"] = throws;
    return static_cast<int>(mixed(static_cast<unsigned>(player.id * 7919 + throws)) % static_cast<unsigned>(sides));
}

void addContestMissions(Methods& methods) {
    methods["Guild/getMissionRank"] = getMissionRank;
    methods["Map/getHjNpc"] = getHjNpc;
    methods["map/gotoFetchItem"] = gotoFetchItem;
}

}  // namespace standin

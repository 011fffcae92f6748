// The four missions of the alliances, one after the other.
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

constexpr int turnLasts = 360, missions = 4;
constexpr int forDonation = 5000, forJade = 20000, forHolding = 250, forWave = 25000;  // points; holding: each second
constexpr int waves = 5, betweenWaves = 60;
constexpr int holdsStronghold = 102;  // the type of a march in a stronghold

std::int64_t turnAt(const Json& clock, std::int64_t now) { return (now - numberIn(clock, "since")) / turnLasts; }
std::int64_t startOfTurn(const Json& clock, std::int64_t turn) { return numberIn(clock, "since") + turn * turnLasts; }
Mission missionOf(std::int64_t turn) { return static_cast<Mission>(turn % missions + 1); }
bool isMember(Player& player) { return player.blocks.contains("Guild") && numberIn(player["Guild"], "id") > 0; }

long long donated(Player& player) { return numberIn(player.hidden["deeds"], std::to_string(deed::donate).c_str()); }

// {since, turn, scores: by mission, chests: paid in this turn, donated, waves: that have come, beaten}. It begins for
// all on a server when the first of them looks; the scores are what the player has brought himself.
Json& clockOf(Call& call) {
    Json& clock = call.player.hidden["missions"];
    if (!clock.is_null()) return clock;
    Json& began = sharedOnServer(call.world, call.player, "missionsBegan");
    if (began.is_null()) began = call.now;
    clock = {{"since", began}, {"scores", {0, 0, 0, 0, 0}}, {"donated", donated(call.player)}};
    clock["turn"] = turnAt(clock, call.now);
    return clock;
}

// The clocks of his allies in the same turn; who hasn't looked has none.
std::vector<Json> alliedClocks(Call& call) {
    const Json& clock = clockOf(call);
    std::vector<Json> clocks;
    for (const Player* ally : playingAllies(call.world, call.player)) {
        Json his = ally->hidden.value("missions", Json());
        if (!his.is_null() && his["since"] == clock["since"] && his["turn"] == clock["turn"])
            clocks.push_back(std::move(his));
    }
    return clocks;
}

// What the members of his alliance have brought together. The waves of the invasion are the same for all.
long long pointsOf(Call& call, Mission mission) {
    long long points = clockOf(call)["scores"][mission];
    for (const Json& his : alliedClocks(call)) {
        const long long brought = his["scores"][mission];
        points = mission == invasion ? std::max(points, brought) : points + brought;
    }
    return points;
}

void score(Json& clock, Mission mission, long long points) {
    clock["scores"][mission] = clock["scores"][mission].get<long long>() + points;
}

// The other alliances gather points evenly while a mission runs. The best come first; the own one has `own`.
Json rankingOf(Player& player, long long ownScore, std::int64_t seconds) {
    Json ranking = Json::array();
    for (const auto& [name, pace] : {std::pair{"河西盟", 190}, {"雁门盟", 120}, {"江东盟", 55}})
        ranking.push_back({{"name", name}, {"score", pace * (seconds + 10)}});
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

void sendGift(Call& call, MailType type, Json facts, const std::vector<int>& drops) {
    sendMail(call, {Box::system, type, std::move(facts), triples(drops, 1)});
}

std::string nameOf(Mission mission) { return g_tr("allianceMissionTab" + std::to_string(mission)); }

// As soon as their points are reached.
void payChests(Call& call, Json& clock, Mission mission) {
    if (!isMember(call.player)) return;
    const auto chests = data::contestPointRewards(mission);
    const long long points = pointsOf(call, mission), before = numberIn(clock, "chests");
    long long reached = before;
    for (; reached < std::ssize(chests) && points >= chests[reached]->min_point; ++reached)
        sendGift(call, MailType::GuildMissionScoreGift, {{"score", chests[reached]->min_point}},
                 {chests[reached]->drop});
    if (reached == before) return;
    clock["chests"] = reached;
    proclaim(call, nameOf(mission) + "满 " + gameTools::groupedCount(chests[reached - 1]->min_point) +
                       " 分，宝箱已寄到系统邮件");
}

// What its place brings the alliance itself is for the leader to share out. One who is made up has something for all.
void shareGifts(Call& call, int place) {
    const Json& guild = call.player["Guild"];
    const long long head = numberIn(guild, "leader_player_id");
    const auto won = data::leaderGifts(place);
    if (!won.empty() && !hasPlayingLeader(call))
        return sendGifts(
            call, MailType::GuildMissionGift,
            {{"guildName", guild.value("name", "")}, {"LeaderName", guild.value("leader_player_nick", "")}},
            Json::array({{int{Consts::DropType::Props}, won.back()->item_id, 1}}));
    if (head != call.player.id) return;
    Json alliance = ownAlliance(call);
    Json& gifts = giftsOf(alliance);
    for (const auto* gift : won) {
        const std::string item = std::to_string(gift->item_id);
        gifts[item] = numberIn(gifts, item.c_str()) + gift->max_count;
    }
    publish(call, std::move(alliance));
}

void payPlace(Call& call, Mission mission, long long points) {
    if (points == 0 || !isMember(call.player)) return;
    const int place = ownPlace(rankingOf(call.player, points, turnLasts));
    const auto prizes = data::contestRankRewards(mission);
    const auto prize = std::ranges::find(prizes, place, [](const auto* row) { return row->min_point; });
    if (prize != prizes.end()) sendGift(call, MailType::GuildMissionRankGift, {{"rank", place}}, {(*prize)->drop});
    proclaim(call, nameOf(mission) + "结束，我盟第 " + std::to_string(place) +
                       (prize == prizes.end() ? " 名" : " 名，奖励已寄到系统邮件"));
    shareGifts(call, place);
}

void getMissionRank(Call& call) {
    Json& clock = clockOf(call);
    settleAllianceMissions(call);
    const std::int64_t now = turnAt(clock, call.now);
    call.data = Json::object();
    for (std::int64_t turn = now; turn < now + missions; ++turn) {
        const Mission mission = missionOf(turn);
        const std::int64_t start = startOfTurn(clock, turn);
        // One that waits shows how it ended last time.
        const long long points = pointsOf(call, mission);
        Json ranking = rankingOf(call.player, points, turn == now ? call.now - start : turnLasts);
        if (turn != now && turn < missions) ranking = Json::array();
        call.data[std::to_string(mission)] = {{"activityStartTime", start},
                                              {"activityEndTime", start + turnLasts},
                                              {"myRank", ownPlace(ranking)},
                                              {"rank", ranking},
                                              {"myScore", points}};
    }
}

// ---- the invasion

// Where an alliance has built no fortress, the rebels take the player's castle for it.
Json fortressOf(Player& player) {
    for (const Json& page : player.hidden.value("territory", Json::object()))
        for (const Json& building : page) {
            const auto* row = g_data->map_element.find(numberIn(building, "map_element_id"));
            if (row && building.contains("id") && row->origin_id == data::m_MapOriginType::guild_fort)
                return {{"x", building["x"]}, {"y", building["y"]}, {"id", building["id"]}};
        }
    return {{"x", player["Player"]["x"]}, {"y", player["Player"]["y"]}, {"id", player.id}};
}

std::int64_t arrivalOf(const Json& clock, long long wave) {
    return startOfTurn(clock, numberIn(clock, "turn")) + wave * betweenWaves;
}

// The allies bring what it takes for the battle to end as it is meant to. The player's own troops lose nothing in it.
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
    damageFortress(call, numberIn(fortress, "x"), numberIn(fortress, "y"));
}

// Those in the fortress or at home.
long long defenders(Player& player) {
    constexpr int inFortress = 705;
    return std::ranges::count_if(player["PlayerArmy"], [&](const Json& army) {
        if (numberIn(army, "leader_general_id") == 0) return false;
        const Json* march = findBy(marchesOf(player), "army_id", numberIn(army, "id"));
        return !march || numberIn(*march, "type") == inFortress;
    });
}

// The made-up allies beat the first two waves alone. Each further one takes another of the players' armies.
void meetWaves(Call& call, Json& clock) {
    constexpr int byAllies = 2;
    for (long long wave = numberIn(clock, "waves") + 1; wave <= waves && arrivalOf(clock, wave) <= call.now; ++wave) {
        long long armies = defenders(call.player);
        for (Player* ally : playingAllies(call.world, call.player)) armies += defenders(*ally);
        const bool beaten = wave <= byAllies + armies;
        clock["waves"] = beaten ? wave : waves;
        const auto hasMet = [wave](const Json& his) { return numberIn(his, "waves") >= wave; };
        if (std::ranges::none_of(alliedClocks(call), hasMet)) logWave(call, wave, beaten);  // one battle for them all
        if (beaten) score(clock, invasion, forWave);
        if (beaten && wave < waves) continue;
        const long long stood = beaten ? wave : wave - 1;
        if (const auto* row = g_data->huangjin_attack_mob.find(stood))
            sendGift(call, MailType::HuangJinGift, {{"wave", stood}}, {row->drop});
        return;
    }
}

// The rebels set out once the player has looked for them.
void getHjNpc(Call& call) {
    enum { waits, runs, over };
    Json& clock = clockOf(call);
    const bool on = runningMission(call.player, call.now) == invasion && isMember(call.player);
    if (on)
        atAllAccounts(call, [](Call& his) {
            if (his.player.hidden.contains("missions")) clockOf(his)["watched"] = 1;
        });
    settleAllianceMissions(call);
    Json coming = Json::array();
    for (long long wave = numberIn(clock, "waves") + 1; on && wave <= waves && coming.size() < 2; ++wave)
        coming.push_back({{"npcId", wave}, {"arrive_time", arrivalOf(clock, wave)}});
    call.data = {{"hasBase", isMember(call.player)},
                 {"pos", fortressOf(call.player)},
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

// Once, after a while, the lord of a rival alliance tries to take it.
void contest(Call& call, Json& march) {
    constexpr int after = 30, hall = 8;
    if (march.contains("contested") || call.now < numberIn(march, "create_time") + after) return;
    march["contested"] = true;
    const Party rival{
        {{firstMadeUp, rivals[0], 3, madeUpTroops(hall, 0)}}, march["to_x"], march["to_y"], "河西盟", "河西"};
    if (!holdOut(call, march, rival, BattleSubType::JudianFight)) turnBack(call.player, march, call.now);
}

bool isInStronghold(const Json& march) {
    const Landmark* site = siteAt(numberIn(march, "to_x"), numberIn(march, "to_y"));
    return site && site->element == data::kStrongholdElement;
}

void scoreHolding(Json& clock, Json& march, std::int64_t now) {
    const std::int64_t since = march.value("scoredUntil", numberIn(march, "create_time"));
    const std::int64_t until = std::max(since, std::min(now, startOfTurn(clock, numberIn(clock, "turn") + 1)));
    score(clock, strongholds, forHolding * (until - since));
    march["scoredUntil"] = until;
    march["held"] = numberIn(march, "held") + until - since;
}

// An army in a stronghold scores until the mission ends, and then comes home.
void holdStrongholds(Call& call, Json& clock) {
    for (Json& march : marchesOf(call.player)) {
        if (numberIn(march, "type") != holdsStronghold || !isInStronghold(march)) continue;
        const std::int64_t turn = numberIn(clock, "turn");
        const bool on = missionOf(turn) == strongholds;
        march["target_info"]["speed"] = forHolding * 3600;
        march["end_time"] = on ? startOfTurn(clock, turn + 1) : call.now;
        if (!on) continue;
        scoreHolding(clock, march, call.now);
        contest(call, march);
    }
}

// ---- from turn to turn

void countPoints(Call& call, Json& clock) {
    const Mission mission = missionOf(numberIn(clock, "turn"));
    if (mission == donations)
        clock["scores"][donations] = (donated(call.player) - numberIn(clock, "donated")) * forDonation;
    if (mission == invasion && clock.contains("watched")) meetWaves(call, clock);
    holdStrongholds(call, clock);
}

void payMembers(Call& call, Json& clock) {
    const std::int64_t turn = numberIn(clock, "turn");
    payChests(call, clock, missionOf(turn));
    if (turn != turnAt(clock, call.now)) payPlace(call, missionOf(turn), pointsOf(call, missionOf(turn)));
}

void beginTurn(Call& call, Json& clock) {
    const std::int64_t turn = turnAt(clock, call.now);
    if (turn == numberIn(clock, "turn")) return;
    clock = {{"since", clock["since"]}, {"turn", turn}, {"scores", clock["scores"]}, {"donated", donated(call.player)}};
    clock["scores"][missionOf(turn)] = 0;
}

}  // namespace

const Landmark* siteAt(long long x, long long y) {
    if (x < 0 || y < 0 || x >= areas * areaSide || y >= areas * areaSide) return nullptr;
    for (const Landmark& site : contestSitesOf(areaAt(x, y)))
        if (site.x == x && site.y == y) return &site;
    return nullptr;
}

Mission runningMission(const Player& player, std::int64_t now) {
    const auto clock = player.hidden.find("missions");
    return clock == player.hidden.end() || !seesActivities(player) ? noMission : missionOf(turnAt(*clock, now));
}

bool isContested(const Player& player, const Landmark& site, std::int64_t now) {
    const Mission mission = runningMission(player, now);
    if (site.element == data::kStrongholdElement) return mission == strongholds;
    return mission == jadeHunt && !player.hidden["missions"].contains("jade" + std::to_string(site.id));
}

void fetchJade(Call& call, const Json& march) {
    const Landmark* jade = siteAt(numberIn(march, "to_x"), numberIn(march, "to_y"));
    const std::int64_t arrival = numberIn(march, "end_time");  // long ago, where the server was away meanwhile
    if (!jade || !isContested(call.player, *jade, arrival)) return;
    Json& clock = clockOf(call);
    clock["jade" + std::to_string(jade->id)] = 1;
    score(clock, jadeHunt, forJade);
    Json& lord = call.change("Player");
    lord["hsb"] = numberIn(lord, "hsb") + 1;
}

bool leaveStronghold(Call& call, Json& march) {
    if (!isInStronghold(march)) return false;
    Json& clock = clockOf(call);
    const bool on = missionOf(numberIn(clock, "turn")) == strongholds;  // as it was when the server last ran
    if (on) scoreHolding(clock, march, numberIn(march, "end_time"));
    return true;
}

void reportStronghold(Call& call, Json& march) {
    constexpr int stratagems = 11300;
    if (!march.contains("held") || numberIn(march, "type") == holdsStronghold) return;
    const int found = static_cast<int>(numberIn(march, "held"));  // one each second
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
    if (runningMission(player, now) != invasion || !player.hidden["missions"].contains("watched")) return nullptr;
    const Json &clock = player.hidden["missions"], fortress = fortressOf(player);
    const long long wave = numberIn(clock, "waves") + 1, x = fortress["x"], y = fortress["y"];
    if (wave > waves) return nullptr;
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

// All members go from step to step together, so that each finds what the others have brought.
void settleAllianceMissions(Call& call) {
    for (void (*step)(Call&, Json&) : {countPoints, payMembers, beginTurn})
        atAllAccounts(call, [step](Call& his) {
            if (his.player.hidden.contains("missions")) step(his, clockOf(his));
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

// The time-limited match: periods of four stages, with a short pause after each period.
#include "core/localization.h"
#include "data/tables.h"
#include "standin/activities.h"
#include "standin/contests.h"
#include "standin/controllers.h"
#include "standin/post.h"
#include "standin/records.h"
#include "standin/rules.h"
#include "state/format.h"

namespace standin {
namespace {

constexpr int stageLasts = 600, stages = 4, pauseLasts = 120, periodLasts = stages * stageLasts + pauseLasts;
constexpr int rows[stages] = {3, 4, 2, 1};  // rows of Time_Limit_Match: training, monsters, building, gathering

// The number of the present stage, counted on through all periods. The pause after a period counts as a stage, too.
std::int64_t slotAt(const Json& match, std::int64_t now) {
    const std::int64_t passed = std::max<std::int64_t>(0, now - numberIn(match, "since"));
    return passed / periodLasts * (stages + 1) + passed % periodLasts / stageLasts;
}

std::int64_t startOfSlot(const Json& match, std::int64_t slot) {
    return numberIn(match, "since") + slot / (stages + 1) * periodLasts + slot % (stages + 1) * stageLasts;
}

const data::Time_Limit_Match* stageOf(std::int64_t slot) {
    return slot % (stages + 1) < stages ? g_data->time_limit_match.find(rows[slot % (stages + 1)]) : nullptr;
}

// The points that all of the lord's deeds so far would be worth in stages of that kind.
double pointsOf(const Player& player, int matchType) {
    return player.hidden.value("matchPoints", Json::object()).value(std::to_string(matchType), 0.0);
}

long long worth(const Player& player, const data::Time_Limit_Match* stage) {
    return stage ? static_cast<long long>(pointsOf(player, stage->match_type.front())) : 0;
}

long long stageScore(const Player& player, const Json& match) {
    return std::max(0LL, worth(player, stageOf(numberIn(match, "slot"))) - numberIn(match, "before"));
}

// The rivals score evenly, each slower than the one before.
long long rivalScore(int rival, std::int64_t seconds) { return (seconds + 30) * 60 / (rival * rival + 1); }

int placeOf(long long score, std::int64_t seconds) {
    int place = 1;
    while (place <= std::ssize(rivals) && rivalScore(place - 1, seconds) >= score) ++place;
    return place;
}

std::int64_t secondsPlayed(const Json& match, std::int64_t now, bool period) {
    const std::int64_t slot = numberIn(match, "slot");
    return now - startOfSlot(match, period ? slot - slot % (stages + 1) : slot);
}

const data::Time_Limit_Match_Point_drop* prizeFor(const data::MatchRewards& rewards, int place) {
    const auto found = std::ranges::find_if(
        rewards, [&](const auto* reward) { return reward->min_point <= place && place <= reward->max_point; });
    return found == rewards.end() ? nullptr : *found;
}

// A chest is announced as soon as its score is reached.
void winChests(Call& call, Json& match) {
    const data::Time_Limit_Match* stage = stageOf(numberIn(match, "slot"));
    if (!stage) return;
    const long long score = stageScore(call.player, match), before = numberIn(match, "chests");
    const data::MatchRewards targets = data::scoreTargets(*stage);
    long long reached = before;
    for (; reached < std::ssize(targets) && score >= targets[reached]->min_point; ++reached)
        match["chestDrops"].push_back(targets[reached]->drop);
    if (reached == before) return;
    match["chests"] = reached;
    proclaim(call,
             "限时比武满 " + gameTools::groupedCount(targets[reached - 1]->min_point) + " 分，宝箱将在本届结束时寄到");
}

void endStage(Call& call, Json& match) {
    const data::Time_Limit_Match* stage = stageOf(numberIn(match, "slot"));
    const long long score = stageScore(call.player, match);
    if (!stage || score == 0) return;
    const int place = placeOf(score, stageLasts);
    match["total"] = numberIn(match, "total") + score;
    match["bestPlace"] = match.contains("bestPlace") ? std::min<long long>(place, match["bestPlace"]) : place;
    if (const auto* prize = prizeFor(data::stageRankRewards(*stage), place)) match["placeDrops"].push_back(prize->drop);
    proclaim(call, g_tr("limitedMatchTypeName" + std::to_string(stage->match_type.front())) + "结束，你排第 " +
                       std::to_string(place) + " 名");
}

// All that a period has brought comes by mail at its end: one letter for the scores, one for the places in the stages,
// one for the place in the whole period.
void endPeriod(Call& call, Json& match) {
    const auto send = [&](MailType type, Json facts, const std::vector<int>& drops) {
        if (!drops.empty()) sendMail(call, {Box::system, type, std::move(facts), triples(drops, 1)});
    };
    if (const long long total = numberIn(match, "total"); total > 0) {
        const int place = placeOf(total, stages * stageLasts);
        const auto* prize = prizeFor(data::matchRankRewards(), place);
        send(MailType::LimitScoreGift, {{"step_point", total}}, match.value("chestDrops", std::vector<int>()));
        send(MailType::LimitRankGift, {{"rank", match["bestPlace"]}}, match.value("placeDrops", std::vector<int>()));
        send(MailType::LimitTotalRankGift, {{"rank", place}}, prize ? std::vector{prize->drop} : std::vector<int>());
        proclaim(call, "本届限时比武总排名第 " + std::to_string(place) + "，奖励已寄到系统邮件");
    }
    for (const char* field : {"total", "bestPlace", "chestDrops", "placeDrops"}) match.erase(field);
}

// The player's record in the match. since: start of the first period; slot: the stage that runs; before: worth of the
// player's deeds when it began; chests: how many the stage has brought; total, bestPlace, chestDrops, placeDrops: what
// the period's stages have brought so far.
Json& matchOf(Call& call) {
    Json& match = call.player.hidden["limitMatch"];
    if (match.is_null()) match = {{"since", call.now - 1}, {"slot", 0}, {"before", worth(call.player, stageOf(0))}};
    settleMatch(call);
    return match;
}

void showLimitMatch(Call& call) {
    if (const std::int64_t first = numberIn(call.player.hidden, "founded") + day;
        !seesActivities(call.player) && call.now < first) {
        call.data = {{"next_match_time", first}};
        return;
    }
    const Json& match = matchOf(call);
    const std::int64_t slot = numberIn(match, "slot"), period = slot / (stages + 1);
    call.data = {{"next_match_time", startOfSlot(match, (period + 1) * (stages + 1))}};
    const data::Time_Limit_Match* stage = stageOf(slot);
    if (!stage) return;
    const long long score = stageScore(call.player, match), total = numberIn(match, "total") + score;
    call.data.update({{"config_match", {{"id", period + 1}}},
                      {"today_match",
                       {{"time_limit_match_id", stage->id},
                        {"match_type", stage->match_type.front()},
                        {"match_date_start", startOfSlot(match, slot)},
                        {"match_date_end", startOfSlot(match, slot) + stageLasts}}},
                      {"player_today_match", {{"score", score}}},
                      {"player_total_match", {{"score", total}}},
                      {"rank", placeOf(score, secondsPlayed(match, call.now, false))},
                      {"rankall", placeOf(total, secondsPlayed(match, call.now, true))}});
}

void rank(Call& call) {
    const Json& match = matchOf(call);
    const bool period = call.number("type") == 2;
    const std::int64_t seconds = secondsPlayed(match, call.now, period);
    const long long score = stageScore(call.player, match) + (period ? numberIn(match, "total") : 0);
    Json list = Json::array();
    for (int rival = 0; rival < std::ssize(rivals); ++rival)
        list.push_back({{"nick", rivals[rival]}, {"score", rivalScore(rival, seconds)}});
    list.insert(list.begin() + placeOf(score, seconds) - 1,
                Json{{"nick", call.player["Player"]["nick"]}, {"score", score}});
    call.data = {{"rank", list}};
}

void historyTop(Call& call) {
    for (unsigned period = 0; period < 7; ++period)
        call.data["historyTopInfo"].push_back(
            {{"nick", rivals[period]}, {"score", 120000 + mixed(period + 1) % 60000}, {"avatar", period + 1}});
}

}  // namespace

void settleMatch(Call& call) {
    const auto match = call.player.hidden.find("limitMatch");
    if (match == call.player.hidden.end()) return;
    winChests(call, *match);
    const std::int64_t slot = slotAt(*match, call.now), before = numberIn(*match, "slot");
    if (slot == before) return;
    endStage(call, *match);
    if (!stageOf(slot) || slot / (stages + 1) != before / (stages + 1)) endPeriod(call, *match);
    match->update({{"slot", slot}, {"before", worth(call.player, stageOf(slot))}, {"chests", 0}});
}

void scoreInMatch(Player& player, std::string_view action, double times) {
    const auto rule = std::ranges::find(g_data->time_limit_match_type, action, &data::Time_Limit_Match_Type::name);
    if (rule == g_data->time_limit_match_type.end()) return;  // true in a test with tables of its own
    const double points = pointsOf(player, rule->type) + rule->point * times;
    player.hidden["matchPoints"][std::to_string(rule->type)] = points;
}

void addContestMatch(Methods& methods) {
    methods["limit_match/showLimitMatch"] = showLimitMatch;
    methods["limit_match/rank"] = rank;
    methods["limit_match/historyTop"] = historyTop;
}

}  // namespace standin

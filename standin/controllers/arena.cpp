// The arena. Its other duellists are made up when they are needed, about as strong as the player.
#include "data/prices.h"
#include "data/tables.h"
#include "data/value.h"
#include "duel/Duel.h"
#include "duel/lineup.h"
#include "standin/alliances.h"
#include "standin/post.h"
#include "standin/presence.h"
#include "standin/rules.h"

namespace standin {
namespace {

constexpr std::int64_t betweenChallenges = 1800;
// Seconds; `sparring` is assumed, because the client doesn't report the end of a sparring.
constexpr std::int64_t longestDuel = 600, sparring = 240, reading = 15;
// The list keeps 20 matches, but only the newest 5 keep their step log; keep blanks the older
// ones.
constexpr std::size_t keptRecords = 20, keptLogs = 5;
// The names are used both in the player's record, where they hold a general's id, and in a
// line-up, where they hold the whole general.
constexpr const char* slots[] = {"general_1", "general_2", "general_3"};
constexpr const char* nicks[] = {"稷下游侠", "夷门剑客", "燕市狂歌", "临淄斗鸡", "云梦钓叟", "函谷夜行",
                                 "邯郸学步", "郢中白雪", "咸阳一炬", "即墨火牛", "河西老卒", "鬼谷门生"};
constexpr const char* schools[] = {"合纵", "", "连横", "稷下"};

// Row 1 must exist, since the pointer isn't tested. settleArena looks for it before it does
// anything else.
const data::Duel_initdata& rules() { return *g_data->duel_initdata.find(1); }

// Goes through call.change, so that the block is sent with the player's next answer.
Json& recordOf(Call& call) { return call.change("PkPlayerInfo"); }

// The player's record in the arena. open: the match being fought; bought: the number of its purchase on that day, 0 for
// a free match; records: finished matches, the newest first; challenge_at: when somebody next challenges the player's
// line-up.
Json& arenaOf(Call& call) {
    // Creates the record at first use, and settleArena takes its presence to mean that the player
    // has opened the arena. Code that must not give that impression looks into `hidden` itself, as
    // dropUnfoughtDuel does.
    Json& arena = call.player.hidden["arena"];
    if (arena.is_null())
        arena = {{"last_id", 0}, {"records", Json::array()}, {"challenge_at", call.now + betweenChallenges}};
    return arena;
}

// Sets the end anew instead of extending it, which lets pkResult cut the 600 seconds of a match
// down to 15.
void staysInDuel(Call& call, std::int64_t seconds) { call.player.hidden["inDuelUntil"] = call.now + seconds; }

// ---- duellists

bool isPlaced(const Json& record) {
    // An empty slot holds 0, and a single one makes the line-up incomplete.
    return std::ranges::all_of(slots, [&](const char* slot) { return numberIn(record, slot) > 0; });
}

// Players who haven't placed generals spar with their first three.
Json ownLineup(Call& call) {
    const Json &lord = call.player["Player"], &record = call.player["PkPlayerInfo"];
    Json& generals = call.player["PlayerGeneral"];
    Json side = {{"player_id", call.player.id},
                 {"buff", Json::object()},
                 {"score", record["score"]},
                 {"duel_rank_id", record["duel_rank_id"]}};
    for (const char* field : {"nick", "server_id", "level", "avatar_id"}) side[field] = lord.value(field, Json());
    // Required even of a player who has placed generals, because a slot whose general can't be
    // found falls back on the one at the same position in the list. This check keeps that step
    // within the list.
    if (generals.size() < std::size(slots)) throw Refused{noGeneral};
    for (int i = 0; const char* slot : slots) {
        const Json* placed = findBy(generals, "general_id", numberIn(record, slot));
        side[slot] = placed ? *placed : *std::next(generals.begin(), i);
        ++i;
    }
    return side;
}

// Both bounds of a draw are included, hence the size less 1: twelve names give 0 to 11.
int anyone(const data::Draw& draw) { return draw(0, static_cast<int>(std::size(nicks)) - 1); }

// A made-up duellist. In each bout their general has the quality, level and outfit of the one that `like` fields. The
// same number always fields the same generals of a quality.
Json rival(int number, const Json& like, int score) {
    // Higher numbers are duellists of the same names on other servers.
    const int known = static_cast<int>(std::size(nicks));
    // Begins as a copy, so whatever isn't replaced below, such as the level and outfit of each
    // general, stays that of `like`.
    Json side = like;
    // Number 14, for example, gets the third name, avatar 3 and server 1 + 2 + 1 = 4. Number 2 has
    // the same name and avatar, but server 3.
    side.update({{"player_id", 2'900'000 + number},
                 {"nick", nicks[number % known]},
                 {"server_id", 1 + number % 3 + number / known},
                 {"avatar_id", 1 + number % known},
                 {"score", score},
                 {"duel_rank_id", data::duelRankOf(score)}});
    const data::Draw draw = duel::seededDraw(static_cast<std::uint32_t>(number));
    // Holds the generals already chosen for this duellist, so that none is drawn for a second
    // slot.
    std::set<int> taken;
    for (const char* slot : slots) {
        const data::General* own = g_data->general.find(duel::generalRow(like[slot]["general_id"]));
        std::vector<int> peers;
        for (const data::General& row : g_data->general)
            if (own && row.general_quality == own->general_quality && !taken.contains(row.general_original_id))
                peers.push_back(row.general_original_id);
        // With nobody of the same quality left to choose, the slot keeps the general copied from
        // `like`.
        if (peers.empty()) continue;
        const int chosen = peers[draw(0, static_cast<int>(peers.size()) - 1)];
        side[slot]["general_id"] = chosen;
        taken.insert(chosen);
    }
    return side;
}

// Numbers the match and pairs the player's line-up with a made-up opponent. The number goes up
// even if the match is never finished, so an id stands for one match of the player.
Json newMatch(Call& call) {
    Json& arena = arenaOf(call);
    const long long id = numberIn(arena, "last_id") + 1;
    arena["last_id"] = id;
    // The seed joins the player and the match, so two matches in a row draw different numbers and
    // don't hang on the clock.
    const data::Draw draw = duel::seededDraw(static_cast<std::uint32_t>(call.player.id * 31 + id));
    const Json me = ownLineup(call);
    // The opponent's score lies within 60 points of the player's and never below 0: against a
    // player with 30 points it is 0 to 90.
    const int score = std::max(0, me["score"].get<int>() + draw(-60, 60));
    return {{"pk_id", id}, {"me", me}, {"target", rival(anyone(draw), me, score)}};
}

// ---- results

// The change of score for a side that won `lead` bouts more than it lost.
int scoreChange(int lead) { return lead > 0 ? rules().base_rank_point + 20 * lead : 10 * lead; }

// Sets the score and the rank together, so that they can't disagree. It returns the change that
// really took place: with 5 points, a loss of 20 leaves 0 and returns -5.
int addScore(Call& call, int change) {
    Json& record = recordOf(call);
    const int before = record["score"], score = std::max(0, before + change);
    record.update({{"score", score}, {"duel_rank_id", data::duelRankOf(score)}});
    return score - before;
}

Json reportSide(Json lineup, int change) {
    // The score must be copied before the next line puts the change in its place.
    lineup["total_score"] = lineup["score"];
    lineup["score"] = change;
    // Only the ids of the generals go into the report; the full generals are removed, which keeps
    // the stored list small.
    for (const char* slot : slots) {
        lineup["general_info"][slot] = {{"general_id", lineup[slot]["general_id"]}};
        lineup.erase(slot);
    }
    return lineup;
}

// Puts a finished match at the front of the list and returns a reference to it, so that pkResult
// can add its answer. The reference must be used before the list changes again. An equal number of
// bouts is stored with 0 as the winner.
Json& keep(Call& call, const Json& match, const duel::StepLog& log, int leftChange, int rightChange) {
    const int lead = log.wins(duel::A) - log.wins(duel::B);
    Json& records = arenaOf(call)["records"];
    records.insert(records.begin(),
                   Json{{"id", match["pk_id"]},
                        {"type", 1},
                        {"end_time", call.now},
                        {"log", duel::textOf(log)},
                        {"win_player_id", lead == 0 ? Json(0) : match[lead > 0 ? "me" : "target"]["player_id"]},
                        {"me", reportSide(match["me"], leftChange)},
                        {"target", reportSide(match["target"], rightChange)}});
    // One match is added at a time, so removing one record and blanking one log is enough to keep
    // both limits.
    if (records.size() > keptRecords) records.erase(keptRecords);
    if (records.size() > keptLogs) records[keptLogs]["log"] = "";
    return records[0];
}

// A made-up duellist challenges the player's line-up. The defender can win or lose a quarter of the usual score.
void beChallenged(Call& call) {
    Json match = newMatch(call);
    // After the swap the made-up duellist is "me" and the player the "target". A positive lead
    // below is therefore the challenger's, and the player's score changes by -lead.
    std::swap(match["me"], match["target"]);
    // Json and data::Value are different types, so a line-up passes from one to the other as text.
    const auto lineup = [&](const char* side) { return data::Value::parse(match[side].dump())->as<duel::PkLineup>(); };
    duel::Duel fought(duel::inputOf(lineup("me"), lineup("target"), match["pk_id"]),
                      duel::seededDraw(static_cast<std::uint32_t>(call.now)));
    fought.playToTheEnd();
    const int lead = fought.log().wins(duel::A) - fought.log().wins(duel::B);
    // The quarter is rounded towards zero: a player who loses by one bout has a change of -10 / 4
    // = -2.
    keep(call, match, fought.log(), scoreChange(lead), addScore(call, scoreChange(-lead) / 4));
}

// ---- methods

void pkPosition(Call& call) {
    // The set catches a general named for two slots. All three are checked before the first is
    // written, so a refused request leaves the old line-up untouched.
    std::set<long long> placed;
    for (const char* slot : slots)
        if (!findBy(call.player["PlayerGeneral"], "general_id", call.number(slot)) ||
            !placed.insert(call.number(slot)).second)
            throw Refused{noGeneral};
    for (const char* slot : slots) recordOf(call)[slot] = call.number(slot);
}

void pkMatch(Call& call) {
    Json &record = recordOf(call), &arena = arenaOf(call);
    if (!isPlaced(record)) throw Refused{lineupMissing};
    // A match still open is paid back first, so that a free search returned by it is already there
    // when the count is read below.
    dropUnfoughtDuel(call);
    int bought = 0;
    if (const long long free = numberIn(record, "free_search_times_per_day"); free > 0) {
        record["free_search_times_per_day"] = free - 1;
    } else {
        // The number of the purchase within the day goes into its price, starting from 1, and is
        // stored only after the payment went through.
        bought = record["current_day_buy_times"].get<int>() + 1;
        payByCount(call, rules().battle_cost, bought);
        record["current_day_buy_times"] = bought;
    }
    call.data = newMatch(call);
    // `bought` is kept beside the open match because dropUnfoughtDuel needs it to tell a paid
    // match from a free one and to find the price again.
    arena.update({{"open", call.data}, {"bought", bought}});
    staysInDuel(call, longestDuel);
}

void pkResult(Call& call) {
    Json &arena = arenaOf(call), &record = recordOf(call);
    // The client repeats a result when the answer was lost.
    if (const Json* known = findBy(arena["records"], "id", call.number("pk_id")); known && known->contains("answer")) {
        // The stored answer is sent as it was, and neither the score nor the rewards are touched a
        // second time. Matches made by beChallenged carry no answer and so never end up here.
        call.data = (*known)["answer"];
        return;
    }
    const auto log = duel::readStepLog(call.text("pk_result"));
    // The log must be readable and the id that of the match now open, so a result that comes after
    // the match was dropped is refused.
    if (!log || !arena.contains("open") || arena["open"]["pk_id"] != call.number("pk_id")) throw Refused{badRequest};
    const int lead = log->wins(duel::A) - log->wins(duel::B);
    // A winner gets the drop of the rank held before this match, because addScore runs only
    // further down. After a defeat or a draw it is the drop of row 1.
    const data::Ints& drops = g_data->duel_rank.find(lead > 0 ? data::duelRankOf(record["score"]) : 1)->daily_drop;
    giveDrops(call, drops);
    record["current_day_match_times"] = numberIn(record, "current_day_match_times") + 1;
    const int change = addScore(call, scoreChange(lead));
    call.data = {{"score", change}, {"drop_id", drops}};
    // Must come before the erase below, since keep reads the match from "open". The answer stored
    // here is what a repeated result gets back.
    keep(call, arena["open"], *log, change, scoreChange(-lead) / 4)["answer"] = call.data;
    arena.erase("open");
    staysInDuel(call, reading);
}

void getPkList(Call& call) {
    // A player with a full line-up and no matches yet is challenged at once, so that the list
    // isn't empty.
    if (arenaOf(call)["records"].empty() && isPlaced(call.player["PkPlayerInfo"])) beChallenged(call);
    call.data = Json::array();
    // Each record is a copy, so the log and the answer are removed only from what is sent. The
    // client fetches a log with getPkResult.
    for (Json record : arenaOf(call)["records"]) {
        record.erase("log");
        record.erase("answer");
        call.data.push_back(std::move(record));
    }
}

void getPkResult(Call& call) {
    const Json* record = findBy(arenaOf(call)["records"], "id", call.number("id"));
    // An unknown id gets the same empty text as a match whose log has been blanked.
    call.data = {{"pk_result", record ? (*record)["log"] : Json("")}};
}

void pkRankList(Call& call) {
    const Json me = ownLineup(call);
    // The seed is the number of the day, so the made-up scores stay the same from one request to
    // the next until the day changes.
    const data::Draw draw = duel::seededDraw(static_cast<std::uint32_t>(call.now / day));
    std::vector<Json> all{me};
    // Ranks 1 to 3 get two duellists, ranks 4 to 7 one, and higher ones none, as the comparison
    // with 8 counts as 1 or 0. The size of the list serves as the duellist's number, which makes
    // each one different.
    for (const data::Duel_rank& rank : g_data->duel_rank)
        for (int i = 0; i < (rank.rank < 4 ? 2 : rank.rank < 8); ++i)
            all.push_back(rival(static_cast<int>(all.size()), me, rank.min_point + draw(0, 99)));
    // The highest score comes first. The player was put in first and the sort is stable, so among
    // equals the player leads.
    std::ranges::stable_sort(all, std::greater{}, [](const Json& side) { return side["score"].get<int>(); });
    call.data = Json::object();
    for (Json& side : all) {
        for (const char* slot : slots) {
            side["general_data"].push_back({{"general_id", side[slot]["general_id"]}, {"lv", side[slot]["lv"]}});
            side.erase(slot);
        }
        side["guild_short_name"] = schools[numberIn(side, "player_id") % std::size(schools)];
        // The sides arrive in order of score, so each rank's list is in order too.
        call.data[std::to_string(g_data->duel_rank.find(data::duelRankOf(side["score"]))->rank)].push_back(side);
    }
}

Json madeUpPartner(Call& call, const Json& me, long long id) {
    Json partner = rival(static_cast<int>(id), me, me["score"]);
    // The partner must carry the id that was asked for. The server is replaced as well, because
    // rival reckons it from the number and a large id would give a huge one.
    partner.update({{"player_id", id}, {"server_id", me["server_id"]}});
    // An id that belongs to a made-up ally takes that ally's name; for others the name chosen by
    // rival stays.
    for (const Json& ally : alliesOf(call.player))
        if (numberIn(ally, "player_id") == id) partner["nick"] = ally["Player"]["nick"];
    return partner;
}

void getGuildPlayerGeneralInfo(Call& call) {
    const long long id = call.number("target_player_id");
    if (id == call.player.id) throw Refused{badRequest};
    const Json me = ownLineup(call);
    staysInDuel(call, sparring);
    call.data["me"] = me;
    Player* real = call.world.findPlayer(id);
    if (!real) {
        call.data["target"] = madeUpPartner(call, me, id);
        return;
    }
    // Inside the function `theirs` is the other player's account and `call` still the asking
    // player's. The line-up is read from the first, and the answer is put together in the second.
    atAccount(call, *real, [&](Call& theirs) {
        call.data["target"] = ownLineup(theirs);
        proclaim(theirs, me.value("nick", "") + "正与您帐下诸将切磋武艺。");
    });
}

// addScore changes only the current rank, so the two differ after a promotion or a fall until the
// client sends this.
void syncDuelRankId(Call& call) {
    Json& record = recordOf(call);
    record["prev_duel_rank_id"] = record["duel_rank_id"];
}

void getTimesBonus(Call& call) {
    Json& record = recordOf(call);
    // Looks for the next bonus after the last one taken, so a player with several waiting gets one
    // per request, in order.
    const data::Duel_times_bonus* row =
        data::nextDuelBonus(record["current_day_match_times"], record["current_day_gain_id"]);
    if (!row) throw Refused{notDone};
    record["current_day_gain_id"] = row->id;
    giveDrops(call, row->drops);
}

void getDailyAward(Call& call) {
    Json& record = recordOf(call);
    if (numberIn(record, "daily_award_status") == 1) throw Refused{alreadyTaken};
    // The date is 0 until settleArena has begun a day for a player with a full line-up, so there
    // is nothing to take before that.
    if (numberIn(record, "award_exec_date") == 0) throw Refused{requirementMissing};
    record.update({{"daily_award_status", 1}, {"gain_daily_award_date", call.now}});
    // Reckoned from daily_score, which settleArena fixes at the start of the day, so matches
    // fought since then don't alter the award.
    giveDrops(call, g_data->duel_rank.find(data::duelRankOf(record["daily_score"]))->daily_drop);
}

// Sends the rewards for a day's number of duels, as far as the player hasn't taken them.
void sendTimesBonuses(Call& call) {
    const Json& record = call.player["PkPlayerInfo"];
    std::vector<int> drops;
    // `last` moves from row to row without touching the record. That is enough, because
    // settleArena resets the counts right afterwards.
    for (int last = record["current_day_gain_id"];
         const data::Duel_times_bonus* row = data::nextDuelBonus(record["current_day_match_times"], last);
         last = row->id)
        drops.insert(drops.end(), row->drops.begin(), row->drops.end());
    sendUntaken(call, drops, "此前武斗的场次奖励尚未领取，现一并送上。");
}

// Holds only what starts afresh each day, so that updating a record with it leaves the score, the
// rank and the line-up alone.
Json newDay(std::int64_t begin) {
    return {{"current_day_match_times", 0},
            {"current_day_gain_id", 0},
            {"current_day_buy_times", 0},
            {"daily_award_status", 0},
            {"free_search_times_per_day", rules().default_num},
            {"daily_reset_exec_date", begin}};
}

Json newSeason(std::int64_t now) {
    return {{"status", 1}, {"start_time", now}, {"end_time", now + rules().season_time * day}};
}

// The season's prize waits in the mail, which also says what it is for.
void endSeason(Call& call) {
    Json& record = recordOf(call);
    // Taken before the score is lowered, because the prize is for the season that has ended.
    const int score = record["score"], rank = data::duelRankOf(score);
    if (isPlaced(record))
        sendGifts(call, MailType::WuDouRoundGift, {{"duel_rank_id", rank}, {"score", score}},
                  triples(g_data->duel_rank.find(rank)->drop, std::max(1, levelOf(call.player, 1))));
    // Brings a higher score down to protect_score and leaves a lower one as it is. If
    // protect_score were 1000, 1300 would lose 300 and 800 nothing.
    addScore(call, std::min(0, rules().protect_score - score));
    // The new season begins now and not at the end of the old one, so a player away for several
    // seasons gets a single prize.
    record["round_info"] = newSeason(call.now);
}

}  // namespace

void dropUnfoughtDuel(Call& call) {
    // Searches instead of calling arenaOf, which would create the record of a player who has never
    // opened the arena.
    const auto arena = call.player.hidden.find("arena");
    if (arena == call.player.hidden.end() || !arena->contains("open")) return;
    // Removed before anything is paid back, so a second call finds no open match. `bought` stands
    // beside it and is still there to be read.
    arena->erase("open");
    Json& record = recordOf(call);
    const int bought = static_cast<int>(numberIn(*arena, "bought"));
    if (const auto price = data::priceOf(rules().battle_cost, bought); bought > 0 && price) {
        refund(call, price->currency, price->num);
        // Taking the purchase off the count makes the next one cost the same again. The lower
        // bound of 0 matters when the daily reset has cleared the count in between.
        record["current_day_buy_times"] = std::max(0LL, numberIn(record, "current_day_buy_times") - 1);
    } else {
        const long long free = numberIn(record, "free_search_times_per_day");
        // Capped at the daily number, because a new day may already have restored all free
        // searches since the match was begun.
        record["free_search_times_per_day"] = std::min<long long>(free + 1, rules().default_num);
    }
    sendNote(call, "上一场武斗未能打完，所耗的" + std::string(bought > 0 ? "费用" : "次数") + "已经退还。");
}

bool isInDuel(const Player& player, std::int64_t now) { return now < numberIn(player.hidden, "inDuelUntil"); }

void settleArena(Call& call) {
    if (!g_data->duel_initdata.find(1)) return;  // true in a test with tables of its own
    Json& record = call.player["PkPlayerInfo"];
    if (!record.is_object()) {
        record = newDay(call.now);
        record.update({{"score", 0},
                       {"daily_score", 0},
                       {"duel_rank_id", 1},
                       {"prev_duel_rank_id", 1},
                       {"award_exec_date", 0},
                       {"general_1", 0},
                       {"general_2", 0},
                       {"general_3", 0},
                       {"round_info", newSeason(call.now)}});
    }
    // The date of the last reset is compared with the last midnight, so this runs once a day, at
    // the first call after it. Days on which the player was away aren't made up for.
    if (const std::int64_t begin = lastMidnight(call.now); numberIn(record, "daily_reset_exec_date") < begin) {
        // Must come before the update, which clears the counts from which these bonuses are
        // reckoned.
        sendTimesBonuses(call);
        recordOf(call).update(newDay(begin));
        // Fixes the score on which getDailyAward will reckon. With an incomplete line-up
        // daily_score stays as it was.
        if (isPlaced(record)) record.update({{"daily_score", record["score"]}, {"award_exec_date", begin}});
    }
    // Stands after the daily reset, so that when both fall due in one call, the day's award still
    // rests on the score before endSeason lowers it.
    if (call.now >= numberIn(record["round_info"], "end_time")) endSeason(call);
    // Nobody challenges a player who has never opened the arena.
    if (call.player.hidden.contains("arena") && call.now >= arenaOf(call)["challenge_at"] && isPlaced(record)) {
        // Reckoned from now and not from the time that was missed, so a long absence brings one
        // challenge instead of a whole series.
        arenaOf(call)["challenge_at"] = call.now + betweenChallenges;
        beChallenged(call);
        call.world.push(call.player.id, {{"type", "cross_pk_result"}});
    }
}

void addPk(Methods& methods) {
    methods["pk/pkPosition"] = pkPosition;
    methods["pk/pkMatch"] = pkMatch;
    methods["pk/pkResult"] = pkResult;
    methods["pk/getPkList"] = getPkList;
    methods["pk/getPkResult"] = getPkResult;
    methods["pk/pkRankList"] = pkRankList;
    methods["pk/getGuildPlayerGeneralInfo"] = getGuildPlayerGeneralInfo;
    methods["pk/syncDuelRankId"] = syncDuelRankId;
    methods["pk/getTimesBonus"] = getTimesBonus;
    methods["pk/getDailyAward"] = getDailyAward;
}

}  // namespace standin

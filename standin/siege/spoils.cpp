/*
 * Pays out what the city war and the guild war bring a player, partly through request handlers and
 * partly by mail. The current round supplies the city owners, the round number and the history of
 * battles, from which holdings, seasons and camp points are worked out anew at each call. What the
 * player has already had is kept in their hidden record, and the handlers check it before they
 * give anything. After a battle mailRewards sends the letters, while endSeason sends what is left
 * of the score ladder and opens it again. The weekly task is a city to conquer or, failing that, a
 * hunt counted from the baseline that beginHunt stores.
 */
#include "standin/siege/spoils.h"

#include "data/prices.h"
#include "data/tables.h"
#include "standin/post.h"
#include "standin/rules.h"

namespace standin::siege {
namespace {

// A key in the player's hidden record. Its mere presence means that this week's hunt has been
// paid, until beginHunt erases it.
constexpr const char* rewarded = "huntRewarded";

long long campOf(Player& player) { return numberIn(player["Player"], "camp_id"); }

// `part` is one of: fetched (city -> when), bought (good -> how many), claimed (steps of the score ladder).
Json& spoilsOf(Player& player, const char* part) {
    // The result refers to the stored record itself, so whatever callers write through it is kept.
    Json& spoils = player.hidden["spoils"][part];
    if (spoils.is_null()) spoils = Json::object();
    return spoils;
}

// The city that the player has to take. Nothing for a player who has never fought for a city, or whose camp holds all
// cities of its tasks.
const data::Alliance_quest* conquestOf(Player& player) {
    if (roundOf(player, War::city)["history"].empty()) return nullptr;
    // Rows with country_id 0 have to be skipped, or they would match a player whose camp_id is 0.
    // The first match in table order wins, so the task moves on to the next city once the camp
    // holds this one.
    for (const data::Alliance_quest& quest : g_data->alliance_quest)
        if (quest.country_id != 0 && quest.country_id == campOf(player) && !holdsCity(player, quest.num_value))
            return &quest;
    return nullptr;
}

// The other task of the week is to beat robbers. Allies have already beaten some.
const data::Alliance_quest& huntOfTheWeek() { return *g_data->alliance_quest.begin(); }
long long robbersEverBeaten(Player& player) {
    return numberIn(player.hidden["deeds"], std::to_string(deed::beatMonsters).c_str());
}
// Counts from the baseline that beginHunt stores. With 45 robbers ever beaten and a baseline of
// 40, the result is 12 + 45 - 40 = 17.
long long robbersBeaten(Player& player) {
    constexpr int byAllies = 12;
    return byAllies + robbersEverBeaten(player) - numberIn(player.hidden, "beatenBeforeHunt");
}

// Whether a season has ended in which no camp has scored more than the player's.
bool wonSeason(Player& player) {
    const Json& round = roundOf(player, War::city);
    if (!endsSeason(round)) return false;
    std::map<long long, int> scores = campScores(round);
    // The lookup enters a camp without points as 0, and own > 0 then keeps it from winning a
    // season in which nobody scored. Ties count as won: at 5, 5 and 3 points both leading camps
    // win.
    const int own = scores[campOf(player)];
    return own > 0 && std::ranges::all_of(scores, [own](const auto& camp) { return camp.second <= own; });
}

// ---- the cities

void output(Call& call) {
    // One request has two uses: with is_get_time 1 it lists the times of the last fetch for the
    // held cities, otherwise it hands out the output of one city.
    Json& fetched = spoilsOf(call.player, "fetched");
    if (call.number("is_get_time") == 1) {
        // The player opens the camp map. From now on the sign-up is open only to lords for half a minute. The very
        // first round is open to all at once, so that nobody is turned away on their first visit.
        constexpr int lordsTime = 30;
        // The check for lordsUntil keeps later visits to the map from starting the half minute
        // again.
        if (Json& round = roundOf(call.player, War::city);
            numberIn(round, "number") > 1 && !round.contains("lordsUntil"))
            round["lordsUntil"] = call.now + lordsTime;
        call.data = Json::object();
        for (const data::Country_city_map& city : g_data->country_city_map)
            if (const std::string key = std::to_string(city.id); holdsCity(call.player, city.id))
                call.data[key] = numberIn(fetched, key.c_str());
        return;
    }
    const data::Country_city_map* city = g_data->country_city_map.find(call.number("city_id"));
    if (!city || !holdsCity(call.player, city->id)) throw Refused{noRight};
    const std::string key = std::to_string(city->id);
    // The limit goes by date and not by hours passed: a fetch at 23:50 allows another one at
    // 00:10.
    if (dateText(numberIn(fetched, key.c_str())) == dateText(call.now)) throw Refused{alreadyTaken};
    fetched[key] = call.now;

    constexpr int supplies = 12300, supplyScience = 20;
    const Json* science = findBy(call.player["CityBattleScience"], "science_type", supplyScience);
    const int level = science ? static_cast<int>(numberIn(*science, "science_level")) : 0;
    // Supplies alone depend on the camp's research, which counts as level 0 while the player has
    // no row for it. Other goods keep the count from the table.
    for (const Json& thing : triples({city->drop}, 1)) {
        const int count =
            thing[1] == supplies ? static_cast<int>(data::citySupplies(thing[2], level)) : thing[2].get<int>();
        give(call, {thing[0], thing[1], count});
    }
}

// The stock is refilled with each round.
Json& boughtOf(Player& player, const data::Shop& good) {
    // The record holds the round's number beside the counts by good. When the number differs, the
    // whole record is replaced, which sets the counts of all goods back at once. The caller gets a
    // reference to the stored count and may assign to it.
    Json& bought = spoilsOf(player, "bought");
    const Json round = roundOf(player, War::city)["number"];
    if (bought["round"] != round) bought = {{"round", round}};
    Json& count = bought[std::to_string(good.id)];
    if (count.is_null()) count = 0;
    return count;
}

// Shows what is left and not what was bought: a limit of 10 with 3 bought gives 7. Goods with
// city_id 0 belong to no city's shop and are passed over.
void getCityShop(Call& call) {
    call.data = {{"shop_info", Json::object()}};
    for (const data::Shop& good : g_data->shop)
        if (good.city_id != 0 && good.city_id == call.number("cityId"))
            call.data["shop_info"][std::to_string(good.id)] =
                good.buy_daily_limit - boughtOf(call.player, good).get<int>();
}

// An unknown good gets an empty price and is refused together with goods that have no price, so
// good is not null below that check.
void cityShopBuy(Call& call) {
    const data::Shop* good = g_data->shop.find(call.number("shopId"));
    const long long count = call.number("itemNum");
    const data::Amount price = good ? data::priceOfRow(good->cost_id) : data::Amount{};
    if (price.num <= 0 || count < 1) throw Refused{badRequest};
    if (!holdsCity(call.player, good->city_id)) throw Refused{noRight};
    // The stock is checked before the price is multiplied, which bounds count by the limit. With a
    // limit of 10, 3 bought and 4 wanted, 3 are left, and 10 - 3 = 7 is stored as bought below.
    const long long left = good->buy_daily_limit - boughtOf(call.player, *good).get<int>() - count;
    if (left < 0) throw Refused{soldOut};
    pay(call, price.currency, price.num * count);
    for (int i = 0; i < count; ++i) giveDrops(call, {good->commodity_data});
    boughtOf(call.player, *good) = good->buy_daily_limit - left;
    call.data = {{"shop_info", {{"shop_id", good->id}, {"total", left}}}};
}

// ---- the camp

void scienceDonate(Call& call) {
    const int type = static_cast<int>(call.number("scienceType")), button = static_cast<int>(call.number("btn"));
    // Button picks a column by button - 1 and also names the counter, so it must be from 1 to 3
    // before it is used.
    if (!data::campScience(type, 0) || button < 1 || button > 3 || campOf(call.player) == 0) throw Refused{badRequest};
    Json& sciences = call.player["CityBattleScience"];
    // The first donation to a science creates its row, so the lookup that follows finds one.
    if (!findBy(sciences, "science_type", type))
        sciences.push_back({{"science_type", type}, {"science_level", 0}, {"science_exp", 0}});
    Json& science = *findBy(sciences, "science_type", type);
    const int level = science["science_level"];
    const data::Country_science& row = *data::campScience(type, level);
    if (level >= row.max_level) throw Refused{topResearch};

    const std::string counter = "button" + std::to_string(button) + "_counter";
    // Each button has its own counter, and its limit is the country setting with the same number
    // as the button.
    const long long made = numberIn(call.player["PlayerCitybattleDonate"], counter.c_str());
    if (made >= data::countrySetting(button)) throw Refused{tooMany};
    call.change("PlayerCitybattleDonate")[counter] = made + 1;

    // Picks the value for the pressed button from three columns of the same type, so the cost, the
    // drop and the experience below belong together.
    const auto ofButton = [button](auto... columns) { return std::array{columns...}[button - 1]; };
    const data::Ints cost = ofButton(row.button1_consume, row.button2_consume, row.button3_consume);
    // Item 10200 gives (10200 - 10000) / 100 = currency 2. The third number of the cost is the
    // amount.
    pay(call, (cost.at(1) - 10000) / 100, cost.at(2));  // a currency is named by its item
    giveDrops(call, ofButton(row.button1_drop, row.button2_drop, row.button3_drop));

    // A camp has thousands of members, and many of them donate after the player.
    constexpr int donors = 2000;
    const long long exp =
        numberIn(science, "science_exp") + donors * ofButton(row.button1_exp, row.button2_exp, row.button3_exp);
    // The experience needed stands in the row of the next level. The check against max_level above
    // keeps this from reaching past the top level, so the table needs a row for each level up to
    // it.
    const int needed = data::campScience(type, level + 1)->levelup_exp;
    // One donation raises the level by one at most, and the rest is kept. With 500 held and 10 for
    // the button, exp is 500 + 2000 * 10 = 20500; if 15000 are needed, the level rises and 5500
    // remain.
    science.update({{"science_level", level + (exp >= needed)}, {"science_exp", exp >= needed ? exp - needed : exp}});
    call.data = {{"CityBattleScience", science}};
}

// Joins the rankings of camps 1 to 3 into one flat list, in the order of the camps.
void getCityBattleRank(Call& call) {
    call.data = Json::array();
    for (int camp = 1; camp <= 3; ++camp)
        std::ranges::move(rankingOf(call.player, camp), std::back_inserter(call.data));
}

// The numbers are sent to the client as award_flag, so the order matters: 0, 1 and 2.
enum Step { notYet, due, taken };  // the state of a step on the ladder of the player's score
constexpr int ownLadder = 7;

// Looks at the claims first, so a step that was taken stays taken whatever the score is. Here
// rank_min serves as the score needed, and reaching it exactly is enough.
Step stateOf(Player& player, const data::Country_battle_drop& step) {
    if (spoilsOf(player, "claimed").contains(std::to_string(step.id))) return taken;
    return scoreOf(player) >= step.rank_min ? due : notYet;
}

// Lists the states of all steps, and hands out the step that the request names.
void playerCampScoreAward(Call& call) {
    call.data = {{"award_id_status", Json::array()}};
    for (const data::Country_battle_drop* step : data::cityBattleRewards(ownLadder)) {
        Step state = stateOf(call.player, *step);
        // A request that names no step on the ladder just gets the list.
        if (call.number("country_battle_drop_id") == step->id) {
            if (state != due) throw Refused{state == taken ? alreadyTaken : notDone};
            spoilsOf(call.player, "claimed")[std::to_string(step->id)] = true;
            giveDrops(call, {step->drop});
            // The list in the same answer has to show the step as taken, though its state was read
            // before the reward.
            state = taken;
        }
        call.data["award_id_status"].push_back({{"award_id", step->id}, {"award_flag", int(state)}});
    }
}

// The player has to go through two windows to find these rewards, so a letter tells of them.
void tellOfWaitingRewards(Call& call) {
    // Only due steps count. If there are none, no letter is sent.
    const auto waits = [&](const data::Country_battle_drop* step) { return stateOf(call.player, *step) == due; };
    if (const auto count = std::ranges::count_if(data::cityBattleRewards(ownLadder), waits); count > 0)
        sendNote(call, "城战个人积分有" + std::to_string(count) + "份奖励可领：点「城战」，再点「奖励」。", "军师");
}

// Sends the reward of a title to one of the best of the player's camp.
void payTitle(Call& call) {
    const long long camp = campOf(call.player);
    // A player who isn't in the ranking gets nothing, nor does one whose rank has no title in the
    // table.
    const std::vector<Json> ranking = rankingOf(call.player, camp);
    const auto isOwn = [&call](const Json& entry) { return numberIn(entry, "player_id") == call.player.id; };
    const auto own = std::ranges::find_if(ranking, isOwn);
    if (own == ranking.end()) return;
    for (const data::Country_battle_title& title : g_data->country_battle_title)
        if (title.rank == numberIn(*own, "rank"))
            sendGifts(call, MailType::CityBattleAwardYuLinJun,
                      {{"camp_id", camp}, {"rank", title.rank}, {"score", (*own)["score"]}}, triples({title.drop}, 1));
}

}  // namespace

// At least 1, because endsSeason and seasonOf divide by it.
long long seasonLength() {
    constexpr int cseason_duration = 5;
    return std::max(1LL, std::llround(data::countrySetting(cseason_duration)));
}

// Rounds count from 1. With seasons of 4 rounds, rounds 4, 8 and 12 are the last ones.
bool endsSeason(const Json& round) { return numberIn(round, "number") % seasonLength() == 0; }

// Relies on the history having one line for each round, the oldest first. With seasons of 4
// rounds, round 6 gives (6 - 1) / 4 * 4 = 4, so the first four battles are skipped. The start is
// capped because a subspan must not begin past the end. The result is a view into the round's
// history and is valid only while that stays unchanged.
std::span<const Json> seasonOf(const Json& round) {
    const auto firstRound = (numberIn(round, "number") - 1) / seasonLength() * seasonLength();
    const std::span<const Json> battles = round["history"].get_ref<const Json::array_t&>();
    return battles.subspan(std::min<std::size_t>(firstRound, battles.size()));
}

// The due steps have to be gathered before the claims are cleared, since afterwards steps already
// taken would look due again and be paid twice.
void endSeason(Call& call) {
    std::vector<int> untaken;
    for (const data::Country_battle_drop* step : data::cityBattleRewards(ownLadder))
        if (stateOf(call.player, *step) == due) untaken.push_back(step->drop);
    sendUntaken(call, untaken, "本赛季城战已结束，尚未领取的个人积分奖励现一并送上。");
    spoilsOf(call.player, "claimed").clear();
    payTitle(call);
}

// Each battle brings the city's points to the camp that won it. Battles without a winner or with
// an unknown city bring none, and a camp without points has no entry.
std::map<long long, int> campScores(const Json& round) {
    std::map<long long, int> scores;
    for (const Json& battle : seasonOf(round)) {
        const Json& info = battle["battleInfo"];
        const data::Country_city_map* city = g_data->country_city_map.find(numberIn(info, "city_id"));
        if (const long long winner = numberIn(info, "win_camp"); city && winner > 0) scores[winner] += city->point;
    }
    return scores;
}

// Owner 0 means that nobody holds the city. Without that test a player with camp_id 0 would hold
// all free cities.
bool holdsCity(Player& player, long long city) {
    const long long owner = numberIn(roundOf(player, War::city)["owners"], std::to_string(city).c_str());
    return owner != 0 && owner == campOf(player);
}

// The guild war pays by result and by whether the player was among the chosen, and ends there. The
// city war always goes on to look for further letters: the task, waiting rewards and the season.
void mailRewards(Call& call, War war, const Json& line) {
    const bool won = line["won"] == true;
    const auto mail = [&](MailType type, Json facts, double drop) {
        facts["is_win"] = int(won);
        sendGifts(call, type, std::move(facts), triples({static_cast<int>(drop)}, 1));
    };
    if (war == War::guild) {
        const Json chosen = roundOf(call.player, war).value("chosen", Json::array());
        if (std::ranges::find(chosen, Json(call.player.id)) != chosen.end())
            return mail(MailType::CrossRewardJoined, Json::object(), data::warfareSetting(won ? 32 : 33));
        return mail(MailType::CrossRewardNotJoined, Json::object(), data::warfareSetting(won ? 34 : 46));
    }
    const Json& info = line["battleInfo"];
    // The camp_id of the battle is that of the defenders, so a player of another camp counts as an
    // attacker.
    const long long camp = campOf(call.player), city = numberIn(info, "city_id");
    if (const auto rewards = data::cityBattleRewards(won ? 1 : 2); !rewards.empty())
        mail(MailType::CityBattleAward, {{"city_id", city}, {"is_attacker", int(numberIn(info, "camp_id") != camp)}},
             rewards[0]->drop);
    // The task is to conquer, so a successful defence of the same city earns no letter here.
    for (const data::Alliance_quest& quest : g_data->alliance_quest)
        if (won && quest.country_id == camp && quest.num_value == city && numberIn(info, "camp_id") != camp)
            mail(MailType::CityBattleTaskAward, Json::object(), quest.alliance_quest_reward);
    // No reminder after the season's last round, because endSeason mails those rewards itself.
    if (!endsSeason(roundOf(call.player, war))) tellOfWaitingRewards(call);
    constexpr int season = 8;
    // The camp's points are summed from the history, so this battle must already be in it, and the
    // round's number must still be that of the battle.
    if (wonSeason(call.player))
        for (const data::Country_battle_drop* reward : data::cityBattleRewards(season))
            mail(MailType::CityBattleCampWiner, Json::object(), reward->drop);
}

// The player's alliance is always the first of the two.
Json matchHistory(Player& player) {
    Json records = Json::array();
    for (const Json& line : roundOf(player, War::guild)["history"]) {
        const Json& info = line["battleInfo"];
        // The number is taken before the insertion, so the oldest match is 1 though it ends up
        // last: three matches are listed as 3, 2, 1.
        records.insert(records.begin(), Json{{"joined_round_id", records.size() + 1},
                                             {"target_guild_id", info["guild_2_id"]},
                                             {"target_guild_icon_id", info["guild_2_avatar"]},
                                             {"target_guild_name", info["guild_2_name"]},
                                             {"is_win", int(line["won"] == true)}});
    }
    return records;
}

// A conquest goes before the hunt and is always unfinished, as conquestOf passes over cities that
// the camp holds. For the hunt the count is capped at the goal: 23 beaten of 20 shows as 20 with
// status 2.
Json weeklyTask(Player& player) {
    if (const data::Alliance_quest* conquest = conquestOf(player))
        return {{"missionId", conquest->id}, {"missionStatus", 1}, {"count", 0}};
    const data::Alliance_quest& hunt = huntOfTheWeek();
    const long long beaten = std::min<long long>(robbersBeaten(player), hunt.num_value);
    return {{"missionId", hunt.id}, {"missionStatus", beaten < hunt.num_value ? 1 : 2}, {"count", beaten}};
}

// Moving the baseline starts the count anew without touching the lifetime total. The paid mark has
// to go at the same time, or the new hunt would never be rewarded.
void beginHunt(Player& player) {
    player.hidden["beatenBeforeHunt"] = robbersEverBeaten(player);
    player.hidden.erase(rewarded);
}

// May be called after any fight: it does nothing without an alliance, while a conquest is the
// task, before the goal is reached, or once the mark is set.
void rewardHunt(Call& call) {
    const data::Alliance_quest& hunt = huntOfTheWeek();
    if (numberIn(call.player["Guild"], "id") <= 0 || conquestOf(call.player)) return;
    if (robbersBeaten(call.player) < hunt.num_value || call.player.hidden.contains(rewarded)) return;
    call.player.hidden[rewarded] = true;
    sendGifts(call, MailType::CityBattleTaskAward, {{"is_win", 1}}, triples({hunt.alliance_quest_reward}, 1));
}

// The shop's requests go under guild_mission, the others under city_battle in two spellings, so a
// search for them should ignore case.
void addSpoils(Methods& methods) {
    methods["city_battle/output"] = output;
    methods["City_Battle/scienceDonate"] = scienceDonate;
    methods["city_battle/getCityBattleRank"] = getCityBattleRank;
    methods["City_Battle/playerCampScoreAward"] = playerCampScoreAward;
    methods["guild_mission/getCityShop"] = getCityShop;
    methods["guild_mission/cityShopBuy"] = cityShopBuy;
}

}  // namespace standin::siege

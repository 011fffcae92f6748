// The archery contest. It lasts as long as the round of activities. On its last day only the exchange is open.
#include <cmath>

#include "data/tables.h"
#include "standin/activities.h"
#include "standin/contests.h"
#include "standin/controllers.h"
#include "standin/post.h"
#include "standin/records.h"
#include "standin/rules.h"

namespace standin {
namespace {

// Runs the contest on one record per player, the archer, which lives in the player's current
// round. preArchery takes the arrows and notes them as paid, and doArchery turns the paid shots
// into scores, medals and a best shot. Medals buy goods in exchangePoints, while the best shot
// sets the places in two rankings filled with rivals. After the shooting has ended, settleArchery
// mails the prizes for these places once. returnArrows, called at login, gives back the arrows of
// a turn that was paid but not shot.
constexpr int arrowPrice = 20, prayPrice = 10, firstArrows = 25, activityOver = 10092;
// These names serve both as request fields and as keys in the archer's record.
constexpr const char* archers[] = {"general_1", "general_2", "general_3"};
constexpr int item = Consts::DropType::Props, resource = Consts::DropType::Resource;

struct Good {
    data::DropTriple drop;
    int price;
};
// A good's position plus one is the id that settings shows and exchangePoints accepts, so a new
// order changes what an id buys.
constexpr Good goods[] = {{{item, 20701, 1}, 10}, {{resource, 10100, 20000}, 20}, {{resource, 11400, 1000}, 30},
                          {{item, 52003, 1}, 40}, {{item, 52108, 1}, 60},         {{item, 52107, 1}, 120},
                          {{item, 52106, 1}, 240}};

struct Rung {
    int from, to, chests;
};
// Both ends of a rung are included and the rungs don't overlap, so a place wins at most one prize
// per ranking. Place 0 and places after 50 win nothing.
constexpr Rung ladder[] = {{1, 1, 10}, {2, 3, 6}, {4, 10, 3}, {11, 50, 1}};

Drops prizeOf(const Rung& rung, bool global) {
    // The second rung has 6 chests, so places 2 and 3 of the local ranking get 6 of item 52107, 6
    // of item 52003 and 120000 of resource 10100.
    return {{item, global ? 52106 : 52107, rung.chests},
            {item, 52003, rung.chests},
            {resource, 10100, rung.chests * 20000}};
}

std::int64_t shootingEnds(Call& call) { return numberIn(roundOf(call), "end") - day; }

// medal; arrow: arrows left; general_1 to general_3; best: the best shot so far; paid: shots of a turn that has begun.
Json& archerOf(Call& call) {
    Json& archer = openRound(call)["archer"];
    // The first use in a round creates the record and with it the free arrows. knownArcher only
    // looks, so settling or logging in doesn't enter a player into the contest.
    if (archer.is_null()) archer = {{"medal", 0}, {"arrow", firstArrows}, {"best", 0.0}};
    return archer;
}

// Null for a player who hasn't opened this round's contest.
Json* knownArcher(Player& player) {
    const auto round = player.hidden.find("round");
    if (round == player.hidden.end()) return nullptr;
    const auto archer = round->find("archer");
    return archer != round->end() && archer->is_object() ? &*archer : nullptr;
}

void add(Json& archer, const char* field, long long amount) {
    // Spending is a negative amount. The check comes before the change, so a refusal leaves the
    // field as it was.
    if (numberIn(archer, field) + amount < 0) throw Refused{noItem};
    archer[field] = numberIn(archer, field) + amount;
}

// Fills a ranking, the best first. Returns the player's place, 0 before the first shot.
int fillRanking(Call& call, Json& list, double best, bool global) {
    const Json& lord = call.player["Player"];
    list = Json::array();
    for (int i = 0; i < std::ssize(rivals); ++i)
        list.push_back({{"nick", rivals[global ? std::ssize(rivals) - 1 - i : i]},
                        {"avatar_id", i + 1},
                        {"server_id", global ? i % 5 + 1 : numberIn(lord, "server_id")},
                        {"guild_short_name", i % 2 ? "雁门" : "河西"},
                        {"best_general_total", (global ? 520 : 470) - i * 17.25}});
    // The rivals' scores fall steadily, so the first lower one marks the player's place, and a tie
    // puts the player behind the rival. With a best of 460 in the local ranking, 470 stays ahead
    // and 452.75 is the first behind, which makes place 2.
    const auto behind =
        std::find_if(list.begin(), list.end(), [&](const Json& row) { return row["best_general_total"] < best; });
    const int place = best > 0 ? static_cast<int>(behind - list.begin()) + 1 : 0;
    if (place > 0)
        list.insert(behind, Json{{"nick", lord["nick"]},
                                 {"avatar_id", lord["avatar_id"]},
                                 {"server_id", lord["server_id"]},
                                 {"guild_short_name",
                                  call.player["Guild"].is_object() ? call.player["Guild"].value("short_name", "") : ""},
                                 {"best_general_total", best}});
    // Numbered after the insertion, so that the rivals behind the player move down by one.
    for (int rank = 1; Json & row : list) row["rank"] = rank++;
    return place;
}

Json settings(Call& call) {
    Json rules = {{"arcEndTime", shootingEnds(call)}, {"arrowPrice", arrowPrice}, {"prayPrice", prayPrice}};
    int camp = 0, id = 0;
    // Each day of shooting favours one camp, in the order 1, 2, 3, 4 and again from 1. A day ends
    // one second before the next begins, so they don't overlap.
    for (std::int64_t begin = numberIn(roundOf(call), "start"); begin < shootingEnds(call); begin += day)
        rules["advantageGeneral"].push_back(
            {{"campId", camp++ % 4 + 1}, {"beginTime", begin}, {"endTime", begin + day - 1}});
    for (const Good& good : goods)
        rules["shop"].push_back({{"id", ++id}, {"drop", asTriples({good.drop})[0]}, {"price", good.price}});
    for (const bool global : {false, true})
        for (const Rung& rung : ladder)
            rules[global ? "globalRank" : "localRank"].push_back(
                {{"from", rung.from}, {"to", rung.to}, {"drop", asTriples(prizeOf(rung, global))}});
    return rules;
}

void arrowMain(Call& call) {
    const Json& archer = archerOf(call);
    Json record = {{"myMaxTarget", archer["best"]}, {"playerArrowInfo", archer}};
    for (const bool global : {false, true}) {
        const int place = fillRanking(call, record[global ? "sysGlobalRank" : "sysLocalRank"], archer["best"], global);
        record[global ? "myGlobalRank" : "myLocalRank"] = place > 0 ? std::to_string(place) : "--";
    }
    call.data = {{"player_arrow", record},
                 {"activity", activityRecord(call, data::ActivityId::archery, settings(call))}};
}

const data::General& generalIn(Call& call, const char* slot) {
    // The slot's request field holds the general's id. It must be in the tables and among the
    // player's own generals.
    const data::General* row = data::generalByOriginalId(static_cast<int>(call.number(slot)));
    if (!row || !findBy(call.player["PlayerGeneral"], "general_id", call.number(slot))) throw Refused{noGeneral};
    return *row;
}

void saveArrowGeneral(Call& call) {
    // All three are checked before the first is saved, so a refusal leaves the old choice whole.
    for (const char* slot : archers) generalIn(call, slot);
    for (const char* slot : archers) archerOf(call)[slot] = call.number(slot);
}

void preArchery(Call& call) {
    Json& archer = archerOf(call);
    const long long shots = call.number("arrow_count");
    if (call.now >= shootingEnds(call)) throw Refused{activityOver};
    if (shots != 1 && shots != 10) throw Refused{badRequest};
    // Comes after the other checks, so a refused turn costs no arrows. paid is set only once the
    // arrows are taken.
    add(archer, "arrow", -shots);
    archer["paid"] = shots;
    call.data = {{"arrow", archer["arrow"]}, {"wind", data::kFirstWind + throwDie(call.player, 3)}};
}

// A shot's score follows from the aim and the generals' strength. Wind, camp and luck change it by ten thousandths.
void doArchery(Call& call) {
    Json& archer = archerOf(call);
    const long long shots = numberIn(archer, "paid");
    if (shots == 0) throw Refused{nothingRuns};
    // Cleared before the shots, so one payment can't be shot twice.
    archer["paid"] = 0;
    const double aim = static_cast<double>(call.number("angle") + call.number("power"));
    call.data = Json::array();
    for (std::size_t shot = 0; shot < static_cast<std::size_t>(shots); ++shot) {
        Json result;
        double total = 0;
        for (int number = 1; const char* slot : archers) {
            const data::General& general = generalIn(call, slot);
            const std::string nth = std::to_string(number++);
            const Json luck = call.fields.value("randomValue_g" + nth, Json::array());
            // Countries 1, 2 and 3 become camps 3, 2 and 1. Other countries count as camp 4.
            const int camp = general.general_country < 4 ? 4 - general.general_country : 4;
            // 10000 is the plain score. Shots beyond the end of the luck list get no luck, and
            // campValue counts only for generals of the favoured camp.
            const long long rate = 10000 + call.number("windValue") +
                                   (shot < luck.size() ? luck[shot].get<long long>() : 0) +
                                   (camp == call.number("campId") ? call.number("campValue") : 0);
            // Rounds to two decimals. An aim of 50 and a force of 100 give 125 + 30 = 155, and a
            // rate of 10200 raises that to 158.1.
            const double score =
                std::round((aim * 2.5 + general.general_force * 0.3) * static_cast<double>(rate) / 100) / 100;
            result["general_target" + nth] = score;
            total += score;
        }
        // Medals are rounded down for each shot: a total of 465 gives 18. best keeps the highest
        // single shot, not the sum of a turn.
        result["medalTotal"] = static_cast<int>(total / 25);
        add(archer, "medal", result["medalTotal"]);
        archer["best"] = std::max(archer["best"].get<double>(), std::round(total * 100) / 100);
        call.data.push_back(result);
    }
}

void buyArrow(Call& call) {
    Json& archer = archerOf(call);
    const long long num = call.number("num");
    if (call.now >= shootingEnds(call)) throw Refused{activityOver};  // arrows are lost when the contest ends
    if (num != 1 && num != 10) throw Refused{badRequest};
    pay(call, Consts::AllCurrencyType::Gem, num * arrowPrice);
    add(archer, "arrow", num);
    call.data = {{"now_arrow", archer["arrow"]}};
}

void exchangePoints(Call& call) {
    Json& archer = archerOf(call);
    const long long id = call.number("exchangeId"), num = call.number("num");
    // Must come before goods[id - 1], which relies on the range. The limit of 100 also keeps the
    // product in int, at most 20000 * 100.
    if (id < 1 || id > std::ssize(goods) || num < 1 || num > 100) throw Refused{badRequest};
    const Good& good = goods[id - 1];
    // The medals go first, since add refuses when there are too few and nothing has been given by
    // then. Three of good 2 cost 60 medals and bring 60000 of resource 10100.
    add(archer, "medal", -good.price * num);
    give(call, {good.drop.type, good.drop.id, good.drop.num * static_cast<int>(num)});
    call.data = {{"left_medal", archer["medal"]}};
}

}  // namespace

// Sends the prizes for the player's places once the shooting has ended.
void settleArchery(Call& call) {
    Json* archer = knownArcher(call.player);
    // The test for a null archer has to stay first, as it also ensures that the round exists. The
    // mark awarded makes later calls do nothing.
    if (!archer || archer->contains("awarded") || call.now < numberIn(call.player.hidden["round"], "end") - day) return;
    (*archer)["awarded"] = 1;
    for (const bool global : {false, true}) {
        Json ranking;
        const int place = fillRanking(call, ranking, (*archer)["best"], global);
        const MailType award = global ? MailType::ArcheryGlobalRakAward : MailType::ArcheryLocalRankAward;
        for (const Rung& rung : ladder)
            if (rung.from <= place && place <= rung.to)
                sendMail(call, {Box::system, award, {{"rank", place}}, asTriples(prizeOf(rung, global))});
    }
}

void returnArrows(Player& player) {
    Json* archer = knownArcher(player);
    if (!archer) return;
    // With paid back at 0, a second call adds nothing and doArchery refuses until a new turn is
    // paid.
    add(*archer, "arrow", numberIn(*archer, "paid"));
    (*archer)["paid"] = 0;
}

void addContestArchery(Methods& methods) {
    methods["Arrow/main"] = arrowMain;
    methods["Arrow/saveArrowGeneral"] = saveArrowGeneral;
    methods["Arrow/preArchery"] = preArchery;
    methods["Arrow/doPray"] = [](Call& call) { pay(call, Consts::AllCurrencyType::Gem, prayPrice); };
    methods["Arrow/doArchery"] = doArchery;
    methods["Arrow/buyArrow"] = buyArrow;
    methods["Arrow/doExchange"] = exchangePoints;
}

}  // namespace standin

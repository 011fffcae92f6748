// The personal ranking of a season of the city battle.
#include "standin/honours.h"

#include "standin/contests.h"
#include "standin/land.h"
#include "standin/profiles.h"
#include "standin/records.h"
#include "standin/siege/spoils.h"
#include "standin/throne.h"

namespace standin {
namespace siege {

// Reads the stored round directly, since `roundOf` would make a missing one and needs a player it
// may change. Without a round of the city battle the score is 0.
long long scoreOf(const Player& player) {
    const Json::json_pointer rounds("/siege/city");
    const Json& hidden = player.hidden;
    long long score = 0;
    if (hidden.contains(rounds))
        for (const Json& line : seasonOf(hidden[rounds])) score += numberIn(line, "score");
    return score;
}

// Goes through the map in order and asks each place of the camp only for as many lords as are
// still missing, so the camp's first places fill the list.
std::vector<Json> campLords(long long camp, std::size_t most) {
    std::vector<Json> lords;
    for (std::size_t number = 0; number < std::size(campsOnMap); ++number)
        if (campsOnMap[number] == camp && lords.size() < most)
            std::ranges::move(lordsOf(firstOnMap + static_cast<long long>(number), most - lords.size()),
                              std::back_inserter(lords));
    return lords;
}

std::vector<Json> rankingOf(const Player& player, long long camp) {
    constexpr std::size_t madeUp = 3;
    std::vector<Json> ranking;
    const auto add = [&](const Json& lord, const Json& guild, long long score) {
        ranking.push_back({{"camp_id", camp},
                           {"player_id", lord["id"]},
                           {"server_id", serverOf(numberIn(lord, "id"))},
                           {"guild_name", guild},
                           {"nick", lord["nick"]},
                           {"score", score}});
    };
    // Each made-up lord scores half of the one before, rounded down: 97, 48 and 24 in camp 1, but
    // 111, 55 and 27 in camp 3.
    for (long long score = 90 + 7 * camp; const Json& lord : campLords(camp, madeUp))
        add(lord, lord["guild_name"], std::exchange(score, score / 2));
    const Json &own = player.blocks.at("Player"), guild = player.blocks.value("Guild", Json());
    // The player is listed only in their own camp, and only after scoring.
    if (const long long score = scoreOf(player); score > 0 && numberIn(own, "camp_id") == camp)
        add(own, guild.is_object() ? guild.value("name", "") : "", score);
    // The sort is stable, so on a tie the player, added last, stays behind: with 48 points in camp
    // 1 they rank third.
    std::ranges::stable_sort(ranking, std::greater(), [](const Json& entry) { return numberIn(entry, "score"); });
    for (int rank = 0; Json & entry : ranking) entry["rank"] = ++rank;
    return ranking;
}

}  // namespace siege

// Ranks 1 and 2 of each camp get title 2, the other listed lords title 1. Whoever is in no ranking
// is missing from the map.
std::map<long long, int> titlesOf(const Player& player) {
    constexpr int best = 2;
    std::map<long long, int> titles;
    for (int camp = 1; camp <= 3; ++camp)
        for (const Json& entry : siege::rankingOf(player, camp))
            titles[entry["player_id"]] = entry["rank"] <= best ? 2 : 1;
    return titles;
}

void addHonours(Call& call, Json& lords) {
    const std::map<long long, int> titles = titlesOf(call.player);
    // The keys of `lords` must be player ids in digits, as `std::stoll` throws on other text.
    for (const auto& [key, lord] : lords.items()) {
        const long long id = std::stoll(key);
        if (titles.contains(id)) lord["rank_title"] = titles.at(id);
        lord["job"] = postOf(call.player, id);
        // Everybody sees who carries jade while it is sought.
        const Player* owner = call.world.findPlayer(id);
        lord["hsb"] = owner && missionsRun(*owner, call.now) ? numberIn(owner->blocks["Player"], "hsb") : 0;
    }
}

}  // namespace standin

/*
 * Fills in what is not known about a lord and lists the lords of an alliance. The invented values
 * derive from the lord's id and the castle's hall, so nothing has to be stored for them. lordsOf
 * fetches castles, puts the strongest in front, drops repeated names and passes the rest through
 * profileOf.
 */
#include "standin/profiles.h"

#include <algorithm>
#include <ranges>

#include "data/tables.h"
#include "standin/land.h"
#include "standin/records.h"

namespace standin {

Json profileOf(Json lord, int hall) {
    const unsigned chance = mixed(static_cast<unsigned>(numberIn(lord, "id")));
    const int level = lord.value("level", hall + static_cast<int>(chance % 5));
    const data::Master *row = g_data->master.find(level), *next = g_data->master.find(level + 1);
    // With 1000 and 2000 as the ends and a chance ending in 67, current_exp becomes 1670. At the
    // table's last level both ends are equal.
    const long long from = row ? row->exp : 0, to = next ? next->exp : from;
    Json profile = {{"avatar_id", 1 + chance / 5 % 16},
                    {"user_code", std::to_string(100000 + chance % 900000)},
                    {"level", level},
                    {"current_exp", from + (to - from) * (chance % 100) / 100},
                    {"next_exp", to},
                    {"power", hall * hall * 2100 + chance % 2000},
                    {"kill_soldier_num", chance % 400 * static_cast<unsigned>(hall * hall)}};
    // Fields that the lord brings along win over the invented ones.
    profile.update(lord);
    return profile;
}

std::vector<Json> lordsOf(long long alliance, std::size_t most) {
    std::vector<Json> lords;
    constexpr std::size_t namesakes = 10;  // the most castles whose lords have the same name; they are left out
    std::set<Json> nicks;
    std::vector<Landmark> castles = castlesOf(alliance, most + namesakes);
    // The strongest lord leads the others.
    const auto head = std::ranges::max_element(castles | std::views::take(namesakes), {}, hallOf);
    // Keeps the order of the others: A, B, C, D with C strongest becomes C, A, B, D.
    if (head != castles.end()) std::rotate(castles.begin(), head, head + 1);
    for (const Landmark& castle : castles) {
        if (lords.size() == most) break;
        const Json lord = lordOf(castle);
        if (!nicks.insert(lord["nick"]).second) continue;
        lords.push_back(profileOf(lord, hallOf(castle)));
        // The alliance must be one of those on the map, whose numbers start at firstOnMap.
        lords.back().update({{"guild_name", alliancesOnMap[alliance - firstOnMap] + std::string("盟")},
                             {"fuya_build_level", hallOf(castle)}});
    }
    return lords;
}

}  // namespace standin

// Rankings of the lords and the alliances: all of them can be looked at.
#include "standin/alliances.h"
#include "standin/land.h"
#include "standin/profiles.h"
#include "standin/rules.h"

namespace standin {
namespace {

using Rows = std::vector<Json>;

// Each {id, nick, avatar_id, level, power, kill_soldier_num, fuya_build_level, camp_id, guild_id, guild_name}.
Rows lords(Call& call, std::size_t count) {
    // A player outside a guild gets an empty object here, so guildId comes out as 0 and the rows
    // below carry no guild fields.
    const Json guild = call.player.blocks.value("Guild", Json::object());
    const long long guildId = numberIn(guild, "id");
    Rows all{personOf(call.player, call.now)};
    // The kill count is read straight from the player's own block and set on the row built by
    // personOf.
    all.front()["kill_soldier_num"] = numberIn(call.player["Player"], "kill_soldier_num");
    for (const Json& ally : alliesOf(call.player))
        all.push_back(profileOf(ally["Player"], ally["Player"].value("fuya_build_level", 1)));
    // The player and the allies share one guild, so the same id and short name go on each row
    // gathered so far. This has to run before the lords of the map are added, or it would
    // overwrite their guilds.
    if (guildId != 0)
        for (Json& lord : all) lord.update({{"guild_id", guildId}, {"guild_name", guild.value("short_name", "")}});

    // The inner min keeps the unsigned subtraction from wrapping when the player and the allies
    // already fill the list. With count 100 and 12 rows so far, 88 places remain.
    const std::size_t alliances = std::size(alliancesOnMap), places = count - std::min(count, all.size());
    for (std::size_t number = 0; number < alliances; ++number) {
        const long long id = firstOnMap + static_cast<long long>(number);
        // The division rounds down, so one more is asked of each alliance to cover the remainder.
        // If there were 8 alliances, 88 places would mean 12 lords from each, 96 in all.
        for (Json& lord : lordsOf(id, places / alliances + 1)) {
            lord.update({{"guild_id", id}, {"guild_name", alliancesOnMap[number]}, {"camp_id", campsOnMap[number]}});
            all.push_back(std::move(lord));
        }
    }
    // The surplus is cut from the end before any sorting, so which rows stay depends on the order
    // of gathering and not on their values.
    all.resize(std::min(all.size(), count));
    return all;
}

// The player's own alliance comes first, then its rival.
Rows alliances(Call& call) {
    Rows all;
    const long long own = guildOf(call.player);
    if (own != 0) all.push_back(ownAlliance(call)["Guild"]);
    // The order of this list matters to resultList, which pairs neighbours: the own alliance meets
    // the first one of the map.
    for (long long id = firstOnMap; id < firstOnMap + std::ssize(alliancesOnMap); ++id)
        all.push_back(findAlliance(call, id)["Guild"]);
    // The own alliance is already at the front and is skipped here so that it does not appear
    // twice.
    for (const Json& alliance : allAlliances(call))
        if (numberIn(alliance["Guild"], "id") != own) all.push_back(alliance["Guild"]);
    // Kills are derived from power with a divisor from 3 to 11 that depends on the id. If the
    // remainder is 4, the divisor is 7 and a power of 9000 gives 1285 kills.
    for (Json& guild : all)
        guild["kills"] = numberIn(guild, "guild_power") / (3 + mixed(guild["id"].get<unsigned>()) % 9);
    return all;
}

// Sorts from high to low. The sort is stable, so rows with equal values keep the order they were
// gathered in, which puts the player ahead of lords with the same value.
Rows sortedBy(const char* field, Rows rows) {
    std::ranges::stable_sort(rows, std::greater(), [field](const Json& row) { return numberIn(row, field); });
    return rows;
}

void getRank(Call& call) {
    // The requested type counts from 1, so type 3 reads fields[2], the kills of a lord. Types 1 to
    // 4 rank lords, 5 and 6 rank alliances.
    constexpr const char* fields[] = {"power", "level", "kill_soldier_num", "fuya_build_level", "guild_power", "kills"};
    constexpr int firstOfAlliances = 5, listed = 100;
    const long long type = call.number("type");
    // This check must precede any use of fields[type - 1], which would otherwise read outside the
    // array.
    if (type < 1 || type > std::ssize(fields)) throw Refused{badRequest};
    const bool ofLords = type < firstOfAlliances;
    Json& list = call.data["Rank"] = Json::array();
    for (const Json& row : sortedBy(fields[type - 1], ofLords ? lords(call, listed) : alliances(call)))
        list.push_back({{"rank", std::to_string(list.size() + 1)},
                        {"value", numberIn(row, fields[type - 1])},
                        {"name", row.value(ofLords ? "nick" : "name", "")},
                        {"guild_id", numberIn(row, ofLords ? "guild_id" : "id")},
                        {"guild_name", row.value(ofLords ? "guild_name" : "short_name", "")},
                        {"camp_id", numberIn(row, "camp_id")},
                        {"avatar", numberIn(row, ofLords ? "avatar_id" : "icon_id")},
                        {"gpd", row["id"]}});
}

void rankList(Call& call) {
    constexpr int listed = 50;
    Json& list = call.data["rank_list"] = Json::array();
    // The limit of 50 applies while lords gathers the rows, before they are sorted by kills.
    for (const Json& lord : sortedBy("kill_soldier_num", lords(call, listed)))
        list.push_back({{"rank", list.size() + 1},
                        {"guild_name", lord.value("guild_name", "")},
                        {"nick", lord["nick"]},
                        {"kill_soldier", numberIn(lord, "kill_soldier_num")},
                        {"avatar_id", lord["avatar_id"]}});
}

// The stronger of two alliances wins. One without an opponent wins as well.
void resultList(Call& call) {
    const Rows all = alliances(call);
    Json& list = call.data["result_list"] = Json::array();
    for (std::size_t i = 0; i < all.size(); i += 2) {
        // With an odd number of alliances the last has no partner and meets an empty object. Only
        // first is a reference; second is a value of its own, so it can hold either a copy or that
        // empty object.
        const Json &first = all[i], second = i + 1 < all.size() ? all[i + 1] : Json::object();
        list.push_back({{"guild_1_icon_id", numberIn(first, "icon_id")},
                        {"guild_1_name", first.value("name", "")},
                        {"guild_2_icon_id", numberIn(second, "icon_id")},
                        {"guild_2_name", second.value("name", "")},
                        {"win", numberIn(first, "guild_power") >= numberIn(second, "guild_power") ? 1 : 2}});
    }
}

}  // namespace

void addRankings(Methods& methods) {
    methods["Player/getRank"] = getRank;
    methods["cross/rankList"] = rankList;
    methods["cross/resultList"] = resultList;
}

}  // namespace standin

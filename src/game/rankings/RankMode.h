#pragma once
#include <optional>

#include "kit/BaseLayer.h"

struct RankEntry {
    int rank{};
    std::string value, name;
    long long guild_id{};
    std::string guild_name;
    int camp_id{};
    std::optional<int> avatar;  // for an alliance its flag
    long long gpd{};            // id of the player or alliance
};

struct CrossKillEntry {
    int rank{};
    std::string guild_name, nick;
    long long kill_soldier{};
    int avatar_id{};
};

struct CrossResultEntry {
    int guild_1_icon_id{}, guild_2_icon_id{};  // 0: the side was empty
    std::string guild_1_name, guild_2_name;
    int win{};  // 1: the first side won, otherwise the second
};

// Fetches a ranking behind the spinner. `fn` runs only on success, and while the caller exists.
namespace RankMode {

template <class Entry>
using Listed = std::function<void(std::vector<Entry>)>;

void getRank(Bound& asker, int type, Listed<RankEntry> fn);
void rankList(Bound& asker, Listed<CrossKillEntry> fn);
void resultList(Bound& asker, Listed<CrossResultEntry> fn);

}  // namespace RankMode

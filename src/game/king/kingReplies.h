#pragma once
#include <map>
#include <string>
#include <vector>

#include "data/value.h"
#include "state/StationedPlayer.h"

// The server's records of the war for the throne and of the court.

struct GuildKingPoint {
    std::string guild_name;
    long long point{}, guild_power{};
    int guild_icon{};
};

struct KingTownInfo {
    long long id{}, guild_id{};
    std::string guild_short_name;
};

struct KingTownArmy {
    std::string player_nick;
    int avatar_id{};
    long long total_power{};
    std::vector<StationedUnit> army;

    bool operator==(const KingTownArmy&) const = default;
};

struct PastKing {
    std::string nick;
    int avatar_id{}, rank{};
    long long start_time{};
};

// The holder of a post. `time` is the time of their appointment.
struct JobHolder {
    long long id{};
    std::string nick;
    int avatar_id{};
    long long time{};
    int job{};
};
using Jobs = std::map<int, JobHolder>;  // by row of King_appoint

// A player who may get a post, a gift or the throne.
struct Candidate {
    long long player_id{};
    std::string nick;
    long long power{};
    int avatar_id{}, job{};
};

// The records of a list or of a map, in the server's order.
template <class Record>
std::vector<Record> recordsIn(const data::Value& block) {
    std::vector<Record> records;
    block.each([&](std::string_view, const data::Value& entry) { records.push_back(entry.as<Record>()); });
    return records;
}

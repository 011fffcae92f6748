#pragma once
#include "standin/records.h"

// The parts of a mid-game account, a source file each; makeGrownPlayer() calls them in this order.
namespace standin::grown {

inline constexpr int mainLevel = 20, lordLevel = 32, day = 86400, hour = 3600;

// "2027-01-15" in the server's time zone, `days` from today.
std::string dateText(std::int64_t now, int days = 0);
// Drop ids as the triples that they hand out, each [type, id, count].
Json triples(const std::vector<int>& drops, int level = mainLevel);

void addCity(Player& player, std::int64_t now);        // the lord, buildings, generals, armies, troops
void addBelongings(Player& player, std::int64_t now);  // bag, equipment, research, talents, buffs
void addErrands(Player& player, std::int64_t now);     // tasks, shops, activities, games
void addNeighbours(Player& player, std::int64_t now);  // alliance, mails, chat, rallies

}  // namespace standin::grown

#pragma once
#include "standin/records.h"

// The parts of a mid-game account, with a source file each. makeGrownPlayer() calls them in this order.
namespace standin::grown {

// The lord who raids the alliance: {id, nick, avatar_id, x, y, guild_name}. This lord lives on the map like all others.
const Json& raider();

// Notes that a member of the player's alliance, who has written or joined a rally, was online then.
void wasOnline(Player& player, const Json& ally, std::int64_t when);

inline constexpr int mainLevel = 20, lordLevel = 32, day = 86400, hour = 3600;

void addCity(Player& player, std::int64_t now);        // the lord, buildings, generals, armies, troops
void addBelongings(Player& player, std::int64_t now);  // bag, equipment, research, talents, buffs
void addErrands(Player& player, std::int64_t now);     // tasks, shops, activities, games
void addNeighbours(Player& player, std::int64_t now);  // alliance, chat, bookmarks
void addMails(Player& player, std::int64_t now);
void addWars(Player& player, std::int64_t now);  // the battle maps and the alliance's rallies

}  // namespace standin::grown

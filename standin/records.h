#pragma once
#include "standin/server.h"

namespace data {
struct DropTriple;
struct Equip_master;
struct Mission;
}  // namespace data

// How the server writes the records that several methods make, in the fields that go over the line.
namespace standin {

// An idle building of that kind and level at a place of the home city.
Json buildingRecord(int id, int kind, int level, int place);
// A general without equipment and without a post.
Json generalRecord(int id, int general, int level, int starLevel);
// A task that begins; a main one belongs to no day.
Json taskRecord(const Player& player, const data::Mission& row, const std::string& day);
// A treasure of the lord's that he doesn't wear. `luck`, from 0 to 1, says where in their ranges its bonuses lie.
Json treasureRecord(long long id, const data::Equip_master& row, double luck);

// The row with that value in that field of a list or map, or nothing.
Json* findBy(Json& rows, const char* field, long long value);

long long numberIn(const Json& record, const char* field);

// Letters and digits that nobody can guess: a token, a password.
std::string randomText(int length);
// The server's time zone, east of Greenwich. Days begin there at midnight.
inline std::int64_t zoneSeconds = 8 * 3600;
// "2027-01-15" in that zone, `days` from today.
std::string dateText(std::int64_t now, int days = 0);
std::string timeText(std::int64_t time);                       // "2027-01-15 20:00:00" there
std::int64_t lastMidnight(std::int64_t now);                   // there
std::int64_t weekNumber(std::int64_t now);                     // they begin there on Monday
Json asTriples(const std::vector<data::DropTriple>& rewards);  // [type, id, num] each
// The same for what drop ids hand out at a level of the main building.
Json triples(const std::vector<int>& drops, int mainLevel);

}  // namespace standin

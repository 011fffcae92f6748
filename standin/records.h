#pragma once
#include "standin/server.h"

namespace data {
struct DropTriple;
struct Equip_master;
struct Mission;
}  // namespace data

// Records that several methods make, with the fields that the client reads.
namespace standin {

// An idle building of that kind and level at a place of the home city.
Json buildingRecord(int id, int kind, int level, int place);
// A general without equipment and without a post.
Json generalRecord(int id, int general, int level, int starLevel);
// A task that begins. A main task belongs to no day.
Json taskRecord(const Player& player, const data::Mission& row, const std::string& day);
// A treasure that the lord doesn't wear. `luck`, from 0 to 1, says where in their ranges its bonuses lie.
Json treasureRecord(long long id, const data::Equip_master& row, double luck);

// The row with that value in that field of a list or map, or nothing.
Json* findBy(Json& rows, const char* field, long long value);

long long numberIn(const Json& record, const char* field);

// Random letters and digits that nobody can guess, for a token or a password.
std::string randomText(int length);
// Seconds by which the server's time zone is east of Greenwich. Days begin at midnight there.
inline std::int64_t zoneSeconds = 8 * 3600;
// "2027-01-15" in the server's time zone, `days` from today.
std::string dateText(std::int64_t now, int days = 0);
std::string timeText(std::int64_t time);                       // "2027-01-15 20:00:00" in the server's time zone
std::int64_t lastMidnight(std::int64_t now);                   // of the server's time zone
std::int64_t weekNumber(std::int64_t now);                     // weeks begin on Monday in the server's time zone
Json asTriples(const std::vector<data::DropTriple>& rewards);  // [type, id, num] each
// The rewards of drop ids at a level of the main building, in the same form.
Json triples(const std::vector<int>& drops, int mainLevel);

}  // namespace standin

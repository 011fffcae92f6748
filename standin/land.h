#pragma once
#include <functional>
#include <set>
#include <vector>

#include "standin/server.h"

// The land of the world map, made up from the numbers of its areas, so that everybody finds the same each time.
namespace standin {

constexpr int areaSide = 12, areas = 103;
constexpr int areaAt(long long x, long long y) { return static_cast<int>(y / areaSide * areas + x / areaSide); }

// What stands in an area from the beginning: fields, monsters, the castles of other lords.
struct Landmark {
    long long id{};
    int element{}, kind{};  // row of Map_Element, and its kind
    int x{}, y{};
    unsigned chance{};  // what else about it is made up follows from this
};
const std::vector<Landmark>& landmarksOf(int area);
// The same with what was put there for this player alone.
std::vector<Landmark> landmarksFor(const Player& player, int area);
// Those around a tile, up to so many areas away.
std::vector<Landmark> landmarksAround(long long x, long long y, int reach);
// Where jade lies and strongholds stand while their missions run.
const std::vector<Landmark>& contestSitesOf(int area);
const std::vector<Landmark>& thrones();  // the royal city in the middle of the world, then its four towns

// On each server the land is another one's.
constexpr long long idsPerServer = 1'000'000;
constexpr long long serverOf(long long lord) { return lord / idsPerServer; }
inline bool shareLand(const Player& one, const Player& other) { return serverOf(one.id) == serverOf(other.id); }

struct Place {
    int x{}, y{};
};
Place nearestPlace(Place from, const std::function<bool(Place)>& suits);  // `from` itself where none does
// The nearest one around a tile where the land leaves room for an element of that row.
Place openPlace(int element, int x, int y);
Place dryPlace(int element, int x, int y);  // off rivers and roads as well

// A number that looks like chance and is always the same for the same one.
unsigned mixed(unsigned number);

// The short names of the alliances that made-up lords and fortresses belong to, and their camps. The first is the rival
// of everybody's alliance.
inline constexpr const char* alliancesOnMap[] = {"河西", "雁门", "江东", "邯郸", "云梦", "朔方"};
inline constexpr int campsOnMap[] = {3, 1, 2, 1, 2, 3};
inline constexpr long long firstOnMap = 9001, archRivals = firstOnMap;

// A lord who lives in a landmark: {id, nick, x, y}, and his alliance's number or 0.
Json lordOf(const Landmark& castle);
long long allianceOf(const Landmark& castle);
constexpr int hallOf(const Landmark& castle) { return 1 + static_cast<int>(castle.chance / 97 % 25); }
// Of such an alliance, from the middle of the world on.
std::vector<Landmark> castlesOf(long long alliance, std::size_t most);
inline bool isShielded(const Landmark& castle) { return castle.chance % 7 == 0; }

// Moves a castle that would stand on another one, or on anything else, to the next free place.
void findRoom(World& world, Player& player, std::int64_t now);

// Adds what stands in an area now, and whose it is, to {Map, Player, Guild}; the castles of strangers who have an
// account only with their world. Gives the landmarks that have made room for people.
std::set<long long> addArea(Json& block, Player& player, int area, std::int64_t now, World* world = nullptr);
// The same of one area alone: {Map, Player, Guild}.
Json seenIn(int area, Player& player, std::int64_t now, World* world = nullptr);
bool isUnderShield(const Json& block, long long x, long long y);  // what stands there, as that block tells

std::vector<int> areasAround(Place place);  // its own one and the eight beside it
// Whether a new element would stand on one of those that the map shows; the one of the number `except` leaves its
// place.
bool takesGroundOf(const Json& elements, int element, Place place, long long except = 0);
// The same of castles and buildings that anybody on the server sees there, whether the player does or not.
bool isSettled(Call& call, int element, Place place, long long except = 0);

}  // namespace standin

#pragma once
#include <functional>
#include <set>
#include <vector>

#include "standin/server.h"

// The land of the world map. It is computed from the numbers of its areas, so that everybody finds the same each time.
namespace standin {

constexpr int areaSide = 12, areas = 103;
constexpr int areaAt(long long x, long long y) { return static_cast<int>(y / areaSide * areas + x / areaSide); }

// Something that stands in an area from the beginning: a field, monsters, the castle of another lord.
struct Landmark {
    long long id{};
    int element{}, kind{};  // row of Map_Element, and its kind
    int x{}, y{};
    unsigned chance{};  // all other details follow from this number
};
const std::vector<Landmark>& landmarksOf(int area);
// The same, with what was put there for this player alone.
std::vector<Landmark> landmarksFor(const Player& player, int area);
// The landmarks around a tile, up to `reach` areas away.
std::vector<Landmark> landmarksAround(long long x, long long y, int reach);
// The places of jade and strongholds, which are on the map while the missions run.
const std::vector<Landmark>& contestSitesOf(int area);
const std::vector<Landmark>& thrones();  // the royal city in the middle of the world, then its four towns

// Each server has a land of its own.
constexpr long long idsPerServer = 1'000'000;
constexpr long long serverOf(long long lord) { return lord / idsPerServer; }
inline bool shareLand(const Player& one, const Player& other) { return serverOf(one.id) == serverOf(other.id); }

struct Place {
    int x{}, y{};
};
Place nearestPlace(Place from, const std::function<bool(Place)>& suits);  // returns `from` where no place suits
// The nearest place around a tile where the land has room for that element (a row of Map_Element).
Place openPlace(int element, int x, int y);
Place dryPlace(int element, int x, int y);  // also avoids rivers and roads

// A number that looks random and is always the same for the same argument.
unsigned mixed(unsigned number);

// The short names of the alliances to which made-up lords and fortresses belong, and their camps. The first is the
// rival of every player's alliance.
inline constexpr const char* alliancesOnMap[] = {"河西", "雁门", "江东", "邯郸", "云梦", "朔方"};
inline constexpr int campsOnMap[] = {3, 1, 2, 1, 2, 3};
inline constexpr long long firstOnMap = 9001, archRivals = firstOnMap;

// The lord who lives in a landmark: {id, nick, x, y}. `allianceOf` is 0 for a lord without an alliance.
Json lordOf(const Landmark& castle);
long long allianceOf(const Landmark& castle);
constexpr int hallOf(const Landmark& castle) { return 1 + static_cast<int>(castle.chance / 97 % 25); }
// Castles of that alliance, beginning in the middle of the world.
std::vector<Landmark> castlesOf(long long alliance, std::size_t most);
inline bool isShielded(const Landmark& castle) { return castle.chance % 7 == 0; }

// Moves a castle that would stand on another one, or on anything else, to the next free place.
void findRoom(World& world, Player& player, std::int64_t now);

// Adds everything that stands in an area now, with its owners, to {Map, Player, Guild}. Castles of strangers who have
// an account are added only when `world` is given. Returns the landmarks that had to make room for players.
std::set<long long> addArea(Json& block, Player& player, int area, std::int64_t now, World* world = nullptr);
// The same for one area alone: {Map, Player, Guild}.
Json seenIn(int area, Player& player, std::int64_t now, World* world = nullptr);
// Looks for the castle on that tile in a block that addArea has filled.
bool isUnderShield(const Json& block, long long x, long long y);

std::vector<int> areasAround(Place place);  // its own area and the eight beside it
// Whether a new element would overlap one of those that the map shows. The element with the id `except` is ignored.
bool takesGroundOf(const Json& elements, int element, Place place, long long except = 0);
// The same for castles and buildings that any player on the server sees there.
bool isSettled(Call& call, int element, Place place, long long except = 0);

}  // namespace standin

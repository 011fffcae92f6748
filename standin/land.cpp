/*
 * Makes up the world's landmarks from the number of each area and combines them with what the
 * players have built. An area is settled once and then kept, and since each choice comes from
 * mixed() it looks the same to every player. For a view, addArea() first puts in castles and
 * alliance buildings, then the landmarks that don't stand in their way, changed by errands,
 * marches and the player's own deeds. Areas are numbered row by row: the column is area % areas,
 * the row area / areas. What a player has seen is kept under his hidden "land", which gives
 * elements their versions.
 */
#include "standin/land.h"

#include <cmath>
#include <numeric>

#include "data/land.h"
#include "data/tables.h"
#include "standin/alliances.h"
#include "standin/contests.h"
#include "standin/lords.h"
#include "standin/marches.h"
#include "standin/records.h"
#include "standin/throne.h"

namespace standin {
namespace {

using Kind = data::m_MapOriginType;

// `road` and `stream` are the row and the column of each area that stay free for them.
constexpr int castleRoom = 3, road = 3, stream = 6;
// Among the thrones only this element gets extra room around it in needsTile().
constexpr int royalCity = 1601;

// Whether the land around a throne must stay free there. The palace is tall and would hide anything close behind it.
bool needsTile(const Landmark& throne, int x, int y) {
    // With a room of 3, a tile stays free when it is at most three columns and three rows from
    // some tile of the palace. With 0, only the tiles under the throne itself count.
    const int room = throne.element == royalCity ? 3 : 0;
    return std::ranges::any_of(g_data->map_element.find(throne.element)->x_y, [&](const data::TileOffset offset) {
        return std::abs(throne.x + offset.dx - x) <= room && std::abs(throne.y + offset.dy - y) <= room;
    });
}

// Whether the land itself leaves room for the element there.
bool isOpen(const data::Map_Element& row, int x, int y) {
    // Bounds are tested before takes(), because -1 / areaSide is 0 and would pass for the first
    // area, while -1 % areaSide stays negative.
    return std::ranges::none_of(row.x_y, [&](const data::TileOffset offset) {
        const int tileX = x + offset.dx, tileY = y + offset.dy;
        const int area = data::areaTemplateOf("world", tileX / areaSide, tileY / areaSide);
        return tileX < 0 || tileY < 0 || data::areaTemplate(area).takes(tileX % areaSide, tileY % areaSide);
    });
}

const data::Map_Element* elementOf(int id) { return g_data->map_element.find(id); }

// Stricter than isOpen(): none of the element's tiles may lie on the stream's column or the road's
// row of its area.
bool isDry(const data::Map_Element& row, int x, int y) {
    return isOpen(row, x, y) && std::ranges::none_of(row.x_y, [&](const data::TileOffset offset) {
               return (x + offset.dx) % areaSide == stream || (y + offset.dy) % areaSide == road;
           });
}

// For an element that the tables don't have, no place suits, so the starting place comes back
// unchanged.
Place nearest(int element, int x, int y, bool (*suits)(const data::Map_Element&, int, int)) {
    const data::Map_Element* row = elementOf(element);
    return nearestPlace({x, y}, [&](Place place) { return row && suits(*row, place.x, place.y); });
}

// The poorest level of fields in an area. Fields are richer near the middle of the world, in six zones that the map of
// the whole world shows.
int poorestField(int area) {
    // Counts the rims that the area lies inside of. Halfway between the middle and the edge, .84,
    // .69 and .54 are still farther out, which gives 1 + 3 = 4. The edge gives 1 and the very
    // middle 6.
    constexpr int middle = areas / 2;
    constexpr double rims[] = {.84, .69, .54, .39, .24};
    const int away = std::max(std::abs(area % areas - middle), std::abs(area / areas - middle));
    return 1 + static_cast<int>(std::ranges::count_if(rims, [&](double rim) { return away < rim * middle; }));
}

// Picks a row of the tables for a kind, or null when the kind has none.
const data::Map_Element* rowOf(int kind, int area, unsigned chance) {
    std::vector<const data::Map_Element*> rows;
    for (const data::Map_Element& row : g_data->map_element)
        if (row.origin_id == kind) rows.push_back(&row);
    // Fields are picked by position, so their rows must stand in the order of their levels. Each
    // area mixes three levels: in the middle of the world, 6 - 1 + 0..2 picks the sixth to the
    // eighth row. A shorter table makes at() throw.
    if (kind >= Kind::world_gold && kind <= Kind::world_iron) return rows.at(poorestField(area) - 1 + chance % 3);
    // Most landmarks are of the lower half of the levels.
    return rows.empty() ? nullptr : rows[chance % std::max<std::size_t>(1, rows.size() / 2)];
}

// Gives each kind in turn the first tile that fits, in an order shuffled by the area's number. The
// place of a kind in `wild` decides its id and its chance, so a kind inserted in the middle would
// change all landmarks after it.
std::vector<Landmark> settleArea(int area) {
    // The kinds of landmarks in an area, in the order in which they get a place.
    constexpr int wild[] = {Kind::player_home,   Kind::player_home,   Kind::player_home,   Kind::monster_boss,
                            Kind::world_gold,    Kind::monster_small, Kind::world_food,    Kind::monster_small,
                            Kind::world_wood,    Kind::monster_small, Kind::world_stone,   Kind::monster_small,
                            Kind::world_iron,    Kind::player_home,   Kind::world_food,    Kind::monster_small,
                            Kind::world_wood,    Kind::monster_small, Kind::world_stone,   Kind::monster_small,
                            Kind::monster_small, Kind::world_food,    Kind::monster_small, Kind::world_wood,
                            Kind::stronghold,    Kind::heshibi,       Kind::heshibi};
    constexpr int tiles = areaSide * areaSide;
    const int left = area % areas * areaSide, top = area / areas * areaSide;
    std::vector<Landmark> found;
    for (const Landmark& throne : thrones())
        if (areaAt(throne.x, throne.y) == area) found.push_back(throne);

    // Tiles that nothing may use: the stream, the road, and the ground that the thrones need, even
    // that of a throne in a neighbouring area whose room reaches over the border.
    std::array<bool, tiles> taken{};
    for (int i = 0; i < tiles; ++i) {
        const int x = i % areaSide, y = i / areaSide;
        taken[i] = x == stream || y == road || std::ranges::any_of(thrones(), [&](const Landmark& throne) {
                       return needsTile(throne, left + x, top + y);
                   });
    }
    std::array<bool, tiles> built = taken;  // without the room between neighbours
    std::array<int, tiles> order;
    std::iota(order.begin(), order.end(), 0);
    // mixed() gives different numbers different results, so no two tiles tie and the order is the
    // same at each run.
    std::ranges::sort(order, {}, [&](int tile) { return mixed(static_cast<unsigned>(area * tiles + tile)); });

    int number = 0;
    for (const int kind : wild) {
        // The number goes up before anything can be skipped, so a kind that finds no place doesn't
        // shift the ids and chances of those after it.
        const unsigned chance = mixed(static_cast<unsigned>(area * 100 + ++number) ^ 0x5bd1e995U);
        const data::Map_Element* row = rowOf(kind, area, chance / 7);
        // About one area in three gets a boss.
        if (!row || (kind == Kind::monster_boss && chance % 3)) continue;
        // Strongholds and heshibi may stand in the room that neighbours leave each other, but not
        // on a neighbour's own tiles. They come last, when little free ground may be left.
        const auto& blocked = kind == Kind::stronghold || kind == Kind::heshibi ? built : taken;
        const auto fits = [&](int tile) {
            const int x = tile % areaSide, y = tile / areaSide;
            return std::ranges::all_of(row->x_y,
                                       [&](const data::TileOffset offset) {
                                           const int tileX = x + offset.dx, tileY = y + offset.dy;
                                           return tileX >= 0 && tileY >= 0 && !blocked[tileY * areaSide + tileX];
                                       }) &&
                   isOpen(*row, left + x, top + y);
        };
        const auto tile = std::ranges::find_if(order, fits);
        // A kind for which no tile fits is left out of this area.
        if (tile == order.end()) continue;
        const int x = *tile % areaSide, y = *tile / areaSide;
        // The fifth kind in area 12 gets the id 1'001'205. Ids stay unique as long as `wild` has
        // fewer than 100 entries.
        found.push_back({1'000'000LL + area * 100 + number, row->id, kind, left + x, top + y, chance});
        // A fortress in place of a castle.
        if (constexpr int third = 3, fortress = 101; number == third && chance % 5 == 0) {
            // Only the element and the kind change. The tiles marked below are still those of the
            // castle's row.
            found.back().element = fortress;
            found.back().kind = Kind::guild_fort;
        }
        for (const data::TileOffset offset : row->x_y) built[(y + offset.dy) * areaSide + x + offset.dx] = true;
        // Neighbours leave each other some room.
        for (const data::TileOffset offset : row->x_y)
            for (int i = 0; i < 9; ++i) {
                // The nine steps cover the tile and its eight neighbours: i = 0 is the corner at
                // (-1, -1), i = 1 the side at (0, -1), i = 4 the tile itself.
                const int nearX = x + offset.dx + i % 3 - 1, nearY = y + offset.dy + i / 3 - 1;
                // The even steps except 4 are the corners. Only castles keep these free too; the
                // others keep just their four sides free.
                if (i % 2 == 0 && i != 4 && kind != Kind::player_home) continue;
                if (nearX >= 0 && nearY >= 0 && nearX < areaSide && nearY < areaSide)
                    taken[nearY * areaSide + nearX] = true;
            }
    }
    return found;
}

// The lasting landmarks are shown to everyone; the contested ones only while isContested() holds
// for the player.
struct Settled {
    std::vector<Landmark> lasting, contested;
};

// Settles an area at its first use. Entries of a std::map stay where they are when others are
// added, so the references that landmarksOf() and contestSitesOf() pass on remain valid.
const Settled& settled(int area) {
    static std::map<int, Settled> known;
    const auto [entry, fresh] = known.try_emplace(area);
    if (fresh)
        for (const Landmark& mark : settleArea(area))
            (mark.kind == Kind::stronghold || mark.kind == Kind::heshibi ? entry->second.contested
                                                                         : entry->second.lasting)
                .push_back(mark);
    return entry->second;
}

// The common record of an element that nobody holds. Only a boss has durability, taken from its
// npc's life.
Json elementRecord(long long id, const data::Map_Element& row, long long x, long long y) {
    const data::Npc* boss = row.origin_id == Kind::monster_boss ? g_data->npc.find(row.npc_id) : nullptr;
    return {{"id", id},
            {"map_element_id", row.id},
            {"map_element_origin_id", row.origin_id},
            {"x", x},
            {"y", y},
            {"player_id", 0},
            {"guild_id", 0},
            {"status", 1},
            {"durability", boss ? boss->life : 0},
            {"max_durability", boss ? boss->life : 0},
            {"build_time", 0},
            {"resource", row.max_res},
            {"rowversion", 1}};
}

// Raises an element's version when its state, or the flag over it, has changed since the player last saw it. The first
// state is 0.
void keepVersion(Player& player, Json& element, const Json& state) {
    Json& kept = player.hidden["land"];
    const std::string id = std::to_string(numberIn(element, "id"));
    // An element in state 0 that was never kept needs no entry and stays at version 1. Once there
    // is an entry, a return to 0 counts as a change as well: a free field is 1, 2 when somebody
    // gathers there, and 3 when it is free again.
    if (!kept.is_object() || !kept.contains(id)) {
        if (state == 0) return;
        kept[id] = {0, 1};
    }
    Json& known = kept[id];
    const Json& ours = player["Guild"];
    // The player's own alliance belongs to the look, so joining, leaving or changing its icon or
    // short name raises the version of each kept element when it is next shown.
    const Json look = {state, element["guild_id"], ours.value("id", Json()), ours.value("icon_id", Json()),
                       ours.value("short_name", Json())};
    if (known[0] != look) known = {look, known[1].get<int>() + 1};
    element["rowversion"] = known[1];
}

// Collects the players' castles and buildings in the block, and remembers their ground so that
// isTaken() can answer for landmarks. All of them must be added before the first landmark is
// tested.
struct Settlers {
    Json& block;
    // Castles that stand where their players began; some room around them stays free.
    std::vector<std::pair<long long, long long>> places{};
    // Tiles that players have chosen themselves; only these tiles are taken.
    std::set<std::pair<long long, long long>> ground{};

    // Adds a castle and its lord.
    Json* settle(long long id, int hall, Json person, long long guild) {
        // A hall below level 1 is drawn as level 1. Without a row for the level, neither the
        // castle nor its lord is added.
        const data::Map_Element* row = data::castleElement(std::max(hall, 1));
        if (!row) return nullptr;
        const long long x = numberIn(person, "x"), y = numberIn(person, "y");
        Json castle = elementRecord(id, *row, x, y);
        castle["player_id"] = id;
        castle["guild_id"] = guild;
        block["Player"][std::to_string(id)] = std::move(person);
        return &(block["Map"][std::to_string(id)] = std::move(castle));
    }
    // Adds a castle that may grow and move.
    void settleFor(Player& viewer, long long id, int hall, Json person, long long guild, bool hasMoved) {
        makeRoom(numberIn(person, "x"), numberIn(person, "y"), hasMoved);
        const int guards = id == viewer.id ? viewer.hidden.value("guards", 0) : 0;  // the player's own plate shows them
        // Copied now, because `person` is moved away in the next step while the state still needs
        // the name.
        const Json nick = person["nick"];
        // The state is a list and so never equals 0, which means that a castle is kept from its
        // first sight. Growth, a move, a new name or another number of guards raises its version.
        if (Json* castle = settle(id, hall, std::move(person), guild))
            keepVersion(viewer, *castle, {(*castle)["map_element_id"], (*castle)["x"], (*castle)["y"], nick, guards});
    }
    // A lord who has moved chose a tile himself and takes only the ground of a castle. One who
    // hasn't also keeps the landmarks around him away.
    void makeRoom(long long x, long long y, bool hasMoved) {
        if (hasMoved)
            build(data::kFirstCastleElement, x, y);
        else
            places.emplace_back(x, y);
    }
    void build(int element, long long x, long long y) {
        // The element must exist in the tables; its row is used unchecked.
        for (const data::TileOffset offset : elementOf(element)->x_y) ground.emplace(x + offset.dx, y + offset.dy);
    }
    // Two tiles away in both directions is still near; three tiles in either direction is not.
    bool near(long long x, long long y) const {
        return std::ranges::any_of(places, [&](const auto& place) {
            return std::abs(place.first - x) < castleRoom && std::abs(place.second - y) < castleRoom;
        });
    }
    // Whether a made-up element there must give way to a player's castle or building.
    bool isTaken(const data::Map_Element& row, int x, int y) const {
        return near(x, y) || std::ranges::any_of(row.x_y, [&](const data::TileOffset offset) {
                   return ground.contains({x + offset.dx, y + offset.dy});
               });
    }
};

void introduceAlliance(Json& block, const Json& alliance) {
    const long long guild = numberIn(alliance, "id");
    if (guild == 0) return;
    block["Guild"][std::to_string(guild)] = {{"id", guild},
                                             {"short_name", alliance.value("short_name", "")},
                                             {"icon_id", numberIn(alliance, "icon_id")},
                                             {"camp_id", numberIn(alliance, "camp_id")}};
}

// Adds an account's castle, as `viewer` sees it. Accounts don't fight each other, so the castle of a stranger stands
// under a shield.
void addCastle(Settlers& settlers, Player& owner, Player& viewer, std::int64_t now) {
    introduceAlliance(settlers.block, owner["Guild"]);
    const Json& lord = owner["Player"];
    // A stranger is neither the viewer nor his ally. His castle shows a shield even when his own
    // has run out, while avoid_battle_time still gives his real time.
    const bool strange = owner.id != viewer.id && !areAllies(owner, viewer);
    Json person = {{"id", owner.id}, {"nick", lord["nick"]}, {"x", lord["x"]}, {"y", lord["y"]}};
    person["avoid_battle"] = strange || numberIn(lord, "avoid_battle_time") > now ? 1 : 0;
    person["avoid_battle_time"] = numberIn(lord, "avoid_battle_time");
    person["fire_end_time"] = numberIn(lord, "fire_end_time");
    const Json* hall = findBy(owner["PlayerBuild"], "origin_build_id", 1);
    settlers.settleFor(viewer, owner.id, hall ? static_cast<int>(numberIn(*hall, "build_level")) : 1, std::move(person),
                       guildOf(owner), owner.hidden.contains("moved"));
}

// Adds the castles of all accounts, and those of the player's allies.
void addPeople(Settlers& settlers, Player& player, int area, std::int64_t now, World* world) {
    // Negative places are ruled out first, because dividing them would round towards 0 and put
    // them into the first row or column.
    const auto inside = [&](const Json& person) {
        const long long x = numberIn(person, "x"), y = numberIn(person, "y");
        return x >= 0 && y >= 0 && x / areaSide == area % areas && y / areaSide == area / areas;
    };
    const auto add = [&](Player& owner) {
        if (inside(owner["Player"]) && numberIn(owner["Player"], "is_in_map") != 0)
            addCastle(settlers, owner, player, now);
    };
    introduceAlliance(settlers.block, player["Guild"]);
    // The viewer goes in first, then the other accounts that share his land. Members come last and
    // are skipped when their id is already there, so an ally with an account is drawn from that
    // account and not from the list.
    add(player);
    if (world)
        for (auto& [uuid, other] : world->players)
            if (&other != &player && shareLand(other, player)) add(other);
    for (const Json& member : player.hidden.value("members", Json::object())) {
        const Json& person = member["Player"];
        const long long id = numberIn(person, "id");
        if (id == player.id || !inside(person) || settlers.block["Map"].contains(std::to_string(id))) continue;
        settlers.settleFor(player, id, static_cast<int>(numberIn(person, "fuya_build_level")), person, guildOf(player),
                           person.contains("moved"));
    }
}

// Adds the buildings of an alliance. The buildings of strangers stand under a shield, like their castles.
void addTerritory(Settlers& settlers, Player& viewer, int area, const Json& alliance, const Json& territory) {
    // Ownership is judged by the alliance's id, so the buildings of the viewer's own alliance
    // never get the shield that strangers' buildings show.
    const bool strange = numberIn(alliance, "id") != guildOf(viewer);
    for (const Json& kind : territory)
        for (const Json& building : kind) {
            const long long x = numberIn(building, "x"), y = numberIn(building, "y");
            if (!building.contains("id") || areaAt(x, y) != area) continue;
            introduceAlliance(settlers.block, alliance);
            settlers.build(building["map_element_id"], x, y);
            // This is a copy, so the shield and the viewer's version set below don't reach the
            // alliance's own record.
            Json& element = settlers.block["Map"][std::to_string(numberIn(building, "id"))] = building;
            if (strange) element["avoid_battle"] = 1;
            // The building's own version serves as the state: any rise of it raises the viewer's
            // version too, which is counted separately.
            keepVersion(viewer, element, numberIn(building, "rowversion"));
        }
}

// Adds the players' castles and the buildings of all alliances.
void addSettlements(Settlers& settlers, Player& viewer, int area, std::int64_t now, World* world) {
    addPeople(settlers, viewer, area, now, world);
    addTerritory(settlers, viewer, area, viewer["Guild"], viewer.hidden.value("territory", Json::object()));
    if (!world) return;
    // The viewer's own alliance was added from his own record above and is passed over here, or
    // its buildings would be added twice.
    for (const Json& alliance : sharedOnServer(*world, viewer, "alliances"))
        if (numberIn(alliance["Guild"], "id") != guildOf(viewer))
            addTerritory(settlers, viewer, area, alliance["Guild"], alliance["territory"]);
}

// Everything within a square of 30 by 30 tiles belongs to the same one of six alliances. The place
// (65, 40) lies in square 2 * 100 + 1 = 201.
long long allianceAt(int x, int y) { return firstOnMap + mixed(static_cast<unsigned>(x / 30 * 100 + y / 30)) % 6; }

// Adds a made-up alliance to those that the block knows; none for 0.
long long introduce(Json& block, long long guild) {
    // Returns the id unchanged, so that callers can use it in the same expression. It must be 0 or
    // belong to alliancesOnMap, since it serves as an index there.
    if (guild)
        block["Guild"][std::to_string(guild)] = {{"id", guild},
                                                 {"short_name", std::string(alliancesOnMap[guild - firstOnMap])},
                                                 {"icon_id", 1001 + guild % 6},
                                                 {"camp_id", 0}};
    return guild;
}

}  // namespace

// Built once, at the first call. Ids count from 900'000 over the thrones actually made, and
// openPlace() shifts a seat whose ground the land takes.
const std::vector<Landmark>& thrones() {
    static const std::vector<Landmark> all = [] {
        struct Seat {
            int element, x, y;
        };
        constexpr Seat seats[] = {
            {royalCity, 620, 619}, {1801, 611, 627}, {1802, 611, 611}, {1801, 627, 610}, {1802, 627, 627}};
        std::vector<Landmark> made;
        for (const Seat& seat : seats) {
            const data::Map_Element* row = elementOf(seat.element);
            if (!row) continue;
            const Place place = openPlace(seat.element, seat.x, seat.y);
            made.push_back({900'000 + std::ssize(made), row->id, row->origin_id, place.x, place.y});
        }
        return made;
    }();
    return all;
}

// Scrambles a number, always in the same way. Each step can be undone, so different numbers never
// meet in one result. The landmarks' places, kinds and lords hang on it: another constant would
// rearrange the whole world.
unsigned mixed(unsigned number) {
    number ^= number >> 16;
    number *= 0x7feb352dU;
    number ^= number >> 15;
    number *= 0x846ca68bU;
    return number ^ number >> 16;
}

// Searches in square rings, from the place itself out to 8 tiles, so a diagonal step counts as
// one. The larger distance must equal `far`, which skips the inner tiles already tried. If nothing
// suits, the starting place is returned although it doesn't suit either.
Place nearestPlace(Place from, const std::function<bool(Place)>& suits) {
    constexpr int farthest = 8;
    for (int far = 0; far <= farthest; ++far)
        for (int dy = -far; dy <= far; ++dy)
            for (int dx = -far; dx <= far; ++dx)
                if (const Place place{from.x + dx, from.y + dy};
                    std::max(std::abs(dx), std::abs(dy)) == far && suits(place))
                    return place;
    return from;
}

Place openPlace(int element, int x, int y) { return nearest(element, x, y, isOpen); }
Place dryPlace(int element, int x, int y) { return nearest(element, x, y, isDry); }

const std::vector<Landmark>& landmarksOf(int area) { return settled(area).lasting; }
const std::vector<Landmark>& contestSitesOf(int area) { return settled(area).contested; }

// `reach` counts areas, not tiles: 1 gives up to nine areas, fewer at the edge of the world.
// Contested sites aren't among them.
std::vector<Landmark> landmarksAround(long long x, long long y, int reach) {
    const int middleX = static_cast<int>(x / areaSide), middleY = static_cast<int>(y / areaSide);
    std::vector<Landmark> all;
    for (int row = std::max(middleY - reach, 0); row <= std::min(middleY + reach, areas - 1); ++row)
        for (int column = std::max(middleX - reach, 0); column <= std::min(middleX + reach, areas - 1); ++column) {
            const std::vector<Landmark>& marks = landmarksOf(row * areas + column);
            all.insert(all.end(), marks.begin(), marks.end());
        }
    return all;
}

// Works on a copy, so what was placed for this player doesn't get into the list that all share.
std::vector<Landmark> landmarksFor(const Player& player, int area) {
    std::vector<Landmark> all = landmarksOf(area);
    for (const Json& own : player.hidden.value("placed", Json::object()))
        if (const Landmark mark{own["id"], own["element"], own["kind"], own["x"], own["y"]};
            areaAt(mark.x, mark.y) == area)
            all.push_back(mark);
    return all;
}

long long allianceOf(const Landmark& castle) {
    constexpr int own = 3;  // of four lords this many have an alliance, mostly the same one as their neighbours
    // A fortress always has an alliance; the chance is only asked for castles.
    if (castle.kind != Kind::guild_fort && castle.chance % 4 >= own) return 0;
    return allianceAt(castle.x, castle.y);
}

// Lists castles from the middle of the world outwards and stops at `most`. Areas equally far out
// keep the order of their numbers. Fortresses aren't counted.
std::vector<Landmark> castlesOf(long long alliance, std::size_t most) {
    static const std::vector<int> fromTheMiddle = [] {
        std::vector<int> all(areas * areas);
        std::iota(all.begin(), all.end(), 0);
        std::ranges::stable_sort(all, {}, [](int area) {
            constexpr int middle = areas / 2;
            return std::max(std::abs(area % areas - middle), std::abs(area / areas - middle));
        });
        return all;
    }();
    std::vector<Landmark> castles;
    for (const int area : fromTheMiddle) {
        // The area's first tile speaks for the whole area here, which saves settling areas that
        // belong to others.
        if (allianceAt(area % areas * areaSide, area / areas * areaSide) != alliance) continue;
        for (const Landmark& mark : landmarksOf(area)) {
            if (castles.size() == most) return castles;
            if (mark.kind == Kind::player_home && allianceOf(mark) == alliance) castles.push_back(mark);
        }
    }
    return castles;
}

// The name follows from the castle's chance and so never changes. For 1900, 1900 / 11 % 12 = 4 and
// 1900 / 173 % 16 = 10 give 燕青山.
Json lordOf(const Landmark& castle) {
    constexpr const char* families[] = {"赵", "韩", "魏", "楚", "燕", "齐", "秦", "吴", "越", "宋", "鲁", "郑"};
    constexpr const char* names[] = {"无忌", "子房", "云起", "长歌", "破虏", "听雨", "怀瑾", "归鸿",
                                     "伯约", "若水", "青山", "不疑", "小楼", "千里", "牧野", "望舒"};
    const std::string nick =
        std::string(families[castle.chance / 11 % std::size(families)]) + names[castle.chance / 173 % std::size(names)];
    return {{"id", castle.id}, {"nick", nick}, {"x", castle.x}, {"y", castle.y}};
}

// Returns the landmarks that gave way to players. Those that are felled or slain for now are left
// out of the block but not listed there.
std::set<long long> addArea(Json& block, Player& player, int area, std::int64_t now, World* world) {
    if (area < 0 || area >= areas * areas) return {};
    Settlers settlers{block};
    addSettlements(settlers, player, area, now, world);

    const std::vector<Errand> errands = errandsOf(area, now);
    // Finds the first errand that has already reached the landmark and passes the test, or the end
    // of the list.
    const auto visited = [&](const Landmark& mark, auto test) {
        return std::ranges::find_if(errands, [&](const Errand& errand) {
            return errand.to->id == mark.id && errand.there <= now && test(errand);
        });
    };
    const Json felled = player.hidden.value("felled", Json::object()),
               sacked = player.hidden.value("sacked", Json::object());
    std::vector<Landmark> marks = landmarksFor(player, area);
    std::ranges::copy_if(contestSitesOf(area), std::back_inserter(marks),
                         [&](const Landmark& site) { return isContested(player, site, now); });
    std::set<long long> gone;
    for (const Landmark& mark : marks) {
        const std::string id = std::to_string(mark.id);
        const data::Map_Element* row = elementOf(mark.element);
        if (row && settlers.isTaken(*row, mark.x, mark.y)) gone.insert(mark.id);
        if (!row || gone.contains(mark.id) || (felled.contains(id) && felled[id] > now)) continue;
        if (mark.kind == Kind::player_home) {
            Json lord = lordOf(mark);
            // A castle where an errand was won burns until 100 seconds after the arrival. The
            // player's own sack, if still running, takes precedence below.
            if (const auto fight = visited(mark, [](const Errand& errand) { return errand.won; });
                fight != errands.end())
                lord["fire_end_time"] = fight->there + 100;
            if (sacked.value(id, 0LL) > now) lord["fire_end_time"] = sacked[id];
            lord["avoid_battle"] = isShielded(mark) ? 1 : 0;
            const long long guild = introduce(block, allianceOf(mark));
            settlers.settle(mark.id, hallOf(mark), std::move(lord), guild);
            continue;
        }
        // A landmark beaten by another lord vanishes once that army is home again, unless a march
        // of the player is bound for it: then it stays, so that the march still finds its target.
        const auto slain = visited(mark, [&](const Errand& errand) { return errand.won && errand.back <= now; });
        const bool isAwaited = std::ranges::any_of(
            marchesOf(player), [&mark](const Json& march) { return numberIn(march, "to_map_id") == mark.id; });
        if (slain != errands.end() && !isAwaited) continue;  // another monster comes soon
        Json element = elementRecord(mark.id, *row, mark.x, mark.y);
        if (const auto work = visited(mark, [&](const Errand& errand) { return errand.works && now < errand.back; });
            work != errands.end())
            element["player_id"] = work->from->id;
        // Comes after the made-up gatherers, so the player's own army is the one shown on a field.
        for (const Json& march : marchesOf(player))
            if (numberIn(march, "type") == gathersInField && numberIn(march, "to_map_id") == mark.id)
                element.update({{"player_id", player.id}, {"guild_id", numberIn(march, "guild_id")}});
        if (mark.kind == Kind::camp_middle || mark.kind == Kind::camp_low) dressTown(player, element);
        if (constexpr int sound = 10'000; mark.kind == Kind::guild_fort)
            element.update(
                {{"guild_id", introduce(block, allianceOf(mark))}, {"durability", sound}, {"max_durability", sound}});
        if (mark.kind == Kind::king_castle) dressRoyalCity(player, element);
        if (element["guild_id"] == archRivals) introduce(block, archRivals);
        const long long lord = numberIn(element, "player_id");
        // Must follow everything that sets the holder. The state is the lord's id, or else the
        // alliance's, and 0 while nobody holds the element.
        keepVersion(player, element, lord ? lord : numberIn(element, "guild_id"));
        block["Map"][id] = std::move(element);
    }
    return gone;
}

Json seenIn(int area, Player& player, std::int64_t now, World* world) {
    Json block = {{"Map", Json::object()}, {"Player", Json::object()}, {"Guild", Json::object()}};
    addArea(block, player, area, now, world);
    return block;
}

// Castles carry their shield in the lord's record and buildings in the element's, so both lists
// are searched.
bool isUnderShield(const Json& block, long long x, long long y) {
    const auto isShielded = [&](const Json& one) {
        return numberIn(one, "x") == x && numberIn(one, "y") == y && numberIn(one, "avoid_battle") == 1;
    };
    return std::ranges::any_of(block["Player"], isShielded) || std::ranges::any_of(block["Map"], isShielded);
}

// The place's own area is the fifth of the nine. Numbers aren't clipped at the world's edge;
// addArea() ignores those out of range.
std::vector<int> areasAround(Place place) {
    std::vector<int> around;
    for (int i = 0; i < 9; ++i)
        around.push_back((place.y / areaSide + i / 3 - 1) * areas + place.x / areaSide + i % 3 - 1);
    return around;
}

// Compares tile by tile, relative to `place`. With another element one column to the right, its
// tile at dx -1 meets our tile at dx 0, as 1 - 1 = 0. `except` lets an element that moves ignore
// its own old ground.
bool takesGroundOf(const Json& elements, int element, Place place, long long except) {
    const auto& ground = elementOf(element)->x_y;
    return std::ranges::any_of(elements, [&](const Json& other) {
        const data::Map_Element* row = elementOf(static_cast<int>(numberIn(other, "map_element_id")));
        if (!row || numberIn(other, "id") == except) return false;
        const long long right = numberIn(other, "x") - place.x, down = numberIn(other, "y") - place.y;
        return std::ranges::any_of(row->x_y, [&](const data::TileOffset its) {
            return std::ranges::any_of(ground, [&](const data::TileOffset own) {
                return right + its.dx == own.dx && down + its.dy == own.dy;
            });
        });
    });
}

// Asks for each player on this land, because members and territory are kept with each of them.
// Made-up landmarks don't count. The nine areas are needed since an element may reach over a
// border. Versions raised on the way stay kept with their viewer.
bool isSettled(Call& call, int element, Place place, long long except) {
    Json block = {{"Map", Json::object()}};
    Settlers settlers{block};
    for (auto& [uuid, viewer] : call.world.players)
        if (shareLand(viewer, call.player))
            for (const int area : areasAround(place)) addSettlements(settlers, viewer, area, call.now, &call.world);
    return takesGroundOf(block["Map"], element, place, except);
}

}  // namespace standin

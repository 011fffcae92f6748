/*
 * Holds the fixed record of each war and builds the lists of places on the battle maps. Rows of
 * the two tables pass through placeOf, which uses the record of their own war to turn an element's
 * number into a role, so that callers can compare roles and not numbers. The finders search these
 * lists from the front and return the first match.
 */
#include "state/war/WarMode.h"

#include "core/Consts.h"
#include "data/tables.h"
#include "host/fresh.h"

namespace {

// Both rounds share one method for reviving and one for changing the zone, so the siege and melee
// entries are equal here.
constexpr WarMode guildWar{
    .war = War::guild,
    .map = 3,
    .methods = {.battleInfo = "Cross/battleInfo",
                .enterBattlefield = "Cross/enterBattlefield",
                .gogogo = "cross/gogogo",
                .useCatapult = "Cross/useCatapult",
                .siegeRevive = "cross/revive",
                .meleeRevive = "cross/revive",
                .getAllPlayerList = "Cross/getAllPlayerList",
                .useSkill = "Cross/useSkill",
                .spy = "cross/spy",
                .getGotoTime = "cross/getGotoTime",
                .siegeChangeLocation = {"cross/changeLocation", "areaId"},
                .meleeChangeLocation = {"cross/changeLocation", "areaId"}},
    .blockPrefix = "Cross",
    .sidePart = "Guild",
    .playerKey = "crossPlayer",
    .event = Consts::CustomEvent::GuildWarMapEvent,
    .kinds = {.home = 15, .gate = 302, .ram = 301, .ladder = 304, .catapult = 305, .crossbow = 303},
    .firstSkillScene = 1,
    .fog = true,
    .roundBanner = true,
    .beacon = true,
    .sections = false,
    .hidesArmies = false,
    .automaticRespawn = false,
    .buysSoldiers = true,
};

// Here each round has its own methods for reviving and for changing the zone, and the field with
// the zone's number differs too: "area" in the siege, "section" in the melee.
constexpr WarMode cityBattle{
    .war = War::city,
    .map = 4,
    .methods = {.battleInfo = "City_Battle/battleInfo",
                .enterBattlefield = "City_Battle/enterBattlefield",
                .gogogo = "City_Battle/gogogo",
                .useCatapult = "City_Battle/useCatapult",
                .siegeRevive = "City_Battle/siegeRevive",
                .meleeRevive = "City_Battle/meleeRevive",
                .getAllPlayerList = "",
                .useSkill = "City_Battle/useSkill",
                .spy = "City_Battle/spy",
                .getGotoTime = "City_Battle/getGotoTime",
                .siegeChangeLocation = {"City_Battle/siegeChangeLocation", "area"},
                .meleeChangeLocation = {"City_Battle/meleeChangeLocation", "section"}},
    .blockPrefix = "CityBattle",
    .sidePart = "Camp",
    .playerKey = "citybattlePlayer",
    .event = Consts::CustomEvent::CityBattleMapEvent,
    .kinds = {.home = 406, .gate = 401, .ram = 402, .ladder = 403, .catapult = 404, .crossbow = 405},
    .firstSkillScene = 2,
    .fog = false,
    .roundBanner = false,
    .beacon = false,
    .sections = true,
    .hidesArmies = true,
    .automaticRespawn = true,
    .buysSoldiers = false,
};

// A template, because the rows of the two tables are different types with fields of the same
// names. An element that isn't in Map_Element still gives a place, with the role none. `section`
// and `target_map_element_id` stay 0 unless the caller fills them in.
template <class Row>
SiegePlace placeOf(const WarMode& mode, const Row& row, int elementId) {
    const data::Map_Element* element = g_data->map_element.find(elementId);
    return {.id = row.id,
            .mapType = 1,
            .x = row.x,
            .y = row.y,
            .area = row.area,
            .elementId = elementId,
            .role = element ? mode.roleOf(element->origin_id) : SiegeRole::none,
            .sides_type = row.sides_type,
            .max_durability = row.max_durability,
            .next_area = row.next_area,
            .target_area = row.target_area,
            .build_num = row.build_num};
}

std::vector<SiegePlace> guildWarPlaces() {
    std::vector<SiegePlace> places;
    for (const data::Cross_map_config& row : g_data->cross_map_config)
        if (row.cross_map_element_id > 0) places.push_back(placeOf(guildWar, row, row.cross_map_element_id));
    return places;
}

std::vector<SiegePlace> cityBattlePlaces() {
    std::vector<SiegePlace> places;
    for (const data::City_battle_map_config& row : g_data->city_battle_map_config) {
        if (row.city_battle_map_element_id <= 0) continue;
        // The reference is used only until the next row is added, since a growing vector may move
        // its elements.
        SiegePlace& place = places.emplace_back(placeOf(cityBattle, row, row.city_battle_map_element_id));
        // Replaces the 1 that placeOf has set, because the city battle has places on more than one
        // map.
        place.mapType = row.part;
        place.section = row.section;
        place.target_map_element_id = row.target_map_element_id;
    }
    return places;
}

struct Places {
    std::vector<SiegePlace> guild = guildWarPlaces(), city = cityBattlePlaces();
};
constinit host::Fresh<Places> m_places;  // an update may bring other tables

}  // namespace

int WarMode::kindOf(SiegeRole role) const {
    // The index is the value of SiegeRole, so the order here must follow that of the enum. The
    // last three numbers, for base, wall and respawn point, are the same in both wars.
    const int byRole[] = {0,   kinds.home, kinds.gate, kinds.ram, kinds.ladder, kinds.catapult, kinds.crossbow,
                          306, 307,        308};
    return byRole[static_cast<int>(role)];
}

SiegeRole WarMode::roleOf(int kind) const {
    // Tries the roles from the last one down to home. Number 305 gives the catapult in the guild
    // war, but none in the city battle, where it is 404. A role added to the enum after
    // respawnPoint would be missed unless the start of this loop moves with it.
    for (int role = static_cast<int>(SiegeRole::respawnPoint); role > 0; --role)
        if (kindOf(SiegeRole(role)) == kind) return SiegeRole(role);
    return SiegeRole::none;
}

std::vector<std::string> WarMode::blocks() const {
    // WarState names its models with the same calls, so a block added here also needs a model
    // there. The side's block is "CrossGuild" in one war and "CityBattleCamp" in the other.
    return {block("Player"),         block("PlayerSoldier"), block("PlayerGeneral"),    block("PlayerArmy"),
            block("PlayerArmyUnit"), block(sidePart),        block("PlayerMasterskill")};
}

const WarMode& warMode(War war) { return war == War::guild ? guildWar : cityBattle; }
const WarMode& warModeOfMap(int map) { return map == guildWar.map ? guildWar : cityBattle; }

// The list belongs to m_places, and the finders below return pointers into it, so neither may be
// kept beyond its life.
const std::vector<SiegePlace>& siegePlaces(War war) { return war == War::guild ? m_places->guild : m_places->city; }

const SiegePlace* siegePlaceAt(War war, int mapType, int x, int y) {
    // The map type is compared as well, because the same x and y can occur on both maps of the
    // city battle.
    for (const SiegePlace& place : siegePlaces(war))
        if (place.x == x && place.y == y && place.mapType == mapType) return &place;
    return nullptr;
}

const SiegePlace* siegePlace(War war, int id) {
    for (const SiegePlace& place : siegePlaces(war))
        if (place.id == id) return &place;
    return nullptr;
}

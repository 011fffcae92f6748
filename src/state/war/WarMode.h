#pragma once
#include <string>
#include <vector>

#include "data/wars.h"

using data::War;

// What an element of a battle map is for; each war numbers its kinds otherwise.
enum class SiegeRole { none, home, gate, ram, ladder, catapult, crossbow, base, wall, respawnPoint };

// All that tells the guild war and the city battle apart. They are twins: code asks this record, never which map shows.
struct WarMode {
    War war;
    int map;  // m_MapEnum

    // Spelt as the server's own list spells them. Empty where a war has no such method. What concerns the map and its
    // marches alone is named by `mapParams`.
    struct Methods {
        const char *battleInfo, *enterBattlefield, *gogogo, *useCatapult;
        const char *siegeRevive, *meleeRevive;  // in the first round and in the second
        const char* getAllPlayerList;
        const char *useSkill, *spy, *getGotoTime;
        struct ChangeLocation {
            const char *method, *field;  // the field names the zone
        } siegeChangeLocation, meleeChangeLocation;
    } methods;

    // ---- in replies
    const char* blockPrefix;  // "Cross" + "PlayerArmy"
    const char* sidePart;     // "Guild": of a whole-map reply, and behind the prefix the own side's block
    const char* playerKey;    // the own record in a whole-map reply
    int event;                // Consts::CustomEvent by which the map's events come

    // ---- in tables
    struct Kinds {
        int home, gate, ram, ladder, catapult, crossbow;
    } kinds;
    int firstSkillScene;  // of active_skill_target; a second map type has the next

    // ---- what only one of them has
    bool fog, roundBanner, beacon;
    bool sections, hidesArmies, automaticRespawn;
    bool buysSoldiers;  // else armies are refilled for nothing, after a wait

    bool isCity() const { return war == War::city; }
    const data::WarSettings& settings() const { return data::warSettings(war); }
    int skillScene(int mapType) const { return firstSkillScene + mapType - 1; }

    SiegeRole roleOf(int kind) const;  // of a map_element_origin_id
    int kindOf(SiegeRole role) const;

    // Of any record that has both fields: elements, marches, their ends, the player.
    template <class Record>
    long long sideOf(const Record& record) const {
        return isCity() ? record.camp_id : record.guild_id;
    }
    template <class Record>
    int zoneOf(const Record& record) const {
        return isCity() ? record.section : record.area;
    }

    std::string block(const char* name) const { return std::string(blockPrefix) + name; }
    std::vector<std::string> blocks() const;  // all seven
};

const WarMode& warMode(War war);
// Of that map (m_MapEnum); the city battle's where it is no battle map.
const WarMode& warModeOfMap(int map);

// Where a gate, an engine, a base or a wall stands: a row of either war's table of places.
struct SiegePlace {
    int id{};
    int mapType{};  // always 1 in the guild war
    int x{}, y{};
    int area{}, section{};
    int elementId{};  // row of Map_Element
    SiegeRole role{};
    int sides_type{}, max_durability{}, next_area{}, target_area{}, target_map_element_id{}, build_num{};
};

// In the order of their ids; rows without an element are left out.
const std::vector<SiegePlace>& siegePlaces(War war);
const SiegePlace* siegePlaceAt(War war, int mapType, int x, int y);
const SiegePlace* siegePlace(War war, int id);

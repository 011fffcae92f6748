#pragma once
#include <string>
#include <vector>

#include "data/wars.h"

using data::War;

// The purpose of an element of a battle map. Each war has its own numbers for them in the tables.
enum class SiegeRole { none, home, gate, ram, ladder, catapult, crossbow, base, wall, respawnPoint };

// Everything in which the guild war and the city battle differ. Code that serves both asks this record, and never which
// map is shown.
struct WarMode {
    War war;
    int map;  // m_MapEnum

    // Methods of the server, in its own spelling; empty for one that this war lacks. `mapParams` names those of the map
    // and its marches.
    struct Methods {
        const char *battleInfo, *enterBattlefield, *gogogo, *useCatapult;
        const char *siegeRevive, *meleeRevive;  // for the first round and for the second
        const char* getAllPlayerList;
        const char *useSkill, *spy, *getGotoTime;
        struct ChangeLocation {
            const char *method, *field;  // `field` holds the number of the zone
        } siegeChangeLocation, meleeChangeLocation;
    } methods;

    // ---- in replies
    const char* blockPrefix;  // "Cross" + "PlayerArmy"
    const char* sidePart;     // "Guild": part of a whole-map reply; with the prefix, the block of the player's side
    const char* playerKey;    // the player's record in a whole-map reply
    int event;                // Consts::CustomEvent that brings the map's events

    // ---- in tables
    struct Kinds {
        int home, gate, ram, ladder, catapult, crossbow;
    } kinds;
    int firstSkillScene;  // `scene_id` of map type 1 in active_skill_target; map type 2 has the next number

    // ---- features that only one of the wars has
    bool fog, roundBanner, beacon;
    bool sections, hidesArmies, automaticRespawn;
    bool buysSoldiers;  // otherwise armies are refilled free of charge, with a wait between refills

    bool isCity() const { return war == War::city; }
    const data::WarSettings& settings() const { return data::warSettings(war); }
    int skillScene(int mapType) const { return firstSkillScene + mapType - 1; }

    SiegeRole roleOf(int kind) const;  // `kind` is a map_element_origin_id
    int kindOf(SiegeRole role) const;

    // The guild or camp, and the zone, of any record that has the fields of both wars.
    template <class Record>
    long long sideOf(const Record& record) const {
        return isCity() ? record.camp_id : record.guild_id;
    }
    template <class Record>
    int zoneOf(const Record& record) const {
        return isCity() ? record.section : record.area;
    }

    std::string block(const char* name) const { return std::string(blockPrefix) + name; }
    std::vector<std::string> blocks() const;  // the names of all seven blocks
};

const WarMode& warMode(War war);
// `map` is an m_MapEnum. Any map that isn't the guild war's gives the city battle's record.
const WarMode& warModeOfMap(int map);

// The place of a gate, engine, base or wall: a row of either war's table of places.
struct SiegePlace {
    int id{};
    int mapType{};  // always 1 in the guild war
    int x{}, y{};
    int area{}, section{};
    int elementId{};  // row of Map_Element
    SiegeRole role{};
    int sides_type{}, max_durability{}, next_area{}, target_area{}, target_map_element_id{}, build_num{};
};

// Sorted by id, without the rows that have no element.
const std::vector<SiegePlace>& siegePlaces(War war);
const SiegePlace* siegePlaceAt(War war, int mapType, int x, int y);
const SiegePlace* siegePlace(War war, int id);

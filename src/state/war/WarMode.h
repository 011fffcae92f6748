#pragma once
#include <string>
#include <vector>

#include "data/wars.h"

using data::War;

// The purpose of an element on a battle map. The two wars have different numbers for their kinds.
enum class SiegeRole { none, home, gate, ram, ladder, catapult, crossbow, base, wall, respawnPoint };

// Everything that differs between the guild war and the city battle. Code for both wars reads this record and never
// checks which map is shown.
struct WarMode {
    War war;
    int map;  // m_MapEnum

    // Names of the requests, spelt as in the server's own list. Empty if a war has no such method. The requests that
    // concern only the map and its marches are named by `mapParams`.
    struct Methods {
        const char *battleInfo, *enterBattlefield, *gogogo, *useCatapult;
        const char *siegeRevive, *meleeRevive;  // for the first round and for the second
        const char* getAllPlayerList;
        const char *useSkill, *spy, *getGotoTime;
        struct ChangeLocation {
            const char *method, *field;  // `field` is the name of the field with the zone
        } siegeChangeLocation, meleeChangeLocation;
    } methods;

    // ---- in replies
    const char* blockPrefix;  // "Cross" + "PlayerArmy"
    const char* sidePart;     // "Guild": part of a whole-map reply; with the prefix, the block of the player's side
    const char* playerKey;    // the player's record in a whole-map reply
    int event;                // the Consts::CustomEvent that brings the map's events

    // ---- in tables
    struct Kinds {
        int home, gate, ram, ladder, catapult, crossbow;
    } kinds;
    int firstSkillScene;  // scene in active_skill_target; the second map type has the next number

    // ---- features that only one war has
    bool fog, roundBanner, beacon;
    bool sections, hidesArmies, automaticRespawn;
    bool buysSoldiers;  // false: armies are refilled for free after a wait

    bool isCity() const { return war == War::city; }
    const data::WarSettings& settings() const { return data::warSettings(war); }
    int skillScene(int mapType) const { return firstSkillScene + mapType - 1; }

    SiegeRole roleOf(int kind) const;  // `kind` is a map_element_origin_id
    int kindOf(SiegeRole role) const;

    // For any record with both fields: elements, marches, their ends, the player.
    template <class Record>
    long long sideOf(const Record& record) const {
        return isCity() ? record.camp_id : record.guild_id;
    }
    template <class Record>
    int zoneOf(const Record& record) const {
        return isCity() ? record.section : record.area;
    }

    std::string block(const char* name) const { return std::string(blockPrefix) + name; }
    std::vector<std::string> blocks() const;  // names of all seven blocks
};

const WarMode& warMode(War war);
// The war of a map (m_MapEnum). For a map without battles, the city battle.
const WarMode& warModeOfMap(int map);

// The place of a gate, engine, base or wall: a row in the table of places of either war.
struct SiegePlace {
    int id{};
    int mapType{};  // 1 in the guild war
    int x{}, y{};
    int area{}, section{};
    int elementId{};  // row of Map_Element
    SiegeRole role{};
    int sides_type{}, max_durability{}, next_area{}, target_area{}, target_map_element_id{}, build_num{};
};

// Sorted by id; rows without an element are left out.
const std::vector<SiegePlace>& siegePlaces(War war);
const SiegePlace* siegePlaceAt(War war, int mapType, int x, int y);
const SiegePlace* siegePlace(War war, int id);

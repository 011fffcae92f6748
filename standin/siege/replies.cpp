// The records by which the client knows a battle.
#include "data/tables.h"
#include "standin/rules.h"
#include "standin/siege/battle.h"

namespace standin::siege {
namespace {

// The record functions below serve both wars, so they take the key of the side from here: guilds
// fight in a guild war, camps in a city battle.
const char* sideField(const Battle& battle) { return battle.war == War::guild ? "guild_id" : "camp_id"; }
const char* zoneField(const Battle& battle) { return battle.war == War::guild ? "area" : "section"; }

// The fields that homes and buildings share. The zone is told under both of its names, so an
// element looks the same in either war, whereas ownRecord picks one name with zoneField. The
// callers add the owner and the durability with update.
Json elementOf(const Battle& battle, long long id, int row, SiegeRole role, int x, int y, int zone, long long version) {
    return {{"id", id},
            {"map_element_id", row},
            {"map_element_origin_id", battle.mode().kindOf(role)},
            {"x", x},
            {"y", y},
            {"area", zone},
            {"section", zone},
            {"status", 1},
            {"rowversion", version}};
}

Json homeOf(const Battle& battle, const Fighter& fighter) {
    // The row is made of the kind and the level: kind 12 at level 30 would give 1230. If the table
    // has no such row, the next lower level is tried, down to 1201. That last row is used without
    // a check, so each kind of home needs a row for level 1.
    int row = battle.mode().kinds.home * 100 + fighter.level;
    while (row % 100 > 1 && !g_data->map_element.find(row)) --row;
    Json home =
        elementOf(battle, fighter.homeId(), row, SiegeRole::home, fighter.x, fighter.y, fighter.zone, fighter.version);
    home.update({{"player_id", fighter.id},
                 {sideField(battle), fighter.side},
                 {"durability", fighter.wall},
                 {"max_durability", wallOf(fighter)}});
    return home;
}

// The side that an element belongs to. Gates and the base belong to the defenders, and a fallen gate to the side that
// broke it. The camp with the number of a city's gate stands before that gate.
long long sideOf(Battle& battle, const Building& building) {
    // A holder decides before anything else, even for a gate or the base. Without one, a fallen
    // gate in zone 2 of a city counts for camp 2. In a guild war the round serves as the index of
    // the attacking guild: 0 in the first round, 1 in the second.
    if (const Fighter* holder = battle.holderOf(building)) return holder->side;
    if (building.role == SiegeRole::gate && building.durability <= 0)
        return battle.war == War::city ? building.zone : battle.guilds[battle.isSecondRound()].id;
    // A building of another role that nobody holds belongs to no side, which is told as 0.
    return building.role == SiegeRole::gate || building.role == SiegeRole::base ? battle.defenders() : 0;
}

Json buildingOf(Battle& battle, const Building& building) {
    // Null while nobody holds the building. The record then has player 0, but it may still have a
    // side, because sideOf knows the sides of gates and the base without a holder.
    const Fighter* holder = battle.holderOf(building);
    Json element = elementOf(battle, building.id, building.elementId, building.role, building.x, building.y,
                             building.zone, building.version);
    // The catapult's reload time comes from the settings of the war, while other buildings get the
    // fixed one of the engines, whether they shoot or not.
    element.update(
        {{"player_id", holder ? holder->id : 0},
         {sideField(battle), sideOf(battle, building)},
         {"durability", building.durability},
         {"max_durability", building.most},
         {"resource", building.progress},
         {"build_time", building.measuredAt},
         {"player_num", battle.crewOf(building).size()},
         {"recover_time", building.repairedAt},
         {"attack_time", building.shotAt},
         {"attack_cd", building.role == SiegeRole::catapult ? battle.mode().settings().catapultReload : engineReload}});
    return element;
}

Json marchOf(Battle& battle, const March& march) {
    // The result isn't checked, so a march must not outlast its fighter in the battle.
    const Fighter& fighter = *battle.fighter(march.fighter);
    Json kinds = Json::object();
    // Units without soldiers are left out, so that the client doesn't draw them. The division
    // keeps what stands before the last four digits of the soldier's id: 30007 becomes 3.
    for (const Unit& unit : armyOf(battle, march).units)
        if (unit.num > 0) kinds[std::to_string(unit.general)] = unit.soldier / 10000;
    // The length of the march without its accelerations. The end already includes them, so each
    // cut is added again below: a march of 40 seconds with cuts of 15 and 5 is told as 60.
    Json accelerated = {{"second", march.end - march.start}};
    for (const March::Cut& cut : march.cuts) {
        accelerated["second"] = numberIn(accelerated, "second") + cut.seconds;
        // The log comes into being with the first cut. A march that was never accelerated has no
        // such field.
        accelerated["log"].push_back({{"time", cut.time}, {"itemId", cut.item}, {"cutsecond", cut.seconds}});
    }
    // The ids of both ends follow from the stretch: going leads from the home to the target,
    // returning from the target to the home, and in any other stretch both ends are the target.
    // The coordinates are taken from the march as they are.
    return {{"id", march.id},
            {"player_id", fighter.id},
            {sideField(battle), fighter.side},
            {"army_id", march.army},
            {"parent_queue_id", 0},
            {"type", march.type()},
            {"from_x", march.fromX},
            {"from_y", march.fromY},
            {"from_map_id", march.stretch == March::going ? fighter.homeId() : march.target},
            {"to_x", march.toX},
            {"to_y", march.toY},
            {"to_map_id", march.stretch == March::returning ? fighter.homeId() : march.target},
            {"create_time", march.start},
            {"end_time", march.end},
            {"rowversion", march.version},
            {"army_type", std::move(kinds)},
            {"accelerate_info", std::move(accelerated)}};
}

Json playersOf(const Battle& battle) {
    Json players = Json::object();
    // The shield counts until its end is reached, so at that very second avoid_battle is 0 again.
    // A wall burns when it is below half of its maximum: with 1000 it burns at 499 but not at 500,
    // and the fire is told to last until the phase ends.
    for (const Fighter& one : battle.fighters)
        players[std::to_string(one.id)] = {{"id", one.id},
                                           {"nick", one.nick},
                                           {"avatar_id", one.avatar},
                                           {"x", one.x},
                                           {"y", one.y},
                                           {"rank_title", one.honour},
                                           {"job", one.post},
                                           {"hsb", 0},
                                           {"avoid_battle", int(one.shieldedUntil > battle.now)},
                                           {"avoid_battle_time", one.shieldedUntil},
                                           {"wall_durability", one.wall},
                                           {"wall_durability_max", wallOf(one)},
                                           {"fire_end_time", one.wall < wallOf(one) / 2 ? battle.phaseEnds : 0}};
    return players;
}

Json sidesOf(const Battle& battle) {
    // A city battle has three camps with fixed numbers, and their ids are all that is told about
    // them.
    if (battle.war == War::city) return {{"1", {{"id", 1}}}, {"2", {{"id", 2}}}, {"3", {{"id", 3}}}};
    Json guilds;
    for (const Battle::Guild& guild : battle.guilds)
        guilds[std::to_string(guild.id)] = {{"id", guild.id}, {"short_name", guild.shortName}, {"icon_id", guild.flag}};
    return guilds;
}

// The record of the player through whose eyes the battle is seen, so lookAs must have chosen that
// player before. The whole map and the stored blocks both take it from here and therefore agree.
Json ownRecord(Battle& battle) {
    const Fighter& own = battle.player();
    // A zone of 0 means that the player has no place on the map yet. The status becomes 1 once the
    // battle's clock runs, because its time stays 0 until begin sets it.
    return {{"player_id", own.id},
            {sideField(battle), own.side},
            {"nick", own.nick},
            {"avatar_id", own.avatar},
            {"x", own.x},
            {"y", own.y},
            {zoneField(battle), own.zone},
            {"is_in_map", int(own.zone > 0)},
            {"is_dead", int(own.dead)},
            {"dead_time", own.deadAt},
            {"dead_times", own.deaths},
            {"change_location_time", own.movedAt},
            {"wall_durability", own.wall},
            {"wall_durability_max", wallOf(own)},
            {"avoid_battle_time", own.shieldedUntil},
            {"status", int(battle.now > 0)},
            {"buff",
             {{"troop_max_plus", troopBonus},
              {"troop_max_plus_percent", moreTroops(own)},
              {"country_battle_soldier_revive_time_reduce", battle.science(own.side, recruits)}}}};
}

// The client knows the guilds by their place in the battle, not by their ids. With guilds 5 and 9
// the fields of guild 9 begin with guild_2, and if it wins, win is 2. As long as there is no
// winner, win stays 0.
Json guildWarInfo(const Battle& battle) {
    Json info = {{"change_time", battle.secondFight}, {"attack_area", Json::array()}, {"win", 0}};
    // The zones are told as text, and the list is there even when none is open.
    for (const int zone : battle.open) info["attack_area"].push_back(std::to_string(zone));
    for (int number = 1; const Battle::Guild& guild : battle.guilds) {
        const std::string key = "guild_" + std::to_string(number);
        info.update({{key + "_id", guild.id},
                     {key + "_name", guild.name},
                     {key + "_avatar", guild.flag},
                     {key + "_time", guild.took},
                     {key + "_kill", battle.killsOf(guild.id)},
                     {key + "_beat", int(guild.through)}});
        if (battle.winner == guild.id) info["win"] = number;
        ++number;
    }
    return info;
}

// The client adds the length of its own table to the beginning of a fight. So the beginning is told in such a way that
// the client's countdown ends with the fight.
Time toldBegin(const Battle& battle, int fight, Time begin, int length) {
    // Example: a fight runs from 1000 to 1300, and the client's table says 600. The told beginning
    // is 700, so that 700 and 600 make 1300. Outside the given fight the true beginning is told.
    return battle.status == fight ? battle.phaseEnds - length : begin;
}

Json cityBattleInfo(const Battle& battle) {
    const data::WarSettings& settings = battle.mode().settings();
    // The owner is told as camp_id, 0 if nobody owns the city. When the battle is over,
    // announceCity compares it with win_camp to tell a city that was held from one that was taken,
    // so it must stay the owner from before the battle.
    return {{"city_id", battle.city},
            {"camp_id", battle.owner},
            {"melee_time", toldBegin(battle, StatusType::STATUS_MELEE, battle.secondFight, settings.meleeTime)},
            {"attack_camp", battle.attackCamp},
            {"defend_camp", battle.defendCamp},
            {"attack_score", battle.attackScore},
            {"defend_score", battle.defendScore},
            {"camp_1_kill", battle.killsOf(1)},
            {"camp_2_kill", battle.killsOf(2)},
            {"camp_3_kill", battle.killsOf(3)},
            {"win_camp", battle.winner}};
}

Json topPlayers(const Battle& battle) {
    std::vector<const Fighter*> ranked;
    for (const Fighter& one : battle.fighters)
        if (battle.isCalled(one)) ranked.push_back(&one);
    // Sorted by the figure that the client shows. This is the number of kills, as long as the player's camp still has
    // to fight for the city.
    const long long own = battle.player().side;
    // While camp 1 attacks camp 2, a player of camp 3 is shown scores and the other two see kills.
    // Once the battle is finished, all three see scores.
    const bool fightsOn =
        (own == battle.attackCamp || own == battle.defendCamp) && battle.status != StatusType::STATUS_FINISH;
    const bool byKills = battle.war == War::guild || fightsOn;
    // The sort is stable, so fighters with equal figures keep their order in the battle and don't
    // change places between two replies.
    std::ranges::stable_sort(ranked, std::greater(), byKills ? &Fighter::kills : &Fighter::score);
    Json lists;
    for (const Fighter* one : ranked) {
        // Always the roles of the first round, because the client may open that round's report when the sides have
        // changed.
        const char* role = one->side == own ? "attack" : "defend";
        // Each list keeps the order of the ranking because entries are only appended. A side
        // without called fighters gets no list.
        lists[battle.war == War::guild ? role : std::to_string(one->side)].push_back(
            {{"nick", one->nick}, {"avatar_id", one->avatar}, {"kill_soldier", one->kills}, {"score", one->score}});
    }
    return lists;
}

// The fighter's bonus from a skill that serves a whole side, by its row.
Json sharedBy(const Fighter& fighter, Gift gift) {
    // Holds one entry at most, keyed by the number of the gift. Without a bonus it stays an empty
    // object and not null.
    Json shared = Json::object();
    if (const double added = fighter.added(gift); added > 0) shared[std::to_string(static_cast<int>(gift))] = added;
    return shared;
}

Json catapultPart(Battle& battle, const Building& catapult) {
    // Begins as an array, so that the client gets an empty list when no foe is in reach.
    Json targets = Json::array();
    for (const Fighter* foe : inReach(battle, catapult, battle.player()))
        targets.push_back({{"x", foe->x},
                           {"y", foe->y},
                           {"nick", foe->nick},
                           {"wall_durability", foe->wall},
                           {sideField(battle), foe->side}});
    return {{"target", std::move(targets)},
            {"attack_time", catapult.shotAt},
            {"attack_cd", battle.mode().settings().catapultReload}};
}

}  // namespace

// The facts of either war with the fields that both share. The map's reply is built on it, and
// lineOf stores it in the history, so a change here also changes what is kept about finished
// battles.
Json battleInfo(Battle& battle) {
    Json info = battle.war == War::guild ? guildWarInfo(battle) : cityBattleInfo(battle);
    info.update({{"id", battle.id},
                 {"status", battle.status},
                 {"start_time", battle.startsAt},
                 {"real_start_time", toldBegin(battle, StatusType::STATUS_ATTACK, battle.firstFight,
                                               battle.mode().settings().siegeTime)}});
    return {{"battleInfo", std::move(info)}, {"topPlayer", topPlayers(battle)}};
}

// The elements have to be complete before the marches are gone through, because the ends of the
// marches are looked up among them and copied.
Json wholeMap(Battle& battle) {
    Json elements = Json::object(), marches = Json::object(), ends = Json::object();
    for (const Building& building : battle.buildings)
        elements[std::to_string(building.id)] = buildingOf(battle, building);
    // A fighter who doesn't stand has no home on the map, but is still among the players.
    for (const Fighter& fighter : battle.fighters)
        if (fighter.stands()) elements[std::to_string(fighter.homeId())] = homeOf(battle, fighter);
    // For each end of a march, the queue gets a short record with the kind and the owner. An end
    // that isn't on the map is passed over. Marches that share an end write the same values again.
    for (const March& march : battle.marches) {
        marches[std::to_string(march.id)] = marchOf(battle, march);
        for (const long long end : {march.fighter, march.target})
            if (const auto element = elements.find(std::to_string(end)); element != elements.end())
                for (const char* field : {"map_element_id", "player_id", sideField(battle)})
                    ends[element.key()][field] = (*element)[field];
    }
    const WarMode& mode = battle.mode();
    Json reply = battleInfo(battle);
    // Both parts get the same players and sides. This assignment replaces each part as a whole, so
    // the map, the marches and their ends can only be added after it.
    reply["block"] = reply["queue"] = {{"Player", playersOf(battle)}, {mode.sidePart, sidesOf(battle)}};
    reply["block"]["Map"] = std::move(elements);
    reply["queue"]["Queue"] = std::move(marches);
    reply["queue"]["MapElement"] = std::move(ends);
    reply[mode.playerKey] = ownRecord(battle);
    if (const Building* catapult = catapultOf(battle, battle.player()))
        reply["catapult"] = catapultPart(battle, *catapult);
    return reply;
}

// Builds the player's blocks for this war anew from the battle. The battle is the source, so
// whatever else was written into these blocks is overwritten here.
void writeBlocks(Call& call, Battle& battle) {
    const auto write = [&](const char* name, Json block) {
        const std::string whole = battle.mode().block(name);
        // A block that is the same as the stored one isn't touched, so that only real changes go
        // through call.change.
        if (call.player.blocks[whole] != block) call.change(whole.c_str()) = std::move(block);
    };
    const Fighter& own = battle.player();
    Json armies = Json::object(), units = Json::array(), generals = Json::array(), skills = Json::array();
    // Positions count from 1 in the order of the fighter's armies. An army has status 1 as long as
    // a march of it exists.
    for (int position = 0; const Army& army : own.armies) {
        armies[std::to_string(army.id)] = {{"id", army.id},
                                           {"position", ++position},
                                           {"status", int(battle.marchOf(army) != nullptr)},
                                           {"fill_soldier_time", army.filledAt}};
        for (const Unit& unit : army.units)
            units.push_back({{"army_id", army.id},
                             {"unit", unit.place},
                             {"general_id", unit.general},
                             {"soldier_id", unit.soldier},
                             {"soldier_num", unit.num}});
    }
    // Needs both lists, so it comes after the loop that fills them and before they are moved into
    // their blocks.
    tallyArmies(armies, units);
    for (const int id : own.generals) {
        const Json* owned = findBy(call.player["PlayerGeneral"], "general_id", id);
        // A general whom the player no longer owns is left out.
        if (!owned) continue;
        const Json* unit = findBy(units, "general_id", id);
        // A copy of the general from the city, whose own record stays as it is. Only the copy gets
        // the army of this battle, or 0 without one, and is freed from status and building.
        generals.push_back(*owned);
        generals.back().update({{"army_id", unit ? numberIn(*unit, "army_id") : 0}, {"status", 0}, {"build_id", 0}});
    }
    for (const Skill& skill : own.skills)
        skills.push_back({{"skill_id", skill.id},
                          {"general_id", skill.general},
                          {"rest_times", skill.left},
                          {"v1", skill.value},
                          {"v2", skill.seconds}});
    write("Player", ownRecord(battle));
    // The reserve is a single number for all kinds of soldiers, so the block has one row with one
    // common id.
    write("PlayerSoldier", Json::array({{{"soldier_id", anySoldier}, {"num", own.reserve}}}));
    write("PlayerGeneral", std::move(generals));
    write("PlayerArmy", std::move(armies));
    // The units are moved away here, which must not happen before the generals have been matched
    // with them.
    write("PlayerArmyUnit", std::move(units));
    write(battle.mode().sidePart, {{"buff_relocation", quickerMoves(battle, own)},
                                   {"buff_move_ids", sharedBy(own, Gift::swiftMarches)},
                                   {"buff_cityattack_ids", sharedBy(own, Gift::alliedRaids)},
                                   {"buff_buildattack_ids", sharedBy(own, Gift::engineBlows)},
                                   {"buff_relocation_ids", sharedBy(own, Gift::quickMoves)},
                                   {"buff_enemyreturn_ids", sharedBy(own, Gift::longRetreats)}});
    write("PlayerMasterskill", std::move(skills));
}

}  // namespace standin::siege

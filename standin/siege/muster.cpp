// Puts together the fighters of a battle, with their armies and skills.
#include <span>

#include "data/tables.h"
#include "standin/alliances.h"
#include "standin/honours.h"
#include "standin/land.h"
#include "standin/profiles.h"
#include "standin/rules.h"
#include "standin/siege/spoils.h"
#include "standin/throne.h"

namespace standin::siege {
namespace {

// Strength of the player, of all friends together, and of all foes of one side together. The friends alone are a little
// too weak, so that the player decides the battle.
constexpr double playersMight = 2.5, friendsMight = 3.4, foesMight = 5;

const data::General* rowOf(int general) { return g_data->general.find(data::generalConfigId(general)); }

// In a war, generals lead the first of the two kinds of soldiers of their type.
Unit unitOf(int place, int general, int star) {
    const data::General* row = rowOf(general);
    return {place, general, star, (row ? row->soldier_type : 1) * 10000 + 19, 0};
}

Fighter fighterOf(const Json& lord, long long side, int hall) {
    return {.id = numberIn(lord, "id"),
            .side = side,
            .nick = lord.value("nick", ""),
            .avatar = static_cast<int>(numberIn(lord, "avatar_id")),
            .level = std::max(1, hall)};
}

// The next id for a player's army. The ids of the bots' armies are higher.
long long freeArmy(const Battle& battle) {
    long long free = 801;
    for (const Fighter& one : battle.fighters)
        if (!one.bot) free = std::max(free, one.armies.back().id + 1);
    return free;
}

Fighter& addPlayer(Battle& battle, Player& player, long long side) {
    constexpr int hall = 1;
    const long long firstArmy = freeArmy(battle);
    const Json& formation = formationOf(player, battle.war);
    Fighter own = fighterOf(player["Player"], side, levelOf(player, hall));
    own.might = playersMight;
    for (const Json& generals : formation["army"]) {
        Army& army = own.armies.emplace_back(Army{firstArmy + std::ssize(own.armies)});
        for (const int general : generals)
            if (const Json* owned = findBy(player["PlayerGeneral"], "general_id", general))
                army.units.push_back(unitOf(std::ssize(army.units) + 1, general, numberIn(*owned, "star_lv")));
    }
    for (const Army& army : own.armies)
        for (const Unit& unit : army.units) own.generals.push_back(unit.general);
    for (const Json& chosen : formation["skill"])
        if (const Json* owned = findBy(player["PlayerGeneral"], "general_id", numberIn(chosen, "generalId")))
            own.skills.push_back(skillOf(player, *owned, static_cast<int>(numberIn(chosen, "skillId"))));
    for (const int general : own.generals)
        addGifts(player, *findBy(player["PlayerGeneral"], "general_id", general), own);
    return battle.fighters.emplace_back(std::move(own));
}

void addBot(Battle& battle, Fighter bot, int number, double might) {
    constexpr int armies = 2, units = 3;
    const int serial = static_cast<int>(battle.fighters.size());
    bot.bot = true;
    bot.number = number;
    bot.might = might;
    // The news of a war name only the lord, so a made-up one whose name is taken gets a longer one.
    const auto isNamesake = [&](const Fighter& other) { return other.nick == bot.nick; };
    while (std::ranges::any_of(battle.fighters, isNamesake)) bot.nick = "小" + bot.nick;
    for (int a = 0; a < armies; ++a) {
        Army& army = bot.armies.emplace_back(Army{900 + serial * armies + a});
        for (int place = 1; place <= units; ++place) {
            const auto& general = g_data->general.begin()[(army.id * 31 + place * 17) % g_data->general.size()];
            army.units.push_back(unitOf(place, general.general_original_id, 0));
        }
    }
    // Only the first bot with a number has its skill, also on a large side. Otherwise three fires could break a wall in
    // the same second.
    const bool first = std::ranges::none_of(battle.fighters, [&](const Fighter& other) {
        return other.bot && other.side == bot.side && other.number == number;
    });
    if (first && number > 0) bot.skills.push_back(skillOfABot(activeSkills[number - 1]));
    battle.fighters.push_back(std::move(bot));
}

// Adds the bots of a side. Their strength together doesn't depend on their number. The first part, 0, is given once; on
// the player's side it is the player's.
void enlist(Battle& battle, long long side, const std::vector<Json>& lords) {
    const bool friends = side == battle.player().side;
    const double might = (friends ? friendsMight : foesMight) / static_cast<double>(lords.size());
    for (int place = friends; const Json& lord : lords) {
        const int number = place == 0 ? 0 : 1 + (place - 1) % (perSide - 1);
        ++place;
        addBot(battle, fighterOf(lord, side, static_cast<int>(numberIn(lord, "fuya_build_level"))), number, might);
    }
}

// ---- the guild war

Battle::Guild guildOf(const Json& guild, long long server) {
    return {.id = server * idsPerServer + numberIn(guild, "id") % idsPerServer,
            .name = guild.value("name", ""),
            .shortName = guild.value("short_name", ""),
            .flag = std::max<int>(numberIn(guild, "icon_id"), Consts::AllianceIconDefaultId)};
}

// The made-up allies who were chosen. A small alliance gets friends from the neighbourhood.
std::vector<Json> alliesFor(Call& call, const Json& chosen, std::size_t atLeast) {
    std::vector<Json> allies;
    for (const Json& member : volunteersOf(call))
        if (std::ranges::count(chosen, member["player_id"])) allies.push_back(member["Player"]);
    for (const Json& neighbour : lordsOf(archRivals + 1, perSide - 1))
        if (allies.size() < atLeast) allies.push_back(neighbour);
    return allies;
}

void callGuilds(Call& call, Battle& battle, const Json& chosen, std::vector<Player*> playing) {
    const long long server = serverOf(call.player.id);
    battle.guilds = {guildOf(call.player["Guild"], server), guildOf(findAlliance(call, archRivals)["Guild"], server)};
    playing.insert(playing.begin(), &call.player);
    std::size_t players = 0;
    for (Player* one : playing) {
        Fighter& fighter = addPlayer(battle, *one, battle.guilds[0].id);
        const bool called = std::ranges::count(chosen, Json(one->id)) > 0;
        if (!called) fighter.might = 0;
        players += called;
    }
    const std::vector<Json> allies = alliesFor(call, chosen, perSide - std::min<std::size_t>(players, perSide));
    enlist(battle, battle.guilds[0].id, allies);
    enlist(battle, battle.guilds[1].id, lordsOf(archRivals, allies.size() + players));
}

// ---- the city battle

void callCamps(Call& call, Battle& battle) {
    for (const Json& known : call.player.blocks.value("CityBattleScience", Json::array()))
        if (const int type = static_cast<int>(numberIn(known, "science_type")),
            level = static_cast<int>(numberIn(known, "science_level"));
            level > 0)
            battle.sciences[type] = data::scienceValue(*data::campScience(type, level));
    const long long own = std::max(1LL, numberIn(call.player["Player"], "camp_id"));
    addPlayer(battle, call.player, own);
    enlist(battle, own, campLords(own, perSide - 1));
    for (const long long camp : {own % 3 + 1, (own + 1) % 3 + 1}) enlist(battle, camp, campLords(camp, perSide));
}

// Some skills serve a whole side. Everybody on it has the best of them that anybody brings.
void shareGifts(Battle& battle) {
    for (int gift = static_cast<int>(Gift::swiftMarches); gift <= static_cast<int>(Gift::longRetreats); ++gift) {
        double best = 0;
        for (const Fighter& one : battle.fighters)
            if (const auto known = one.gifts.find(gift); known != one.gifts.end()) best = std::max(best, known->second);
        for (Fighter& one : battle.fighters)
            if (best > 0 && one.side == battle.player().side) one.gifts[gift] = best;
    }
}

void honour(const Player& viewer, std::span<Fighter> fighters) {
    const std::map<long long, int> titles = titlesOf(viewer);
    for (Fighter& one : fighters) {
        one.honour = titles.contains(one.id) ? titles.at(one.id) : 0;
        one.post = postOf(viewer, one.id);
    }
}

}  // namespace

std::vector<Json> volunteersOf(Call& call) {
    std::vector<Json> members = alliesOf(call.player);
    std::erase_if(members, [&](const Json& member) { return call.world.findPlayer(numberIn(member, "player_id")); });
    std::ranges::stable_sort(members, std::greater(),
                             [](const Json& member) { return numberIn(member["Player"], "power"); });
    return members;
}

int moreTroops(const Fighter& fighter) {
    return troopBonusShare + static_cast<int>(std::lround(10000 * fighter.added(Gift::largeUnits)));
}

long long unitSize(const Fighter& fighter, int general) {
    const data::General* row = rowOf(general);
    return row ? std::llround((row->max_soldier + troopBonus) * (10000 + moreTroops(fighter)) / 10000.0) : 0;
}

void refill(Fighter& fighter, Army& army) {
    for (Unit& unit : army.units) {
        if (unit.soldier == 0) unit.soldier = unitOf(0, unit.general, 0).soldier;
        const long long more = std::clamp(unitSize(fighter, unit.general) - unit.num, 0LL, fighter.reserve);
        unit.num += more;
        fighter.reserve -= more;
    }
}

// Divides the soldiers with which a round or a new life begins among the fighter's armies.
void rearm(const Battle& battle, Fighter& fighter) {
    const long long all = battle.mode().settings().troopCap;
    long long left = 0;
    for (Army& army : fighter.armies) {
        for (Unit& unit : army.units) unit.num = 0;
        fighter.reserve = all / std::ssize(fighter.armies);
        refill(fighter, army);
        left += fighter.reserve;
    }
    fighter.reserve = battle.mode().buysSoldiers ? left : 0;
}

Battle muster(Call& call, War war, const Json& round, const std::vector<Player*>& allies) {
    // Higher than the number of every battle that one of these players has seen.
    long long id = numberIn(round, "number");
    for (Player* ally : allies) id = std::max(id, numberIn(roundOf(*ally, war), "number"));
    Battle battle{.war = war, .id = id, .counter = id * 100'000};
    if (war == War::guild) {
        callGuilds(call, battle, round["chosen"], allies);
    } else {
        battle.city = static_cast<int>(numberIn(round["sign"], "city_id"));
        battle.owner = static_cast<int>(numberIn(round["owners"], std::to_string(battle.city).c_str()));
        callCamps(call, battle);
    }
    honour(call.player, battle.fighters);
    shareGifts(battle);
    buildField(battle);
    return battle;
}

void reinforce(Battle& battle, Player& late) {
    Fighter& theirs = addPlayer(battle, late, battle.player().side);
    honour(late, {&theirs, 1});
    shareGifts(battle);
    theirs.wall = wallOf(theirs);
    rearm(battle, theirs);
}

}  // namespace standin::siege

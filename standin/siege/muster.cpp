// Who fights, and with what.
#include "data/tables.h"
#include "standin/rules.h"
#include "standin/siege/battle.h"

namespace standin::siege {
namespace {

constexpr int perSide = 5, perServer = 1'000'000;

// The friends alone are a little too weak: the player decides the battle.
constexpr double playersMight = 2.5, friendsMight = 0.85, foesMight = 1;

constexpr const char* nicks[][perSide] = {{"", "渭水老翁", "邯郸少年", "青梅", "铁衣"},
                                          {"夜袭者", "白起门生", "云梦客", "孤城闭", "断水"},
                                          {"陇西飞将", "无衣", "函关月", "执戟郎", "灞上柳"}};

const data::General* rowOf(int general) { return g_data->general.find(data::generalConfigId(general)); }

// Generals lead the first of the two kinds that their arm has in a war.
Unit unitOf(int place, int general, int star) {
    const data::General* row = rowOf(general);
    return {place, general, star, (row ? row->soldier_type : 1) * 10000 + 19, 0};
}

Fighter thePlayer(Player& player, long long side, const Json& formation) {
    const Json& lord = player["Player"];
    Fighter own{.id = player.id,
                .side = side,
                .nick = lord.value("nick", ""),
                .avatar = static_cast<int>(numberIn(lord, "avatar_id")),
                .level = std::max(1, levelOf(player, 1)),
                .might = playersMight};
    for (const Json& generals : formation["army"]) {
        Army& army = own.armies.emplace_back(Army{801 + std::ssize(own.armies)});
        for (const int general : generals)
            if (const Json* owned = findBy(player["PlayerGeneral"], "general_id", general))
                army.units.push_back(unitOf(std::ssize(army.units) + 1, general, numberIn(*owned, "star_lv")));
    }
    for (const Army& army : own.armies)
        for (const Unit& unit : army.units) own.generals.push_back(unit.general);
    constexpr int uses = 2;
    for (const Json& skill : formation["skill"])
        own.skills.push_back({int(numberIn(skill, "skillId")), int(numberIn(skill, "generalId")), uses});
    return own;
}

Fighter aBot(long long side, int team, int number, long long server) {
    const int serial = team * perSide + number;
    Fighter bot{.id = (server + team) * perServer + 900'000 + serial,
                .side = side,
                .nick = nicks[team][number],
                .avatar = 1 + serial % 12,
                .level = 16 + serial * 3 % 10,
                .number = number,
                .bot = true,
                .might = team == 0 ? friendsMight : foesMight};
    constexpr int armies = 2, units = 3;
    for (int a = 0; a < armies; ++a) {
        Army& army = bot.armies.emplace_back(Army{900 + serial * armies + a});
        for (int place = 1; place <= units; ++place) {
            const auto& general = g_data->general.begin()[(army.id * 31 + place * 17) % g_data->general.size()];
            army.units.push_back(unitOf(place, general.general_original_id, 0));
        }
    }
    if (number > 0) bot.skills.push_back({activeSkills[number - 1], 0, 2});
    return bot;
}

std::vector<Battle::Guild> guildsOf(Player& player, long long server) {
    const Json& own = player["Guild"];
    return {{.id = server * perServer + numberIn(own, "id") % perServer,
             .name = own.is_object() ? own.value("name", "") : "",
             .shortName = own.is_object() ? own.value("short_name", "") : "",
             .flag = std::max<int>(numberIn(own, "icon_id"), Consts::AllianceIconDefaultId)},
            {.id = (server + 1) * perServer + 201,
             .name = "河西盟",
             .shortName = "河西",
             .flag = Consts::AllianceIconDefaultId + 4}};
}

}  // namespace

long long unitSize(int general) {
    const data::General* row = rowOf(general);
    return row ? std::llround((row->max_soldier + troopBonus) * (10000 + troopBonusShare) / 10000.0) : 0;
}

void refill(Fighter& fighter, Army& army) {
    for (Unit& unit : army.units) {
        if (unit.soldier == 0) unit.soldier = unitOf(0, unit.general, 0).soldier;
        const long long more = std::clamp(unitSize(unit.general) - unit.num, 0LL, fighter.reserve);
        unit.num += more;
        fighter.reserve -= more;
    }
}

// Each army gets its share of the soldiers that a round or a new life begins with.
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

Battle muster(Player& player, War war, long long id, const Json& formation, int city, int owner) {
    Battle battle{.war = war, .id = id, .counter = id * 100'000, .city = city, .owner = owner};
    const long long server = player.id / perServer, camp = std::max(1LL, numberIn(player["Player"], "camp_id"));
    std::vector<long long> sides = {camp, camp % 3 + 1, (camp + 1) % 3 + 1};
    if (war == War::guild) {
        battle.guilds = guildsOf(player, server);
        sides = {battle.guilds[0].id, battle.guilds[1].id};
    }
    battle.fighters.push_back(thePlayer(player, sides[0], formation));
    for (int team = 0; team < std::ssize(sides); ++team)
        for (int number = team == 0; number < perSide; ++number)
            battle.fighters.push_back(aBot(sides[team], team, number, server));
    buildField(battle);
    return battle;
}

}  // namespace standin::siege

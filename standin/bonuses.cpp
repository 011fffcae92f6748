#include "standin/bonuses.h"

#include "data/tables.h"
#include "standin/lessons.h"
#include "standin/rules.h"

namespace standin {
namespace {

// What lasts never falls below nothing; the timed parts stay whole.
void raise(Call& call, const std::string& name, long long by) {
    Json& buffs = call.change("PlayerBuff");
    if (!buffs.is_object()) buffs = Json::object();
    Json& raised = buffs[name];
    if (!raised.is_object()) raised = {{"v", 0}, {"tmp", Json::array()}};
    long long timed = 0;
    for (const Json& part : raised["tmp"]) timed += numberIn(part, "v");
    raised["v"] = std::max(timed, numberIn(raised, "v") + by);
}

void teach(Call& call, std::span<const int> buffs, int kind, int by, int power) {
    if (const data::Buff* row = kind < std::ssize(buffs) ? g_data->buff.find(buffs[kind]) : nullptr)
        raise(call, row->name, by);
    Json& lord = call.change("Player");
    lord["power"] = std::max(0LL, numberIn(lord, "power") + power);
}

void grantPrivileges(Call& call, int level, int sign) {
    constexpr int freeMinutes = 1;
    static const std::map<int, std::vector<const char*>> buffs = {
        {freeMinutes, {"instant_building"}},
        {2, {"gold_income", "food_income", "wood_income", "stone_income", "iron_income"}},
        {3, {"build_speed"}},
        {4,
         {"collect_gold_speed", "collect_food_speed", "collect_wood_speed", "collect_stone_speed",
          "collect_iron_speed"}},
        {5, {"train_troops_speed"}},
        {6, {"science_research_speed"}},
        {7, {"cure_speed"}},
        {8, {"infantry_atk_plus", "cavalry_atk_plus", "archer_atk_plus", "siege_atk_plus"}},
        {9, {"infantry_def_plus", "cavalry_def_plus", "archer_def_plus", "siege_def_plus"}},
        {10, {"troop_max_plus_percent"}}};
    for (const data::Vip_Privilege& row : g_data->vip_privilege) {
        if (row.vip_lv != level || !buffs.contains(row.privilege_type)) continue;
        for (const char* name : buffs.at(row.privilege_type))
            raise(call, name, sign * row.buff_num * (row.privilege_type == freeMinutes ? 60 : 1));
    }
}

}  // namespace

void grant(Call& call, const data::Science& level) {
    const data::Science* before = data::scienceAt(level.science_type_id, level.level_id - 1);
    teach(call, buffOfResearch, level.science_type_id, level.buff_num, level.power - (before ? before->power : 0));
}

void grant(Call& call, const data::Talent& level) {
    const data::Talent* before = level.level_id > 1 ? g_data->talent.find(level.id - 1) : nullptr;
    teach(call, buffOfTalent, level.talent_type_id, level.buff_num, level.power - (before ? before->power : 0));
}

void revoke(Call& call, const data::Talent& reached) {
    teach(call, buffOfTalent, reached.talent_type_id, -reached.max_buff_num, -reached.power);
}

void settleVip(Call& call) {
    Player& player = call.player;
    const int level =
        buff(player, "vip_active").value > 0 ? static_cast<int>(numberIn(player["Player"], "vip_level")) : 0;
    const int granted = player.hidden.value("vipGranted", level);  // an account is made with what it is due
    player.hidden["vipGranted"] = level;
    if (granted == level) return;
    grantPrivileges(call, granted, -1);
    grantPrivileges(call, level, 1);
}

long long troopPower(const Player& player) {
    long long power = 0;
    for (const auto& [block, count] : {std::pair("PlayerSoldier", "num"), {"PlayerArmyUnit", "soldier_num"}})
        if (const auto troops = player.blocks.find(block); troops != player.blocks.end())
            for (const Json& troop : *troops)
                if (const data::Soldier* row = g_data->soldier.find(numberIn(troop, "soldier_id")))
                    power += numberIn(troop, count) * row->power;
    return power / 10'000;
}

void settleTroopPower(Call& call) {
    const long long power = troopPower(call.player), counted = call.player.hidden.value("troopPower", power);
    call.player.hidden["troopPower"] = power;
    if (power == counted) return;
    Json& lord = call.change("Player");
    lord["power"] = std::max(0LL, numberIn(lord, "power") + power - counted);
}

int vipArmies(Player& player) {
    for (const data::Vip_Privilege* row :
         data::vipPrivileges(static_cast<int>(numberIn(player["Player"], "vip_level"))))
        if (row->privilege_type == data::moreArmies) return row->buff_num;
    return 0;
}

}  // namespace standin

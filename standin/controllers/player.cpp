// The controller "player": the lord's buffs, skills and draws. His purchases stand in items.cpp, his wall in wall.cpp.
#include "core/Consts.h"
#include "data/tables.h"
#include "standin/controllers.h"
#include "standin/marches.h"
#include "standin/rules.h"

namespace standin {
namespace {

constexpr int Gem = Consts::AllCurrencyType::Gem;

void getBuff(Call& call) { call.data = {{"PlayerBuff", call.player.blocks.value("PlayerBuff", Json::array())}}; }

// What the stationed generals' virtues add to their buildings; rates go out as fractions.
void getGeneralBuffByBuild(Call& call) {
    Json& result = call.data = {{"generalBuff", Json::object()}};
    for (const Json& place : call.fields.value("position", Json::array())) {
        const Json* building = findBy(call.player["PlayerBuild"], "position", place.get<long long>());
        const data::Build* row = building ? g_data->build.find(numberIn(*building, "build_id")) : nullptr;
        const data::Buff* buff = row ? g_data->buff.find(row->output_buff_id) : nullptr;
        const Json* general =
            building ? findBy(call.player["PlayerGeneral"], "general_id", numberIn(*building, "general_id_1"))
                     : nullptr;
        if (!buff || !general) continue;
        const double value = (100 + 3 * numberIn(*general, "lv")) * row->ratio / 10000;
        result["generalBuff"][place.dump()] = {{"general", {{buff->name, value}}}};
    }
}

// The passing parts of the player's buffs, by the rows that items grant.
void getItemBuff(Call& call) {
    constexpr int day = 24 * 3600;
    Json& running = call.data["PlayerItemBuff"] = Json::object();
    Json buffs = call.player.blocks.value("PlayerBuff", Json::object());
    for (const data::Buff_temp& row : g_data->buff_temp) {
        const data::Buff* kind = g_data->buff.find(row.buff_id);
        const Json* part =
            kind && buffs.contains(kind->name) ? findBy(buffs[kind->name]["tmp"], "v", row.buff_num) : nullptr;
        if (!part) continue;
        const long long end = numberIn(*part, "expire_time");
        running[std::to_string(row.id)] = {
            {"begin_time", part->value("begin_time", end - day)}, {"expire_time", end}, {"num", row.buff_num}};
    }
}

void talentUse(Call& call) {
    const long long id = call.number("talentId");
    const data::Master_skill* row = g_data->master_skill.find(id);
    Json* skill = findBy(call.change("PlayerMasterSkill"), "talent_id", id);
    if (!row || !skill || numberIn(*skill, "enable") != 1 || numberIn(*skill, "next_time") > call.now)
        throw Refused{requirementMissing};
    constexpr int lasting = 2 * 3600, tax = 203301, recall = 305501, rest = 306301;
    (*skill)["next_time"] = call.now + row->cd;
    (*skill)["effect_time"] = row->duration ? call.now + lasting : 0;
    call.data = Json::object();
    if (id == recall)
        for (Json& march : marchesOf(call.player)) turnBack(call.player, march, call.now);
    if (id == rest) {
        Json& lord = call.change("Player");
        lord["move"] = numberIn(lord, "move_max") + buff(call.player, "move_limit_plus_exact_value").value;
        lord["move_in_time"] = call.now;
    }
    if (id != tax) return;
    Json& collected = call.data[std::to_string(tax)] = Json::object();
    const char* fields[] = {"gold", "food", "wood", "stone", "iron"};
    for (int currency = 1; currency <= 5; ++currency) {
        const int amount = 2000 * levelOf(call.player, 1) / currency;
        collected[fields[currency - 1]] = amount;
        give(call, {Consts::DropType::Resource, currency, amount});
    }
}

// The second build queue, by units of two days.
void buyExtraBuildQueue(Call& call) {
    const long long units = std::clamp(call.number("itemNum", 1), 1LL, 30LL);
    pay(call, Gem, 2000 * units);
    Json& queue = call.change("PlayerBuff")["build_queue"];
    const long long until = queue.is_object() && !queue["tmp"].empty() ? numberIn(queue["tmp"][0], "expire_time") : 0;
    const long long end = std::max<long long>(until, call.now) + units * 172800;
    queue = {{"v", 1}, {"tmp", Json::array({{{"v", 1}, {"expire_time", end}}})}};
}

void updatePushTag(Call& call) { call.change("Player")["push_tag"] = call.fields.value("pushTag", Json::array()); }

void changeSecretaryStatus(Call& call) {
    const long long status = call.number("status");
    if (status < 1 || status > 3) throw Refused{badRequest};
    call.change("PlayerInfo")["secretary_status"] = status;
}

void accept(Call&) {}

}  // namespace

void addPlayer(Methods& methods) {
    methods["player/getbuff"] = getBuff;
    methods["player/getgeneralbuffbybuild"] = getGeneralBuffByBuild;
    methods["player/getitembuff"] = getItemBuff;
    methods["player/talentuse"] = talentUse;
    methods["player/buyextrabuildqueue"] = buyExtraBuildQueue;
    methods["player/updatepushtag"] = updatePushTag;
    methods["player_info/changesecretarystatus"] = changeSecretaryStatus;
    methods["player/updateclientid"] = accept;
}

}  // namespace standin

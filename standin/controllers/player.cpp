// The controller "player": the lord's buffs, skills and draws. Purchases stand in items.cpp, the wall in wall.cpp.
#include "core/Consts.h"
#include "core/localization.h"
#include "data/tables.h"
#include "standin/bonuses.h"
#include "standin/city.h"
#include "standin/controllers.h"
#include "standin/marches.h"
#include "standin/post.h"
#include "standin/rules.h"
#include "state/format.h"

namespace standin {
namespace {

// Reads with a default, so a player without buffs gets an empty list and no block is created.
void getBuff(Call& call) { call.data = {{"PlayerBuff", call.player.blocks.value("PlayerBuff", Json::array())}}; }

// The buffs that stationed generals add to their buildings. Rates are sent as fractions.
void getGeneralBuffByBuild(Call& call) {
    Json& result = call.data = {{"generalBuff", Json::object()}};
    for (const Json& place : call.fields.value("position", Json::array())) {
        const Json* building = findBy(call.player["PlayerBuild"], "position", place.get<long long>());
        // An unknown position is left out of the reply and does not spoil the request for the
        // others.
        if (!building) continue;
        // The position becomes a text key, so 12 is sent as "12". Rates are kept in
        // ten-thousandths: 2500 goes out as 0.25, while other kinds keep their number.
        for (const auto& [name, value] : stationedBuffs(call.player, *building))
            result["generalBuff"][place.dump()]["general"][name] =
                value / (data::buffNamed(name)->buff_type == data::BuffKind::rate ? 10000.0 : 1);
    }
}

// The timed parts of the player's buffs, named by the rows that items grant.
void getItemBuff(Call& call) {
    Json& running = call.data["PlayerItemBuff"] = Json::object();
    // Works on a copy, because operator[] below adds a missing key and would otherwise write into
    // the player's own buffs.
    Json buffs = call.player.blocks.value("PlayerBuff", Json::object());
    for (const data::Buff_temp& row : g_data->buff_temp) {
        const data::Buff* kind = g_data->buff.find(row.buff_id);
        // A part is matched to a row by its value alone. Two rows with the same buff and the same
        // number would both show the same part.
        const Json* part =
            kind && buffs.contains(kind->name) ? findBy(buffs[kind->name]["tmp"], "v", row.buff_num) : nullptr;
        if (!part) continue;
        const long long end = numberIn(*part, "expire_time");
        // A part without begin_time gets one reckoned back from its end.
        running[std::to_string(row.id)] = {
            {"begin_time", part->value("begin_time", end - day)}, {"expire_time", end}, {"num", row.buff_num}};
    }
}

// ---- the lord's skills

enum Skill {
    // These numbers are the ids that requests send as talentId, and tax is also the key of its
    // result in the reply. They must agree with the rows of master_skill.
    haste = 100401,
    traps = 101601,
    fury = 102801,
    tax = 203301,
    cure = 203901,
    bulwark = 205001,
    recall = 305501,
    rest = 306301,
    plenty = 307001
};

// Makes the best logs that the workshop can make, a tenth of the wall's room for traps.
void makeTraps(Call& call) {
    constexpr int logs = 1, workshop = m_BuildOriginType::workshop;
    // The lookup key is the workshop's type times 1000 plus its level. A missing workshop counts
    // as level 1, so the skill works without one.
    const data::Trap* trap = data::bestTrap(logs, workshop * 1000 + std::max(levelOf(call.player, workshop), 1));
    const long long most = capacity(call.player, Output::traps);
    // The tenth is cut down to the room that is left. With room for 5000 and 4800 held, 200 are
    // made and not 500. A full wall gives zero or less and is refused.
    const long long num = std::min(most / 10, most - countOf(call.player["PlayerTrap"]));
    if (!trap || num <= 0) throw Refused{tooMany};
    addCount(call.change("PlayerTrap"), "trap_id", trap->id, num);
    proclaim(call, "鬼斧神工，造成" + g_tr(trap->trap_name) + "×" + gameTools::groupedCount(num));
}

void cureHalf(Call& call) {
    // This is a copy, because the loop changes the very block it reads from.
    const Json wounded = call.player["PlayerSoldierInjured"];
    if (wounded.empty()) throw Refused{noWounded};
    long long cured = 0;
    for (const Json& some : wounded) {
        // Half is rounded up, so 5 wounded give 3 cured and a single one is cured, too.
        const long long soldier = numberIn(some, "soldier_id"), num = (numberIn(some, "num") + 1) / 2;
        cured += num;
        // The same number leaves the wounded and joins the soldiers, which keeps the total
        // unchanged.
        addCount(call.change("PlayerSoldierInjured"), "soldier_id", soldier, -num);
        addCount(call.change("PlayerSoldier"), "soldier_id", soldier, num);
    }
    proclaim(call, "妙手回春，伤兵" + gameTools::groupedCount(cured) + "人痊愈归营");
}

void collectTax(Call& call) {
    constexpr int hours = 3;
    // The order is fixed: currency 1 is gold and 5 is iron, and the index is the currency minus
    // one.
    constexpr const char* names[] = {"gold", "food", "wood", "stone", "iron"};
    Json& collected = call.data[std::to_string(tax)];
    // All five names appear in the reply, even those that no building yields.
    for (const char* name : names) collected[name] = 0;
    for (const Json& building : call.player["PlayerBuild"]) {
        // Each building pays what it would yield in 10800 seconds. Currency 0 marks one that
        // yields nothing, and it must be skipped before the index is formed.
        const auto [currency, amount] = harvestOf(call.player, building, hours * 3600);
        if (currency == 0) continue;
        collected[names[currency - 1]] = numberIn(collected, names[currency - 1]) + amount;
        give(call, {Consts::DropType::Resource, currency, amount});
    }
}

void recallArmies(Call& call) {
    constexpr int alreadyReturning = 10075;
    bool anyTurned = false;
    // Every march gets its turn, even after one has turned. The skill is refused only if none of
    // them could.
    for (Json& march : marchesOf(call.player))
        if (turnBack(call.player, march, call.now)) anyTurned = true;
    if (!anyTurned) throw Refused{alreadyReturning};
}

void talentUse(Call& call) {
    const long long id = call.number("talentId");
    const data::Master_skill* row = g_data->master_skill.find(id);
    Json* skill = findBy(call.change("PlayerMasterSkill"), "talent_id", id);
    // The skill must be in the table, owned, enabled and past its cooldown. Both pointers are
    // tested first, because the later tests read through them.
    if (!row || !skill || numberIn(*skill, "enable") != 1 || numberIn(*skill, "next_time") > call.now)
        throw Refused{requirementMissing};
    constexpr int lasting = 2 * 3600, half = 5000;
    (*skill)["next_time"] = call.now + row->cd;
    (*skill)["effect_time"] = row->duration ? call.now + lasting : 0;
    // The reply is emptied before the effects run, because collectTax writes its result into it.
    call.data = Json::object();
    static const std::map<long long, std::vector<const char*>> raised = {
        {haste, {"march_speed"}},
        {fury, {"infantry_atk_plus", "cavalry_atk_plus", "archer_atk_plus", "siege_atk_plus"}},
        {bulwark, {"wall_defense_plus"}},
        {plenty, {"gold_income", "food_income", "wood_income", "stone_income", "iron_income"}}};
    // Skills in this map only grant buffs for two hours; the others act at once through the
    // branches below.
    if (raised.contains(id))
        for (const char* name : raised.at(id)) grantFor(call, name, half, lasting);
    if (id == traps) makeTraps(call);
    if (id == tax) collectTax(call);
    if (id == cure) cureHalf(call);
    if (id == recall) recallArmies(call);
    if (id == rest) {
        // Only the gap up to the most is given, so the skill fills the stamina without going over.
        const long long missing = mostStamina(call.player) - restoreStamina(call);
        give(call, {Consts::DropType::Resource, Consts::AllCurrencyType::Move, static_cast<int>(missing)});
    }
}

// ---- the rest

// The second build queue, hired for two days at a time.
void buyExtraBuildQueue(Call& call) {
    // A request for 0 buys one unit and one for 50 buys 30. Three units cost 6000 and last 518400
    // seconds.
    const long long units = std::clamp(call.number("itemNum", 1), 1LL, 30LL);
    pay(call, Gem, 2000 * units);
    Json& queue = call.change("PlayerBuff")["build_queue"];
    const long long until = queue.is_object() && !queue["tmp"].empty() ? numberIn(queue["tmp"][0], "expire_time") : 0;
    // A running hire is extended from its end and a lapsed one from now. With 1000 seconds left,
    // one unit ends 173800 seconds from now.
    const long long end = std::max<long long>(until, call.now) + units * 172800;
    // The buff is replaced by a single timed part. The line that reads the old end relies on this,
    // since it looks at the first part only.
    queue = {{"v", 1}, {"tmp", Json::array({{{"v", 1}, {"expire_time", end}}})}};
}

void updatePushTag(Call& call) { call.change("Player")["push_tag"] = call.fields.value("pushTag", Json::array()); }

void changeSecretaryStatus(Call& call) {
    const long long status = call.number("status");
    if (status < 1 || status > 3) throw Refused{badRequest};
    call.change("PlayerInfo")["secretary_status"] = status;
}

// Takes the request and changes nothing, so that the client gets an ordinary answer.
void accept(Call&) {}

}  // namespace

void addPlayer(Methods& methods) {
    methods["Player/getBuff"] = getBuff;
    methods["player/getGeneralBuffByBuild"] = getGeneralBuffByBuild;
    methods["player/getItemBuff"] = getItemBuff;
    methods["Player/talentUse"] = talentUse;
    methods["player/buyExtraBuildQueue"] = buyExtraBuildQueue;
    methods["player/updatePushTag"] = updatePushTag;
    methods["player_info/changeSecretaryStatus"] = changeSecretaryStatus;
    methods["player/updateClientId"] = accept;
}

}  // namespace standin

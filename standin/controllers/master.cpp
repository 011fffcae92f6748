// The part of the controller "player" about the lord: name, portrait, treasures and talents.
#include "core/Consts.h"
#include "data/prices.h"
#include "data/tables.h"
#include "standin/alliances.h"
#include "standin/bonuses.h"
#include "standin/controllers.h"
#include "standin/lessons.h"
#include "standin/rules.h"
#include "state/format.h"

namespace standin {
namespace {

// Serves the requests about the lord: a new name or portrait, wearing treasures, learning and
// resetting talents, and the page of attributes. Name, portrait and a talent reset are paid for
// before they are written, so a refused payment leaves them as they were. Prices are given as rows
// of the price table, which also decides the currency. Talents carry bonuses with them:
// `talentAdd` grants those of the new row, and `talentReset` revokes them again.
void payGems(Call& call, int costRow) {
    const data::Amount price = data::priceOfRow(costRow);
    pay(call, price.currency, price.num);
}

// Looks at the other accounts and at the allies, who need not have an account. The names must be
// exactly equal to clash.
bool isTaken(Call& call, const std::string& nick) {
    const auto bearsIt = [&](const Json& lord) { return lord.value("nick", "") == nick; };
    return std::ranges::any_of(
               call.world.players,
               [&](auto& known) { return &known.second != &call.player && bearsIt(known.second["Player"]); }) ||
           std::ranges::any_of(alliesOf(call.player), [&](const Json& ally) { return bearsIt(ally["Player"]); });
}

// The first name is free. Afterwards the game takes a card, or gems if there is none.
void rename(Call& call) {
    constexpr int card = 22700, price = 10800;
    const std::string nick = call.text("nick");
    if (nick.empty()) throw Refused{requirementMissing};
    if (isTaken(call, nick)) throw Refused{nickTaken};
    Json& info = call.change("PlayerInfo");
    // The flag is set with the first name, so from the second name on a card or gems are due.
    if (numberIn(info, "first_nick") == 0)
        info["first_nick"] = 1;
    else if (findBy(call.player["PlayerItem"], "item_id", card))
        takeItem(call, card, 1);
    else
        payGems(call, price);
    call.change("Player")["nick"] = nick;
}

void alterPlayer(Call& call) {
    constexpr int name = 1, price = 10900;
    // Type 1 is the name; other values are treated as a change of portrait.
    if (call.number("type") == name) return rename(call);
    // The portrait must exist in the table, which is checked before the gems are taken.
    if (!g_data->res_head.find(call.number("avatar_id"))) throw Refused{requirementMissing};
    payGems(call, price);
    call.change("Player")["avatar_id"] = call.number("avatar_id");
}

void equipMasterOff(Call& call) {
    Json* treasure = findBy(call.change("PlayerEquipMaster"), "id", call.number("id"));
    if (!treasure) throw Refused{noEquipment};
    // A treasure that isn't worn has status 0 and position -1.
    treasure->update({{"status", 0}, {"position", -1}});
}

void equipMasterOn(Call& call) {
    Json& treasures = call.change("PlayerEquipMaster");
    Json* treasure = findBy(treasures, "id", call.number("new_id"));
    if (!treasure) throw Refused{noEquipment};
    // Clears the position first, so that it holds one treasure at most. If the chosen treasure is
    // already worn there, it is taken off here and put on again below.
    for (Json& other : treasures)
        if (numberIn(other, "status") == 1 && numberIn(other, "position") == call.number("position"))
            other.update({{"status", 0}, {"position", -1}});
    treasure->update({{"status", 1}, {"position", call.number("position")}});
}

void talentAdd(Call& call) {
    // `PlayerTalent` has one entry for each kind: `id` is the kind and `talent_id` the row reached
    // so far.
    const int kind = static_cast<int>(call.number("talentTypeId"));
    Json& talents = call.change("PlayerTalent");
    data::Ints learnt;
    for (const Json& talent : talents) learnt.push_back(static_cast<int>(numberIn(talent, "talent_id")));
    Json* own = findBy(talents, "id", kind);
    const data::Talent* row = own ? g_data->talent.find(numberIn(*own, "talent_id")) : nullptr;
    // A learnt kind goes on to its next row, a new kind begins with its first. A null means that
    // there is nothing further to learn.
    const data::Talent* next = row ? data::nextTalent(*row) : data::firstTalent(kind);
    Json& lord = call.change("Player");
    // Whether a talent is open depends on the others learnt, and this is asked only when a kind is
    // begun, not when it is raised.
    if (!next || (!own && !data::isTalentOpen(*next, learnt))) throw Refused{requirementMissing};
    if (numberIn(lord, "level") < next->master_level || numberIn(lord, "talent_num_remain") < next->cost)
        throw Refused{requirementMissing};
    lord["talent_num_remain"] = numberIn(lord, "talent_num_remain") - next->cost;
    // Raising replaces the row in the existing entry; only a new kind adds an entry.
    if (own)
        (*own)["talent_id"] = next->id;
    else
        talents.push_back({{"id", kind}, {"talent_id", next->id}});
    grant(call, *next);
    // Only some talents bring a skill, namely those whose id is also found in `master_skill`.
    if (g_data->master_skill.find(next->id))
        call.change("PlayerMasterSkill")
            .push_back({{"talent_id", next->id}, {"enable", 1}, {"effect_time", 0}, {"next_time", 0}});
}

void talentReset(Call& call) {
    constexpr int item = 23601, price = 30601;
    if (findBy(call.player["PlayerItem"], "item_id", item))
        takeItem(call, item, 1);
    else
        payGems(call, price);
    Json& lord = call.change("Player");
    // The total includes the points already spent, so all of them can be spent again.
    lord["talent_num_remain"] = lord["talent_num_total"];
    // The bonuses are revoked before the list is emptied, because the list is what tells which
    // rows were learnt.
    for (const Json& talent : call.player["PlayerTalent"])
        if (const data::Talent* row = g_data->talent.find(numberIn(talent, "talent_id"))) revoke(call, *row);
    call.change("PlayerTalent") = Json::array();
    call.change("PlayerMasterSkill") = Json::array();
}

// The lord's power, the counts of the lord's deeds, and every attribute that is a buff.
void playerInfoDetail(Call& call) {
    enum { allPower = 1, powerOfTroops = 2, kills = 15, healed = 17 };
    const Json& lord = call.player["Player"];
    call.data = Json::object();
    const auto tell = [&call](int attribute, long long num) {
        // The response is keyed by the attribute's number as text, and the counts are sent as
        // formatted text.
        call.data[std::to_string(attribute)] = gameTools::groupedCount(num);
    };
    tell(allPower, numberIn(lord, "power"));
    tell(powerOfTroops, troopPower(call.player));
    tell(kills, numberIn(lord, "kill_soldier_num"));
    tell(healed, numberIn(call.player.hidden["deeds"], std::to_string(deed::heal).c_str()));
    // The index is the attribute and the value is the id of its buff. Attributes without a row in
    // the buff table are skipped; one that has a row would replace a count told above under the
    // same number.
    for (int attribute = 1; attribute < std::ssize(buffOfAttribute); ++attribute)
        if (const data::Buff* row = g_data->buff.find(buffOfAttribute[attribute]))
            call.data[std::to_string(attribute)] =
                data::BuffValue{row->buff_type, buff(call.player, row->name.c_str()).value}.shown();
}

}  // namespace

void addMaster(Methods& methods) {
    methods["player/alterPlayer"] = alterPlayer;
    methods["player/equipMasterOn"] = equipMasterOn;
    methods["player/equipMasterOff"] = equipMasterOff;
    methods["Player/talentAdd"] = talentAdd;
    methods["Player/talentReset"] = talentReset;
    methods["player/playerInfoDetail"] = playerInfoDetail;
}

}  // namespace standin

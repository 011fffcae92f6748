// The controller "study": generals who study.
#include "data/tables.h"
#include "standin/controllers.h"
#include "standin/jobs.h"
#include "standin/rules.h"

namespace standin {
namespace {

// Positions 1 and 2 are open from the start and up to five more can be bought, so the highest is
// 7.
constexpr int firstSlots = 2, mostBought = 5, expPerHour = 300;

// A slot gets its record at the first use of its position. In a record, type 0 means that nobody
// is studying there and general_id 0 that the seat is empty.
Json& slotAt(Call& call) {
    const long long position = call.number("position");
    if (position < 1 || position > firstSlots + numberIn(call.player["Player"], "study_pay_num"))
        throw Refused{wrongPlace};
    Json& slots = call.change("PlayerStudy");
    if (Json* slot = findBy(slots, "position", position)) return *slot;
    slots.push_back({{"position", position}, {"type", 0}, {"general_id", 0}});
    return slots.back();
}

Json& idleSlot(Call& call) {
    Json& slot = slotAt(call);
    if (numberIn(slot, "type")) throw Refused{atWork};
    return slot;
}

// Freeing a slot leaves its general_id alone, so the general keeps the seat and can begin again at
// once.
void finishStudies(Call& call) {
    for (Json& slot : call.change("PlayerStudy")) {
        if (!numberIn(slot, "type") || numberIn(slot, "end_time") > call.now) continue;
        if (Json* general = findBy(call.change("PlayerGeneral"), "general_id", numberIn(slot, "general_id")))
            teach(*general, numberIn(slot, "gain_exp"));
        slot.update({{"type", 0}, {"gain_exp", 0}, {"start_time", 0}, {"end_time", 0}});
    }
}

void beginStudy(Call& call) {
    Json& slot = idleSlot(call);
    const data::Library* option = g_data->library.find(call.number("type"));
    if (!option) throw Refused{badRequest};
    if (!numberIn(slot, "general_id")) throw Refused{noGeneral};
    pay(call, Consts::AllCurrencyType::Gem, option->cost);
    slot["type"] = option->id;
    // The gain is fixed now, so a bonus that comes later doesn't change it. A time of 4 hours at
    // rate 1 gives 300 * 4 = 1200 before the bonus.
    slot["gain_exp"] = buff(call.player, "general_exp_plus").raised(expPerHour * option->time * option->rate);
    start(call, studyOf(slot), option->time * 3600);
}

void accelerateStudy(Call& call) {
    Json& slot = slotAt(call);
    const data::Library* option = g_data->library.find(numberIn(slot, "type"));
    if (!option) throw Refused{nothingRuns};
    const std::int64_t left = secondsLeft(call, studyOf(slot));
    // Started blocks of clear_time are paid in full: with 600, 601 seconds cost (601 + 599) / 600
    // = 2 gems and 600 seconds cost 1.
    pay(call, Consts::AllCurrencyType::Gem, (left + option->clear_time - 1) / option->clear_time);
    shorten(call, studyOf(slot), left);
    finishStudies(call);
}

// General 0 empties the seat. A general in any slot, even an idle one, is refused, so nobody holds
// two seats.
void seatGeneral(Call& call) {
    const long long general = call.number("generalId");
    if (general && !findBy(call.player["PlayerGeneral"], "general_id", general)) throw Refused{noGeneral};
    if (general && findBy(call.player["PlayerStudy"], "general_id", general)) throw Refused{atWork};
    idleSlot(call)["general_id"] = general;
}

void buySeat(Call& call) {
    constexpr int price = 101;
    const int bought = static_cast<int>(numberIn(call.player["Player"], "study_pay_num"));
    if (bought >= mostBought) throw Refused{soldOut};
    payByCount(call, price, bought + 1);
    call.change("Player")["study_pay_num"] = bought + 1;
}

}  // namespace

void addStudy(Methods& methods) {
    methods["Study/finish"] = finishStudies;
    methods["Study/begin"] = beginStudy;
    methods["Study/accelerate"] = accelerateStudy;
    methods["Study/setGeneral"] = seatGeneral;
    methods["Study/buyPosition"] = buySeat;
    methods["data/index/"] = [](Call& call) { call.data = call.world.run("data/index", call.fields, call); };
}

}  // namespace standin

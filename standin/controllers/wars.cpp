// The controller "pk": duels between single lords.
#include "data/tables.h"
#include "standin/controllers.h"
#include "standin/rules.h"

namespace standin {
namespace {

void syncDuelRankId(Call& call) {
    Json& record = call.change("PkPlayerInfo");
    record["prev_duel_rank_id"] = record["duel_rank_id"];
}

void getTimesBonus(Call& call) {
    Json& record = call.change("PkPlayerInfo");
    const data::Duel_times_bonus* row = g_data->duel_times_bonus.find(numberIn(record, "current_day_gain_id") + 1);
    if (!row || row->times > numberIn(record, "current_day_match_times")) throw Refused{notDone};
    record["current_day_gain_id"] = row->id;
    giveDrops(call, row->drops);
}

void getDailyAward(Call& call) {
    Json& record = call.change("PkPlayerInfo");
    if (numberIn(record, "daily_award_status") == 1) throw Refused{alreadyTaken};
    record["daily_award_status"] = 1;
    record["gain_daily_award_date"] = call.now;
    if (const data::Duel_rank* row = g_data->duel_rank.find(numberIn(record, "duel_rank_id")))
        giveDrops(call, row->daily_drop);
}

}  // namespace

void addPk(Methods& methods) {
    methods["pk/syncduelrankid"] = syncDuelRankId;
    methods["pk/gettimesbonus"] = getTimesBonus;
    methods["pk/getdailyaward"] = getDailyAward;
}

}  // namespace standin

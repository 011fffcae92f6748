#include "bench/first_showing.h"
#include "doors/warhall.h"
#include "standin/battles.h"

// The log of a large battle: how long its slowest frame takes before anything is drawn.
namespace {

double readBattleLog() {
    constexpr int playersASide = 50;
    bench::Arrived play;
    // Ids run from firstId, so party(100) holds 100 to 149 and party(200) holds 200 to 249, and no
    // fighter is on both sides.
    const auto party = [](int firstId) {
        standin::Party side;
        for (int id = firstId; id < firstId + playersASide; ++id)
            side.fighters.push_back({id, "领主" + std::to_string(id), 1 + id % 16, standin::madeUpTroops(22, id)});
        return side;
    };
    const standin::Json detail = standin::battleReport(standin::fight(party(100), party(200)), 1);
    play.server.answers["army/getbattlelogdetail"] = [&](standin::Call& call) {
        call.data["guildBattleLogDetail"] = {{"id", 1}, {"type", "1"}, {"is_win", "1"}, {"detail", detail}};
    };
    // Made only now, after the fight and its report have been worked out, so that their cost stays
    // out of the result.
    const FrameWatch watch;
    BattleRecordInfoView::open(1);
    play.wait(3).tap("btn_close");
    return watch.slowest();
}
const bench::FirstShowing log{"readBattleLog", readBattleLog, "a battle log of 50 players a side, slowest frame", 8};

}  // namespace

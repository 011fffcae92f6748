#pragma once
#include "duel/Duel.h"
#include "duel/lineup.h"
#include "game/duel/LiveDuel.h"
#include "stage/director.h"
#include "tests/play/play.h"

// Duels for tests, pictures and benches, without a server.
namespace duels {

inline duel::PkLineup lineup(const char* nick, int first, int second, int third) {
    duel::PkLineup side;
    side.nick = nick, side.duel_rank_id = 1;
    side.general_1.general_id = first, side.general_2.general_id = second, side.general_3.general_id = third;
    return side;
}
inline duel::PkLineup red() { return lineup("红方", 10106, 10050, 10093); }
inline duel::PkLineup blue() { return lineup("蓝方", 10093, 10106, 10050); }

inline duel::StepLog fought(const duel::PkLineup& left, const duel::PkLineup& right, unsigned seed) {
    duel::Duel played(duel::inputOf(left, right, duel::PkInfo::sparring), duel::seededDraw(seed));
    played.playToTheEnd();
    return played.log();
}

inline duel::LiveDuel& open(const duel::PkLineup& left = red(), const duel::PkLineup& right = blue()) {
    return *openWindow<duel::LiveDuel>(duel::inputOf(left, right, duel::PkInfo::sparring), duel::seededDraw(1),
                                       [](auto&) {});
}

// Drags between two points of the floor. With `lift` false the finger stays down.
inline void drag(Play& play, Vec2 from, Vec2 to, bool lift = true) {
    const Node& field = *play.find("duel_field");
    stage::director().touchBegin(0, field.toWorld(from));
    stage::director().touchMove(0, field.toWorld(to));
    if (lift) stage::director().touchEnd(0, field.toWorld(to));
    play.wait(0.05);
}

// Waits until `reached` is true. Returns false if that takes too long.
inline bool waitFor(Play& play, const std::function<bool()>& reached, double seconds = 60) {
    for (; seconds > 0 && !reached(); seconds -= 0.05) play.wait(0.05);
    return reached();
}

}  // namespace duels

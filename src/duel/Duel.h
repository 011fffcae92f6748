#pragma once
#include <cstdint>

#include "data/contests.h"
#include "duel/stepLog.h"

namespace duel {

// Chance of a duel's own: the same seed gives the same draws on every machine.
data::Draw seededDraw(std::uint32_t seed);

// One duel from its input to its last round, without screen or clock. The same input, draws and choices give the same
// log.
//
//     while (!duel.over()) {
//         duel.openRound();
//         duel.chooseAutomatically();
//         duel.resolve();
//     }
class Duel {
public:
    Duel(PkInfo input, data::Draw draw);

    void openRound();  // the next one; after a decided bout, the first of the next bout
    void choose(Side side, const Choice& choice) { now().of(side).operate = choice; }
    void answer();  // the computer's choice, after the player's
    void chooseAutomatically();
    void resolve();
    void playToTheEnd();

    int getSeason() const { return season_; }  // 0 before the first round
    int getRound() const { return season_ ? static_cast<int>(log_.season(season_).rounds.size()) : 0; }
    bool over() const;  // after three bouts, or two that ended alike

    const PkInfo& input() const { return input_; }
    const StepLog& log() const { return log_; }
    const data::Duel_map_para& floor() const { return floor_; }

private:
    Round& now() { return log_.seasons.at(season_ - 1).rounds.back(); }

    PkInfo input_;
    data::Draw draw_;
    const data::Duel_map_para& floor_;
    StepLog log_;
    int season_ = 0;
};

}  // namespace duel

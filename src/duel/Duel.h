#pragma once
#include <cstdint>

#include "data/contests.h"
#include "duel/stepLog.h"

namespace duel {

// Makes a source of random numbers. The same seed gives the same numbers on every machine.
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

    void openRound();  // begins the next round, and a new bout when the last one is decided
    void choose(Side side, const Choice& choice) { now().of(side).operate = choice; }
    void answer();  // makes the computer's choice, once the player's is made
    void chooseAutomatically();
    void resolve();
    void playToTheEnd();

    int getSeason() const { return season_; }  // 0 before the first round
    int getRound() const { return season_ ? static_cast<int>(log_.season(season_).rounds.size()) : 0; }
    bool over() const;  // after three bouts, or after two with the same result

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

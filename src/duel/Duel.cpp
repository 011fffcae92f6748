/*
 * Runs a duel round by round and keeps its course in one log. A round is opened with the state of
 * both fighters, takes a choice for each side, and is then resolved; the next opening reads what
 * that left behind. `season_` counts bouts from 1, hence the index `season_ - 1`. All chance comes
 * from `draw_`, so one more draw shifts all later ones.
 */
#include "duel/Duel.h"

#include <random>

#include "data/tables.h"
#include "duel/opponent.h"
#include "duel/round.h"

namespace duel {
namespace {

const data::Duel_map_para& theFloor() {
    const data::Duel_map_para* floor = g_data->duel_map_para.find(StepLog::map);
    if (!floor) throw std::runtime_error("the duel has no floor");
    return *floor;
}

Corner cornerOf(const PkInfo& input, Side side, const data::Ints& start) {
    return {heroOf(input, side, 0), heroOf(input, side, 1), heroOf(input, side, 2),
            Point{double(start.at(0)), double(start.at(1))}, side == A ? 0.0 : 180.0};
}

}  // namespace

data::Draw seededDraw(std::uint32_t seed) {
    // The C++ standard fixes the numbers of this generator but not those of its distributions, so none is used.
    return [generator = std::mt19937(seed)](int least, int most) mutable {
        // Scales 32 random bits to the range and keeps the product's upper half. For 1 to 100, the
        // number 2147483648 gives 50, so the result is 51. `most` must not be below `least`.
        return least +
               static_cast<int>(std::uint64_t{generator()} * static_cast<std::uint64_t>(most - least + 1) >> 32);
    };
}

Duel::Duel(PkInfo input, data::Draw draw) : input_(std::move(input)), draw_(std::move(draw)), floor_(theFloor()) {
    log_.corners = {cornerOf(input_, A, floor_.position_left), cornerOf(input_, B, floor_.position_right)};
    for (Season& season : log_.seasons) season.first = draw_(1, 2) == 1 ? A : B;
}

void Duel::openRound() {
    const bool newBout = season_ == 0 || log_.season(season_).outcome;
    if (newBout) ++season_;
    // Built apart and appended last, because `now()` must still mean the previous round while its
    // results are copied. `value()` throws if they are missing.
    Round round;
    for (const Side side : {A, B}) {
        const Corner& corner = log_.corners[side];
        Turn& turn = round.of(side);
        turn.origin_heroPart = newBout ? corner.hero(season_) : now().of(side).results_heroPart.value();
        turn.origin = newBout ? Stand{corner.startPoint, corner.startAngle} : now().of(side).final.value();
    }
    log_.seasons.at(season_ - 1).rounds.push_back(std::move(round));
}

void Duel::answer() {
    const Side own = input_.selfGroup, enemy = other(own);
    // Reads the position that the player has chosen, and throws if there is none yet.
    choose(enemy, chooseAgainst(profileOf(now().of(enemy), input_.teams[enemy].duel_rank_id),
                                profileOf(now().of(own), input_.teams[own].duel_rank_id),
                                now().of(own).operate.value().position, floor_, draw_));
}

void Duel::chooseAutomatically() {
    const Side own = input_.selfGroup, enemy = other(own);
    const BothChoices both = chooseBoth(profileOf(now().of(own), input_.teams[own].duel_rank_id),
                                        profileOf(now().of(enemy), input_.teams[enemy].duel_rank_id), floor_, draw_);
    choose(own, both.own);
    choose(enemy, both.enemy);
}

void Duel::resolve() { operateForce(log_.seasons.at(season_ - 1), floor_, draw_); }

void Duel::playToTheEnd() {
    while (!over()) {
        openRound();
        chooseAutomatically();
        resolve();
    }
}

bool Duel::over() const {
    // With wins A, A the duel ends after bout 2; with A, B it needs bout 3.
    return log_.season(bouts).outcome || (log_.season(2).outcome && log_.season(1).win == log_.season(2).win);
}

}  // namespace duel

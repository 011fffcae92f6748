#pragma once

namespace data {
struct Duel_rank;
}

// The arena's celebrations. Each covers the screen. Once it has played, a tap closes it.
namespace FightRankLevelUpEffect {
void playFightResultScore(int left, int right);  // bouts that each side has won
void playBigRankLevelUp(const data::Duel_rank& to);
void playSmallRankLevelUp(const data::Duel_rank& from, const data::Duel_rank& to);
}  // namespace FightRankLevelUpEffect

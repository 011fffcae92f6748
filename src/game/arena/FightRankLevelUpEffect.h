#pragma once

namespace data {
struct Duel_rank;
}

// The arena's celebrations. Each covers the screen until it has played and the player taps it away.
namespace FightRankLevelUpEffect {
void playFightResultScore(int left, int right);  // bouts won
void playBigRankLevelUp(const data::Duel_rank& to);
void playSmallRankLevelUp(const data::Duel_rank& from, const data::Duel_rank& to);
}  // namespace FightRankLevelUpEffect

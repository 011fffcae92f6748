#pragma once
#include <vector>

#include "data/contests.h"
#include "kit/rewardStrip.h"

// The pop-ups of the time-limited match.
namespace limitMatch {
enum class Span { stage = 1, period };  // as limit_match/rank numbers them

// A reward is a chest: what is in it.
std::vector<data::DropTriple> contentsOf(const data::Time_Limit_Match_Point_drop& reward);
}  // namespace limitMatch

namespace LimitTimeMatchAwardList {
void open(int matchId, int scoreNum);  // what that score wins
}
namespace LimitTimeMatchTabList {
void open(int matchId, limitMatch::Span currentOrTotal);  // the ranking, and what its places win
}
namespace LimitTimeMatchRankList {
void open(limitMatch::Span type);  // the ranking alone
}
namespace LimitTimeMatchHistoryRankList {
void open();  // the winners of earlier periods
}

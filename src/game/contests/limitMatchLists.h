#pragma once
#include <vector>

#include "data/contests.h"
#include "kit/rewardStrip.h"

// The pop-ups of the time-limited match.
namespace limitMatch {
enum class Span { stage = 1, period };  // values of limit_match/rank

// The contents of the chest that a reward consists of.
std::vector<data::DropTriple> contentsOf(const data::Time_Limit_Match_Point_drop& reward);
}  // namespace limitMatch

namespace LimitTimeMatchAwardList {
void open(int matchId, int scoreNum);  // the rewards of a score
}
namespace LimitTimeMatchTabList {
void open(int matchId, limitMatch::Span currentOrTotal);  // the ranking, with the rewards of its places
}
namespace LimitTimeMatchRankList {
void open(limitMatch::Span type);  // the ranking alone
}
namespace LimitTimeMatchHistoryRankList {
void open();  // the winners of earlier periods
}

#pragma once
#include "game/wars/warReplies.h"

// The alliance's past rounds of the guild war.
namespace MatchRecordView {
void open(const std::vector<CrossMatchRecord>& history);
}

// What winners and losers of the guild war are given.
namespace MatchRewardView {
void open();
}

#pragma once
#include "game/wars/warReplies.h"

// The alliance's earlier rounds of the guild war.
namespace MatchRecordView {
void open(const std::vector<CrossMatchRecord>& history);
}

// The rewards for winners and losers of the guild war.
namespace MatchRewardView {
void open();
}

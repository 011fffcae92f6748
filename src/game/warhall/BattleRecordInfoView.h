#pragma once
#include "game/warhall/BattleRecordView.h"

// One battle of the war hall's log in full; also one that was shared in the chat.
namespace BattleRecordInfoView {
void open(long long battleLogId, GotoPos gotoPos = {});
}

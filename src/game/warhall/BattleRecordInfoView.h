#pragma once

// One battle of the war hall's log.
namespace BattleRecordInfoView {
void open(long long id);
}

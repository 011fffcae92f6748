#pragma once

// The battles that the alliance has fought.
namespace BattleRecordView {
void open();                // asks for them first
void openOfType(int type);  // only those of one BattleSubType
}  // namespace BattleRecordView

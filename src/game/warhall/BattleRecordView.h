#pragma once

// The battles that the alliance has fought.
namespace BattleRecordView {
void open();  // asks for them first
}

#pragma once
#include <functional>
#include <optional>
#include <string>

using GotoPos = std::function<void(int x, int y)>;  // shows that tile of the world map
inline std::string tileText(int x, int y) { return "x:" + std::to_string(x) + " y:" + std::to_string(y); }

// The battles that the alliance has fought.
namespace BattleRecordView {
enum Kind { stronghold = 9, invasion };
void open(std::optional<int> kind = {}, GotoPos gotoPos = {});  // asks for them first; without a kind for all
}  // namespace BattleRecordView

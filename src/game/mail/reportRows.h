#pragma once
#include <functional>
#include <span>

#include "game/mail/battleReport.h"
#include "kit/ui.h"

// The parts of reports. A row is 912 points wide and has a half for each side. A half also stands alone in the window
// about one player.
namespace reportRows {

inline constexpr double width = 912, halfWidth = 452;

inline void write(Node& below, std::string_view label, std::string_view text) { below.get<Label>(label).setText(text); }
std::string number(double value);  // 1,234 or 0.5

// ---- rows
NodePtr stack(const std::vector<NodePtr>& parts, double gap = 4);  // from the top; null parts leave no gap
NodePtr sideBySide(NodePtr left, NodePtr right);                   // either may be null
// Row `index` of two lists that stand side by side. `makeHalf` gets an entry, and whether it is at the right.
template <class List, class MakeHalf>
NodePtr pair(const List& left, const List& right, std::size_t index, const MakeHalf& makeHalf) {
    return sideBySide(index < left.size() ? makeHalf(left[index], false) : nullptr,
                      index < right.size() ? makeHalf(right[index], true) : nullptr);
}
NodePtr inTwoColumns(const std::vector<NodePtr>& halves);
NodePtr title(std::string_view left, std::string_view right = {});
NodePtr damageTitle(std::string_view left, std::string_view right);
NodePtr statistic(const std::string& key, long long left, long long right);
NodePtr bonuses(const data::Value& leftBuff, const data::Value& rightBuff);
NodePtr gifts(std::span<const data::DropTriple> items);  // six in a row

// ---- halves
NodePtr figure(std::string_view name, std::string_view value);
// With `standIn`, a general whose soldiers are unknown is shown with plain ones.
NodePtr unit(const battleReport::Unit& unit, bool standIn = false);
NodePtr skill(const GodSkillRecord& record, const BattleReportData& report,
              battleReport::ShownIn where = battleReport::ShownIn::mail);

// These show a whole player, and have a button that calls `detail`.
using Detail = std::function<void()>;
NodePtr playerTroops(const BattlePlayerData& player, Detail detail);
NodePtr playerSkills(const BattlePlayerData& player, const std::string& markup, Detail detail);

// Two numbers with a bar each. Windows format and scale them in their own ways.
struct DamageBars {
    std::string dealt, taken;
    double dealtPercent{}, takenPercent{};
};
NodePtr unitDamage(int soldierId, const std::string& name, const DamageBars& bars);
NodePtr playerDamage(const BattlePlayerData& player, const DamageBars& bars, Detail detail);
void showBars(Node& half, const DamageBars& bars);
DamageBars barsOf(battleReport::Damage damage, battleReport::Damage scale);  // whole numbers

// Opens a small window with a list of halves, under the name of their player.
void openDetail(const std::string& heading, const std::vector<NodePtr>& halves);
std::string headingOf(const BattlePlayerData& player, int battleKind);

}  // namespace reportRows

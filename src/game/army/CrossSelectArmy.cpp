/*
 * Lets the player set the soldiers of one unit in a war. The constructor works out the two kinds
 * on offer and the largest number, then fills the cards and the slider. Taps and slides change
 * just soldier_ and num_, which handBack passes to the caller's callback.
 */
#include "game/army/CrossSelectArmy.h"

#include "core/Consts.h"
#include "core/localization.h"
#include "data/tables.h"
#include "kit/icons.h"
#include "state/format.h"

namespace {

constexpr const char* cards[] = {"kind_1", "kind_2"};

// Wars use the two highest kinds of each arm.
int firstKindOf(int generalId) {
    // Each arm has its own block of 10000 ids: soldier_type 3 gives 30019, and the second card
    // takes 30020. A general without a row counts as arm 1.
    const data::General* general = GeneralMode::GetBasicInfo(generalId, 1);
    return (general ? general->soldier_type : 1) * 10000 + 19;
}

}  // namespace

// The limit is the unit's own soldiers plus the idle ones, capped by the general's unit size: 300
// held, 500 idle and a size of 600 give 600.
CrossSelectArmy::CrossSelectArmy(const ArmySource& source, const PlayerArmyUnit& unit, Picked picked)
    : Picker("guildwar_juntuan_info", "btn_ok"),
      picked_(std::move(picked)),
      firstKind_(firstKindOf(unit.general_id)),
      most_(static_cast<int>(
          std::min<long long>(unit.soldier_num + source.idleSoldiers(), source.unitSize(unit.general_id)))) {
    for (int soldier = firstKind_; const char* name : cards) {
        Node& card = ui(name);
        showIcon(card.get("icon"), {Consts::DropType::Soldier, soldier, 0},
                 {.fits = false, .count = false, .tip = false});
        if (const data::Soldier* row = SoldierMode::GetBasicInfo(soldier))
            card.get<Label>("name").setText(g_tr(row->soldier_name));
        actOn(card, [this, soldier] { mark(soldier); });
        ++soldier;
    }
    mark(unit.soldier_id);

    ui("counting").setVisible(source.buysSoldiers());
    auto& slider = ui<Slider>("slider");
    slider.setMaximum(most_);
    slider.setEnabled(most_ > 0);
    // This must come before setValue, because it sets the num_ that the slider starts from.
    showCount(std::min(unit.soldier_num, most_));
    slider.setValue(num_);
    slider.changed.on(life(), [this, &slider] { showCount(static_cast<int>(slider.value())); });
}

// A unit with neither of the two kinds shows no mark. It gets the first kind.
void CrossSelectArmy::mark(int soldierId) {
    soldier_ = soldierId == firstKind_ + 1 ? soldierId : firstKind_;
    for (int soldier = firstKind_; const char* name : cards) ui(name).get("chosen").setVisible(soldier++ == soldierId);
}

void CrossSelectArmy::showCount(int num) {
    num_ = num;
    setText("count", gameTools::groupedCount(num) + "/" + gameTools::groupedCount(most_));
}

#pragma once
#include <array>
#include <functional>
#include <optional>
#include <vector>

#include "kit/Picker.h"
#include "kit/Tabs.h"
#include "state/ArmyMode.h"
#include "state/SoldierMode.h"

namespace data {
struct Soldier;
}
class SelectArmyView;

// One kind of soldiers with a slider for their number in the unit.
class SelectArmyItemView : public BaseWidget {
public:
    SelectArmyItemView(SelectArmyView& window, const PlayerSoldier& idle);

    const PlayerSoldier& getSoliderData() const { return idle_; }
    int getNum() const { return num_; }
    void setNum(int num);
    void setSelect(bool selected) { ui("Image_1_1").setVisible(selected); }
    void clearSider() { setNum(0); }

private:
    void choose(int num);
    void fillByTapping(Node& ball);
    void showFigures();
    void showSkills();

    SelectArmyView& window_;
    PlayerSoldier idle_;
    const data::Soldier& row_;
    int available_, most_, num_ = 0;
    std::optional<int> numBeforeTap_;  // value when a finger touched the ball, empty once it drags
};

// Chooses the soldiers of one unit. Tabs list the idle soldiers by arm.
class SelectArmyView : public Picker {
public:
    using Picked = std::function<void(int soldierId, int num)>;  // `num` 0 empties the unit

    // `unit` must have a general. When the player goes on to upgrade soldiers, `closeWin` closes the drill ground, and
    // `reopen` opens it again afterwards.
    SelectArmyView(const std::vector<PlayerSoldier>& idle, CropData unit, Picked clickCallback,
                   std::function<void()> closeWin, std::function<void()> reopen);

    // ---- for its cells
    int generalId() const { return unit_.generalData->general_id; }
    int inUnit(int soldierId) const;  // how many of that kind the unit has
    int preferredArm() const { return preferredArm_; }
    void highlight(SelectArmyItemView& cell);
    void setCurrent(SelectArmyItemView& cell);
    void upgrade(int soldierId);

private:
    static constexpr int tabs = 5;  // all kinds, then one for each arm

    void handBack() override;
    void group(std::vector<PlayerSoldier> idle);
    void showTab(int tab);
    std::vector<SelectArmyItemView*> cells() const;

    CropData unit_;
    Picked clickCallback_;
    std::function<void()> closeWin_, reopen_;
    int preferredArm_ = 0;
    Tabs tabs_;
    std::array<std::vector<PlayerSoldier>, tabs> groups_;
    SelectArmyItemView* current_ = nullptr;
};

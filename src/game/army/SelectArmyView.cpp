/*
 * Lets the player pick one kind of soldiers, and how many of them, for a single army unit. The
 * window first sorts the idle soldiers into one list per tab; opening a tab then builds a cell for
 * each kind on it. A cell keeps its slider and labels in step and reports a choice to the window,
 * which remembers the last chosen cell. When the window hands back its result, only that cell
 * counts, whatever the other sliders show. Cells hold a reference to the window, so it must
 * outlive them.
 */
#include "game/army/SelectArmyView.h"

#include <algorithm>

#include "core/localization.h"
#include "core/resManager.h"
#include "core/sceneManager.h"
#include "data/tables.h"
#include "doors/barracks.h"
#include "doors/guide.h"
#include "kit/airBox.h"
#include "state/format.h"

using stage::Answer, stage::Touch;

namespace {

enum { firstSlider = 1000205, fillArmyButton = 1000206 };

// An empty row for a kind that the tables lack.
const data::Soldier& rowOf(int soldierId) {
    // Static, because callers keep the returned reference: a cell stores it in row_ for its whole
    // life.
    static const data::Soldier none{};
    const data::Soldier* row = SoldierMode::GetBasicInfo(soldierId);
    return row ? *row : none;
}

// Highest level first. The sort is stable, so kinds of equal level keep the order in which they
// came in.
void sortByLevel(std::vector<PlayerSoldier>& soldiers) {
    std::ranges::stable_sort(soldiers, std::greater(),
                             [](const PlayerSoldier& s) { return rowOf(s.soldier_id).soldier_level; });
}

}  // namespace

// ---- one kind of soldiers

SelectArmyItemView::SelectArmyItemView(SelectArmyView& window, const PlayerSoldier& idle)
    : window_(window),
      idle_(idle),
      row_(rowOf(idle.soldier_id)),
      available_(static_cast<int>(idle.num) + window.inUnit(idle.soldier_id)),
      most_(std::min(g_ArmyMode->GetMaxArmyNum(window.generalId()), available_)) {
    // available_ counts the idle soldiers and those already in the unit, and most_ caps that by
    // what the general can lead. With 300 idle, 200 in the unit and a limit of 400, available_ is
    // 500 and most_ is 400. As most_ is computed from available_, available_ must stay declared
    // before it.
    LoadUI("xuanzhebudui01");
    showFigures();
    showSkills();

    const int inUnit = window.inUnit(idle.soldier_id);
    setSelect(inUnit > 0);
    auto& slider = ui<Slider>("Slider_1");
    slider.setMaximum(most_);
    slider.setEnabled(most_ > 0);
    // Not choose(): showing the present number must not count as a choice, or current_ would be
    // set before the player has done anything.
    setNum(inUnit);
    slider.changed.on(life(), [this, &slider] { choose(static_cast<int>(slider.value())); });
    // In the tutorial any move of the ball fills the whole unit.
    slider.released.on(life(), [this] {
        // Without a last shown step execute() is not even called, and the number stays as it was
        // dragged.
        if (g_guideManager->getLastShowStep() && g_guideManager->execute()) choose(most_);
    });
    fillByTapping(slider.ball());
    // A tap on the row chooses this kind with the number it shows, which may be 0.
    actOn(*this, [this] { choose(num_); });

    auto& raise = ui<Button>("Button_1");
    raise.setVisible(MilitaryCampData::getUpSoldierIsLock(idle.soldier_id));
    actOn(raise, [this] { window_.upgrade(idle_.soldier_id); });
}

// A tap on the ball fills an empty unit. A unit with soldiers keeps its number. There, a small move already counts as
// dragging.
void SelectArmyItemView::fillByTapping(Node& ball) {
    ball.onTouch({
        .begin =
            [this, &ball](const Touch& touch) {
                if (!ball.contains(touch.place)) return Answer::refuse;
                // Kept now, because the slider may change num_ while the finger is still down.
                numBeforeTap_ = num_;
                return Answer::watch;
            },
        .move =
            [this](const Touch& touch) {
                // The distance is measured from where the touch began. A finger that strays 5
                // points still fills an empty unit, but on a unit with soldiers it drags. Once
                // reset, the value stays empty until the next touch, so moving back does not make
                // it a tap again.
                const double steady = numBeforeTap_ == 0 ? 10 : 2;  // points that a finger may move and still tap
                if ((touch.place - touch.start).length() > steady) numBeforeTap_.reset();
            },
        .end =
            [this](const Touch&) {
                // Choosing the old number also undoes a tiny shift of the slider during the tap:
                // 120 stays 120, while 0 becomes most_.
                if (numBeforeTap_) choose(*numBeforeTap_ > 0 ? *numBeforeTap_ : most_);
            },
        .watches = true,
    });
}

void SelectArmyItemView::showFigures() {
    ui<Label>("Text_1").setText(g_tr(row_.soldier_name));
    ui("Image_3_1").setVisible(row_.soldier_type == window_.preferredArm());
    ui<Image>("Image_shuzi").setPath(resManager::getResPath(row_.img_level));
    ui<Image>("Image_3").setPath(resManager::getResPath(row_.img_portrait));

    const auto bonus = MilitaryCampData::getSoldierBuffValue(idle_.soldier_id);
    // The order follows Panel_xinx01 to Panel_xinx06. The first three must also match the order of
    // the buff values, which are read with the same index.
    const int values[] = {row_.attack, row_.defense, row_.life, row_.distance, row_.speed, row_.weight};
    for (int i = 0; i < 6; ++i) {
        Node& line = ui("Panel_xinx0" + std::to_string(i + 1));
        line.get<Label>("value").setText(gameTools::groupedCount(values[i]));
        if (i >= 3) continue;  // buffs raise only attack, defence and life
        const int more = bonus ? (*bonus)[i] : 0;
        // Without a bonus the label is emptied, so no "+0" appears.
        line.get<Label>("more").setText(more ? "+" + gameTools::groupedCount(more) : "");
    }
}

void SelectArmyItemView::showSkills() {
    const int skills[] = {row_.skill_1, row_.skill_2, row_.skill_3};
    for (int i = 0; i < 3; ++i) {
        const data::Soldier_skills* skill = g_data->soldier_skills.find(skills[i]);
        Node& place = ui("Image_jc0" + std::to_string(i + 1));
        // A skill id without a row hides its own place and the others do not move up, so there can
        // be a gap in the middle.
        place.setVisible(skill != nullptr);
        if (skill) place.get<Label>("Text_15_0").setText(g_tr(skill->soldier_skills_name));
    }
}

// The slider, the ball and the row all end up here. The cell's own number is set first;
// setCurrent() may then clear other cells, but not this one.
void SelectArmyItemView::choose(int num) {
    setNum(num);
    window_.highlight(*this);
    window_.setCurrent(*this);
}

void SelectArmyItemView::setNum(int num) {
    // Capped only from above: with most_ at 400, a request for 500 gives 400. If available_ is
    // 500, the last label then shows the 100 that stay outside the unit.
    num_ = std::min(num, most_);
    ui<Slider>("Slider_1").setValue(num_);
    ui<Label>("Text_9").setText(gameTools::groupedCount(num_) + "/" + gameTools::groupedCount(most_));
    ui<Label>("Text_6_0").setText(gameTools::groupedCount(available_ - num_));
}

// ---- the window

SelectArmyView::SelectArmyView(const std::vector<PlayerSoldier>& idle, CropData unit, Picked clickCallback,
                               std::function<void()> closeWin, std::function<void()> reopen)
    : Picker("xuanzhebudui", "btn_cancle"),
      unit_(std::move(unit)),
      clickCallback_(std::move(clickCallback)),
      closeWin_(std::move(closeWin)),
      reopen_(std::move(reopen)) {
    // Must come before group(), which puts this arm first. Without a row the value stays 0, which
    // is no arm's number, so the first tab is then sorted by level alone.
    if (const data::General* general = GeneralMode::GetBasicInfo(generalId(), 1))
        preferredArm_ = data::favouredArm(general->general_item_id);
    group(idle);
    g_guideManager->registComponent(fillArmyButton, ui("btn_cancle"));
    // The buttons stand in the order of groups_, whose lists are already filled when the first tab
    // is selected below.
    tabs_.wire(*this, {"Button_1", "Button_2", "Button_3", "Button_4", "Button_5"}, [this](int tab) { showTab(tab); });
    tabs_.select(0);
}

int SelectArmyView::inUnit(int soldierId) const {
    const auto& unit = unit_.armyUnitData;
    return unit && unit->soldier_id == soldierId ? unit->soldier_num : 0;
}

// Sorts the soldiers into tabs. On the tab with all kinds, the arm that the general leads best comes first.
void SelectArmyView::group(std::vector<PlayerSoldier> idle) {
    // The unit's own kind is listed even when none of them is idle.
    const int own = unit_.armyUnitData ? unit_.armyUnitData->soldier_id : 0;
    // The entry has 0 idle soldiers and passes the filter below only because it is the unit's own
    // kind.
    if (own != 0 && !std::ranges::count(idle, own, &PlayerSoldier::soldier_id)) idle.push_back({own, 0});
    for (const PlayerSoldier& soldiers : idle) {
        const bool ofUnit = soldiers.soldier_id == own;
        const int arm = rowOf(soldiers.soldier_id).soldier_type;
        // A kind whose arm is not 1 to 4 is dropped here and so is missing from the first tab as
        // well.
        if ((soldiers.num > 0 || ofUnit) && arm > 0 && arm < tabs) groups_[arm].push_back(soldiers);
    }
    std::vector<PlayerSoldier> others;
    for (int arm = 1; arm < tabs; ++arm) {
        auto& into = arm == preferredArm_ ? groups_[0] : others;
        into.insert(into.end(), groups_[arm].begin(), groups_[arm].end());
    }
    // The two lists are sorted apart and then joined, so a low level of the preferred arm still
    // stands before a high level of any other arm.
    sortByLevel(groups_[0]);
    sortByLevel(others);
    groups_[0].insert(groups_[0].end(), others.begin(), others.end());
}

void SelectArmyView::showTab(int tab) {
    // The old cells leave the list, so the pointer to one of them must go too. A choice made on
    // another tab is thereby forgotten.
    current_ = nullptr;
    auto& list = ui<ListView>("ListView_1");
    list.clear();
    const auto& soldiers = groups_[tab];
    ui("nobody").setVisible(soldiers.empty());
    // The callback may keep this reference, since groups_ does not change once the constructor has
    // filled it.
    list.fill(static_cast<int>(soldiers.size()), [this, &soldiers](int index) {
        auto cell = std::make_shared<SelectArmyItemView>(*this, soldiers[index]);
        if (index == 0) {
            g_guideManager->registComponent(firstSlider, cell->ui<Slider>("Slider_1").ball());
            later(0, [] { g_guideManager->execute(); });
        }
        return cell;
    });
}

std::vector<SelectArmyItemView*> SelectArmyView::cells() const {
    std::vector<SelectArmyItemView*> cells;
    // The cast holds because showTab() puts nothing but SelectArmyItemView into this list.
    for (const NodePtr& row : ui<ListView>("ListView_1").rows())
        cells.push_back(static_cast<SelectArmyItemView*>(row.get()));
    return cells;
}

void SelectArmyView::highlight(SelectArmyItemView& chosen) {
    for (SelectArmyItemView* cell : cells()) cell->setSelect(cell == &chosen);
}

// The first choice leaves the other sliders alone, so that the unit's present soldiers stay visible. Each further
// choice sets all others to 0.
void SelectArmyView::setCurrent(SelectArmyItemView& chosen) {
    // clearSider() goes through setNum() and not choose(), so the cleared cells do not become the
    // current one. A drag comes here with each change of value, so its second change already
    // clears the others.
    if (current_)
        for (SelectArmyItemView* cell : cells())
            if (cell != &chosen && cell->getNum() > 0) cell->clearSider();
    current_ = &chosen;
}

void SelectArmyView::upgrade(int soldierId) {
    // The unit's own kind only gets a toast, and both windows stay open.
    if (unit_.armyUnitData && unit_.armyUnitData->soldier_id == soldierId) return toast("drillUpdateInfo");
    SoldierUpgrade::createLayer(soldierId, {}, reopen_);
    close();
    if (closeWin_) closeWin_();
}

void SelectArmyView::handBack() {
    const bool wasEmpty = !unit_.armyUnitData || unit_.armyUnitData->soldier_num == 0;
    const bool couldFill = ui<ListView>("ListView_1").count() > 0;
    if (wasEmpty && couldFill && (!current_ || current_->getNum() == 0)) toast("armySliderHint");
    // The hint above does not stop this. A chosen cell at 0 is handed back and empties the unit,
    // while without any choice the callback is not called and the unit stays as it is.
    if (current_ && clickCallback_) clickCallback_(current_->getSoliderData().soldier_id, current_->getNum());
}

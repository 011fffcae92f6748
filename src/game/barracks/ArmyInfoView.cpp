/*
 * Shows the figures, skills and idle number of one kind of soldiers and lets the player dismiss
 * all the idle ones. The constructor fills the window from the soldier's table row, then setIdle()
 * stores the number that askToDismiss() checks and dismiss() sends. The buff bonuses come from
 * getSoldierBuffValue(), which is defined here but belongs to MilitaryCampData.
 */
#include "game/barracks/ArmyInfoView.h"

#include <cmath>
#include <cstdio>

#include "core/localization.h"
#include "core/resManager.h"
#include "data/tables.h"
#include "doors/barracks.h"
#include "doors/city.h"
#include "kit/airBox.h"
#include "kit/figureLine.h"
#include "kit/itemTips.h"
#include "kit/msgBox.h"
#include "state/BuffMode.h"
#include "state/SoldierMode.h"
#include "state/format.h"

namespace {

std::string perTenThousand(int value) {
    char text[32];
    // The tables hold these values times 10000: 12500 is shown as "1.25".
    std::snprintf(text, sizeof text, "%.2f", value / 10000.0);
    return text;
}

}  // namespace

ArmyInfoView::ArmyInfoView(int id, std::function<void()> dismissed) : id_(id), dismissed_(std::move(dismissed)) {
    loadUI("bingying_mianban");
    closeOn("btn_close");
    actOn("Button_jianhao", [this] { askToDismiss(); });
    if (const data::Soldier* soldier = SoldierMode::GetBasicInfo(id)) {
        showFigures(*soldier);
        showSkills(*soldier);
    }
    // Outside the row check, so the idle number appears even for an id without a table row.
    setIdle(g_SoldierMode->GetSoldierNumber(id));
}

// Gives the bonuses to attack, defense and life, in that order, or nothing when the soldier is
// unknown or no buffs are loaded. The buff value counts in ten-thousandths and the result is
// rounded down: attack 205 with a value of 1500 gives 30.75, so 30.
std::optional<std::array<int, 3>> MilitaryCampData::getSoldierBuffValue(int soldierId) {
    const data::Soldier* soldier = SoldierMode::GetBasicInfo(soldierId);
    if (!soldier || !g_BuffMode->GetData()) return {};
    const int base[] = {soldier->attack, soldier->defense, soldier->life};
    std::array<int, 3> bonus{};
    // A short add_buff list leaves the remaining bonuses at 0, and so does an unknown buff.
    for (std::size_t i = 0; i < bonus.size() && i < soldier->add_buff.size(); ++i)
        if (const data::Buff* buff = g_data->buff.find(soldier->add_buff[i]))
            bonus[i] = static_cast<int>(std::floor(base[i] * g_BuffMode->valueOf(buff->name) / 10000));
    return bonus;
}

void ArmyInfoView::showFigures(const data::Soldier& soldier) {
    setText("text_1", g_tr(soldier.soldier_name));
    ui<Image>("Text_mingc").setPath(resManager::getResPath(soldier.img_level));
    ui<Image>("portrait").setPath(resManager::getResPath(soldier.img_portrait));

    const auto bonus = MilitaryCampData::getSoldierBuffValue(id_);
    const int base[] = {soldier.attack, soldier.defense, soldier.life};
    for (int i = 0; i < 3; ++i) {
        const int more = bonus ? (*bonus)[i] : 0;
        showFigure(ui("Panel_tiao0" + std::to_string(i + 1)), gameTools::groupedCount(base[i]),
                   more > 0 ? "+" + gameTools::groupedCount(more) : "");
    }
    const std::string values[] = {gameTools::groupedCount(soldier.distance), perTenThousand(soldier.consumption),
                                  gameTools::groupedCount(soldier.speed), perTenThousand(soldier.power),
                                  gameTools::groupedCount(soldier.weight)};
    int line = 0;
    // The five values fill Panel_01 to Panel_05 in this order; Panel_06 belongs to setIdle().
    for (const std::string& value : values) ui("Panel_0" + std::to_string(++line)).get<Label>("value").setText(value);
}

void ArmyInfoView::showSkills(const data::Soldier& soldier) {
    const int skills[] = {soldier.skill_1, soldier.skill_2, soldier.skill_3};
    for (int i = 0; i < 3; ++i) {
        const data::Soldier_skills* skill = g_data->soldier_skills.find(skills[i]);
        // The three skill places are named Image_15 to Image_17 in the layout.
        Node& place = ui("Image_" + std::to_string(i + 15));
        place.setVisible(skill != nullptr);
        if (!skill) continue;
        const std::string name = g_tr(skill->soldier_skills_name);
        place.get<Label>("Text_15").setText(name);
        g_itemTips->tipStr(place, name, g_tr(skill->soldier_skill_introduction));
    }
}

void ArmyInfoView::setIdle(long long num) {
    idle_ = num;
    ui("Panel_06").get<Label>("value").setText(gameTools::groupedCount(num));
}

void ArmyInfoView::askToDismiss() {
    if (idle_ <= 0) return toast("SoldierFiredNotEnougt", Ctp::error);
    g_msgBox->confirm(g_tr("SoldierFiredStr"), bound([this] { dismiss(); }), Ctp::warning);
}

void ArmyInfoView::dismiss() {
    // On a refusal the window stays open with its number unchanged, so the player can try again.
    if (!carriedOut(g_vhHttp->ask("soldier/dismissSoldier", {{"soldierId", id_}, {"num", idle_}}))) return;
    toast("SoldierFiredS", Ctp::good);
    setIdle(0);
    // The caller hears of it before close(), while this window's members still exist.
    if (dismissed_) dismissed_();
    homeMapArmyShow::reviewShowWithServerData();
    close();
}

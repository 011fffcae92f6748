/*
 * Shows the hourly output of the farms beside the food that soldiers eat, and offers a way to the
 * farms. The constructor fills the texts once, from the state at that moment, and eatenAnHour()
 * adds up idle soldiers and army units for it. Nothing here refreshes the numbers while the layer
 * is open.
 */
#include "game/barracks/SoldierResDescLayer.h"

#include <cmath>

#include "core/Consts.h"
#include "core/localization.h"
#include "data/tables.h"
#include "doors/frame.h"
#include "game/barracks/MilitaryCampData.h"
#include "kit/icons.h"
#include "state/ArmyMode.h"
#include "state/BuffMode.h"
#include "state/SoldierMode.h"
#include "state/format.h"

namespace {

// The buff divides the army's share here, while the camps subtract its part.
double eatenAnHour() {
    double eaten = 0;
    // consumption counts in ten-thousandths: 25000 for 200 soldiers adds 2.5 * 200 = 500. An id
    // without a row adds nothing.
    const auto feed = [&](int soldierId, long long num) {
        if (const data::Soldier* row = g_data->soldier.find(soldierId))
            eaten += row->consumption / 10000.0 * double(num);
    };
    if (const auto idle = g_SoldierMode->GetData())
        for (const PlayerSoldier& soldiers : *idle) feed(soldiers.soldier_id, soldiers.num);
    if (const auto units = g_ArmyUnitMode->GetData())
        for (const PlayerArmyUnit& unit : *units) feed(unit.soldier_id, unit.soldier_num);
    const BuffMode::Final saved = g_BuffMode->getFinalBuffValueByBuffKeyName("food_out_debuff");
    // A rate is given in ten-thousandths; a value of another type is added to 1 as it is.
    return eaten / (1 + (saved.type == data::BuffKind::rate ? saved.value / 10000 : saved.value));
}

}  // namespace

SoldierResDescLayer::SoldierResDescLayer(std::function<void()> leave) : leave_(std::move(leave)) {
    loadUI("shibingxunlian_res");
    closeOn("mask", Taps::silent);

    constexpr int food = 10200;
    showIcon(ui("Panel_icon"), {Consts::DropType::Resource, food}, {.fits = false, .count = false, .tip = false});

    const double output = std::ceil(MilitaryCampData::getAllFarmlandsOutPut()), eaten = eatenAnHour();
    // Rounded before the split so that it can carry: 7.999 becomes 800 and shows as 8.00.
    const long long hundredths = std::llround(eaten * 100);
    auto& cost = ui<Label>("cost");
    cost.setText(localization::fill("-%s.%02d/h", {gameTools::groupedCount(hundredths / 100), hundredths % 100}));
    cost.setColor(eaten > output ? Consts::ColorType::Red : Consts::ColorType::Green);
    setText("output", gameTools::groupedCount(static_cast<long long>(output)) + "/h");
    setText("description", g_tr("CampDesc1") + "\n\n" + g_tr("CampDesc2") + "\n\n" + g_tr("CampDesc3"));

    actOn("btn_go", [this] {
        const auto farm = g_PlayerBuildMode->FindBuild_OriginID(m_BuildOriginType::food);
        // Without a farm the layer stays open and leave_ does not run.
        if (!farm) return;
        if (leave_) leave_();
        close();
        changeMapScene::gotoHomeAndOpenInterface_Place(farm->position);
    });
}

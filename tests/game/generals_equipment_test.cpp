#include "core/sceneManager.h"
#include "game/generals/EquipInfo.h"
#include "state/EquipmentlMode.h"
#include "state/GeneralMode.h"
#include "tests/play/play.h"
#include "tests/play/worlds.h"

namespace generals_equipment_test {

std::size_t windows() { return g_sceneManager->root(SceneManager::ui)->children().size(); }

TEST(Equipment, IsChangedInItsWindow) {
    Play play(aGrownPlayer());
    constexpr int armour = 2;
    const std::vector<PlayerEquipment> idle = g_EquipmentlMode->getIdleEquipsByType(armour);
    ASSERT_GE(idle.size(), 2u);
    const int general = g_GeneralMode->GetData()->front().general_id;
    const auto worn = [general] { return g_GeneralMode->getGeneralById(general)->armor_id; };
    int refreshed = 0;
    const auto openFor = [&](int equipId) {
        openWindow<EquipInfo>(general, armour, equipId)->setUpdateFuncWhenExit([&] { ++refreshed; });
        play.wait(0.2);
    };
    if (worn()) {
        openFor(worn());
        play.tap("Button_3");
        // The account may start with armour on; taking it off here must not count among the
        // changes checked below.
        refreshed = 0;
    }
    ASSERT_EQ(worn(), 0);

    openFor(0);
    play.tap("Button_1");  // puts on the best one, which is chosen at first
    EXPECT_GT(worn(), 0);
    EXPECT_EQ(refreshed, 1);

    openFor(worn());
    play.tap("btn_close");
    EXPECT_EQ(refreshed, 1) << "nothing was changed";

    openFor(worn());
    // The refusal meets one request: the first tap fails and leaves the window open, the second
    // goes through and brings the counter to 2.
    play.server.misbehave({.path = "equip", .kind = standin::World::Mischief::code, .number = 1});
    play.tap("Button_3");
    EXPECT_EQ(windows(), 1u) << "it stays open when the server says no";
    play.tap("Button_3");
    EXPECT_EQ(worn(), 0);
    EXPECT_EQ(refreshed, 2);
}

}  // namespace generals_equipment_test

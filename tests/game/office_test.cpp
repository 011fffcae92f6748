/*
 * Plays the office screen against a simulated player and checks what it shows and what the client
 * state holds afterwards. A test shapes the player's records before the world is built, opens
 * OfficeLayer, and waits for the list or window before tapping. Results are then read from the
 * controls or from g_GeneralMode. The records in the play object belong to the server side, so a
 * change made after opening needs a new request before the client can see it.
 */
#include "core/Consts.h"
#include "core/localization.h"
#include "data/tables.h"
#include "doors/generals.h"
#include "state/GeneralMode.h"
#include "tests/play/in_game.h"
#include "tests/play/play.h"
#include "tests/play/worlds.h"

namespace office_test {

TEST(Office, ShowsTheGodPageOnlyForGodGenerals) {
    Play play(aGrownPlayer());
    OfficeLayer::open();
    play.wait(1).tap("tab_god").wait(0.2);
    ASSERT_TRUE(play.shows("page_god"));
    stage::Node& list = *play.find("list");
    play.tapAt(list.toWorld({100, 30}));
    play.wait(0.2);  // a general further down the list
    EXPECT_FALSE(play.shows("tab_god"));
    EXPECT_TRUE(play.shows("page_base"));
}

TEST(Office, FollowsWhatAGeneralPutsOn) {
    int general = 0;
    Play play(aGrownPlayer([&general](standin::Player& player) {
        auto& record = player["PlayerGeneral"][0];
        // Remembers which general sits at index 0, so the final check reads the one whose armor
        // was cleared. The variable is declared before play because the callback captures it by
        // reference.
        general = record["general_id"];
        record["armor_id"] = 0;
    }));
    OfficeLayer::open();
    play.wait(1).tap("slot_2").wait(0.5).tap("Button_1").wait(0.5);
    EXPECT_GT(g_GeneralMode->getGeneralById(general)->armor_id, 0);
}

TEST(Office, ShowsWhatAGeneralWearsThoughTheAnswerWasLost) {
    InCity play(aGrownPlayer([](standin::Player& player) { player["PlayerGeneral"][0]["armor_id"] = 0; }));
    OfficeLayer::open();
    play.wait(1).tap("slot_2").wait(0.5);
    // Set after the slot is open and before Button_1, so that it hits the equip request.
    play.server.misbehave({.path = "General/equip", .kind = standin::World::Mischief::cut});
    play.tap("Button_1").wait(3);
    EXPECT_NE(play.find("slot_2")->get<Label>("piece").text(), "");
}

TEST(Office, StaysWithTheChosenGeneralWhenAnotherLeavesTheList) {
    InCity play;
    // Refers to the general's basic info, not to an entry of the list that is requested again
    // below.
    const data::General& third = *GeneralMode::GetBasicInfo(g_GeneralMode->GetData()->at(2).general_id, 1);
    OfficeLayer::open(third.id);
    play.wait(0.1);  // the list is still being filled
    play.player()["PlayerGeneral"].erase(0);
    g_GeneralMode->RequestData();
    // Tells the open layer to look at the list again after the request.
    g_gameCommon->dispatchEvent(Consts::CustomEvent::UpdateGenAttr);
    play.wait(1);
    EXPECT_EQ(play.text("general_name"), g_tr(third.general_name));
    EXPECT_EQ(dynamic_cast<ListView&>(*play.find("list")).count(), std::ssize(*g_GeneralMode->GetData()));
}

TEST(Office, IsEmptyWithoutGenerals) {
    InCity play(aGrownPlayer([](standin::Player& player) { player["PlayerGeneral"] = standin::Json::array(); }));
    OfficeLayer::open();
    play.wait(0.2).tap("slot_1").tap("slot_2");
    EXPECT_TRUE(play.sees("基础信息"));
    EXPECT_FALSE(play.shows("tab_god"));
}

}  // namespace office_test

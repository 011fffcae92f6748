#include "doors/territory.h"
#include "core/localization.h"
#include "doors/alliance.h"
#include "standin/records.h"
#include "tests/play/alliance_steps.h"
#include "tests/play/map_steps.h"

namespace territory_test {

using namespace allianceSteps;

// Asks for the map data first and gives the answer 0.2 seconds, so the record reflects what the
// server has just done. The record is returned as a copy and doesn't follow later changes, which
// is why callers fetch it again after an order or a skip.
BuildServerData onMap(Play& play, int element) {
    g_worldMap->requestMapAllData_Manual();
    play.wait(0.2);
    return mapSteps::element([&](const BuildServerData& build) { return build.map_element_id == element; });
}

// The open land is brought into view before its centre is tapped, since the tap needs a place on
// the screen. The tap opens the ring, whose buttons are named after their order, for example
// order_137. The pauses let the ring and then the chosen window appear.
void orderOnOpenLand(Play& play, int order) {
    const Tile land = mapSteps::openLand();
    g_worldMap->changeBigTileIndex_Manual(land, false);
    play.wait(0.1).tapAt(g_worldMap->position_2_worldPosition(worldGrid.bigTileIndex_2_positionCenter(land)));
    play.wait(0.5).tap("order_" + std::to_string(order)).wait(0.7);
}

TEST(Territory, TheRingsLeadToItsWindows) {
    OnMap play;
    standing(play, 1, 101);
    standing(play, 4, 801);
    // Each entry holds the element to tap, the order on its ring and the key of a text that the
    // window behind it must show.
    const struct {
        int element, order;
        const char* text;
    } ways[] = {{101, 109, "garrisonTroops"},
                {101, 110, "allianceBuildConstructed"},
                {801, 127, "allianceWarehouseSelectInTip"},
                {801, 128, "allianceWarehouseSelectOutTip"}};
    for (const auto& way : ways) {
        mapSteps::order(play, onMap(play, way.element), way.order);
        EXPECT_TRUE(play.sees(g_tr(way.text))) << way.order;
        // Closed before the next round, so that the text of this window can't satisfy the next
        // check.
        play.tap("btn_close");
    }
    orderOnOpenLand(play, 157);
    play.tap("btn_place").wait(0.5);
    EXPECT_TRUE(play.sees(g_tr("allianceInviteMoveBuild")));
}

TEST(Territory, IsPlacedFromTheCityAndFoundAgain) {
    InCity play;
    AllianceManorLayer::open();
    tapIn(play.wait(0.3), "place_1", "btn_place").wait(3);
    EXPECT_TRUE(play.shows("ghost"));
    // Leaves without placing anything; the building looked for below is put up by standing.
    play.tap("btn_leave").wait(0.5);

    standing(play, 1, 101);
    AllianceManorLayer::open();
    play.wait(0.3).tap("btn_position").wait(3);
    // Order 109 belongs to the ring of element 101, so its button shows that the map has arrived
    // at the building and opened the ring.
    EXPECT_TRUE(play.shows("order_109"));
}

TEST(Territory, AFortressIsPlacedBuiltMannedAndDismissed) {
    OnMap play;
    orderOnOpenLand(play, 137);
    EXPECT_FALSE(play.find("place_4")->get("btn_place").visible()) << "not open yet";
    tapIn(play, "place_1", "btn_place").wait(0.7).tap("btn_place").wait(0.5);

    AllianceManorInfoLayer::open(101, onMap(play, 101));
    play.wait(0.5).tap("join_1").wait(0.6).tap("btn_march").wait(0.5);
    ASSERT_EQ(play.server.count("Guild/gotoGuildBuild"), 1);
    g_sceneManager->clearAllNodeForUI();
    // Takes the end of the march from the server's own record. With 40 seconds left the skip is
    // 42, so the army has arrived and building has begun.
    play.skip(play.player().hidden["marches"].back()["end_time"].get<double>() - g_clock->getCurServerTime() + 2);

    AllianceManorInfoLayer::open(101, onMap(play, 101));
    EXPECT_EQ(play.text("status"), g_tr("allianceBuildConstructing"));
    const std::string before = play.text("value_1");
    // Slightly more than a second, so a value that moves with the seconds must have changed once.
    play.wait(1.1);
    EXPECT_NE(play.text("value_1"), before);
    play.skip(100).wait(1.1);
    EXPECT_EQ(play.text("value_1"), "10,000/10,000");

    // The window is opened again with a fresh record, in which the building has gone from
    // constructing to garrisoning.
    play.tap("btn_close");
    AllianceManorInfoLayer::open(101, onMap(play, 101));
    EXPECT_EQ(play.text("status"), g_tr("allianceBuildGarrisoning"));
    EXPECT_EQ(play.text("value_3"), "3/20");
    play.wait(0.5).tap("btn_home");
    agree(play);
    // The player's army has left, yet one entry remains in the garrison, so the building is
    // dismissed while it is still manned.
    EXPECT_EQ(play.player().hidden["territory"]["1"][0]["garrison"].size(), 1);
    play.tap("btn_dismiss");
    agree(play);
    EXPECT_TRUE(play.player().hidden["territory"]["1"].empty());
    EXPECT_FALSE(play.shows("btn_dismiss"));
}

TEST(Territory, OneMineShutsOutTheOthersAndIsGatheredFrom) {
    OnMap play;
    const BuildServerData mine = standing(play, 3, 501);
    // The index is worked out from the element id, so the window opens on the kind of building
    // that 501 belongs to. There, place_3 is the standing mine and place_1 is one that it shuts
    // out.
    AllianceManorLayer::open(AllianceManorLayer::getIndexByMapElementId(501));
    play.wait(0.3);
    EXPECT_EQ(play.find("place_3")->get<Label>("status").text(), g_tr("allianceBuildConstructed"));
    EXPECT_EQ(play.find("place_1")->get<Label>("status").text(), g_tr("allianceBuildCannotInput"));
    play.tap("btn_close");

    // Sent to the server directly, without the march window. Here 501 is the id of an army;
    // elsewhere in this case the same number is the mine's element.
    actAs(play, play.player(), "Guild/gotoGuildBuild", {{"x", mine.x}, {"y", mine.y}, {"army_id", 501}});
    play.skip(120);
    AllianceManorInfoLayer::open(501, onMap(play, 501));
    EXPECT_EQ(play.text("value_3"), "9,600/h") << "7,200 with the player's buffs";
    EXPECT_EQ(play.text("status"), g_tr("allianceBuildCollecting"));
}

TEST(Territory, SendsItsArmiesHomeWhenTheAllianceIsDissolved) {
    OnMap play(ofRank(5));
    const BuildServerData fortress = standing(play, 1, 101);
    // Status 0 is an army at home. The record is looked up at each call, so the same lambda serves
    // before and after the alliance is dissolved.
    const auto isOut = [&] { return standin::findBy(play.player()["PlayerArmy"], "id", 501)->at("status") != 0; };
    actAs(play, play.player(), "Guild/gotoGuildBuild", {{"x", fortress.x}, {"y", fortress.y}, {"army_id", 501}});
    play.skip(120);
    // Without this check the case would also pass for an army that had never left.
    ASSERT_TRUE(isOut());
    actAs(play, play.player(), "guild/dismissGuild", standin::Json::object());
    play.skip(120);
    EXPECT_FALSE(isOut());
}

TEST(Territory, TheWarehouseKeepsTheDailyLimitAndGivesBack) {
    OnMap play(aGrownPlayer([](standin::Player& player) {
        player["Player"]["level"] = 1;
        player["PlayerBuff"]["guild_day_storage_plus"]["v"] = 1000;
    }));
    const BuildServerData house = standing(play, 4, 801);
    // Types into the box of a row and raises the end of the input by hand. The window then
    // corrects the text to an amount it accepts, and that corrected text is returned.
    const auto enter = [&](const char* row, const char* text) {
        EditBox& box = play.find(row)->get<EditBox>("edit");
        box.setText(text);
        box.edited(stage::EditEvent::ended);
        return box.text();
    };
    AllianceManorResource::open(AllianceManorResource::store, house);
    // Nothing has been entered yet, so confirming must not send a request.
    play.tap("btn_confirm");
    EXPECT_EQ(play.server.count("guild/storeResource"), 0);
    enter("row_2", "80,000");
    // The rows share one daily limit: after 80,000 in row 2 there is room for 7,500 in row 3, and
    // the 8000 is cut down to that.
    EXPECT_EQ(enter("row_3", "8000"), "7,500");
    // Input without a number leaves the 7,500 standing instead of turning it into 0.
    EXPECT_EQ(enter("row_3", "很多"), "7,500");
    play.tap("btn_confirm").wait(1);
    EXPECT_EQ(play.server.last("guild/storeResource")["resourceArr"],
              standin::Json({{"1", 0}, {"2", 80000}, {"3", 7500}, {"4", 0}, {"5", 0}}));

    AllianceManorResource::open(AllianceManorResource::store, house);
    EXPECT_EQ(enter("row_1", "1"), "0") << "the day's room is used up";
    play.tap("btn_close");
    AllianceManorResource::open(AllianceManorResource::take, house);
    // Taking is limited by what lies in store: 9999 becomes 500, and after the request no iron is
    // left.
    EXPECT_EQ(enter("row_5", "9999"), "500");
    play.tap("btn_confirm").wait(1);
    EXPECT_EQ(play.player()["PlayerGuild"]["store_iron"], 0);
}

TEST(Territory, TheWarehouseOffersNothingTwiceWhenTheAnswerWasLost) {
    OnMap play;
    AllianceManorResource::open(AllianceManorResource::store, standing(play, 4, 801));
    EditBox& box = play.find("row_2")->get<EditBox>("edit");
    box.setText("5000");
    box.edited(stage::EditEvent::ended);
    // Set once the amount is entered, so it hits the confirmation. The window must be gone
    // afterwards, as a second tap could store the same 5,000 again.
    play.server.misbehave({.path = "storeResource", .kind = standin::World::Mischief::cut});
    play.tap("btn_confirm").wait(3);
    EXPECT_FALSE(play.shows("btn_confirm"));
}

TEST(Territory, LeadsToAStrangersAllianceAndInvitesAMemberToMove) {
    InCity play;
    AllianceManorDescription::open({.map_element_id = 101, .guild_id = 203});
    play.tap("btn_alliance").wait(0.3);
    EXPECT_EQ(play.text("name"), "稷下学宫");

    AllianceMoveInvite::open({600, 600});
    // In this window btn_refuse is the button that leads to the invitation, which is sent after
    // the question has been agreed to.
    play.wait(0.2).tap("btn_refuse");
    agree(play);
    EXPECT_EQ(mapSteps::asked(play, "Guild/inviteChangeCastleLocation"),
              standin::Json({{"target_player_id", 1002101}, {"x", 600}, {"y", 600}}));
}

}  // namespace territory_test

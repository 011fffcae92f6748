/*
 * Checks how the models get their data and what they answer without it. Getters fetch a missing
 * block when they are read, so the tests count requests to see that failures lead to a pause and
 * not to a request on every read. Others let answers arrive late, damaged or empty, and one reads
 * a grown account through several models at once. The clock and the server are simulated, so waits
 * of many seconds are steps in the test.
 */
#include "core/Consts.h"
#include "standin/rules.h"
#include "state/ArmyMode.h"
#include "state/BagMode.h"
#include "state/BuffMode.h"
#include "state/EquipmentlMode.h"
#include "state/GeneralMode.h"
#include "state/MasterMode.h"
#include "state/MillData.h"
#include "state/PlayerBuildMode.h"
#include "state/PlayerInfoData.h"
#include "state/PlayerMode.h"
#include "state/PlayerPubMode.h"
#include "state/ScienceMode.h"
#include "state/SoldierMode.h"
#include "state/perPlayer.h"
#include "state/ready.h"
#include "tests/play/worlds.h"
#include "tests/state/state.h"

namespace models_test {

// Reads the data that a city screen reads frequently.
void readEverything() {
    // These values are also the answers expected with no data at all: mostly zero or nothing, but
    // a few getters have defaults of their own, such as 100 and 300 below.
    EXPECT_EQ(g_PlayerMode->getDiamonds(), 0);
    EXPECT_EQ(g_PlayerMode->getMove().points, 0);
    EXPECT_EQ(g_PlayerMode->getLimitMove(), 100);
    EXPECT_EQ(g_PlayerMode->getReduceBuildTime(), 300);
    EXPECT_FALSE(g_PlayerMode->hasAvoid());
    EXPECT_FALSE(g_playerInfoData->IsOpen());
    EXPECT_EQ(g_PlayerBuildMode->getMainCityBuilding_lv(), 0);
    EXPECT_FALSE(g_PlayerBuildMode->FindBuild_ID(1));
    EXPECT_FALSE(g_PlayerBuildMode->FindBuild_InFree());
    // With no buffs known, the value passed in comes back unchanged.
    EXPECT_EQ(g_BuffMode->calculateFinalValueByBuffKeyName(100, "build_speed", 1015), 100);
    EXPECT_EQ(g_GeneralMode->getIdleResidenceGenCount(), 0);
    EXPECT_FALSE(g_GeneralMode->canEquipForGeneral());
    EXPECT_EQ(g_BagMode->findItemNumberById(20101), 0);
    EXPECT_FALSE(g_ArmyMode->ShowPop());
    EXPECT_FALSE(g_ArmyUnitMode->ShowPop());
    EXPECT_EQ(g_SoldierMode->GetAllSoldierNumber(), 0);
    EXPECT_EQ(g_TrapMode->GetTrapCount(), 0);
    EXPECT_FALSE(g_wallData->showPop());
    EXPECT_FALSE(g_PlayerPubMode->isHaveGeneralToRecuite());
    EXPECT_FALSE(g_PlayerPubMode->isHaveStarReward());
    EXPECT_EQ(g_PlayerPubMode->getMaxGeneralToRecruit().cap, 0);
    EXPECT_FALSE(g_ScienceMode->GetScienceByOriginID(1));
    EXPECT_FALSE(g_MasterTalentMode->GetTalentByOriginID(1));
    EXPECT_FALSE(g_millData->getWorkingInfo());
}

TEST(Models, StallTheGameOnceWithADeadServer) {
    Play play;
    int asked = 0;
    // Counts each request and returns an empty result, which the models have to take as a failure.
    host::http::playNetwork([&](auto&) -> host::http::Played { return ++asked, host::http::Played{}; });
    const auto requests = [&] {
        asked = 0;
        readEverything();
        return asked;
    };
    EXPECT_GT(requests(), 10);
    // Reading everything again right away must send nothing, or a dead server would hold up the
    // game at every read.
    EXPECT_EQ(requests(), 0);
    play.wait(9);
    EXPECT_EQ(requests(), 0);
    // Together with the 9 seconds above this makes 11, just past the pause of ten. The two waits
    // enclose the limit from both sides.
    play.wait(2);
    EXPECT_GT(requests(), 10) << "after ten seconds they try again";
}

TEST(Models, ThatAreMissingRestAfterARefusalForOnePlayerAlone) {
    Play play;
    play.server.answers["data/index"] = [](standin::Call&) { throw standin::Refused{standin::notOpenYet}; };
    const auto requests = [&] {
        const int before = play.server.count("data/index");
        // The first call can't be ready yet, since the refusal arrives while time passes below.
        // The second call finds the pause already running.
        EXPECT_FALSE(ready(*g_playerInfoData));
        play.wait(0.1);
        return play.server.count("data/index") - before;
    };
    EXPECT_EQ(requests(), 1);
    EXPECT_EQ(requests(), 0);
    // The pause belongs to the player's visit. Once that ends, the next player's data is asked for
    // without waiting for it to run out.
    playerVisit::end();
    EXPECT_EQ(requests(), 1);
}

TEST(Models, CatchUpAfterAnAnswerThatWasOvertaken) {
    Play play;
    // A reference into the server's own record, so a change made through it appears in answers
    // that are written later.
    standin::Json& lord = play.server.playerOf("_qirv", now())["Player"];
    for (const bool renewalIsLost : {false, true}) {  // when it is lost, the next answer starts another one
        // Each round uses its own amount, so the second can't succeed on gold left over from the
        // first.
        const long long gold = renewalIsLost ? 78 : 77;
        g_PlayerMode->RequestData_Async();  // answered while the next request waits, and handled after it
        lord["gold"] = gold;
        play.server.misbehave({.path = "data/index", .seconds = 1});
        ASSERT_TRUE(g_PlayerMode->RequestData());
        play.wait(0.1);
        // The older answer was handled last and put the old gold back. The model has to notice
        // this and fetch once more, which the next second allows for.
        EXPECT_NE(g_PlayerMode->held()->gold, gold);
        // Set before the renewal goes out, so that the renewal is the request that gets lost.
        if (renewalIsLost) play.server.misbehave({.path = "data/index", .kind = standin::World::Mischief::cut});
        play.wait(1);
        if (renewalIsLost) g_BagMode->RequestSycFreshData(), play.wait(1);
        EXPECT_EQ(g_PlayerMode->held()->gold, gold);
        // Once the gold is right the renewals must stop, so three more seconds may not bring
        // another request.
        const int asked = play.server.count("data/index");
        play.wait(3);
        EXPECT_EQ(play.server.count("data/index"), asked);
    }
}

TEST(Models, TakeEmptyBlocksAsTheServerWritesThem) {
    Play play;
    for (const char* block :
         {"PlayerGeneral", "PlayerArmy", "PlayerArmyUnit", "PlayerBuild", "PlayerItem", "PlayerEquipment",
          "PlayerSoldier", "PlayerTrap", "PlayerBuff", "PlayerScience", "PlayerTalent", "PlayerMill"})
        give(block, Json::array());
    EXPECT_TRUE(g_PlayerBuildMode->held());
    EXPECT_TRUE(g_BuffMode->held());
    EXPECT_EQ(g_PlayerBuildMode->getMainCityBuilding_lv(), 0);
    EXPECT_FALSE(g_ArmyMode->ShowPop());
    give("PlayerItem", {{"7", {{"item_id", 7}, {"num", 2}}}});
    // Null is neither an object nor an array, so the two items given before must remain.
    give("PlayerItem", Json());
    EXPECT_EQ(g_BagMode->findItemNumberById(7), 2) << "what is no block changes nothing";
}

TEST(Models, AgreeOnAGrownAccount) {
    Play play(aGrownPlayer());
    ASSERT_TRUE(g_requestManager->RequestDataIndex(
        {"Player", "PlayerGeneral", "PlayerArmy", "PlayerArmyUnit", "PlayerBuild", "PlayerItem", "PlayerEquipment",
         "PlayerScience", "PlayerSoldier", "PlayerInfo", "PlayerMill", "PlayerTalent", "Guild"}));
    const auto raised = g_PlayerBuildMode->FindBuild_InFree(), second = g_PlayerBuildMode->FindBuild_InCharge();
    // Both are dereferenced below, so the test has to stop here if one is missing.
    ASSERT_TRUE(raised && second);
    EXPECT_FALSE(g_PlayerBuildMode->CheckFreeBuildEnd_ID(raised->id));
    EXPECT_TRUE(g_PlayerBuildMode->CheckFreeBuildEnd_ID(second->id));
    EXPECT_TRUE(g_PlayerBuildMode->CheckHospitalNeedHelp());
    EXPECT_TRUE(g_PlayerBuildMode->CheckInstituteNeedHelp());
    EXPECT_TRUE(g_ArmyMode->ShowPop());
    EXPECT_EQ(g_ArmyMode->getCurArmy(), 4) << "the last one has room";
    EXPECT_TRUE(g_ArmyUnitMode->ShowPop());
    EXPECT_TRUE(g_PlayerPubMode->isHaveGeneralToRecuite());
    EXPECT_GT(g_PlayerPubMode->getMaxGeneralToRecruit().cap, g_PlayerPubMode->getMaxGeneralToRecruit().base);
    EXPECT_TRUE(g_GeneralMode->canEquipForGeneral());
    EXPECT_TRUE(g_millData->getWorkingInfo());
}

TEST(Bag, IsFetchedAnewAfterAMarch) {
    Play play;
    standin::Player& player = play.server.playerOf("_qirv", now());
    player["PlayerItem"] = {{"7", {{"item_id", 7}, {"num", "2"}}}};
    EXPECT_EQ(g_BagMode->findItemNumberById(7), 2);
    player["PlayerItem"]["7"]["num"] = 5;
    player["PlayerEquipment"] = {{{"item_id", 100}, {"num", 1}}};
    // The server has 5 by now, but the bag is held and nothing has marked it as old, so no request
    // is made.
    EXPECT_EQ(g_BagMode->findItemNumberById(7), 2);

    // This marks the bag as old, and the fetch comes with the next read. That is why the server's
    // bad answer can still be arranged after it.
    g_BagMode->Refresh();
    play.server.misbehave({.path = "data/index", .kind = standin::World::Mischief::notJson});
    EXPECT_EQ(g_BagMode->findItemNumberById(7), 2);
    EXPECT_TRUE(g_BagMode->GetRefresh()) << "a failed fetch is made up for";
    // Longer than the ten seconds that a model rests after a failed fetch.
    play.wait(11);
    const int before = play.server.count("data/index");
    EXPECT_EQ(g_BagMode->findItemNumberById(7), 5);
    EXPECT_TRUE(g_EquipmentlMode->getSameEquips(100));
    // One request brings both the items and the equipment, so the second read costs nothing more.
    EXPECT_EQ(play.server.count("data/index") - before, 1);
}

}  // namespace models_test

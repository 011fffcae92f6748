/*
 * Checks the player's buildings: finding them, reading their work, replacing single ones, asking
 * for help and finishing for free. The tests fill the state with records made by building() and
 * query it through g_PlayerBuildMode. A single change goes through updateSingleBuildData(), which
 * takes effect only once a whole set of buildings is held and then announces the place through
 * placeChanged.
 */
#include "state/PlayerBuildMode.h"
#include "tests/state/state.h"

namespace buildings_test {

// A building as the server writes it: ids as keys, and some numbers as texts.
Json building(int id, int kind, int level, int place) {
    // The build_id joins kind and level: kind 26 at level 9 is "26009". The searches by ConfigID
    // below rely on this form.
    return {{"id", std::to_string(id)}, {"build_id", std::to_string(kind * 1000 + level)},
            {"origin_build_id", kind},  {"build_level", level},
            {"position", place},        {"status", 1}};
}

TEST(Buildings, AreFoundByPlaceKindAndLevel) {
    Play play;
    give("PlayerBuild", {{"7", building(7, 26, 9, 3001)},
                         {"12", building(12, 26, 5, 3002)},
                         {"3", building(3, 1, 11, 1015)},
                         {"4", building(4, 99, 1, 1)}});  // a kind that the tables don't have
    // Lets a search without a result be compared as id 0.
    const auto idOf = [](const PlayerBuildMode::Build& build) { return build ? build->id : 0; };
    auto& mode = *g_PlayerBuildMode;
    EXPECT_EQ(idOf(mode.FindBuild_ID(12)), 12);
    EXPECT_EQ(idOf(mode.FindBuild_Place(3001)), 7);
    EXPECT_EQ(idOf(mode.FindBuild_Place(3003)), 0);
    // Of the two buildings of kind 26, number 7 has level 9 and number 12 has level 5.
    EXPECT_EQ(idOf(mode.FindBuild_high_OriginID(26)), 7);
    EXPECT_EQ(idOf(mode.FindBuild_low_OriginID(26)), 12);
    EXPECT_EQ(mode.FindBuild_Table_OriginID(26).size(), 2u);
    // The id 26007 stands for kind 26 at level 7: one building is above it and one below. The
    // comparison is strict, so nothing is below 26005 although a building with exactly that level
    // exists.
    EXPECT_EQ(mode.FindBuildCount_lv_more_ConfigID(26007), 1);
    EXPECT_EQ(idOf(mode.FindBuild_lv_less_ConfigID(26007)), 12);
    EXPECT_EQ(idOf(mode.FindBuild_lv_less_ConfigID(26005)), 0);
    EXPECT_EQ(idOf(mode.FindBuild_ConfigID(26009)), 7);
    // A search by the exact id doesn't settle for a neighbouring level: 26008 finds nothing,
    // though level 9 is there.
    EXPECT_EQ(idOf(mode.FindBuild_ConfigID(26008)), 0);
    EXPECT_EQ(mode.getMainCityBuilding_lv(), 11);
    EXPECT_EQ(PlayerBuildMode::levelOfKind(42), 0);
}

TEST(Buildings, TakeTheWorkInEachOfItsShapes) {
    Play play;
    Json camp = building(1, 4, 1, 1003), institute = building(2, 10, 1, 1011), hospital = building(3, 42, 1, 1013);
    // The form of the work depends on the building: an object for training, a bare id for
    // research, a map of soldiers in the hospital. A building without work sends an empty list,
    // which must read as zeros and not as an error.
    camp["work_content"] = {{"soldierId", "10001"}, {"num", 20}};
    institute["work_content"] = "2001";
    hospital["work_content"] = {{"soldier", {{"1", {{"num", 4}}}, {"2", {{"num", 5}}}}}};
    Json idle = building(4, 5, 1, 1001);
    idle["work_content"] = Json::array();
    give("PlayerBuild", {{"1", camp}, {"2", institute}, {"3", hospital}, {"4", idle}});
    EXPECT_EQ(g_PlayerBuildMode->FindBuild_ID(1)->work_content.soldierId, 10001);
    EXPECT_EQ(g_PlayerBuildMode->FindBuild_ID(2)->work_content.science_id, 2001);
    EXPECT_EQ(g_PlayerBuildMode->FindBuild_ID(3)->work_content.soldier.size(), 2u);
    EXPECT_EQ(g_PlayerBuildMode->FindBuild_ID(4)->work_content.num, 0);
}

TEST(Buildings, ChangeOneByOne) {
    Play play;
    auto& mode = *g_PlayerBuildMode;
    std::vector<int> told;
    mode.placeChanged.on([&](int place) { told.push_back(place); });
    // Nothing is held yet, so this change is dropped and not announced: three places are told at
    // the end for four updates.
    mode.updateSingleBuildData(toValue(building(9, 26, 1, 3001)), 3001);
    EXPECT_FALSE(mode.held()) << "a single building is no city";

    give("PlayerBuild", {{"3", building(3, 1, 11, 1015)}});
    // Holds the old record over the update. A change has to put a new object in its place, or the
    // level seen here would turn from 11 into 12.
    const auto before = mode.FindBuild_Place(1015);
    mode.updateSingleBuildData(toValue(building(9, 26, 1, 3001)), 3001);
    ASSERT_TRUE(mode.FindBuild_Place(3001));
    mode.updateSingleBuildData(toValue(building(3, 1, 12, 1015)), 1015);
    EXPECT_EQ(mode.getMainCityBuilding_lv(), 12);
    EXPECT_EQ(before->build_level, 11) << "what a reader holds stays as it was";
    // An empty value means that the building at this place is gone, and the removal is announced
    // like a change.
    mode.updateSingleBuildData({}, 3001);
    EXPECT_FALSE(mode.FindBuild_Place(3001));
    EXPECT_EQ(told, (std::vector{3001, 1015, 3001}));
}

TEST(Buildings, MayAskTheAllianceForHelp) {
    Play play;
    Json hospital = building(1, 42, 1, 1013), institute = building(2, 10, 1, 1011);
    hospital["need_help"] = "2";
    institute["need_help"] = 1;  // for its upgrade, not for its research
    give("PlayerBuild", {{"1", hospital}, {"2", institute}});
    // Alliance id 0 means none, so there is nobody to ask, even though the hospital's need_help is
    // set. With an alliance the same record is enough.
    give("Guild", {{"id", 0}});
    EXPECT_FALSE(g_PlayerBuildMode->CheckHospitalNeedHelp());
    give("Guild", {{"id", 5}});
    EXPECT_TRUE(g_PlayerBuildMode->CheckHospitalNeedHelp());
    EXPECT_FALSE(g_PlayerBuildMode->CheckInstituteNeedHelp());
}

TEST(Buildings, AreFinishedForNothingNearTheirEnd) {
    // Without VIP the last 300 seconds are free, with 300 itself excluded. An active VIP has the
    // value of instant_building as limit instead: without it not even 1 second is free, and with
    // 480 the 479 are. An expired timed part ends the VIP although its value is still 1, so the
    // 300 seconds apply again.
    struct {
        const char* who;
        Json buffs;
        int secondsLeft;
        bool free;
    } const cases[] = {
        {"anybody", Json::object(), 299, true},
        {"anybody", Json::object(), 300, false},
        {"VIP", {{"vip_active", {{"v", 1}, {"tmp", {{{"expire_time", 4e9}}}}}}}, 1, false},
        {"VIP",
         {{"vip_active", {{"v", 1}, {"tmp", {{{"expire_time", 4e9}}}}}}, {"instant_building", {{"v", 480}}}},
         479,
         true},
        {"former VIP", {{"vip_active", {{"v", 1}, {"tmp", {{{"expire_time", 1}}}}}}}, 299, true},
    };
    Play play;
    for (const auto& c : cases) {
        // The namespace is needed because the new variable hides the function of the same name
        // from here on.
        Json building = buildings_test::building(5, 4, 2, 1003);
        building["status"] = 2;
        building["queue_index"] = 2;
        building["build_finish_time"] = now() + c.secondsLeft;
        give("PlayerBuild", {{"5", building}});
        give("PlayerBuff", c.buffs);
        EXPECT_EQ(g_PlayerBuildMode->CheckFreeBuildEnd_ID(5), c.free) << c.who << ' ' << c.secondsLeft;
        // With queue_index 2 the work counts as the paid queue's, so the search for the free queue
        // finds nothing.
        EXPECT_FALSE(g_PlayerBuildMode->FindBuild_InFree());
        EXPECT_TRUE(g_PlayerBuildMode->FindBuild_InCharge());
    }
}

}  // namespace buildings_test

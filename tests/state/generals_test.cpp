/*
 * Checks what a player's generals are worth: their properties, the output they add to a building,
 * skill levels, equipment, army size, recruiting and star rewards. A shared fixture fills small
 * tables with round numbers, then each test gives the player blocks it needs and asks the global
 * models for results. A block given again replaces the earlier one, so several cases can run in
 * one test. The expected values follow from the fixture's rows, so a changed row shifts the
 * results of several tests.
 */
#include "core/Consts.h"
#include "state/ArmyMode.h"
#include "state/BagMode.h"
#include "state/GeneralMode.h"
#include "state/PlayerPubMode.h"
#include "tests/play/worlds.h"
#include "tests/state/state.h"

namespace generals_test {

// Two generals and the god form of the second, a weapon, two armours, a mount and a drill ground.
class OwnedGenerals : public testing::Test {
protected:
    OwnedGenerals() {
        // A row's id differs from general_original_id, which is the number the player's blocks
        // carry as general_id. The second and third rows share root_id 2, and that is how owning
        // 10002 also counts as having general 20002.
        tables->general.assign({
            {.id = 2000101,
             .root_id = 1,
             .general_force = 80,
             .general_governing = 50,
             .general_quality = 3,
             .general_original_id = 20001,
             .max_soldier = 500,
             .avaiable_level = 2,
             .piece_item_id = 40001,
             .piece_required = 10},
            {.id = 2000201,
             .root_id = 2,
             .general_force = 90,
             .general_quality = 5,
             .general_original_id = 20002,
             .max_soldier = 700,
             .avaiable_level = 1,
             .piece_item_id = 40002,
             .piece_required = 10},
            {.id = 1000201,
             .root_id = 2,
             .general_force = 120,
             .general_quality = data::godQuality,
             .general_original_id = 10002,
             .max_soldier = 900,
             .piece_item_id = 41002,
             .piece_required = 1},
        });
        // The names are the keys under which PlayerBuff holds its values. A rate counts in
        // ten-thousandths, so a v of 1000 adds 10%, while a fixed buff adds v itself.
        tables->buff.assign({{.id = 1, .name = "general_force_inc", .buff_type = data::BuffKind::rate},
                             {.id = 2, .name = "general_intelligence_inc", .buff_type = data::BuffKind::fixed},
                             {.id = 3, .name = "general_governing_inc", .buff_type = data::BuffKind::fixed},
                             {.id = 4, .name = "general_charm_inc", .buff_type = data::BuffKind::fixed},
                             {.id = 5, .name = "general_political_inc", .buff_type = data::BuffKind::fixed},
                             {.id = 203, .name = "gold_income", .buff_type = data::BuffKind::rate},
                             {.id = 105, .name = "troop_max_plus", .buff_type = data::BuffKind::fixed},
                             {.id = 106, .name = "troop_max_plus_percent", .buff_type = data::BuffKind::rate},
                             {.id = 442, .name = "recruit_general_limit_plus", .buff_type = data::BuffKind::rate}});
        tables->equipment.assign({{.id = 100, .equip_type = 1, .force = 7, .combat_skill_id = 5, .skill_level = 2},
                                  {.id = 200, .equip_type = 2, .force = 1, .battle_skill_id = 9, .skill_level = 3},
                                  {.id = 300, .equip_type = 3, .governing = 4, .battle_skill_id = 8, .skill_level = 3},
                                  {.id = 400, .equip_type = 4}});
        // Output type 1 is tied to buff 203, the same buff that building 16001 names as its
        // output_buff_id. Type 9 has no buff, so a general leaves that part of the output alone.
        tables->output_type.assign({{.id = 1, .buff_id = 203, .plus_type = 1}, {.id = 9, .plus_type = 0}});
        tables->build.assign({{.id = 16001,
                               .origin_build_id = 16,
                               .build_level = 1,
                               .output = {{9, 3}, {1, 1000}},
                               .output_buff_id = 203,
                               .need_general_attribute = 1,
                               .ratio = 5},
                              {.id = 14001, .origin_build_id = 14, .build_level = 1, .output = {{33, 5}}},
                              {.id = 14002, .origin_build_id = 14, .build_level = 2, .output = {{33, 5}}},
                              {.id = 41001, .origin_build_id = 41, .build_level = 1, .output = {{14, 100}}}});
        tables->starting.assign({{.id = 19, .data = "2"}});
        tables->general_total_stars.assign({{.id = 3, .total_stars = 4}, {.id = 4, .total_stars = 9}});
        tables.ready();
        // These blocks start out empty, so a test sees just the buildings, buffs and claimed
        // rewards that it gives itself.
        give("PlayerBuild", Json::object());
        give("PlayerBuff", Json::object());
        give("PlayerInfo", {{"general_star_reward", Json::array()}});
    }

    // Members are built in the order of their declaration and before the constructor's body runs,
    // so swapping these two lines would swap the steps.
    Play play{aNewPlayer()};  // started before the tables are filled, because the stand-in loads the game's own tables
    OwnTables tables;
};

TEST_F(OwnedGenerals, GrowWithLevelBuffsAndEquipment) {
    give("PlayerGeneral",
         {{{"general_id", "20001"}, {"lv", 6}, {"force_rate", 3}, {"weapon_id", 100}, {"horse_id", 300}}});
    auto& mode = *g_GeneralMode;
    // Level 6 is five steps above level 1, and each step adds force_rate: 80 + 5 * 3 = 95. The
    // weapon's force of 7 and item 300's governing of 4 are not in this result.
    EXPECT_EQ(mode.getGeneralPropertyByGeneralId(20001), (GeneralProperty{95, 0, 50, 0, 0}));
    EXPECT_EQ(mode.getGeneralPropertyByGeneralId(20002)[0], 90) << "not owned: level 1";
    EXPECT_EQ(mode.getGeneralPropertyByGeneralId(4711), GeneralProperty{});
    give("PlayerBuff", {{"general_force_inc", {{"v", 1000}}}, {"general_charm_inc", {{"v", 5}}}});
    // With false the buffs are left out, so the force stays at 95 although a buff of 10% is now
    // held.
    EXPECT_EQ(mode.getGeneralPropertyByGeneralId(20001, false)[0], 95);
    // The buff makes 95 * 1.1 = 104.5, which becomes 105 before the weapon's 7 is added. Governing
    // is 50 + 4 from item 300, and the fixed buff gives the 5 in the fourth place.
    EXPECT_EQ(mode.getAllGeneralPropertyByGeneralId(20001), (GeneralProperty{105 + 7, 0, 54, 5, 0}));
}

TEST_F(OwnedGenerals, RaiseTheOutputOfTheirBuilding) {
    const PlayerGeneral general{.general_id = 20001, .lv = 1};
    // 80 * 5 / 10000 * 1000
    EXPECT_EQ(g_GeneralMode->getPlayerBuffValue(16001, general), (std::map<int, double>{{1, 40}}));
    // Building 14001 names no output_buff_id, so there is nothing a general could raise.
    EXPECT_TRUE(g_GeneralMode->getPlayerBuffValue(14001, general).empty());
}

TEST_F(OwnedGenerals, HaveTheirSkillsRaisedByWhatTheyWear) {
    PlayerGeneral general{.weapon_id = 100,
                          .armor_id = 200,
                          .horse_id = 300,
                          .skill_lv = 4,
                          .cross_skill_id_2 = 9,
                          .cross_skill_lv_2 = 0};
    // The weapon adds its skill_level to the general's own: 4 + 2 = 6.
    EXPECT_EQ(GeneralMode::getGenSkillLv(general), 6);
    // Slot 2 holds skill 9, which item 200 raises by 3 from a level of 0. Item 300 also has a
    // skill_level of 3, but for skill 8, so it doesn't count here.
    EXPECT_EQ(GeneralMode::getGenBattleSkillLv(general, 2), 3);
    EXPECT_EQ(GeneralMode::getGenBattleSkillLv(general, 1), 1) << "no level counts as 1";
}

TEST_F(OwnedGenerals, AreFoundWhenIdleEquipmentFitsThem) {
    // Gives one idle item beside the idle weapon 100 and returns the table id of the general
    // found, with 0 for nobody. The weapon is there in every call, and the zeros below show that
    // it alone finds no one here.
    const auto wearer = [](int idle) {
        give("PlayerEquipment", {{{"item_id", 100}, {"num", 1}}, {{"item_id", idle}, {"num", 1}}});
        return g_GeneralMode->canEquipForGeneral().value_or(0);
    };
    give("PlayerGeneral", {{{"general_id", 20001}, {"horse_id", 300}}, {{"general_id", 20002}, {"horse_id", 300}}});
    EXPECT_EQ(wearer(200), 2000201) << "the last one who lacks it";
    // Both generals already have item 300 in horse_id, so a second one is of no use to them.
    EXPECT_EQ(wearer(300), 0);
    EXPECT_EQ(wearer(400), 0) << "only gods ride";
    give("PlayerGeneral", {{{"general_id", 10002}, {"armor_id", 200}, {"horse_id", 300}}});
    EXPECT_EQ(wearer(400), 1000201);
}

TEST_F(OwnedGenerals, LeadMoreSoldiersWithADrillGround) {
    EXPECT_EQ(g_ArmyMode->GetMaxArmyNum(20001), 500);
    give("PlayerBuild", {{"1", {{"id", 1}, {"build_id", 41001}, {"position", 1005}}}});
    give("PlayerBuff", {{"troop_max_plus", {{"v", 50}}}, {"troop_max_plus_percent", {{"v", 1000}}}});
    // The fixed parts are added first and the rate then applies to the sum: (500 + 100 from the
    // drill ground + 50) * 1.1 = 715.
    EXPECT_EQ(g_ArmyMode->GetMaxArmyNum(20001), 715);
    EXPECT_EQ(g_ArmyMode->GetMaxArmyNum(4711), 0);
    // Buffs this large would not fit an int, so the result has to stop at a ceiling of a thousand
    // million.
    give("PlayerBuff", {{"troop_max_plus", {{"v", 1e12}}}, {"troop_max_plus_percent", {{"v", 1e12}}}});
    EXPECT_EQ(g_ArmyMode->GetMaxArmyNum(20001), 1'000'000'000);
}

TEST_F(OwnedGenerals, AreWantedForArmiesWithRoom) {
    give("Player", {{"army_num", 1}});
    // Army 5 has both generals as its units, while army 6 has none. The numbers expected from
    // getCurArmy below are positions, 1 and 3, and not these ids.
    give("PlayerArmy", {{"5", {{"id", 5}, {"position", 1}}}, {"6", {{"id", 6}, {"position", 3}}}});
    give("PlayerArmyUnit", {{{"army_id", 5}, {"general_id", 20001}}, {{"army_id", 5}, {"general_id", 20002}}});
    give("PlayerGeneral", {{{"general_id", 20001}, {"army_id", 5}}, {{"general_id", 20002}, {"army_id", 5}}});
    EXPECT_FALSE(g_ArmyMode->ShowPop()) << "everybody serves";
    EXPECT_EQ(g_ArmyMode->getCurArmy(), 1);
    give("PlayerGeneral", {{{"general_id", 10002}, {"army_id", 0}}});
    EXPECT_TRUE(g_ArmyMode->ShowPop()) << "the server grants a third army";
    EXPECT_EQ(g_ArmyMode->getCurArmy(), 3);
}

TEST_F(OwnedGenerals, CanBeRecruitedFromTheirPieces) {
    // Replaces the buildings, the generals and the bag on each call. Without that, general 20002
    // from the first call would still be owned in the fourth and make it fail.
    const auto with = [](int tavern, int generalOwned, Json bag) {
        give("PlayerBuild", {{"1", {{"id", 1}, {"build_id", 14000 + tavern}, {"position", 1006}}}});
        give("PlayerGeneral", {{{"general_id", generalOwned}}});
        give("PlayerItem", bag);
        return g_PlayerPubMode->isHaveGeneralToRecuite();
    };
    // Ten pieces are exactly what general 20001 requires, so reaching the number is enough.
    // Amounts may come as text or as numbers, and the second item has its id in the key alone.
    const Json first = {{"40001", {{"item_id", 40001}, {"num", "10"}}}}, second = {{"40002", {{"num", 12}}}};
    EXPECT_TRUE(with(2, 20002, first));
    EXPECT_FALSE(with(1, 20002, first)) << "the tavern is too small";
    EXPECT_FALSE(with(2, 20001, first)) << "owned";
    EXPECT_TRUE(with(2, 20001, second));
    EXPECT_FALSE(with(2, 10002, second)) << "the general's god form is owned";
    EXPECT_FALSE(with(2, 20002, Json::array())) << "an empty bag";

    give("PlayerBuff", {{"recruit_general_limit_plus", {{"v", 2000}}}});
    // Tavern level 2 gives 5 through its output, and the buff of 20% lifts the cap to 5 * 1.2 = 6.
    // The base stays as it was without the buff.
    const auto [cap, base] = g_PlayerPubMode->getMaxGeneralToRecruit();
    EXPECT_EQ(cap, 6);
    EXPECT_EQ(base, 5);
}

TEST_F(OwnedGenerals, EarnARewardForTheirStars) {
    // The total of 4 is exactly what reward 3 asks for. The numbers fit star_lv / 5 + 1 in whole
    // numbers, which gives 1 + 3 here and 4 + 5 = 9 for the second pair below.
    give("PlayerGeneral", {{{"general_id", 1}, {"star_lv", 4}}, {{"general_id", 2}, {"star_lv", 14}}});
    EXPECT_EQ(g_PlayerPubMode->getCurrentTotalStar(), 4);
    EXPECT_TRUE(g_PlayerPubMode->isHaveStarReward());
    // With reward 3 claimed, a total of 4 leaves nothing to collect, since reward 4 asks for 9
    // stars.
    give("PlayerInfo", {{"general_star_reward", {"3"}}});
    EXPECT_FALSE(g_PlayerPubMode->isHaveStarReward());
    give("PlayerGeneral", {{{"general_id", 1}, {"star_lv", 15}}, {{"general_id", 2}, {"star_lv", 24}}});
    EXPECT_TRUE(g_PlayerPubMode->isHaveStarReward());
}

}  // namespace generals_test

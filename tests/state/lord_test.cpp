/*
 * Checks the lord's treasures and skills, the learnt research and the mill. Each test starts its
 * own play, gives a player block and reads the model back; three of them also use small tables of
 * their own. Two tests move the clock past an end time to see what the models make of it.
 */
#include "core/Consts.h"
#include "state/MasterMode.h"
#include "state/MillData.h"
#include "state/ScienceMode.h"
#include "tests/state/state.h"

namespace lord_test {

TEST(Treasure, TellsItsSkills) {
    Play play;
    // Read before OwnTables is set up, so it comes from the game's own table and points to a text
    // that exists there.
    const int words = g_data->equip_skill.begin()->skill_description;
    OwnTables tables;
    tables->buff.assign({{.id = 1, .name = "a", .buff_type = data::BuffKind::rate},
                         {.id = 2, .name = "b", .buff_type = data::BuffKind::fixed}});
    tables->equip_skill.assign({{.id = 11, .skill_buff_id = {1}, .skill_description = words, .min = 1000, .max = 2500},
                                {.id = 12, .skill_buff_id = {2}, .skill_description = words, .min = 100, .max = 500}});
    // Numbers may arrive as text or as numbers. Skill 99 has no row in the table and is dropped,
    // which leaves two skills.
    give("PlayerEquipMaster", {{{"id", "70"}, {"equip_skill", {{"11", "1250"}, {"12", 300}, {"99", 1}}}}});
    const auto skills = g_MasterEquipMode->GetEquipSkillListById(70);
    ASSERT_EQ(skills.size(), 2u);
    // The first skill's buff is a rate, so its value and range are shown in percent: 1250 / 100 =
    // 12.5. The second is fixed and keeps its plain numbers.
    EXPECT_DOUBLE_EQ(skills[0].value, 12.5);
    EXPECT_EQ(skills[0].range, "(10%-25%)");
    EXPECT_EQ(skills[1].value, 300);
    EXPECT_EQ(skills[1].range, "(100-500)");
    EXPECT_TRUE(g_MasterEquipMode->GetEquipSkillListById(0).empty());
    EXPECT_TRUE(g_MasterEquipMode->GetEquipSkillListById(71).empty());
}

TEST(LordSkill, RemembersWhenItsEffectEnds) {
    Play play;
    OwnTables tables;
    // Skill 3 has no duration and stays out of the result, even though the player's block has an
    // end time for it. Skill 2 has no entry in the block and is listed with 0.
    tables->master_skill.assign({{.id = 1, .duration = 1}, {.id = 2, .duration = 1}, {.id = 3}});
    const auto end = now() + 60;
    give("PlayerMasterSkill", {{{"talent_id", 1}, {"effect_time", end}}, {{"talent_id", 3}, {"effect_time", end}}});
    EXPECT_EQ(g_MasterSkillMode->GetSkillVec(), (std::map<int, long long>{{1, end}, {2, 0}}));
    g_MasterSkillMode->SetSkillOver(1);
    EXPECT_EQ(g_MasterSkillMode->GetSkillVec()[1], 0);
    play.wait(61);
    // Brings the same end time back after SetSkillOver cleared it. It now lies a second in the
    // past, so the 0 comes from the clock and not from the clearing.
    give("PlayerMasterSkill", {{{"talent_id", 1}, {"effect_time", end}}});
    EXPECT_EQ(g_MasterSkillMode->GetSkillVec()[1], 0);
}

TEST(LearntResearch, IsFoundByItsKind) {
    Play play;
    OwnTables tables;
    tables->science.assign(
        {{.id = 103, .science_type_id = 1, .level_id = 3}, {.id = 201, .science_type_id = 2, .level_id = 1}});
    // The row with science_id 0 is a first study still under way: next_id names what is being
    // learnt, and it must not count as learnt yet.
    give("PlayerScience", {{{"science_id", "103"}}, {{"science_id", 0}, {"next_id", 201}, {"status", 1}}});
    EXPECT_EQ(ScienceMode::levelOfKind(1), 3);
    EXPECT_EQ(ScienceMode::levelOfKind(2), 0) << "its first level is still studied";
}

TEST(Mill, AsksOnceWhenItsProductShouldBeDone) {
    Play play;
    const auto begin = now();
    give("PlayerMill",
         {{"begin_time", begin},
          {"item_ids", {{{"item_id", 30101}, {"status", 1}}, {{"item_id", 30201}, {"status", 2}, {"second", 60}}}}});
    EXPECT_TRUE(g_millData->isHaveCollectionRes());
    ASSERT_TRUE(g_millData->getWorkingInfo());
    EXPECT_EQ(g_millData->getWorkingInfo()->finish_time, begin + 60);
    // Taken before the clock moves, so that just the requests caused by the finished time are
    // counted.
    const int before = play.server.count("data/index");
    play.wait(61);
    // The server's clock is behind, so the product isn't finished there.
    play.server.playerOf("_qirv", now())["PlayerMill"] = {
        {"begin_time", begin}, {"item_ids", {{{"item_id", 30201}, {"status", 2}, {"second", 60}}}}};
    // Reads once per frame, about a second long. The answer still calls the product unfinished, so
    // a model that asked whenever the time was over would send a request on frame after frame.
    for (int frame = 0; frame < 60; ++frame) {
        g_millData->getWorkingInfo();
        play.wait(1.0 / 60);
    }
    EXPECT_EQ(play.server.count("data/index") - before, 1);
}

}  // namespace lord_test

/*
 * Checks upgrade prices, target rows, rerolls and the formulas of skills. Apart from the reroll
 * test, which has three rows of its own, everything runs on the game's tables. The formula test
 * evaluates each text at a low and a high level with all other inputs equal, so a difference can
 * come only from the skill's level.
 */
#include "data/skills.h"

#include "core/formula.h"
#include "tests/data/fixture.h"

namespace skills_test {

using namespace data;

TEST(SkillPrices, EndAtTheTopLevel) {
    GameTables tables;
    // The levels sit on both sides of a step: 9 still costs one book and 10 costs two. At 50 there
    // is nothing left to buy, which is nullopt and not a price of 0.
    for (auto [level, books] : {std::pair(1, 1), {9, 1}, {10, 2}, {49, 5}})
        EXPECT_EQ(godSkillPrice(level), books) << level;
    EXPECT_EQ(godSkillPrice(50), std::nullopt);
    EXPECT_EQ(battleSkillPrice(1), (DropTriple{2, 51012, 2}));
    EXPECT_EQ(battleSkillPrice(5), std::nullopt);
}

TEST(AimedSkills, HaveATargetRowForEveryPlaceOfEveryMap) {
    GameTables tables;
    // Each pair is a scene and its number of sections; the second scene has one fewer. Together
    // with two skills and two sides that makes 56 rows to find.
    for (auto [scene, sections] : {std::pair(1, 5), {2, 4}, {3, 5}})
        for (int skill : {10098, 10105})
            for (int side : {1, 2})
                for (int section = 1; section <= sections; ++section)
                    EXPECT_TRUE(skillTarget(scene, skill, side, section))
                        << scene << ' ' << skill << ' ' << side << ' ' << section;
    EXPECT_EQ(skillTarget(1, 10098, 2, 4)->client_target_area, 4);
    // The target area needn't equal the section asked for: section 2 leads to area 5 here, while
    // section 4 above leads to 4.
    EXPECT_EQ(skillTarget(1, 10105, 1, 2)->client_target_area, 5);
    EXPECT_EQ(skillTarget(1, 10110, 1, 1), nullptr);
}

TEST(Rerolls, GiveOwnSkillsOnlyToTheirGeneral) {
    OwnTables tables;
    // Row 2 has no weight and so is offered to nobody. Row 3 is limited to general 10098, and an
    // empty limit as in row 1 admits everyone.
    tables->battle_skill.assign({{.id = 1, .refresh_weight = 5},
                                 {.id = 2, .refresh_weight = 0},
                                 {.id = 3, .general_limit = {10098}, .refresh_weight = 1}});
    const auto ids = [](int general) {
        Ints all;
        for (const Battle_skill* skill : rerollSkills(general)) all.push_back(skill->id);
        return all;
    };
    EXPECT_EQ(ids(10098), (Ints{1, 3}));
    EXPECT_EQ(ids(10001), (Ints{1}));
}

// Every formula in the skill tables uses only the variables that its caller provides, and its value grows with the
// skill.
TEST(SkillFormulas, GiveMoreAtHigherLevels) {
    GameTables tables;
    // Duels use other variable names than the remaining skills, so a formula with names of the
    // wrong set gets no value and fails. All attributes are 90 in both evaluations.
    const auto values = [](double skill, bool duel) -> formula::Record {
        if (duel)
            return {{"hero_wu", 90},  {"hero_zhi", 90}, {"hero_zheng", 90}, {"hero_tong", 90},
                    {"hero_mei", 90}, {"hero_lv", 10},  {"skill_lv", skill}};
        return {{"force", 90}, {"intelligence", 90}, {"political", 90},  {"governing", 90},
                {"charm", 90}, {"lv", 10},           {"skill_lv", skill}};
    };
    const auto grows = [&](const std::string& text, bool duel, int id) {
        // An empty text means that the skill has no such formula, which is allowed.
        if (text.empty()) return;
        const auto low = formula::value(text, {{"v1", values(1, duel)}, {"v2", values(1, duel)}, {"distance", 100.0}});
        const auto high = formula::value(text, {{"v1", values(5, duel)}, {"v2", values(5, duel)}, {"distance", 100.0}});
        // Equal values pass here, as a formula may leave out the level; only a fall or a result
        // that isn't positive fails.
        EXPECT_TRUE(low && high && *low > 0 && *high >= *low) << id << ": " << text;
    };
    for (const Combat_skill& skill : tables->combat_skill) {
        // These formulas take the level as a plain number beside the record of attributes, and
        // unlike those in grows() they must rise strictly from level 1 to 2.
        const auto low = formula::value(skill.client_formula, {{"lv", 1.0}, {"allSxVar", values(0, false)}});
        const auto high = formula::value(skill.client_formula, {{"lv", 2.0}, {"allSxVar", values(0, false)}});
        EXPECT_TRUE(low && high && *low > 0 && *high > *low) << skill.id;
    }
    for (const Battle_skill& skill : tables->battle_skill) {
        grows(skill.client_formula, false, skill.id);
        grows(skill.client_formula_2, false, skill.id);
    }
    for (const Duel_skill& skill : tables->duel_skill) {
        grows(skill.client_formula, true, skill.id);
        grows(skill.client_buff_formula, true, skill.id);
        EXPECT_GE(skill.long_distance, skill.short_distance + 2) << skill.id;
        EXPECT_GE(skill.range, 2) << skill.id;
    }
    for (const Duel_buff& buff : tables->duel_buff) grows(buff.client_formula, true, buff.id);
}

}  // namespace skills_test

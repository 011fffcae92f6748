/*
 * Checks how generals are looked up, levelled, starred up and offered in the tavern, first on
 * tables built here and then on the game's own. The tests with their own tables fill in rows, call
 * ready() where a rule searches by something other than the id, and compare exact results. The
 * GeneralTable tests go over the game's rows instead and make sure that the links between tables
 * hold: pieces to their sources, star rows to their generals, god generals to their common form.
 */
#include "data/generals.h"

#include "core/formula.h"
#include "tests/data/fixture.h"

namespace generals_test {

using namespace data;

// A god general gets level -1, with which the tavern does not offer it; the others are open from
// level 3.
General general(int id, int root, int quality, int priority = 0, int pieces = 10) {
    return {.id = generalConfigId(id),
            .root_id = root,
            .general_quality = quality,
            .general_original_id = id,
            .avaiable_level = quality == godQuality ? -1 : 3,
            .piece_required = pieces,
            .priority = priority};
}

TEST(Generals, AreFoundByEachOfTheirNumbers) {
    OwnTables tables;
    // Both forms share root 7, which ties the common general to its god form.
    General common = general(20007, 7, 4), god = general(10007, 7, godQuality);
    common.piece_item_id = 40007;
    god.piece_item_id = 41007;
    tables->general.assign({common, god});
    // The soul item appears only in the cost of a star row, so generalBySoul can find its general
    // only by way of this table.
    tables->general_star.assign({{.id = 1, .general_original_id = 10007},
                                 {.id = 2, .general_original_id = 10007, .star = 1, .consume = {{2, 61007, 5}}}});
    tables.ready();

    EXPECT_EQ(generalByOriginalId(20007)->id, 2000701);
    EXPECT_EQ(commonGeneral(7)->general_original_id, 20007);
    EXPECT_EQ(godGeneral(7)->general_original_id, 10007);
    EXPECT_EQ(generalByPiece(41007), godGeneral(7));
    EXPECT_EQ(generalBySoul(61007), godGeneral(7));
    EXPECT_EQ(godGeneral(8), nullptr);
}

TEST(GeneralLevel, FollowsTheLadderOfExperience) {
    OwnTables tables;
    tables->general_exp.assign({{1, 1, 0}, {2, 2, 120}, {3, 3, 240}});
    for (auto [exp, level] : {std::pair(0, 1), {119, 1}, {120, 2}, {239, 2}, {240, 3}, {99999, 3}})
        EXPECT_EQ(generalLevel(exp), level) << exp;
    // (150 - 120) / (240 - 120) = 0.25. The top level has no next step to measure against, and its
    // share is 1.
    EXPECT_DOUBLE_EQ(generalLevelShare(150), 0.25);
    EXPECT_DOUBLE_EQ(generalLevelShare(240), 1);
}

TEST(StarUp, CostsTheNextLevelAndSumsTheWayToTheNextStar) {
    OwnTables tables;
    std::vector<General_star> rows{{.id = 1, .general_original_id = 10001}};  // a row of another general comes first
    for (int star = 0; star <= topStar; ++star) {
        rows.push_back({.id = 2 + star, .general_original_id = 10002, .star = star});
        if (star) rows.back().consume = {{2, 61002, 10 * star}};
    }
    tables->general_star.assign(rows);
    tables.ready();

    EXPECT_EQ(starUpCost(10002, 0).next, (DropTriple{2, 61002, 10}));
    // Five levels make a star: from 3 the way to 5 costs levels 4 and 5, and from 12 the way to 15
    // costs 13, 14 and 15.
    EXPECT_EQ(starUpCost(10002, 3).next_star, (DropTriple{2, 61002, 40 + 50}));
    EXPECT_EQ(starUpCost(10002, 12).next_star, (DropTriple{2, 61002, 130 + 140 + 150}));
    EXPECT_EQ(starUpCost(10002, topStar).next, std::nullopt);
    // With nothing left to buy, shown still gives the last cost.
    EXPECT_EQ(starUpCost(10002, topStar).shown, (DropTriple{2, 61002, 150}));
    EXPECT_EQ(starUpCost(10009, 0).shown, std::nullopt);
}

TEST(Tavern, OffersWhatItsLevelAllowsAndThePlayerLacks) {
    OwnTables tables;
    tables->general.assign({general(20007, 7, 4), general(10007, 7, godQuality)});
    tables.ready();
    // No general here has the number 0, so owned = 0 means a player with none of them.
    const auto offers = [](int level, int owned) {
        return tavernOffers(*commonGeneral(7), level, [=](int id) { return id == owned; });
    };
    EXPECT_TRUE(offers(3, 0));
    EXPECT_FALSE(offers(2, 0));
    EXPECT_FALSE(offers(9, 20007));
    EXPECT_FALSE(offers(9, 10007)) << "its god form is there";
    EXPECT_FALSE(tavernOffers(*godGeneral(7), 9, [](int) { return false; }));
}

// Comparing pairs by "equal counts go by priority" gives no consistent order when generals need different numbers of
// pieces.
TEST(Tavern, SortsCompleteOnesFirstThenByShareOfPieces) {
    const General a = general(1, 1, 3, 10), b = general(2, 2, 3, 20), c = general(3, 3, 3, 30, 20),
                  d = general(4, 4, 3, 5, 20), e = general(5, 5, 3, 40);
    // e with 11 of 10 and b with 10 of 10 are complete. Then comes d with 12 of 20 = 0.6. a and c
    // both have 0.5, and c's priority of 30 beats a's 10.
    std::vector<PieceCount> list{{&a, 5}, {&c, 10}, {&d, 12}, {&b, 10}, {&e, 11}};
    sortForTavern(list);
    std::vector<int> order;
    for (const PieceCount& entry : list) order.push_back(entry.general->general_original_id);
    EXPECT_EQ(order, (std::vector{5, 2, 4, 3, 1}));
}

TEST(StarRewards, AreDueOnceReachedAndUnclaimed) {
    OwnTables tables;
    tables->general_total_stars.assign({{1, 5, 0}, {2, 10, 0}});
    EXPECT_FALSE(starRewardDue(4, [](int) { return false; }));
    EXPECT_TRUE(starRewardDue(5, [](int) { return false; }));
    // Row 1 is reached but claimed, and row 2 needs 10.
    EXPECT_FALSE(starRewardDue(9, [](int id) { return id == 1; }));
}

TEST(GodConditions, NameTheLevelOfABuildingOrResearch) {
    EXPECT_EQ(conditionGoal({.type = 1, .para1 = 3}), 3);
    // For types 3 and 4 the level is in the last digits: 1015 gives 15, 12103 gives 3.
    EXPECT_EQ(conditionGoal({.type = 3, .para1 = 1015}), 15);
    EXPECT_EQ(conditionGoal({.type = 4, .para1 = 12103}), 3);
}

TEST(GeneralTable, NamesMonstersThatDoKeepThePieces) {
    GameTables tables;
    constexpr int fromMonster = 1, item = 2;
    for (const General& general : tables->general)
        for (const auto& [way, npc] : general.drop_show) {
            if (way != fromMonster) continue;
            EXPECT_TRUE(std::ranges::count(tables->npc.find(npc)->drop_show, DropKind{item, general.piece_item_id}))
                << general.id;
        }
}

TEST(GeneralTable, NamesDrawsThatDoYieldThePieces) {
    GameTables tables;
    // Drops by the source of the pieces.
    const std::map<int, Ints> draws = {{5, {230001}}, {6, {230004, 230006}}, {7, {230006}}};
    for (const General& general : tables->general)
        for (const auto& source : general.drop_show) {
            const auto draw = draws.find(source.way);
            if (draw == draws.end()) continue;
            const auto yieldsIt = [&](int drop) {
                const auto& gifts = tables->drop.find(drop)->drop_data;
                return std::ranges::count(gifts, general.piece_item_id, &DropEntry::id) > 0;
            };
            // One draw that yields the pieces is enough, which matters for way 6 with its two.
            EXPECT_TRUE(std::ranges::any_of(draw->second, yieldsIt)) << general.id << " by way " << draw->first;
        }
}

TEST(GeneralTable, HoldsWhatItsReadersRelyOn) {
    GameTables tables;
    // Without this an empty table would pass, as the loop below would check nothing.
    ASSERT_GE(tables->general.size(), 60u);
    // Passed as v to the formula for hit points; the numbers only have to let it be worked out.
    const formula::Record fighter{{"hero_wu", 90},  {"hero_zhi", 90}, {"hero_zheng", 90}, {"hero_tong", 90},
                                  {"hero_mei", 90}, {"hero_lv", 1},   {"skill_lv", 1}};
    for (const General& general : tables->general) {
        EXPECT_EQ(general.id, generalConfigId(general.general_original_id));
        EXPECT_TRUE(formula::value(general.duel_hit_point, {{"v", fighter}})) << general.id;
        EXPECT_TRUE(formula::value(general.general_talent_value_client, {{"star", 5.0}})) << general.id;
        EXPECT_TRUE(tables->duel_skill.find(general.general_duel_atk)) << general.id;
        const General_star* first = nullptr;
        for (const General_star& row : tables->general_star)
            if (row.general_original_id == general.general_original_id && row.star == 0) first = &row;
        ASSERT_TRUE(first) << general.id;
        for (int star = 0; star <= topStar; ++star) {
            // The star rows of a general must have consecutive ids, from star 0 up to topStar.
            const General_star* row = tables->general_star.find(first->id + star);
            EXPECT_TRUE(row && row->star == star && row->general_original_id == general.general_original_id)
                << general.id;
        }
        // The remaining links are required of god generals only.
        if (general.general_quality != godQuality) continue;
        EXPECT_TRUE(commonGeneral(general.root_id) && commonGeneral(general.root_id)->condition) << general.id;
        EXPECT_TRUE(tables->general_condition_type.find(general.condition)) << general.id;
        EXPECT_TRUE(tables->combat_skill.find(general.general_combat_skill)) << general.id;
        EXPECT_TRUE(tables->duel_skill.find(general.general_duel_skill)) << general.id;
        // Compares addresses: the soul must lead back to this very row, so two god generals can't
        // share one.
        EXPECT_EQ(generalBySoul(general.general_item_soul), &general);
        EXPECT_FALSE(general.consume.empty()) << general.id;
    }
}

}  // namespace generals_test

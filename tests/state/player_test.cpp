/*
 * Checks what the models work out from the player's blocks: stamina regained over time, amounts of
 * each currency, the gem price of waiting time, and the drops that a building level allows. Each
 * test starts a Play, feeds blocks through give and then asks the models, so the answers depend on
 * the blocks given up to that point.
 */
#include "core/Consts.h"
#include "state/PlayerMode.h"
#include "state/money.h"
#include "tests/state/state.h"

namespace player_test {

TEST(Stamina, ComesBackPointByPoint) {
    struct {
        const char* what;
        // A started interval counts in full: 1 second brings one point, and 2400 seconds at 1200
        // each bring two.
        int move, startedAgo;  // `startedAgo` is 0 while stamina isn't recovering
        double speed;
        int points;
        double seconds;
    } const cases[] = {
        {"no limit while nothing comes back", 150, 0, 0, 150, 1200},
        {"the first point counts at once", 40, 1, 0, 41, 1200},
        {"whole points", 40, 2400, 0, 42, 1200},
        {"faster with the buff", 40, 1600, 5000, 42, 800},
        {"up to the limit", 119, 9999, 0, 120, 1200},
        {"a start in the future takes nothing", 40, -5000, 0, 40, 1200},
    };
    Play play;
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        // The second buff lifts the limit from 100 to 120, so 119 stops there. A speed of 5000
        // shortens a point to 1200 / 1.5 = 800 seconds, and 1600 seconds then bring two.
        give("PlayerBuff", {{"move_restore_speed", {{"v", c.speed}}}, {"move_limit_plus_exact_value", {{"v", "20"}}}});
        give("Player",
             {{"move", c.move}, {"move_max", 100}, {"move_in_time", c.startedAgo ? now() - c.startedAgo : 0}});
        const auto [points, seconds] = g_PlayerMode->getMove();
        EXPECT_EQ(points, c.points);
        EXPECT_DOUBLE_EQ(seconds, c.seconds);
    }
}

TEST(Money, IsCountedByCurrency) {
    using namespace Consts::AllCurrencyType;
    Play play;
    // Amounts may come as text or as numbers. Gems are the sum of both kinds, 3 + 4 = 7.
    give("Player", {{"food", "120"}, {"rmb_gem", 3}, {"gift_gem", "4"}, {"point", 9}});
    EXPECT_EQ(gameTools::getPlayerCurrencyCount(Food), 120);
    EXPECT_EQ(gameTools::getPlayerCurrencyCount(Gem), 7);
    EXPECT_EQ(gameTools::getPlayerCurrencyCount(JinNang), 9);
    EXPECT_EQ(gameTools::getPlayerCurrencyCount(AllianceTechExp), 0);
    give("Guild", {{"id", 5}, {"coin", 77}});
    give("PlayerLotteryInfo", {{"coin_num", 8}, {"jade_num", 9}});
    EXPECT_EQ(gameTools::getPlayerCurrencyCount(AllianceHonor), 77);
    EXPECT_EQ(gameTools::getPlayerCurrencyCount(Coin), 8);
    EXPECT_EQ(gameTools::getPlayerCurrencyCount(Gouyu), 9);
    EXPECT_EQ(gameTools::getPlayerCurrencyCount(4711), 0);
    EXPECT_TRUE(g_PlayerMode->EnoughResWithConfig(Food, 120));
    EXPECT_FALSE(g_PlayerMode->EnoughResWithConfig(Food, 121));
    EXPECT_TRUE(g_PlayerMode->EnoughResWithConfig(4711, 0));
    // One gem pays for six seconds, rounded up: 6 seconds cost 1, 7 cost 2.
    for (const auto& [seconds, gems] : {std::pair(0, 0), {1, 1}, {6, 1}, {7, 2}, {3600, 600}})
        EXPECT_EQ(gameTools::getGemCostBySeconds(seconds), gems);
}

TEST(DropGroup, HandOutWhatTheMainBuildingsLevelAllows) {
    Play play;
    OwnTables tables;
    tables->drop.assign({{.id = 1, .min_level = 1, .max_level = 5, .drop_data = {{2, 20101, 3, 100}}},
                         {.id = 2, .min_level = 6, .max_level = 40, .drop_data = {{1, 10100, 50, 1}, {2, 7, 1, 1}}}});
    give("PlayerBuild", {{"1", {{"id", 1}, {"origin_build_id", 1}, {"build_level", 6}}}});
    const data::DropTriple pack{2, 20101, 3}, gold{1, 10100, 50}, item{2, 7, 1};
    // Level 6 lies outside drop 1 (levels 1 to 5), so only drop 2 pays out. The level 5 passed
    // below takes the place of the building's level.
    EXPECT_EQ(gameTools::getDropGroupByDropIdArray({1, 2}), (std::vector{gold, item}));
    EXPECT_EQ(gameTools::getDropGroupByDropIdArray({4711, 1}, 5), (std::vector{pack})) << "an unknown one is skipped";
}

}  // namespace player_test

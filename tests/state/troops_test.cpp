/*
 * Checks the troops: what healing costs, how soldiers are counted by type and by army, and what
 * the wall holds and when it asks for repair. The tests give blocks and, where exact costs matter,
 * replace the table rows. The counts join several blocks, so an army, its units and the idle
 * soldiers have to be given together.
 */
#include "core/Consts.h"
#include "state/ArmyMode.h"
#include "state/Soldier.h"
#include "tests/state/state.h"

namespace troops_test {

TEST(Wounded, CostTimeGemsAndFood) {
    Play play;
    OwnTables tables;
    tables->soldier.assign(
        {{.id = 10001, .rescue_cost = {{1, 0}, {2, 40}, {3, 7}}, .rescue_time = 3, .rescue_gem_cost = 11526}});
    const Soldier soldier(PlayerSoldierInjured{.id = 8, .soldier_id = 10001, .num = 27});
    EXPECT_EQ(soldier.getCureTime(27), 81);
    EXPECT_EQ(soldier.getFastCureCost(), 6);
    // Rounding for each soldier would give 27 * 6 = 162.
    EXPECT_EQ(soldier.getFastCureCost(27), 156);  // rounded once for all soldiers together
    // 27 * 40 = 1080 and 27 * 7 = 189. A resource that costs 0 gets no entry.
    EXPECT_EQ(soldier.getCureCosts(27), (std::map<int, long long>{{2, 1080}, {3, 189}}));
    // Food decides, as wood is plentiful: 1079 / 40 is cut down to 26, and 39 doesn't pay for one.
    // With 5000 the 27 wounded are the limit.
    for (const auto& [food, cured] : {std::pair(5000, 27), {1079, 26}, {39, 0}}) {
        give("Player", {{"food", food}, {"wood", 5000}});
        EXPECT_EQ(soldier.getMaxCureCount(), cured) << food;
    }
    EXPECT_EQ(Soldier(4711).getCureTime(5), 0) << "a type that the tables lack";
}

TEST(OwnedTroops, AreCountedByTypeAndArmy) {
    Play play;
    using namespace m_SoldierOriginType;
    give("PlayerArmy", {{"5", {{"id", 5}, {"position", 1}}}, {"6", {{"id", 6}, {"position", 2}, {"status", 1}}}});
    give("PlayerArmyUnit", {{{"army_id", 5}, {"soldier_id", 10001}, {"soldier_num", 100}},
                            {{"army_id", 6}, {"soldier_id", 20001}, {"soldier_num", 200}},
                            {{"army_id", 6}, {"soldier_id", 0}, {"soldier_num", 0}},
                            {{"army_id", 9}, {"soldier_id", 10001}, {"soldier_num", 400}}});  // this army is unknown
    give("PlayerSoldier", {{{"soldier_id", 10002}, {"num", "7"}}, {{"soldier_id", 999}, {"num", 1}}});
    // Infantry is the 100 in army 5 plus 7 idle ones. The 200 in army 6, whose status is 1, are
    // missing here but appear in the count by army, which is keyed by position.
    EXPECT_EQ(g_ArmyUnitMode->GetAllSodier(),
              (std::map<int, long long>{{infantry, 107}, {cavalry, 0}, {archer, 0}, {vehicles, 0}}));
    EXPECT_EQ(g_ArmyUnitMode->GetArmyAllSoldier(), (std::map<int, long long>{{1, 100}, {2, 200}}));
    // 7 + 1, so the soldier of type 999 counts here although it belongs to none of the types
    // above.
    EXPECT_EQ(g_SoldierMode->GetAllSoldierNumber(), 8);
    EXPECT_TRUE(g_ArmyUnitMode->ShowPop()) << "a unit has no troops while soldiers are idle";
    give("PlayerSoldier", Json::array());
    EXPECT_FALSE(g_ArmyUnitMode->ShowPop());
}

TEST(Wall, HoldsTrapsAndAsksForRepair) {
    Play play;
    give("PlayerBuild", Json::object());
    EXPECT_EQ(g_TrapMode->GetTrapCount(), 0) << "no wall";
    OwnTables tables;
    tables->build.assign({{.id = 2001, .origin_build_id = 2, .build_level = 1, .output = {{6, 900}, {7, 300}}}});
    tables->buff.assign({{.id = 108, .name = "pitfall_amount_plus", .buff_type = data::BuffKind::fixed}});
    tables->starting.assign({{.id = 27, .data = "180"}});
    tables.ready();
    give("PlayerBuild", {{"1", {{"id", 1}, {"build_id", 2001}, {"position", 1016}}}});
    give("PlayerBuff", {{"pitfall_amount_plus", {{"v", 50}}}});
    // The wall's output of 300 plus the fixed buff of 50.
    EXPECT_EQ(g_TrapMode->GetTrapCount(), 350);

    struct {
        int durability, repairedAgo;
        // More than 180 seconds must have passed since the last repair, and a wall at full
        // durability never asks.
        bool pops;
    } const cases[] = {{900, 181, true}, {900, 180, false}, {1000, 9999, false}};
    for (const auto& c : cases) {
        give("Player", {{"wall_durability", c.durability},
                        {"wall_durability_max", 1000},
                        {"last_repair_time", now() - c.repairedAgo}});
        EXPECT_EQ(g_wallData->showPop(), c.pops) << c.durability << ' ' << c.repairedAgo;
    }
}

}  // namespace troops_test

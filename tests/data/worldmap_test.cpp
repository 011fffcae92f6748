/*
 * Checks the rules for things on the world map: plates, territory, monsters and menus, each with
 * records made on the spot. The last test walks the game's own map elements and requires
 * footprint, images, monsters and menus to agree with each other.
 */
#include "data/worldmap.h"

#include <gtest/gtest.h>

#include "fixture.h"

namespace worldmap_test {

using data::Map_Element;
using Kind = data::m_MapOriginType;

TEST(WorldMap, AFieldsPlateFollowsTheAmountLeft) {
    // The text is a run of triples: from, to, plate. Both ends belong to the range, so 100 gives
    // plate 1 and 101 plate 2. Amounts beyond the last range, and a field without this text, fall
    // back to image_lv_back.
    const Map_Element field{.image_lv_back = 9, .element_lv_show = "0,100,1,101,200,2,201,300,3"};
    for (auto [left, plate] : {std::pair{0, 1}, {100, 1}, {101, 2}, {300, 3}, {301, 9}})
        EXPECT_EQ(data::levelPlate(field, left), plate) << left;
    EXPECT_EQ(data::levelPlate({.image_lv_back = 9}, 5), 9);
}

TEST(WorldMap, ATerritoryReachesFurtherOnTheFootprintsSide) {
    Map_Element fort{.x_y = {{0, 0}}, .range = 10};
    EXPECT_EQ(data::territory(fort), (data::Reach{10, 10}));
    // Four tiles make a side of 2, and 16 a side of 4. The first number grows by side - 1, to 11
    // and 13, while the second stays at the range.
    fort.x_y.resize(4);
    EXPECT_EQ(data::territory(fort), (data::Reach{11, 10}));
    fort.x_y.resize(16);
    EXPECT_EQ(data::territory(fort), (data::Reach{13, 10}));
}

TEST(WorldMap, BossesAskForTheirOwnLevelAndMonstersForTheOneBefore) {
    const data::Npc third{.monster_lv = 3};
    EXPECT_EQ(data::levelToBeatFirst({.origin_id = Kind::monster_small}, third), 2);
    EXPECT_EQ(data::levelToBeatFirst({.origin_id = Kind::monster_boss}, third), 3);
}

TEST(WorldMap, PowerAndLifeOfMonstersRoundTheirWay) {
    const data::Npc guard{.life = 300, .number = 1000, .recommand_power = 2500};
    EXPECT_EQ(data::garrisonPower(guard, 1001), 2503);  // 2502.5, rounded up
    // 299 of 300 is 99.67 percent and is cut to 99, so a wounded boss doesn't show full life.
    // Empty records, whose divisors are 0, must give 0.
    EXPECT_EQ(data::bossLife(guard, 299), 99);
    EXPECT_EQ(data::garrisonPower({}, 5), 0);
    EXPECT_EQ(data::bossLife({}, 5), 0);
}

TEST(WorldMap, MenusComeByKindAndKey) {
    OwnTables tables;
    tables->map_build_menu.assign({{.id = 1, .build_menu_1 = {109}, .build_menu_10 = {110}}});
    tables->marching_troops_menu.assign(
        {{.id = 1, .build_menu_1 = {133}, .build_menu_2 = {133, 137}}, {.id = 2, .build_menu_13 = {136}}});
    // The key picks the field, so 10 reads build_menu_10. A key without a field and a kind without
    // a row both give an empty menu.
    EXPECT_EQ(data::elementMenu(1, 10), data::Ints{110});
    EXPECT_TRUE(data::elementMenu(1, 11).empty());
    EXPECT_TRUE(data::elementMenu(2, 1).empty());
    EXPECT_EQ(data::emptyTileMenu(true).size(), 2u);
    // The key 13 is found in the second row, so the search isn't tied to the row with id 1.
    EXPECT_EQ(data::marchMenu(13), data::Ints{136});
    EXPECT_TRUE(data::marchMenu(4).empty());
}

TEST(WorldMap, TheGamesOwnMapIsWhole) {
    GameTables tables;
    for (int level = 1; level <= 50; ++level) ASSERT_TRUE(data::castleElement(level)) << level;
    for (const Map_Element& element : tables->map_element) {
        SCOPED_TRACE(element.id);
        const int side = data::footprintSide(element);
        // The tiles must fill a square, since the side alone stands for the footprint elsewhere.
        EXPECT_EQ(side * side, static_cast<int>(element.x_y.size()));
        const bool monster = element.alliance_type == 6 || element.alliance_type == 12 || element.alliance_type == 13;
        // Monsters have one image for the whole footprint and an npc row. Everything else has an
        // image for each tile and must find no npc.
        EXPECT_EQ(element.img.size(), monster ? 1 : element.x_y.size());
        EXPECT_EQ(monster, tables->npc.find(element.npc_id) != nullptr);
    }
    for (int kind : {1, 2, 3, 8, 9, 13, 15, 16, 18, 19, 22, 301, 308, 401, 405, data::kBattleHomeMenu})
        for (int key = 1; key <= 10; ++key) {
            EXPECT_LE(data::elementMenu(kind, key).size(), 5u) << kind;  // a ring has five places
            // Only the first menu of each kind must have buttons; the others may be empty.
            EXPECT_FALSE(key == 1 && data::elementMenu(kind, key).empty()) << kind;
        }
}

}  // namespace worldmap_test

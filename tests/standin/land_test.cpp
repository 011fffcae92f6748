#include "standin/land.h"

#include <gtest/gtest.h>

#include "data/tables.h"
#include "host/files.h"
#include "programs/checkout.h"
#include "state/map/mapGrid.h"

namespace land_test {

using Kind = data::m_MapOriginType;

// The map of the whole world shows these levels of fields, from its middle outwards.
TEST(Land, FieldsAreAsRichAsTheOverviewSays) {
    host::files::appendSearchPath(checkout::res());
    data::loadTables();
    constexpr int middle = standin::areas / 2;
    struct Zone {
        int away, poorest;  // in areas
    };
    for (const auto [away, poorest] : {Zone{2, 6}, {11, 6}, {15, 5}, {23, 4}, {31, 3}, {39, 2}, {47, 1}}) {
        SCOPED_TRACE(away);
        std::set<int> levels;
        for (int y = middle - 2; y <= middle + 2; ++y)
            for (const standin::Landmark& mark : standin::landmarksOf(y * standin::areas + middle - away))
                if (mark.kind >= Kind::world_gold && mark.kind <= Kind::world_iron)
                    levels.insert(g_data->map_element.find(mark.element)->level);
        EXPECT_EQ(levels, (std::set{poorest, poorest + 1, poorest + 2}));
    }
}

// The plan of the war for the throne leads to these tiles, with the camp in the middle of the screen.
TEST(Land, TheCampsAroundTheThroneStandWhereTheirPlanLeads) {
    host::files::appendSearchPath(checkout::res());
    data::loadTables();
    int camp = 0;
    for (const Tile tile : {Tile{610, 626}, {610, 610}, {626, 610}, {626, 626}}) {
        const standin::Landmark& mark = standin::thrones().at(++camp);
        const stage::Vec2 middle =
            worldGrid.bigTileIndex_2_buildCenterPosition({mark.x, mark.y}, *g_data->map_element.find(mark.element));
        EXPECT_LE((middle - worldGrid.bigTileIndex_2_positionCenter(tile)).length(), 130) << camp;
    }
}

}  // namespace land_test

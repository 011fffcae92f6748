/*
 * Checks which picture an avatar id leads to: that of its own row, else that of the first row, and
 * 0 without any rows.
 */
#include "kit/playerIcon.h"

#include <gtest/gtest.h>

#include "tests/data/fixture.h"

namespace player_icon_test {

TEST(PlayerIcon, ShowsTheFirstLordForAnUnknownAvatar) {
    OwnTables tables;
    Node place;
    loadPlayerIcon(place, 7);
    EXPECT_EQ(looksOf(7).head_icon, 0) << "in an empty table";
    tables->res_head.assign({{.id = 1, .head_icon = 10}, {.id = 7, .head_icon = 70}});
    EXPECT_EQ(looksOf(7).head_icon, 70);
    EXPECT_EQ(looksOf(8).head_icon, 10);
}

}  // namespace player_icon_test

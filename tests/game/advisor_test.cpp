/*
 * Plays the advisor and the power guide in a running city and checks where they lead the player.
 * Most tests tap through windows with short waits between the taps, then read the screen and the
 * test server's copy of the player. One test plays no window at all: it compares the table of
 * targets with the other game tables, so that a row nobody could fulfil is found. For the targets
 * that lead to a building, shownKind reads back from the scene which one is being pointed out.
 */
#include "doors/advisor.h"
#include "core/Consts.h"
#include "core/localization.h"
#include "data/tables.h"
#include "doors/frame.h"
#include "game/advisor/advisorTargets.h"
#include "game/city/homeMapLayer.h"
#include "game/city/homeMapState.h"
#include "game/city/smallBuildMenu.h"
#include "state/PlayerBuildMode.h"
#include "tests/play/in_game.h"

namespace advisor_test {

// Status 0 is the state before the player has answered the advisor; accepting brings it to 2, as
// the first test checks.
PreparedWorld undecided() {
    return aGrownPlayer([](standin::Player& player) { player["PlayerInfo"]["secretary_status"] = 0; });
}

TEST(Advisor, IsChosenOnceAndThenLeadsToATarget) {
    InCity play(undecided());
    play.tap("Image_canmou");
    play.wait(0.1).tap("btn_help").wait(0.4).tap("btn_internal").wait(0.4).tap("btn_ok2").wait(1.5);
    EXPECT_EQ(play.player()["PlayerInfo"]["secretary_status"], 2);
    EXPECT_TRUE(play.shows("group_5") && !play.shows("group_3"));
    // shows gives a bool, so the sum counts the visible grades: exactly one of the three may be on
    // screen.
    EXPECT_EQ(play.shows("grade_1") + play.shows("grade_2") + play.shows("grade_3"), 1);
    // A percent sign has to reach the player as one character; a doubled one would be a format
    // escape left in the text.
    EXPECT_TRUE(play.sees("%") && !play.sees("%%"));
    play.tap("btn_target3").wait(0.3).tapAt({640, 100}).wait(0.3).tapAt({640, 100}).wait(1);
    EXPECT_FALSE(play.shows("group_5"));
}

TEST(Advisor, IsSentAwayOnlyWhenTheServerAgrees) {
    InCity play(undecided());
    play.refuse("player_info/changesecretarystatus");
    RaidersMainView::open();
    play.wait(0.1).tap("btn_noHelp").wait(0.1).tap("btn_ok").wait(0.1);
    // The refused request must leave the advisor where it was, since the second round of taps
    // needs btn_noHelp again. With the answers cleared the same request goes through, and only
    // then may the button be gone from the reopened view.
    play.server.answers.clear();
    play.tap("btn_noHelp").wait(0.1).tap("btn_ok").wait(0.1);
    RaidersMainView::open();
    EXPECT_FALSE(play.wait(0.1).shows("btn_noHelp"));
}

// Looks at the first drop of each npc only. Each npc must have at least one drop, and that id must
// be in the drop table. An equipment id holds its series in front of the last two digits: 1203 /
// 100 gives series 12.
bool isWornByAMonster(int series) {
    return std::ranges::any_of(g_data->npc, [series](const data::Npc& npc) {
        return std::ranges::any_of(g_data->drop.find(npc.drop.front())->drop_data, [series](const auto& gift) {
            return gift.type == Consts::DropType::Equipment && gift.id / 100 == series;
        });
    });
}

// Whether the target can be reached at the level of the main building that its row is for.
bool canBeReached(const data::Secretary& target) {
    const int what = target.condition, level = target.condition_level;
    switch (target.type) {
        case advisor::building:
            // The building must exist at the wanted level, and that level may not be above the
            // row's own: level 12 in a row for level 10 counts as out of reach.
            return data::buildAt(what, level) && level <= target.level;
        case advisor::soldiers:
            // Soldiers are judged by the level of the building they need; condition_level plays no
            // part here.
            return g_data->build.find(g_data->soldier.find(what)->need_build_id)->build_level <= target.level;
        case advisor::general:
            return data::commonGeneral(what);
        case advisor::equipment:
            return isWornByAMonster(what);
        case advisor::equipmentStars:
            // The id joins both numbers: series 12 at level 3 is looked up as 12 * 100 + 3 = 1203.
            // The science ids below are built the same way.
            return isWornByAMonster(what) && g_data->equipment.find(what * 100 + level);
        case advisor::science:
            return g_data->science.find(what * 100 + level);
        case advisor::talent:
            return std::ranges::any_of(g_data->talent, [&](const data::Talent& row) {
                return row.talent_type_id == what && row.level_id == level;
            });
    }
    // Reached only by a type without a case above, so a new kind of target in the table fails the
    // test until it gets its own check.
    return false;
}

TEST(Advisor, EveryTargetOfTheTableCanBeReached) {
    InCity play;
    std::set<int> types;
    for (const data::Secretary& target : g_data->secretary) {
        // A row without a condition has nothing to reach, and its type isn't counted either.
        if (target.condition == 0) continue;
        types.insert(target.type);
        EXPECT_TRUE(canBeReached(target)) << target.id;
    }
    // The number of different types seen must equal the value of talent. A type that vanishes from
    // the table therefore fails here, even if each remaining row can be reached.
    EXPECT_EQ(types.size(), std::size_t{advisor::talent});
}

// Searches depth first, the node itself before its children. The tag alone isn't enough, the node
// must be an Image too. Gives null if there is no finger.
const Node* fingerBelow(const Node& node) {
    if (dynamic_cast<const Image*>(&node) && node.tag() == homeMap::handTag) return &node;
    for (const NodePtr& child : node.children())
        if (const Node* found = fingerBelow(*child)) return found;
    return nullptr;
}

// The kind of the building that the city points out with a ring menu, or with a finger if there is a bubble on it.
int shownKind() {
    const smallBuildMenu* ring = homeMapLayer::getSmallBuildMenu();
    const Node* hand = fingerBelow(*stage::director().scene());
    for (const auto& [place, entry] : homeMapLayer::getEntries()) {
        // A finger goes before a ring: while one is shown, the ring isn't looked at. The two
        // positions are compared as they are, so the finger and the buildings must share one
        // coordinate space.
        const Vec2 gap = hand ? hand->position() - homeMap::widget(place)->position() : Vec2{};
        if (hand ? std::hypot(gap.x, gap.y) < 45 : ring && ring->place() == place)  // the finger moves up and down
            return g_PlayerBuildMode->FindBuild_Place(place)->origin_build_id;
    }
    // Zero means that nothing is pointed out, which matches none of the kinds the tests expect.
    return 0;
}

TEST(Advisor, EachKindOfTargetLeadsToItsPlace) {
    InCity play;
    using namespace m_BuildOriginType;
    constexpr int aChariot = 40001;
    // Each tuple holds the type of target, its condition and the kind of building expected. For
    // soldiers the building follows from the condition, here aChariot to car; the rows with
    // condition 0 don't need one to find theirs.
    for (const auto& [type, what, kind] : {std::tuple<int, int, int>{advisor::building, spectacular, spectacular},
                                           {advisor::soldiers, aChariot, car},
                                           {advisor::general, 0, bar},
                                           {advisor::equipmentStars, 0, smithy},
                                           {advisor::science, 0, institute}}) {
        data::Secretary target{};
        target.type = type;
        target.condition = what;
        target.condition_level = 50;
        EXPECT_TRUE(advisor::goTo(target));
        play.wait(1);
        EXPECT_EQ(shownKind(), kind);
    }
}

TEST(Advisor, MarksTheButtonForTheTargetInTheBuilding) {
    InCity play(aGrownPlayer([](standin::Player& player) {
        for (auto& building : player["PlayerBuild"]) building["status"] = int(m_BuildStatus::default_);
    }));
    // False for a missing button as well as for one without a tip.
    const auto marked = [&](const char* button) {
        const Node* choice = play.find(button);
        return choice && choice->child("tip");
    };
    advisor::findBuild(m_BuildOriginType::archers);
    play.wait(1);
    EXPECT_TRUE(marked("menu_107") && !marked("menu_103"));
    advisor::findBuild(m_BuildOriginType::tower);
    play.wait(1);
    EXPECT_TRUE(marked("menu_102"));
}

TEST(Advisor, ThePowerGuideLeadsToWaysToMorePower) {
    InCity play;
    // Opens the guide anew for each way, because following one closes it; the last check looks for
    // that. A failed ASSERT_TRUE leaves only this lambda, so the caller goes on with its own
    // checks.
    const auto follow = [&](int chapter, int way) {
        play.tap("Panel_gongji").wait(0.1);
        play.tap("chapter_" + std::to_string(chapter)).wait(0.1);
        const Node* cell = play.find("way_" + std::to_string(way));
        ASSERT_TRUE(cell) << way;
        play.tapAt(cell->toWorld({20, 20})).wait(way == 12 ? 2.5 : 1);
        EXPECT_FALSE(play.shows("chapter_1"));
    };
    using namespace m_BuildOriginType;
    for (const auto& [chapter, way, kind] : {std::tuple<int, int, int>{2, 1, infantry},
                                             {2, 2, cavalry},
                                             {2, 3, archers},
                                             {2, 4, car},
                                             {3, 6, bar},
                                             {5, 7, smithy},
                                             {6, 8, institute},
                                             {7, 5, workshop}}) {
        follow(chapter, way);
        EXPECT_EQ(shownKind(), kind) << way;
    }
    // Way 12 has to be the last: it leaves the player on the world map, which is checked after the
    // loop, and this change of map is why follow waits longer for it.
    for (const auto& [way, window] :
         {std::pair{9, "skill_tree_main"}, {13, "task_index"}, {12, "monster_resources_main"}}) {
        follow(4, way);
        EXPECT_TRUE(play.shows(window)) << window;
        play.tap("btn_close").wait(0.2);
    }
    EXPECT_EQ(changeMapScene::getCurrentMapStatus(), m_MapEnum::world);

    for (const auto& [way, window] : {std::pair{14, "TheObservatory_Panel"}, {15, "GodGenerals_new1"}}) {
        follow(8, way);
        EXPECT_TRUE(play.shows(window)) << window;
        play.tap("btn_close").wait(0.2);
    }
    FaqView::open();
    play.wait(0.1).tap("chapter_3");
    EXPECT_EQ(play.text("Text_title"), g_tr(332003));
}

}  // namespace advisor_test

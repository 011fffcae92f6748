/*
 * Checks the small things that windows share: item icons and their tips, the strip of resources,
 * the effect for won items, and helpers for badges, devices and the map. Each test first makes a
 * Play, and many then set the player's state with give(). Nodes go on the scene manager's roots,
 * touches and play.wait() drive them, and the tests read labels, sizes and children back from the
 * tree instead of comparing pictures.
 */
#include "core/Consts.h"
#include "core/display.h"
#include "core/saveCache.h"
#include "core/sceneManager.h"
#include "doors/frame.h"
#include "game/entry/ChargeTipOnce.h"
#include "kit/DropItemView.h"
#include "kit/EquipmentIcon.h"
#include "kit/elementLook.h"
#include "kit/gameTools.h"
#include "kit/itemTips.h"
#include "kit/resourcesInterface.h"
#include "state/AllianceMode.h"
#include "state/unionMoveCity.h"
#include "tests/play/worlds.h"
#include "tests/state/state.h"

namespace things_test {

using namespace Consts::DropType;

// The count that an icon shows, or "" for none.
std::string countOf(const DropItemView& icon) {
    // The icon's name is a label too, so a label with that same text is passed over. Of several
    // other visible labels the last one visited counts. Only a label's own visibility is asked,
    // not that of the nodes above it.
    std::string text;
    // A lambda can't call itself by name, so it takes itself as its first argument.
    const auto visit = [&](const auto& self, const Node& node) -> void {
        const auto* label = dynamic_cast<const Label*>(&node);
        if (label && label->visible() && label->text() != icon.getName()) text = label->text();
        for (const NodePtr& child : node.children()) self(self, *child);
    };
    visit(visit, icon);
    return text;
}

// One finished building of each of these kinds.
void giveBuildings(const std::vector<int>& kinds) {
    Json builds = Json::object();
    // Kind 4, for example, becomes the entry "4" with the build_id 4001. A kind that is listed
    // twice still gives one building, as the second entry overwrites the first.
    for (const int kind : kinds)
        builds[std::to_string(kind)] = {{"id", kind}, {"build_id", kind * 1000 + 1}, {"origin_build_id", kind}};
    give("PlayerBuild", builds);
}

// A window cut down to a single centred panel named scale_node, which is enough for
// installResources() to put its strip in.
NodePtr aWindow() {
    const NodePtr root = stage::buildLayout("<layout><panel name='scale_node' w='900' h='560' at='center'/></layout>");
    gameTools::ResetUIPlace(*root, gameTools::Place::center);
    return root;
}

TEST(DropIcon, ShowsTheCountAsItsKindWants) {
    Play play(aGrownPlayer());
    const int general = 2002901, god = 1000101;
    EXPECT_EQ(countOf(DropItemView(Props, 20801, 1500)), "1.5K");
    // For generals the number isn't shown as a plain count: 2002901 shows nothing for 1, while
    // 1000101 shows nothing for 0 and a level for 35.
    EXPECT_EQ(countOf(DropItemView(General, general, 1)), "");
    EXPECT_EQ(countOf(DropItemView(General, god, 0)), "");
    EXPECT_EQ(countOf(DropItemView(General, god, 35)), "Lv.35");

    DropItemView icon(Props, 20801, 5);
    icon.setCount("3/5");
    EXPECT_EQ(countOf(icon), "3/5");
    icon.updateInfo(General, general, 1);
    icon.updateInfo(Props, 20801, 5);
    EXPECT_EQ(countOf(icon), "") << "a general has turned it off for good";
    // The number was kept up to date while it was hidden, so the 5 appears without another
    // updateInfo().
    icon.setCountEnabled(true);
    EXPECT_EQ(countOf(icon), "5");
}

TEST(DropIcon, GrowsWithItsName) {
    Play play(aGrownPlayer());
    DropItemView icon(Props, 21107, 1);
    const Size bare = icon.size();
    icon.setNameVisible(true);
    icon.setName("一个特别长的名字，比图标宽得多");
    icon.setNameVisible(true);
    // Only the width may follow the long name. The height has to stay that of the bare icon, even
    // after the second setNameVisible().
    EXPECT_GT(icon.width(), bare.width);
    EXPECT_EQ(icon.height(), bare.height);
}

TEST(DropIcon, IsAnEmptyFrameForWhatTheTablesLack) {
    Play play(aGrownPlayer());
    // An id without a row must not make the icon fail: it has no picture then, but keeps its usual
    // 103 by 103, so it still fills its place in a layout.
    for (const int type : std::initializer_list<int>{Props, General, Equipment, MasterEquipment, Soldier, Trap, 77}) {
        const DropItemView icon(type, 123456789, 1);
        EXPECT_EQ(icon.getName(), "");
        EXPECT_FALSE(icon.getIconRender());
        EXPECT_EQ(icon.size(), (Size{103, 103}));
    }
}

TEST(ItemTips, OpenBesideTheNodeAndCloseWithTheNextTouch) {
    Play play(aGrownPlayer());
    auto button = std::make_shared<Button>();
    button->setSize({80, 60});
    button->setPosition(900, 690);  // a corner: the tip has to stay on the screen
    int taps = 0;
    button->onClick([&](Button&) { ++taps; });
    auto icon = std::make_shared<Node>();
    icon->setSize({100, 100});
    icon->setPosition(200, 600);
    g_itemTips->tipStr(*icon, "粮仓", "储存|<#1,2,3#>粮草|的地方");
    g_sceneManager->addNodeForUI(button);
    g_sceneManager->addNodeForUI(icon);

    play.tapAt({250, 650});
    ASSERT_TRUE(play.sees("粮仓"));
    const stage::Rect panel = play.find("Image_1")->worldBox();
    // The icon reaches from 200 to 300, and the tip begins 15 to the right of it. Upwards the tip
    // has to end at least 10 below the screen's edge at 720, although the icon itself stands as
    // high as 700.
    EXPECT_NEAR(panel.x, 300 + 15, 0.5);
    EXPECT_LE(panel.top(), 720 - 10 + 0.5);

    // This point lies on the button, which spans 900 to 980 and 690 to 750, and outside the open
    // tip. One touch therefore has to do both: close the tip and click the button.
    play.tapAt({940, 710});
    EXPECT_FALSE(play.sees("粮仓"));
    EXPECT_EQ(taps, 1) << "the touch that closes a tip goes on to what lies below";

    g_itemTips->clearTip(*icon);
    play.tapAt({250, 650});
    EXPECT_FALSE(play.sees("粮仓"));
}

TEST(ItemTips, ExplainEveryKindOfThing) {
    Play play(aGrownPlayer());
    auto icon = std::make_shared<Node>();
    icon->setSize({100, 100});
    g_sceneManager->addNodeForUI(icon);
    struct Case {
        int type, id;
        const char* says;
    };
    const Case cases[] = {
        {Props, 20801, "建造"},
        {Props, 40035, "信物"},
        {Props, 61004, "尚未拥有"},
        {General, 2002901, "武力"},
        {Equipment, 90100, "万能"},
        {Equipment, 3000403, "政治"},
        {MasterEquipment, 4000901, "主公宝物"},
        {Soldier, 10009, ""},
        {MasterEquipment, 123456, ""},
        {Props, 123456, ""},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(std::to_string(c.type) + " " + std::to_string(c.id));
        g_itemTips->tip(*icon, c.type, c.id);
        // From the second case on, the tip of the case before is still open. The tap closes it and
        // goes on to the icon below, which then opens the new tip.
        play.wait(0.4).tapAt({50, 50});
        // A tip is added to the ui root after the icon, so it is the last child. If none had
        // opened, the icon itself would be last, and the next line would stop the test.
        const NodePtr panel = g_sceneManager->root(SceneManager::ui)->children().back();
        ASSERT_NE(panel, icon);
        std::string text;
        const auto gather = [&](const auto& self, const Node& node) -> void {
            if (const auto* label = dynamic_cast<const Label*>(&node)) text += label->text();
            if (const auto* rich = dynamic_cast<const RichText*>(&node))
                for (const auto& part : rich->parts()) text += part.text;
            for (const NodePtr& child : node.children()) self(self, *child);
        };
        gather(gather, *panel);
        EXPECT_NE(text.find(c.says), text.npos) << text;
    }
}

TEST(ResourceStrip, ShowsWhatThePlayerHasBuildingsFor) {
    Play play;
    using namespace Consts::AllCurrencyType;
    // Both kinds of gems are shown as one sum: 2000 + 460 = 2,460.
    give("Player", {{"food", 96000}, {"gold", 128400}, {"rmb_gem", 2000}, {"gift_gem", 460}});
    giveBuildings({m_BuildOriginType::food, m_BuildOriginType::wood});
    const NodePtr window = aWindow();
    ResourceStrip* strip = g_resourcesInterface->installResources(*window);
    ASSERT_TRUE(strip);
    // The strip is installed, but its window isn't on the screen yet. Until then it doesn't count
    // as shown, and a position asked for is the top centre of the display.
    EXPECT_EQ(g_resourcesInterface->getResInterfaceShowCount(), 0);
    EXPECT_EQ(g_resourcesInterface->getPositionWorldSpace(Food), g_display->top_center);
    g_sceneManager->addNodeForUI(window);
    EXPECT_EQ(g_resourcesInterface->getResInterfaceShowCount(), 1);

    EXPECT_TRUE(play.sees("96.0K"));
    EXPECT_TRUE(play.sees("2,460"));
    EXPECT_FALSE(play.sees("128.4K")) << "no gold mine yet";
    // The player owns 128400 gold, but without a building for it the strip makes no icon at all,
    // so iconOf() gives null.
    EXPECT_FALSE(strip->iconOf(Gold));
    EXPECT_EQ(strip->iconOf(Food)->parent()->name(), "Panel_m4");
    EXPECT_GT(g_resourcesInterface->getPositionWorldSpace(Food).x, 640);

    giveBuildings({m_BuildOriginType::food, m_BuildOriginType::wood, m_BuildOriginType::gold});
    give("Player", {{"food", 500}, {"gold", 128400}});
    EXPECT_TRUE(play.sees("128.4K")) << "the player's state has come anew";
    // Food keeps its panel when gold joins the strip.
    EXPECT_EQ(strip->iconOf(Food)->parent()->name(), "Panel_m4");

    window->remove();
    play.wait(0.1);
    EXPECT_EQ(g_resourcesInterface->getResInterfaceShowCount(), 0);
    // A bare node has no panel that could take a strip, and the answer is null.
    EXPECT_FALSE(g_resourcesInterface->installResources(*std::make_shared<Node>()));
}

TEST(DropFlyEffect, ShowsOneAfterTheOther) {
    Play play(aGrownPlayer());
    const std::vector<data::DropTriple> drops = {{Props, 20801, 1}, {Props, 20901, 2}, {Props, 21001, 3}};
    const Node* effects = g_sceneManager->root(SceneManager::sceneEffect);
    // Icons that wait for their turn are already children of the root but still hidden, so only
    // the visible ones are counted here. The plain number of children also includes the waiting
    // icons and the backdrop.
    const auto seen = [&] {
        return std::ranges::count_if(effects->children(), [](const NodePtr& node) {
            return node->visible() && dynamic_cast<DropItemView*>(node.get());
        });
    };
    dropFlyEffect::show(drops);
    play.wait(0.5);
    EXPECT_EQ(seen(), 1);
    play.wait(1.4);  // at 1.9 s the first has gone, and the second appears
    EXPECT_EQ(seen(), 1);
    EXPECT_EQ(effects->children().size(), 3u) << "backdrop and two icons";
    play.wait(2.7);  // at 4.6 s the last one is there
    EXPECT_EQ(effects->children().size(), 2u);
    play.wait(0.2);  // at 4.8 s it leaves, and so does the dark background
    EXPECT_EQ(effects->children().size(), 1u);
    // 0.5 + 1.4 + 2.7 + 0.2 + 0.4 = 5.2 seconds after the start, the backdrop has gone as well.
    play.wait(0.4);
    EXPECT_EQ(effects->children().size(), 0u);

    // A change of scene in the middle of the effect leaves nothing behind that could disturb the next one.
    dropFlyEffect::show(drops);
    g_sceneManager->setScene(sceneMode::login);
    play.wait(0.1);
    dropFlyEffect::show(drops);
    play.wait(0.5);
    // The backdrop and three icons, two of them still hidden. Anything left over from the
    // interrupted effect would make it more than 4.
    EXPECT_EQ(g_sceneManager->root(SceneManager::sceneEffect)->children().size(), 4u);
}

TEST(ChargeTip, ComesOnce) {
    Play play;
    const std::string key = "rmb_charge_tip_once_1000001";
    give("Player", {{"id", 1000001}, {"total_rmb", 4999}});
    ChargeTipOnce::check();
    // -1 is what number() gives for a missing entry. The 0 therefore shows that check() has
    // written the entry, though it opened no tip.
    EXPECT_EQ(g_saveCache->number(key, -1), 0);
    EXPECT_FALSE(play.shows("Button_jr"));
    // 4999 and 5000 lie on either side of the limit.
    give("Player", {{"id", 1000001}, {"total_rmb", 5000}});
    ChargeTipOnce::check();
    EXPECT_TRUE(play.shows("Button_jr"));
    play.tap("Button_jr");
    // The total is still 5000, so the tip stays away only because it has been shown before.
    ChargeTipOnce::check();
    EXPECT_FALSE(play.shows("Button_jr"));
}

TEST(GameTools, MarksAndDevices) {
    Play play;
    auto node = std::make_shared<Node>();
    // Without a number the badge is made but stays hidden until setString() gives it one. For a
    // null node there is no badge, and the result is null.
    gameTools::RedPoint* badge = gameTools::addRedPoint(node.get());
    EXPECT_FALSE(badge->visible());
    badge->setString(150);
    EXPECT_TRUE(badge->visible());
    EXPECT_EQ(badge->get<Label>("Text_1").text(), "150");
    EXPECT_FALSE(gameTools::addRedPoint(nullptr, 3));

    // The number before the comma decides, and capitals don't matter. It has to be compared as a
    // number: as text, 12 would come before 7. Names without a number, and devices other than
    // these two families, count as plain.
    for (const char* fine : {"iPhone12,1", "iphone7,2", "iPad6,3"})
        EXPECT_TRUE(gameTools::isHighIosDevice(fine)) << fine;
    for (const char* plain : {"iPhone6,1", "iPad4,1", "iPod9,1", "iPhone", ""})
        EXPECT_FALSE(gameTools::isHighIosDevice(plain)) << plain;
}

TEST(GameTools, LetsACityMoveToTheLeadersNeighbourhood) {
    Play play;
    // Sets up player 7 with the time of his last attack and his stock of item 21400. The
    // alliance's leader, player 77, has his city at (100, 100).
    const auto prepare = [](std::int64_t lastAttack, int orders) {
        give("Player", {{"id", 7}, {"attack_time", lastAttack}});
        give("PlayerItem", {{"21400", {{"item_id", 21400}, {"num", orders}}}});
        g_AllianceMode->SetAllAllianceData(toValue(
            {{"Guild", {{"id", 88}, {"leader_player_id", 77}}},
             {"PlayerGuild", {{"77", {{"player_id", 77}, {"rank", 5}, {"Player", {{"x", 100}, {"y", 100}}}}}}}}));
    };
    prepare(0, 1);
    EXPECT_TRUE(gameTools::canUseUnionMoveCity(150, 100));
    // The distance is measured in a straight line. (150, 100) is exactly 50 away and still
    // allowed, while (150, 105) is about 50.2 away and too far.
    EXPECT_FALSE(gameTools::canUseUnionMoveCity(150, 105));
    // (100, 101) is one step from the leader, so distance can't be the reason for the two refusals
    // that follow: the first comes from the attack a minute ago, the second from the missing item.
    prepare(now() - 60, 1);
    EXPECT_FALSE(gameTools::canUseUnionMoveCity(100, 101)) << "the castle of an attacker has to stay for a while";
    prepare(0, 0);
    EXPECT_FALSE(gameTools::canUseUnionMoveCity(100, 101));
}

TEST(GameTools, SetsOutAMapElementsTiles) {
    Play play;
    const NodePtr fort = gameTools::getWorldMapElementDisplay(101);
    EXPECT_EQ(fort->size(), (Size{512, 256}));
    EXPECT_EQ(fort->children().size(), 4u);
    // For an id like -5 there is still a node, only without any tiles in it, so the result can be
    // used without a check for null.
    EXPECT_TRUE(gameTools::getWorldMapElementDisplay(-5)->children().empty());
}

TEST(GameTools, KeepsEveryMapElementInsideItsPlace) {
    Play play;
    Node place;
    place.setSize({148, 140});
    for (const data::Map_Element& element : g_data->map_element) {
        showElementLook(place, element.id);
        const Node& look = *place.children().front();
        for (const NodePtr& picture : look.children()) {
            // The pictures stand in the look's own coordinates, and its transform leads to those
            // of the place. Position plus size is the far corner only while a picture is anchored
            // at its lower left, and two corners are enough only while the look isn't turned.
            const Vec2 corner = picture->position(), far = corner + Vec2{picture->width(), picture->height()};
            const Vec2 low = look.transform()(corner), high = look.transform()(far);
            constexpr double rounding = 0.01;
            EXPECT_GE(std::min(low.x, low.y), -rounding) << element.id;
            EXPECT_LE(high.x, place.width() + rounding) << element.id;
            EXPECT_LE(high.y, place.height() + rounding) << element.id;
        }
    }
}

}  // namespace things_test

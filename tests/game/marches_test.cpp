/*
 * Checks how marches are described, listed and called back, and how the map's buildings follow the
 * server's answers. OnWorldMap enters the world map with the three armies of sendThree, and rows()
 * reads the list from the screen as a player would see it. Two tests then move to a staged siege,
 * where the list must show the battle's marches instead. The MapSync test needs no screen: it
 * feeds numbered answers to a MapSync and compares the drawing calls that Sketch has written down.
 */
#include <algorithm>

#include "core/localization.h"
#include "doors/frame.h"
#include "game/frame/overlay.h"
#include "game/world/MapLayer.h"
#include "game/world/mapSync.h"
#include "host/clock.h"
#include "standin/marches.h"
#include "state/ArmyMode.h"
#include "tests/play/play.h"
#include "tests/play/staged_siege.h"
#include "tests/play/worlds.h"

namespace marches_test {

// The default keeps to_x off 0, the value that the last check of MarchKinds passes on purpose.
QueueServerData march(int type, int toX = 5) {
    QueueServerData march;
    march.type = type;
    march.to_x = toX;
    return march;
}

TEST(MarchKinds, SayWhatAMarchDoes) {
    Play play;
    // target becomes to_map_id, which is looked up among the map elements in all. Element 7 is a
    // stronghold there and 8 doesn't exist, so the same type of march gives two different texts.
    const auto text = [](int type, const QueueDatas& all = {}, long long target = 0) {
        QueueServerData going = march(type);
        going.to_map_id = target;
        return worldMarches.getQueueDesText(going, all);
    };
    EXPECT_EQ(text(QueueTypes::TYPE_KINGGATHERBATTLE_DEFENCE), g_tr("queue_destext_defend"));
    EXPECT_EQ(text(QueueTypes::TYPE_GATHER_STAY), g_tr("queue_destext_gather"));
    EXPECT_EQ(text(QueueTypes::TYPE_GATHERD_MIDRETURN), g_tr("queue_destext_runing"));
    // A number that belongs to no known type falls back to the text of a march under way.
    EXPECT_EQ(text(987), g_tr("queue_destext_runing"));
    QueueDatas all;
    all.MapElement[7].map_element_id = data::kStrongholdElement;
    EXPECT_EQ(text(QueueTypes::TYPE_COLLECT_ING, all, 7), g_tr("queue_destext_stronghold"));
    EXPECT_EQ(text(QueueTypes::TYPE_COLLECT_ING, all, 8), g_tr("queue_destext_collect"));
    // On a battle map the same number means another kind of march.
    EXPECT_EQ(battleMarches.getQueueDesText(march(BattleQueueTypes::TYPE_HAMMER_ING), {}),
              g_tr("queue_destext_defend"));
    EXPECT_FALSE(battleMarches.is(march(BattleQueueTypes::TYPE_LADDER_ING), isGatherType));
    EXPECT_FALSE(worldMarches.isNeedLine(march(QueueTypes::TYPE_GATHERDBATTLE_GOTO)));
    EXPECT_FALSE(worldMarches.isNeedLine(march(QueueTypes::TYPE_COLLECT_ING, 0)));
}

// Three armies are away: 501 marches to a field, 502 is stationed at a city, 503 marches to a monster.
void sendThree(standin::Player& player) {
    // The starts lie 30, 20 and 10 seconds back, which fixes the order of the rows: 501, 502, 503.
    const std::int64_t now = host::clock::seconds();
    standin::marchesOf(player).clear();
    sendOut(player, 501, QueueTypes::TYPE_COLLECT_GOTO, 640, 610, 0, now - 30);
    standin::Json& stands = sendOut(player, 502, QueueTypes::TYPE_CITYASSIST_ING, 612, 600, 0, now - 20);
    // An army that is stationed starts where it stands and has no end time, so its row shows the
    // place in place of a countdown.
    stands["from_x"] = 612;
    stands["from_y"] = 600;
    stands["end_time"] = 0;
    sendOut(player, 503, QueueTypes::TYPE_NPCBATTLE_GOTO, 625, 602, 0, now - 10);
}

struct OnWorldMap : Play {
    OnWorldMap() : Play(aGrownPlayer(sendThree)) {
        g_sceneManager->setScene(sceneMode::game);
        wait(0.2);
        changeMapScene::changeToWorld(true);
        wait(1.2);
    }
    // The visible rows, the oldest march first.
    std::vector<stage::Node*> rows() const {
        std::vector<stage::Node*> rows;
        // The panel has other children too, so a row is recognised by being visible and having a
        // Panel_c. A greater y is higher on the screen, so sorting downwards by y gives the order
        // from top to bottom.
        for (const stage::NodePtr& child : find("worldmap_02_collection")->find("Panel_1")->children())
            if (child->visible() && child->find("Panel_c")) rows.push_back(child.get());
        std::ranges::sort(rows, std::greater(), [](stage::Node* row) { return row->position().y; });
        return rows;
    }
};

TEST(Marches, StandInAListThatUnfolds) {
    OnWorldMap play;
    // Three marches are out, but the folded list shows two rows.
    EXPECT_EQ(play.rows().size(), 2U);
    EXPECT_TRUE(play.sees("x:612,y:600")) << "a standing army has no time of arrival";
    sendOut(play.player(), 504, QueueTypes::TYPE_NPCBATTLE_GOTO, 625, 602, 0, host::clock::seconds());
    // The march was added on the server's side, so the map has to ask before the list can know of
    // it.
    g_worldMap->requestMapAllData_Manual();
    play.wait(1.1);
    EXPECT_EQ(play.rows().size(), 2U) << "a new march doesn't unfold it";
    play.tap("Panel_6").wait(0.1);
    EXPECT_EQ(play.rows().size(), 4U);
    EXPECT_TRUE(play.sees(g_tr("queue_showAll_open")));
}

TEST(Marches, ComeBackWhenTheyAreCalled) {
    OnWorldMap play;
    const auto isOut = [] { return g_ArmyMode->GetData()->at(502).status == 1; };
    // Row 1 is the second oldest march, that of the stationed army 502, whose status isOut reads.
    const stage::Node& button = play.rows().at(1)->get("Image_3");
    play.tapAt(button.toWorld({button.width() / 2, button.height() / 2})).wait(0.5).tap("btn_ok2").wait(1.2);
    play.tap("Panel_6");  // unfolds the list, because the way back is a new march
    EXPECT_EQ(play.server.last("map/callbackStayQueue")["queueId"].get<long long>() % 1000, 3);
    EXPECT_TRUE(play.sees(g_tr("queue_destext_back")));
    EXPECT_TRUE(play.sees(g_tr("queue_back_notice")));
    // The army counts as away for the whole way back and is home only once that march has ended,
    // which the wait of 100 seconds covers.
    EXPECT_TRUE(isOut());
    play.wait(100);
    EXPECT_FALSE(isOut());
}

TEST(Marches, AreOnlyThoseOfTheCurrentMap) {
    OnWorldMap play;
    const long long id = g_worldMap->getCurrentQueueDatas().Queue.begin()->first;
    StagedSiege siege(play, War::guild);
    // The battle march gets the id of a march on the world map. If the two lists were mixed up by
    // id, the row would show the wrong text or there would be more than one.
    siege.march(static_cast<int>(id), BattleQueueTypes::TYPE_HAMMER_ING, StagedSiege::me, 1, {37, 63}, {37, 63}, 100);
    siege.enter();
    mainSurfaceQueueWorld::viewChangeShow();
    EXPECT_EQ(play.rows().size(), 1U);
    EXPECT_TRUE(play.sees(g_tr("queue_destext_defend")));
}

TEST(Marches, SayThatTheyHaveArrived) {
    OnWorldMap play;
    StagedSiege siege(play, War::guild);
    siege.march(7, BattleQueueTypes::TYPE_ATTACKDOOR_GOTO, StagedSiege::me, 1, {37, 63}, {37, 58}, 20);
    siege.enter();
    mainSurfaceQueueWorld::viewChangeShow();
    EXPECT_FALSE(play.sees(g_tr("queue_arrived")));
    // The march lasts 20 seconds, so one more second takes it past its end without any new answer
    // being asked for by the test.
    play.wait(21);
    EXPECT_TRUE(play.sees(g_tr("queue_arrived")));
}

// Records the calls of MapSync.
struct Sketch : MapDrawer {
    void addSingleBuild_msgData(const BuildServerData& build) override { say("+", build.id); }
    void removeSingleBuild_msgData(const BuildServerData& build) override { say("-", build.id); }
    void checkSingleBuild_msgData(const BuildServerData& build) override { say("=", build.id); }
    void say(const char* what, long long id) { told += what + std::to_string(id) + " "; }
    // Empties the record as it is read, so each comparison covers just the calls since the last
    // one.
    std::string take() { return std::exchange(told, ""); }
    std::string told;
};

TEST(MapSync, DrawsWhatHasChanged) {
    Play play;
    play.server.answers["map/showblocknqueue"] = [](standin::Call& call) {
        const auto put = [&](int id, int version) {
            call.data["block"]["Map"][std::to_string(id)] = {{"id", id}, {"x", id}, {"y", 9}, {"rowversion", version}};
        };
        // The running call is already counted, so the first answer has time 1. Building 1 never
        // changes, 2 is there in the first answer only, and 3 gets a new version with each answer.
        const int time = static_cast<int>(call.world.count("map/showBlockNQueue"));
        put(1, 1);
        if (time < 2) put(2, 1);
        put(3, time);
    };
    Sketch sketch;
    MapSync sync(mapParams(m_MapEnum::world), sketch);
    sync.look(Tile{600, 600});
    sync.requestMapAllData();
    EXPECT_EQ(sketch.take(), "+1 +2 +3 ");
    EXPECT_EQ(play.server.last("map/showBlockNQueue")["blockList"].size(), 9U);
    sync.requestMapAllData();
    // The missing building 2 is removed, 3 is removed and added again because its version went
    // from 1 to 2, and the unchanged 1 is just checked.
    EXPECT_EQ(sketch.take(), "-2 -3 +3 =1 ");
    // Building 2 stood at x 2, y 9, and its tile must be free again once it has been removed.
    EXPECT_EQ(sync.getBuildServerData_originBigTileIndex({2, 9}), nullptr);
    EXPECT_EQ(sync.getBuildServerData_originBigTileIndex({3, 9})->id, 3);
    sync.forceRequestMapAllDataAndUpdateShow();
    // A forced request draws the unchanged building 1 anew as well.
    EXPECT_EQ(sketch.take(), "-1 -3 +1 +3 ");
    play.server.misbehave({.path = "showBlockNQueue", .kind = standin::World::Mischief::notJson});
    sync.requestMapAllData();
    // An unreadable answer must leave the map as it is; taking it for an empty one would remove
    // both buildings.
    EXPECT_EQ(sketch.take(), "");
}

}  // namespace marches_test

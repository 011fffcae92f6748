/*
 * Plays a mid-game city against a test server and checks what appears over its buildings: bubbles,
 * progress bars, pictures, effects and walking soldiers. Each test builds its own City; many then
 * change a server record, let the client fetch it and read the scene, while others fire a bubble
 * or click a place and look at the requests the server has counted. The server's records and the
 * client's copies are separate, so a change on one side needs a request to show on the other.
 * Answers and animations take game time, hence the waits.
 */
#include "core/Consts.h"
#include "core/clock.h"
#include "core/sceneManager.h"
#include "doors/frame.h"
#include "game/city/homeMapArmyShow.h"
#include "game/city/homeMapHelper.h"
#include "game/city/homeMapLayer.h"
#include "game/city/homeMapState.h"
#include "kit/ui.h"
#include "stage/picture.h"
#include "standin/records.h"
#include "state/PlayerMode.h"
#include "tests/play/play.h"
#include "tests/play/worlds.h"

namespace city_places_test {

using standin::Json;

// Places of the grown player's city.
enum {
    // The values are the "position" numbers of the server's records. An enumerator without a value
    // counts on from the one before, so cavalry is 1002 and infantry 1003.
    archers = 1001,
    cavalry,
    infantry,
    tavern = 1006,
    workshop = 1009,
    institute = 1011,
    hospital = 1013,
    office = 1015,
    wall = 1016,
    helpers = 1017,
    mill = 1020,
    stars = 1023,
    emptyField = 2004,
    wood = 2001,
    wood2,
    wood3,
    gold = 5001,
    gold2,
    gold3
};

// A mid-game player at home.
struct City : Play {
    explicit City(const std::function<void(standin::Player&)>& change = {}) : Play(aGrownPlayer(change)) {
        g_sceneManager->setScene(sceneMode::game);
        wait(1);
    }

    // Changes a building on the server and fetches the news.
    void become(int place, const Json& change) {
        // The place must have a record, since the pointer is used unchecked. The update merges, so
        // keys that the change doesn't name keep their values. If it holds a "position", the
        // record moves and later calls have to name the new place.
        Json* record = standin::findBy(player()["PlayerBuild"], "position", place);
        record->update(change);
        // The update has altered the server's side alone; without this request the client would go
        // on showing its old copy.
        g_PlayerBuildMode->RequestData();
    }
    standin::Player& player() { return server.players.begin()->second; }

    // A missing bubble gives null and a hiding one a node that isn't visible; both count as not
    // shown.
    static bool bubble(int place, AirType type) {
        const Bubble* air = homeMapHelper::getAir(place, type);
        return air && air->visible();
    }
    static std::size_t effects(int place) { return homeMap::plate(place, "_Effect")->children().size(); }
    // The node is named after its place, as in "1016progress" for the wall. The result is null
    // while there is no bar, which the tests take as their answer.
    Node* bar(int place) const { return find(std::to_string(place) + "progress"); }
    std::string picture(int place) const {
        return dynamic_cast<Image*>(homeMapLayer::getBuildImageViewWithPlace(place))->path();
    }
    static long long now() { return g_clock->getCurServerTime(); }
};

TEST(CityPlaces, ShowAWallThatTheServerPutElsewhere) {
    City play;
    const std::string picture = play.picture(wall);
    play.become(wall, {{"position", emptyField}});
    EXPECT_EQ(play.picture(emptyField), picture);
}

TEST(CityPlaces, ShowWhatWaitsForThePlayer) {
    const City play;
    // The rows describe the player that aGrownPlayer makes without a change, so an edit there can
    // break them. Rows with false catch a bubble of the wrong type at a building that shows
    // another one.
    constexpr struct {
        int place;
        AirType type;
        bool shown;
    } cases[] = {
        {wall, AirType::levelUp_help, true},   {wall, AirType::repair, false},
        {tavern, AirType::levelUp_free, true}, {tavern, AirType::bar, false},
        {cavalry, AirType::harvest, true},     {infantry, AirType::harvest, false},
        {hospital, AirType::hospital, true},   {hospital, AirType::harvest, false},
        {gold, AirType::harvest, true},        {stars, AirType::free_stars, true},
        {institute, AirType::institute, true},
    };
    for (const auto& c : cases) EXPECT_EQ(play.bubble(c.place, c.type), c.shown) << c.place << ' ' << int(c.type);
    for (const int place : {wall, tavern, infantry, workshop, hospital}) EXPECT_TRUE(play.bar(place)) << place;
    for (const int place : {cavalry, gold, office}) EXPECT_FALSE(play.bar(place)) << place;
}

TEST(CityPlaces, KeepTheBarOfAJobWhileTheStatusIsUnknown) {
    City play;
    ASSERT_TRUE(play.bar(infantry));
    play.become(infantry, {{"status", 9}});
    EXPECT_TRUE(play.bar(infantry));
}

TEST(CityPlaces, OfferAHarvestAfterAWhile) {
    City play;
    // Makes the mine look as if it had gathered for the given seconds at the given hourly rate.
    // The level is fetched before the building, because the wait that is required depends on it.
    const auto ready = [&](int level, int seconds, double hourly, int status = 1) {
        play.player()["Player"]["level"] = level;
        g_PlayerMode->RequestData();
        play.become(gold, {{"resource_start_time", play.now() - seconds}, {"resource_in", hourly}, {"status", status}});
        return play.bubble(gold, AirType::harvest);
    };
    // The required wait grows from level 6 to 7 and from 14 to 15, so the rows sit on both sides
    // of these steps. It must be exceeded: at level 6 the bubble is missing after 180 seconds and
    // there after 181.
    constexpr struct { int level, wait; } waits[] = {{6, 180}, {7, 300}, {14, 300}, {15, 600}};
    for (const auto& [level, wait] : waits) {
        EXPECT_FALSE(ready(level, wait, 5000)) << level;
        EXPECT_TRUE(ready(level, wait + 1, 5000)) << level;
    }
    // At one unit an hour, 3600 seconds yield exactly 1, which isn't enough although the 600
    // seconds of level 15 are long over. One second more lifts the yield above 1. At a rate of 0
    // even ten hours bring nothing.
    EXPECT_FALSE(ready(15, 3600, 1)) << "exactly one unit";
    EXPECT_TRUE(ready(15, 3601, 1));
    EXPECT_FALSE(ready(15, 36000, 0));
}

TEST(CityPlaces, ShowTheMostImportantBubble) {
    City play;
    // The end of the fire stands in the player's record, so become can't set it. The city gets 3.3
    // seconds to react; an end of 0 puts the fire out.
    const auto burn = [&](long long until) {
        play.player()["Player"]["fire_end_time"] = until;
        g_PlayerMode->RequestData();
        play.wait(3.3);
    };
    const auto fire = [] { return homeMap::state().effects->child(homeMap::fireTag); };
    const auto done = play.now() - 1;

    // The wall starts with an upgrade that asks for help. That bubble holds back the fire's, and
    // the fire's holds back the repair's, so the steps remove first the upgrade and then the fire
    // to see the next one appear.
    burn(play.now() + 3600);
    EXPECT_TRUE(fire());
    EXPECT_FALSE(play.bubble(wall, AirType::fire)) << "the upgrade's bubble is there";
    play.become(wall, {{"status", 1}, {"need_help", 0}});
    EXPECT_TRUE(play.bubble(wall, AirType::fire));
    EXPECT_FALSE(play.bubble(wall, AirType::repair));
    burn(0);
    EXPECT_FALSE(fire());
    EXPECT_FALSE(play.bubble(wall, AirType::fire));
    EXPECT_TRUE(play.bubble(wall, AirType::repair));

    play.become(hospital, {{"work_finish_time", done}});
    EXPECT_EQ(homeMapHelper::getAirs(hospital).front(), homeMapHelper::getAir(hospital, AirType::harvest));
    EXPECT_TRUE(play.bubble(hospital, AirType::harvest) && play.bubble(hospital, AirType::hospital));
    play.become(hospital, {{"status", 2}, {"build_finish_time", play.now() + 9000}});
    EXPECT_FALSE(play.bubble(hospital, AirType::harvest) || play.bubble(hospital, AirType::hospital));

    play.become(cavalry, {{"work_finish_time", play.now()}});  // at the very second of the end neither is shown
    EXPECT_FALSE(play.bubble(cavalry, AirType::harvest) || play.bar(cavalry));

    const std::size_t before = play.effects(gold2);
    play.become(gold2,
                {{"ex_addition_end_time", play.now() + 60}, {"status", 2}, {"build_finish_time", play.now() + 9}});
    EXPECT_EQ(play.effects(gold2), before + 2) << "the effects of the upgrade and of the bonus";
    EXPECT_FALSE(play.bubble(gold2, AirType::harvest));
}

TEST(CityPlaces, HarvestAllOfAKindWithOneTap) {
    City play;
    const long long before = play.player()["Player"]["gold"];
    const auto tapped = homeMapHelper::getAir(gold2, AirType::harvest);
    ASSERT_TRUE(tapped);
    tapped->fire(*homeMapLayer::getEntry(gold2));
    tapped->fire(*homeMapLayer::getEntry(gold2));  // ignored, since the bubble is hiding
    // The tap on gold2 has taken this mine along, so its own bubble must not send a second
    // request. One request carries three places, the tapped one in front, and the wood stays
    // unharvested.
    homeMapHelper::getAir(gold, AirType::harvest)->fire(*homeMapLayer::getEntry(gold));
    play.wait(0.5);
    EXPECT_EQ(play.server.count("build/gainResource"), 1);
    const Json places = play.server.last("build/gainResource")["position"];
    EXPECT_EQ(places.size(), 3);
    EXPECT_EQ(places[0], int(gold2));
    EXPECT_GT(play.player()["Player"]["gold"], before);
    EXPECT_FALSE(play.bubble(gold, AirType::harvest));
    EXPECT_TRUE(play.bubble(wood, AirType::harvest));
}

TEST(CityPlaces, KeepTheFingerAfterAHarvest) {
    constexpr int upgrade = 102;
    constexpr struct {
        int place;
        const char* harvest;
    } cases[] = {
        {gold, "build/gainResource"}, {cavalry, "soldier/finishRecruit"}, {hospital, "soldier/doCureInjuredSoldier"}};
    for (const auto& [place, harvest] : cases) {
        City play;
        // The cure is still running at the start, so it is ended here; otherwise a click on the
        // hospital would find nothing to hand over.
        play.become(hospital, {{"work_finish_time", play.now() - 1}});
        const auto finger = [] { return homeMap::state().menus->child(homeMap::handTag); };
        const auto ring = [] { return homeMap::state().menus->child(homeMap::menuTag); };
        // A harvest is waiting at the place, so the finger shows instead of the ring of menus. The
        // first click takes the harvest and keeps the finger; the second opens the ring, where the
        // tip set in this callback marks the button.
        changeMapScene::gotoHomeAndOpenInterface_Place(place, [] { homeMapLayer::setTipMenuID(upgrade); });
        EXPECT_TRUE(finger() && !ring()) << harvest;
        homeMapLayer::onClickPlace(place);
        play.wait(1);
        EXPECT_EQ(play.server.count(harvest), 1);
        EXPECT_TRUE(finger() && !ring()) << harvest;
        homeMapLayer::onClickPlace(place);
        ASSERT_TRUE(ring() && !finger()) << harvest;
        EXPECT_TRUE(ring()->get("menu_102").child("tip")) << harvest;
    }
}

TEST(CityPlaces, ShowTheProgressOfARequiredBuilding) {
    City play;
    // The id one above the standing building's is its next level, so the tip belongs on the
    // upgrade, menu_102.
    homeBuilding::leadTo(g_PlayerBuildMode->FindBuild_Place(archers)->build_id + 1);
    const Node* ring = homeMap::state().menus->child(homeMap::menuTag);
    ASSERT_TRUE(ring);
    EXPECT_TRUE(ring->get("menu_102").child("tip"));
    EXPECT_FALSE(ring->get("menu_103").child("tip"));
}

TEST(CityPlaces, ShowTheBubbleAgainIfAHarvestIsRefused) {
    City play;
    play.server.answers["build/gainresource"] = [](standin::Call&) { throw standin::Refused{10029}; };
    homeMapHelper::getAir(gold, AirType::harvest)->fire(*homeMapLayer::getEntry(gold));
    // The bubble stays hidden at first, though it was the tap and not a success that hid it, and
    // is back 7.2 seconds after the tap.
    play.wait(0.7);
    EXPECT_FALSE(play.bubble(gold, AirType::harvest));
    play.wait(6.5);
    EXPECT_TRUE(play.bubble(gold, AirType::harvest));
}

TEST(CityPlaces, HandOverFinishedWork) {
    City play;
    const auto soldiers = [&](int id) {
        const Json* held = standin::findBy(play.player()["PlayerSoldier"], "soldier_id", id);
        return held ? standin::numberIn(*held, "num") : 0;
    };
    const long long riders = soldiers(20007);
    const auto take = [&](int place) {
        homeMapHelper::getAir(place, AirType::harvest)->fire(*homeMapLayer::getEntry(place));
        play.wait(0.5);
        EXPECT_FALSE(play.bubble(place, AirType::harvest)) << place;
        EXPECT_EQ(homeMapLayer::getEntry(place)->serverData->status, 1) << place;
    };
    take(cavalry);
    EXPECT_EQ(soldiers(20007), riders + 400);

    // The cavalry's work is over from the start, but these two are still busy, so their end is
    // moved into the past.
    play.become(workshop, {{"work_finish_time", play.now() - 1}});
    play.become(hospital, {{"work_finish_time", play.now() - 1}});
    EXPECT_FALSE(play.bar(workshop));
    take(workshop);
    take(hospital);
    EXPECT_EQ(play.server.count("soldier/doCureInjuredSoldier"), 1);
}

TEST(CityPlaces, FinishAnUpgradeForFreeNearItsEnd) {
    City play;
    const int level = homeMapLayer::getEntry(tavern)->serverData->build_level;
    EXPECT_TRUE(play.bar(tavern));
    homeMapHelper::getBuildingFullAir(tavern)->fire(*homeMapLayer::getEntry(tavern));
    play.wait(0.5);
    EXPECT_EQ(play.server.last("build/accelerate")["type"], 2);
    EXPECT_EQ(homeMapLayer::getEntry(tavern)->serverData->build_level, level + 1);
    EXPECT_FALSE(play.bar(tavern));
    EXPECT_FALSE(play.bubble(tavern, AirType::levelUp_free));
}

TEST(CityPlaces, AskForHelpOnce) {
    City play;
    for (const int place : {wall, hospital, institute}) {
        homeMapHelper::getBuildingFullAir(place)->fire(*homeMapLayer::getEntry(place));
        play.wait(0.5);
        EXPECT_EQ(play.server.last("player_help/sendHelp")["position"], place);
        EXPECT_FALSE(homeMapHelper::getBuildingFullAir(place)) << place;
    }
    EXPECT_EQ(play.server.count("player_help/sendHelp"), 3);
}

TEST(CityPlaces, ShowTheProgressOfAJob) {
    City play;
    const auto text = [&](int place, const char* label) { return play.bar(place)->get<Label>(label).text(); };
    EXPECT_FALSE(play.bar(wall)->get("Image_3").visible());
    // 100 * 2. / 9 is about 22.2: two ninths of the upgrade's time are over.
    EXPECT_NEAR(play.bar(wall)->get<LoadingBar>("LoadingBar_1").percent(), 100 * 2. / 9, 0.1);
    EXPECT_TRUE(text(infantry, "Text_3_0").ends_with("600"));
    EXPECT_TRUE(text(hospital, "Text_3_0").ends_with("140"));

    play.become(wall, {{"build_finish_time", play.now() + 86400}});
    EXPECT_EQ(text(wall, "Text_2"), "1d 00:00:00");
    play.become(institute, {{"work_finish_time", play.now()}});
    EXPECT_EQ(text(institute, "Text_2"), "00:00:00") << "the job was sped up to its end";
}

TEST(CityPlaces, FollowTheBuildingsAndSurviveUnknownOnes) {
    City play;
    const std::string field = play.picture(emptyField), building = play.picture(wood);
    EXPECT_NE(field, building);
    EXPECT_FALSE(homeMapLayer::getEntry(emptyField));

    // The picture moves with the record and the old place turns into a field again. The record now
    // answers to emptyField, so the next change names that place.
    play.become(wood, {{"position", int(emptyField)}});
    EXPECT_EQ(play.picture(wood), field);
    EXPECT_EQ(play.picture(emptyField), building);

    play.become(emptyField, {{"build_id", 99999}});  // an unknown kind
    EXPECT_FALSE(homeMapLayer::getEntry(emptyField));
    // The city has no place 7777. The mine must leave its old place together with its effects, and
    // the final wait lets the city run on with both odd records in its data.
    play.become(gold, {{"position", 7777}});
    EXPECT_FALSE(homeMapLayer::getEntry(7777));
    EXPECT_EQ(play.effects(gold), 0);
    play.wait(5);
}

TEST(CityPlaces, SendSoldiersToTheDrillGroundOneAfterTheOther) {
    City play;
    EXPECT_TRUE(stage::pictureExists("city_cavalry_walk_1.png"));
    const auto walkers = [] { return homeMap::state().soldiers->children().front()->children().size(); };
    for (const int kind : {1, 2, 99}) homeMapArmyShow::pushArmy(kind);
    // The waits add up: one walks after 1 second, two after 5 and none after 12. Kind 99 is
    // unknown and never shows in these counts.
    for (const auto& [seconds, walking] : {std::pair{1, 1u}, {4, 2u}, {7, 0u}}) {
        play.wait(seconds);
        EXPECT_EQ(walkers(), walking) << seconds;
    }
}

TEST(CityPlaces, AskOnceAboutAFinishedUpgrade) {
    City play;
    // The server is a little behind.
    play.server.answers["build/rewritebuildinfo"] = [](standin::Call& call) {
        call.data = *standin::findBy(call.player["PlayerBuild"], "position", call.number("position"));
    };
    // The question goes out when the upgrade ends at second 3, and its answer is held back until
    // second 8. At second 6 the city is still waiting and must not ask twice; then it closes, and
    // the late answer must not start another question.
    play.server.misbehave({.path = "reWriteBuildInfo", .seconds = 5});
    play.become(wall, {{"build_finish_time", play.now() + 3}});
    play.wait(6);
    EXPECT_EQ(play.server.count("build/reWriteBuildInfo"), 1);

    changeMapScene::changeToWorld(true);  // the answer comes after the city has closed
    play.wait(6);
    EXPECT_EQ(play.server.count("build/reWriteBuildInfo"), 1);
}

TEST(CityPlaces, AskEverMoreSeldomAboutAFinishedUpgradeWhileTheServerFails) {
    City play;
    const auto asked = [&] { return play.server.count("build/reWriteBuildInfo"); };
    // The upgrade's time is over in the city only: on the server it takes longer, so no other answer ends it.
    const auto finish = [&](int place) {
        // This is a copy, so the server's record keeps its later end. It travels as text because
        // the client has its own JSON type, and it enters the client's data without a request.
        Json record = *standin::findBy(play.player()["PlayerBuild"], "position", place);
        record.update({{"status", int(m_BuildStatus::levelUpIng)}, {"build_finish_time", play.now() - 1}});
        g_PlayerBuildMode->updateSingleBuildData(*Value::parse(record.dump()), place);
    };
    // The first three answers are lost with the connection and later ones are refusals. Under
    // both, no more than 5 questions may fall into the 60 seconds.
    play.server.misbehave({.path = "reWriteBuildInfo", .times = 3, .kind = standin::World::Mischief::cut});
    play.server.answers["build/rewritebuildinfo"] = [](standin::Call&) { throw standin::Refused{10025}; };
    finish(wall);
    play.wait(60);
    EXPECT_EQ(asked(), 5);
    // The long pause belongs to one upgrade: a new one, even at the same wall, is asked about
    // within 2.1 seconds.
    for (const int place : {int(gold), int(wall)}) {  // another upgrade, and the next one of the same building
        const int before = asked();
        finish(place);
        play.wait(2.1);
        EXPECT_EQ(asked(), before + 1) << place;
    }

    // The server answers normally again. The 30 seconds let pauses that are still running come to
    // their end before the count has to stand still.
    play.server.answers.clear();
    play.wait(30);
    const int before = asked();
    play.wait(60);
    EXPECT_EQ(asked(), before) << "the server has told when the upgrades end";
}

TEST(CityPlaces, StayUpToDateWithFewRequests) {
    City play;
    // Requests that belong to the opening of the city fall into this second, so the limit of 1
    // applies to the quiet time after it.
    play.wait(1);
    const auto asked = [&] {
        return play.server.count("data/index") + play.server.count("Activity/getActivity") +
               play.server.count("guild/haveTip");
    };
    const int before = asked();
    play.wait(11);
    EXPECT_LE(asked() - before, 1);
}

}  // namespace city_places_test

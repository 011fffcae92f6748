/*
 * Plays the siege maps of the guild war and the city war against staged server data and checks
 * what the player then sees, which requests go out and when. Many tests use AtWar: they edit the
 * staged reply, deliver it with tell() or a single event with push(), let time pass with wait() or
 * skip(), and read the map's nodes. Others use InBattle, where the battle itself is changed and
 * the map has to learn of it from its requests. The tests at the end build no map and compare the
 * data tables with the siege places and with each state a guild war can be in. Waits add up within
 * a test, so changing one moves every later check.
 */
#include <gtest/gtest.h>

#include "core/localization.h"
#include "core/sceneManager.h"
#include "data/land.h"
#include "data/tips.h"
#include "doors/frame.h"
#include "game/battle/GuildWarFuHuoDianLayer.h"
#include "game/battle/battleNews.h"
#include "game/battle/siegeEngines.h"
#include "game/battle/siegeTitles.h"
#include "game/world/MarchFigure.h"
#include "game/world/mapElementDisplay.h"
#include "game/world/mapMenus.h"
#include "stage/director.h"
#include "tests/play/in_battle.h"
#include "tests/play/staged_siege.h"

namespace battle_map_test {

using enum SiegeRole;
using March = BattleQueueTypes;
// In the marches below, me and mate come with 1 as the fourth argument and foe with 2.
constexpr long long me = StagedSiege::me, mate = 1'000'008, foe = 2'000'009;

Tile tileOf(const SiegePlace& place) { return {place.x, place.y}; }

// Tests whether a fog node exists, not whether it is visible. The digits are tried in ascending
// order, so a result such as "245" can be compared directly and means that zones 1 and 3 are
// clear.
std::string fogsOf(const BattleMap& map) {
    std::string zones;
    for (const char zone : std::string("12345"))
        if (map.layer(MapLayer::m_FogNode)->child(std::string("fog") + zone)) zones += zone;
    return zones;
}

// Joins the staged siege to its map. The constructor leaves the map unentered, so a test can add
// marches and homes or change the reply before enter().
struct AtWar : InCity {
    explicit AtWar(War war, int status = StatusType::STATUS_ATTACK) : siege(*this, war, status) {}

    // The view is set after entering, so the test's tile wins over the place where the map opens.
    void enter(Tile view) {
        siege.enter();
        map.changeBigTileIndex_Manual(view, false);
        wait(0.05);
    }
    // The elements on the map after the next reply.
    siegeTitles::Status status(const SiegePlace& place, const standin::Json& fields = standin::Json::object()) {
        // Without fields the place stays as earlier calls left it, and the call reads it afresh
        // after time or the battle's status has changed. The place must be on the map, because the
        // lookup is dereferenced unchecked.
        siege.change(place.id, fields);
        siege.tell();
        return siegeTitles::statusOf(map, *map.getSpBuildDataBy_xy(place.x, place.y));
    }
    // Joins the texts of the Digits nodes in the effect layer. An empty result means that no
    // damage is on view at this moment; two numbers at once would run together into one string.
    std::string numbers() const {
        std::string all;
        for (const auto& node : map.layer(MapLayer::m_AutoEffectNode)->children())
            if (const auto* digits = dynamic_cast<Digits*>(node.get())) all += digits->text();
        return all;
    }
    std::string fogs() const { return fogsOf(map); }
    // Waits first and then looks, so the seconds count from the previous call. The result is empty
    // when the scene has no such node, as the cast of a null pointer is null too.
    std::string bannerAfter(double seconds) {
        wait(seconds);
        const auto* banner = dynamic_cast<stage::Armature*>(stage::director().scene()->find("roundBanner"));
        return banner ? banner->clip() : "";
    }
    // A running total for this map's own method, so tests compare two readings or expect zero.
    std::size_t asked() { return server.count(map.params.method("showBlockNQueue")); }

    // Must stay declared before the map reference, which is initialised from it; members are built
    // in the order of their declaration.
    StagedSiege siege;
    BattleMap& map = siege.map();
};

TEST(BattleMap, IsEnteredBehindTheNamesOfBothGuildsAndAnnouncesEachRoundOnce) {
    AtWar play(War::guild);
    int arrived = 0;
    changeBattleScene::changeToWorld(War::guild, false, [&] { ++arrived; });
    play.wait(1);
    // One second in, the names are still on view and the map behind them must not show yet.
    EXPECT_FALSE(play.map.shown());
    // The server named the second guild's members first.
    EXPECT_EQ(
        stage::director().scene()->get("JuanZhou").get("Panel_1").get("ListView_1").get<stage::Label>("Text_1").text(),
        "先锋1");
    // About 4.2 seconds after the start the names have gone and the round's banner plays. The
    // attack banner follows it 1.4 seconds later.
    EXPECT_EQ(play.bannerAfter(3.2), "HuiHe_1");
    EXPECT_EQ(arrived, 1);
    EXPECT_EQ(play.map.getBigTileIndex_CurrentLookAt(), play.map.side().home);
    EXPECT_EQ(play.bannerAfter(1.4), "JingGong");

    // Lets the attack banner run out. The reply that follows carries the same status, so it must
    // not start a banner again; the changed status further down must.
    play.wait(1.5);
    play.siege.tell();
    EXPECT_EQ(play.bannerAfter(0.5), "");
    play.siege.reply["battleInfo"]["status"] = StatusType::STATUS_DEFEND;
    play.siege.tell();
    EXPECT_EQ(play.bannerAfter(1.9), "FangShou");

    changeMapScene::changeToHome(true);
    changeBattleScene::changeToWorld(War::guild);
    play.wait(0.1);
    // The second entry must do without another request for the names, so the count stays at one.
    EXPECT_EQ(play.server.count("Cross/getAllPlayerList"), 1);
}

TEST(BattleMap, IsNotBuiltByAWayThatWasOvertakenAndNeverLocksThePlayerOut) {
    AtWar play(War::city);
    // This way is still under way after 1.8 seconds when the one to the world map replaces it. Had
    // it finished nevertheless, the battle map would have asked the server for its data.
    changeBattleScene::changeToWorld(War::city);
    play.wait(1.8);
    changeMapScene::changeToWorld(true);
    play.wait(1.5);
    EXPECT_TRUE(g_worldMap->shown());
    EXPECT_EQ(play.asked(), 0);

    changeBattleScene::changeToWorld(War::city);
    // Interrupts a change of scene halfway. The changing state has to end with it, and the next
    // call shows that the battle can still be entered.
    g_sceneManager->clearInterfaceForGuide();
    play.wait(0.05);
    EXPECT_FALSE(changeMapScene::isChanging());
    changeBattleScene::changeToWorld(War::city);
    play.wait(3.2);
    EXPECT_EQ(play.map.getCurrentMapType(), 1);

    play.siege.reply["battleInfo"]["status"] = StatusType::STATUS_MELEE;
    play.siege.tell();
    // The melee is fought on another map: the type is 1 before the reload and 2 after it.
    changeBattleScene::reloadMap(War::city);
    play.wait(3.2);
    EXPECT_EQ(play.map.getCurrentMapType(), 2);
}

TEST(BattleMap, KeepsWhatAReplyLacksAndFallsSilentWhenTheBattleIsOver) {
    AtWar play(War::city);
    play.siege.march(1, March::TYPE_HAMMER_GOTO, me, 1, {15, 27}, {19, 24}, 100);
    play.enter({20, 25});
    EXPECT_TRUE(play.sees("S1 " + g_tr("worldmap_SelfHome")));
    // Sets the full reply aside and leaves an empty object in its place, so the next reply has no
    // field at all. The home and the army must outlive it.
    const standin::Json whole = std::exchange(play.siege.reply, standin::Json::object());
    play.siege.tell();
    EXPECT_NE(play.map.sync()->getMyHomeBuildServerData(), nullptr);
    EXPECT_NE(play.map.getTeamInterface(1), nullptr);

    play.siege.reply = whole;
    // No tell() follows, so the map has to learn of the end by its own request during the next
    // wait. The count is read after that, and 20 more seconds must not raise it.
    play.siege.reply["battleInfo"]["status"] = StatusType::STATUS_FINISH;
    play.skip(9).wait(0.6);
    const auto asked = play.asked();
    play.skip(20).wait(0.6);
    EXPECT_EQ(play.asked(), asked);
}

TEST(BattleMap, HidesInFogWhatASideHasNotReached) {
    AtWar play(War::guild);
    // One zone is given as text and one as a number, and both must count: fog is left on 2, 4 and
    // 5.
    play.siege.reply["battleInfo"]["attack_area"] = {"1", 3};
    play.enter({36, 60});
    EXPECT_EQ(play.fogs(), "245");
    play.siege.reply["battleInfo"]["status"] = StatusType::STATUS_DEFEND;  // the player's home stands in zone 1
    play.siege.tell();
    // Zones 4 and 5, hidden from the attacker, are open to the defender. The reached zones 1 and 3
    // stay clear, which leaves 2.
    EXPECT_EQ(play.fogs(), "2");
}

TEST(BattleMap, GivesASectionToTheCampWithMostHomes) {
    AtWar play(War::city, StatusType::STATUS_MELEE);
    play.siege.home(foe, 2, {44, 44});
    play.enter({41, 41});
    // One home of camp 2 is not enough here and the section stays without an owner, which is 0.
    // The second home tips it to 2.
    EXPECT_EQ(play.map.getOccupationCampBySecionId(1), 0);
    play.siege.home(foe + 1, 2, {44, 38});
    play.siege.tell();
    EXPECT_EQ(play.map.getOccupationCampBySecionId(1), 2);
    EXPECT_EQ(play.map.getOccupationCampBySecionId(2), 0);
    // The two foreign homes must not be counted among those of the player's guild.
    EXPECT_EQ(play.map.getSelfGuildPlayerBuilds().size(), 1U);
}

TEST(BattleMap, PlaysTheEngineThatStruckAndThenItsDamage) {
    AtWar play(War::guild);
    play.enter({36, 60});
    const auto &left = play.siege.place(crossbow, 1), &right = play.siege.place(crossbow, 2);
    const Tile target = tileOf(play.siege.place(ram));
    play.siege.strike("crossbowAttackHammer", left, target, 11);
    play.wait(0.3);
    // The same engine shoots again 0.3 seconds after its first shot. The checks below find neither
    // the 11 of the first shot nor the 12 of the other blow, just 350.
    play.siege.strike("crossbowAttackHammer", left, target, 350);
    play.siege.strike("hammerAttackDoor", right, target, 12);  // a hit without a ram on the tile
    // An event whose origin has y 999 and which lacks a target and a damage. The blows around it
    // must play as if it had not come.
    play.siege.push({{"type", "catapultAttack"}, {"from_x", 3}, {"from_y", 999}});
    EXPECT_TRUE(SiegeEngine::of(play.map, left.id)->playing());
    EXPECT_FALSE(SiegeEngine::of(play.map, right.id)->playing());
    // Damage follows the engine's movement: 0.9 seconds after the second shot there is no number
    // yet, at 1.2 seconds there is.
    play.wait(0.9);
    EXPECT_EQ(play.numbers(), "");
    play.wait(0.3);
    EXPECT_EQ(play.numbers(), "/350");

    // A shot from far outside the view at a home that has gone. The stone is shown before the damage.
    play.wait(1);
    play.siege.strike("catapultAttack", play.siege.place(catapult, 4), {38, 63}, 7);
    // The flight time is not fixed here, so this polls for up to 12 * 0.25 = 3 seconds and stops
    // at the first number, before it can fade.
    for (int step = 0; step < 12 && play.numbers().empty(); ++step) play.wait(0.25);
    EXPECT_EQ(play.numbers(), "/7");
}

TEST(BattleMap, ShowsEachSideWhatItsEnginesWaitFor) {
    AtWar play(War::guild);
    const long long now = StagedSiege::now();
    const auto &theRam = play.siege.place(ram), &theLadder = play.siege.place(ladder),
               &bow = play.siege.place(crossbow);
    play.enter({36, 60});

    // The ring shows the share of the cooldown that has passed: 18 of 30 seconds are 60 percent.
    // The tolerance covers the time that the test itself takes.
    auto status =
        play.status(theRam, {{"guild_id", 1}, {"player_num", 3}, {"attack_time", now - 18}, {"attack_cd", 30}});
    EXPECT_NEAR(status.ring->percent, 60, 4);
    EXPECT_TRUE(play.sees("3/10"));
    // Durability grows back while the engine is repaired. With 45 seconds to go, 25 percent fits a
    // repair of 60 seconds, of which 15 are done.
    status = play.status(theRam, {{"durability", 0}, {"recover_time", now + 45}});
    EXPECT_EQ(status.ring->look, "xiufu");
    EXPECT_NEAR(*status.durability, 25, 2);
    // One second more than the 45 that were left, so the repair is over without any new field from
    // the server.
    play.skip(46);
    status = play.status(theRam);
    EXPECT_TRUE(status.ring->ready);
    EXPECT_EQ(status.durability, 100);

    // The resource counts hundredths of a percent: 1234 reads 12.34% and 10000 is complete.
    EXPECT_EQ(play.status(theLadder, {{"resource", 1234}}).ring->text, "12.34%");
    play.siege.march(1, March::TYPE_LADDER_ING, mate, 1, tileOf(theLadder), tileOf(theLadder), 91);
    // The stored 4000 make 40 percent, and the crew's 29 seconds of building add the other 15. The
    // time is taken anew because skip() has moved the clock past the value read at the start.
    EXPECT_EQ(play.status(theLadder, {{"resource", 4000}, {"build_time", StagedSiege::now() - 29}}).ring->text, "55%");
    // A complete ladder shows a text instead of a percentage and no durability, even with a
    // recovery time that lies ahead.
    status = play.status(theLadder, {{"resource", 10000}, {"recover_time", now + 999}});
    EXPECT_EQ(status.ring->text, g_tr("guild_war_geted_yunti"));
    EXPECT_FALSE(status.durability);
    // A maximum of zero must give 0 and not a division by zero.
    EXPECT_EQ(play.status(play.siege.place(gate), {{"max_durability", 0}}).durability, 0);

    // The crossbow belongs to the foe, so the attacker sees no ring on it. The same crossbow shows
    // one as soon as the player defends.
    EXPECT_FALSE(play.status(bow, {{"player_id", foe}}).ring);
    play.siege.reply["battleInfo"]["status"] = StatusType::STATUS_DEFEND;
    EXPECT_TRUE(play.status(bow).ring);
    // The defender is not shown how many stand at the attackers' ram.
    EXPECT_FALSE(play.status(theRam).garrison);
    EXPECT_FALSE(play.status(bow).noEntry);
    play.siege.push({{"type", "doorBroken"}, {"x", play.siege.place(gate).x}, {"y", play.siege.place(gate).y}});
    // A copy, so that clearing its player below leaves the map's own data alone. With the gate
    // broken, the crossbow is closed to newcomers once it has no crew.
    auto useless = *play.map.getSpBuildDataBy_xy(bow.x, bow.y);
    EXPECT_FALSE(siegeTitles::statusOf(play.map, useless).noEntry) << "its crew sees when it is loaded";
    useless.player_id = 0;
    EXPECT_TRUE(siegeTitles::statusOf(play.map, useless).noEntry);
}

TEST(BattleMap, IsAskedAgainSoonAfterAGateHasFallenOrACampBurns) {
    AtWar play(War::guild);
    const Tile door = tileOf(play.siege.place(gate));
    // The result of this battle isn't known yet, which holds the regular requests back.
    play.siege.answer("cross/queueBattleRet", [](standin::Call& call) { call.data = {{"battle", 1}}; });
    play.enter(door);
    play.siege.march(1, March::TYPE_ATTACKDOOR_GOTO, me, 1, play.map.side().home, door, 0);
    play.siege.tell();
    play.wait(1);
    // Read after the entry and the first reply, so the differences below come from the events
    // alone.
    const std::size_t before = play.asked();
    play.siege.push({{"type", "doorBroken"}, {"x", door.x}, {"y", door.y}});
    // The request that follows a broken gate is delayed: none after 2 seconds, exactly one after
    // 4.
    play.wait(2);
    EXPECT_EQ(play.asked(), before);
    play.wait(2);
    EXPECT_EQ(play.asked(), before + 1);
    // The second kind of event asks sooner, within 2 seconds, and again just once.
    play.siege.push({{"type", "skill_10098"}, {"to_x", door.x}, {"to_y", door.y}, {"reduce", 350}});
    play.wait(2);
    EXPECT_EQ(play.asked(), before + 2);
}

TEST(BattleMap, HasAPlanWhereTheRamOfAnyAttackerIsAFriends) {
    AtWar play(War::city);
    const SiegePlace& theRam = play.siege.place(ram);
    play.enter({15, 27});
    // Called for its effect on the map. The ram goes to another player whose camp is 3, not the 1
    // used for the player's side in the marches, and the plan must still mark it as a friend's.
    play.status(theRam, {{"player_id", mate}, {"camp_id", 3}});
    GuildWarFuHuoDianLayer::show(War::city);
    play.wait(0.3);
    const std::string mark = "building_" + std::to_string(theRam.id);
    EXPECT_TRUE(play.find(mark)->get("Image_16").visible());
    EXPECT_FALSE(play.find(mark)->get("Image_17").visible());
}

TEST(BattleMap, HidesOnlyTheArmiesThatDoNotConcernThePlayer) {
    AtWar play(War::city);
    const Tile home = play.map.side().home;
    // Army 1 is the player's own and army 2 is a foe's on the way to the player's home, so both
    // concern the player. Army 3, a mate's on the way to the ram, does not.
    play.siege.march(1, March::TYPE_HAMMER_GOTO, me, 1, home, {19, 24}, 100);
    play.siege.march(2, March::TYPE_CITYBATTLE_GOTO, foe, 2, {26, 27}, home, 100);
    play.siege.march(3, March::TYPE_HAMMER_GOTO, mate, 1, {17, 22}, {19, 24}, 100);
    play.enter(home);
    // Lists the ids of visible figures in ascending order. An army without a figure is passed
    // over, not treated as an error.
    const auto shown = [&] {
        std::string ids;
        for (int id = 1; id <= 4; ++id)
            if (const auto* figure = play.map.getTeamInterface(id); figure && figure->visible())
                ids += std::to_string(id);
        return ids;
    };
    play.map.setOthersArmyShow(false);
    // Arrives after the others were hidden, so the setting must hold for new figures as well as
    // for those already there.
    play.siege.march(4, March::TYPE_HAMMER_GOTO, mate, 1, {17, 20}, {19, 24}, 100);
    play.siege.tell();
    EXPECT_EQ(shown(), "12");
    play.map.setOthersArmyShow(true);
    EXPECT_EQ(shown(), "1234");
}

TEST(BattleMap, AsksForBattlesOnlyInAFightAndCallsNoBlowAtAGateAVictory) {
    AtWar play(War::guild, StatusType::STATUS_ATTACK_CLAC);
    const Tile home = play.map.side().home, door = tileOf(play.siege.place(gate));
    play.siege.answer("cross/queueBattleRet", [](standin::Call& call) { call.data = {{"battle", 3}}; });
    play.siege.march(1, March::TYPE_ATTACKDOOR_GOTO, me, 1, home, door, 0);
    play.enter(door);
    play.wait(2);
    // The army is on its way to the gate, but in this status no result may be asked for. After the
    // change to attack, 5.5 seconds must bring exactly one request, without repeats.
    EXPECT_EQ(play.server.count("cross/queueBattleRet"), 0);
    play.siege.reply["battleInfo"]["status"] = StatusType::STATUS_ATTACK;
    play.siege.tell();
    EXPECT_FALSE(play.wait(5.5).sees(g_tr("queue_battle_win")));
    EXPECT_EQ(play.server.count("cross/queueBattleRet"), 1);

    // Two marches that end with one reply fetch the armies once.
    play.siege.march(2, March::TYPE_RETURN, me, 1, door, home, 100);
    play.siege.tell();
    // Read after the second march is known, so only what the end of both marches causes is
    // counted.
    const auto fetched = play.server.count("data/index");
    // An empty list ends both marches at once.
    play.siege.reply["queue"]["Queue"] = standin::Json::array();
    play.siege.tell();
    play.wait(0.1);
    EXPECT_EQ(play.server.count("data/index"), fetched + 1);
}

TEST(BattleMap, StaysUnderTheFingerWhenAnArmyComesHome) {
    for (const War war : {War::guild, War::city}) {
        AtWar play(war);
        const Tile home = play.map.side().home;
        // The player's own army, four tiles from home; leaving it out of a later reply means that
        // it has arrived.
        play.siege.march(1, March::TYPE_RETURN, me, 1, {home.x + 4, home.y}, home, 100);
        play.enter(home);
        stage::director().touchBegin(0, {640, 360});
        stage::director().touchMove(0, {600, 360});
        // Read while the finger is down and after its first movement. If the arrival moved the
        // view or broke off the drag, the next touchMove would have no effect and the position
        // would stay equal.
        const stage::Vec2 before = play.map.getPosition_CurrentLookAt();
        play.siege.reply["queue"]["Queue"] = standin::Json::array();
        play.siege.tell();
        stage::director().touchMove(0, {500, 360});
        EXPECT_NE(play.map.getPosition_CurrentLookAt(), before);
        stage::director().touchEnd(0, {500, 360});
    }
}

TEST(BattleMap, FollowsTheServersSiege) {
    for (const War war : {War::guild, War::city}) {
        InBattle play(war);
        BattleMap& map = battleMap(war);
        changeBattleScene::changeToWorld(war, true);
        // The home carries the name of the player's server in the city war but not in the guild
        // war.
        EXPECT_TRUE(play.wait(0.1).sees((war == War::city ? getServerPreName(map.side().player) : "") +
                                        g_tr("worldmap_SelfHome")));
        EXPECT_EQ(map.getSelfGuildPlayerBuilds().size(), 5U);

        const auto door = play.first(gate);
        play.change([&](standin::siege::Battle& battle) {
            battle.building(door.id)->durability /= 2;
            // The counter is raised first and the building takes the new value, so the change is
            // numbered after everything before it.
            battle.building(door.id)->version = ++battle.counter;
        });
        // Nothing is requested by hand; the map's regular requests must bring the lower
        // durability.
        play.skip(60).wait(1);
        EXPECT_LT(map.getSpBuildDataBy_xy(door.x, door.y)->durability, door.durability);
        EXPECT_FALSE(map.getCurrentQueueDatas().Queue.empty());
    }
}

TEST(BattleMap, LiftsTheFogBehindTheGateOrTheLadder) {
    for (const SiegeRole way : {gate, ladder}) {
        InBattle play(War::guild);
        changeBattleScene::changeToWorld(War::guild, true);
        EXPECT_EQ(fogsOf(*g_guildWarMap), "345");
        const auto fallen = play.first(way);
        play.change([&](standin::siege::Battle& battle) { breach(battle, fallen, battle.player().side); });
        // The fog is read right after this call without a wait, so the reply has to be applied
        // before it returns.
        g_guildWarMap->requestMapAllData_Manual();
        EXPECT_EQ(fogsOf(*g_guildWarMap), "45");
    }
}

TEST(BattleMap, ShowsTheGuildsOfTheNextWarToOneWhoFoughtTheLast) {
    AtWar play(War::guild, StatusType::STATUS_FINISH);
    play.skip(600);
    // Merges into the old battle info: the id, the status and one name change and the other fields
    // stay. The names on view must come from this reply and not from the war before.
    play.siege.reply["battleInfo"].update({{"id", 2}, {"status", 2}, {"guild_2_name", "飞熊"}});
    changeBattleScene::changeToWorld(War::guild);
    EXPECT_TRUE(play.wait(1).sees(getServerPreName(2) + "飞熊"));
}

TEST(BattleMap, PlacesANewcomerAlthoughItWasBuiltWithoutTheServer) {
    InBattle play(War::city, StatusType::STATUS_SEIGE);
    // Zone 0 stands for a player who has no place yet; the server has to assign one, which is zone
    // 1 below.
    play.change([](standin::siege::Battle& battle) { battle.player().zone = 0, battle.player().movedAt = 0; });
    // Cuts the next two requests, so the map is built without data. The three polls below outlast
    // both failures.
    play.server.misbehave({.path = "showBlockNQueue", .times = 2, .kind = standin::World::Mischief::cut});
    changeBattleScene::changeToWorld(War::city, true);
    EXPECT_TRUE(g_cityBattleMap->getCurrentAreaDatas().Map.empty());
    for (int poll = 0; poll < 3; ++poll) play.skip(8).wait(0.7);
    EXPECT_EQ(play.battle().player().zone, 1);
    EXPECT_TRUE(g_cityBattleMap->sync()->getMyHomeBuildServerData());
}

TEST(BattleMap, AsksOnWithoutTheServerAlthoughTheLastWarIsOver) {
    InBattle play(War::guild);
    BattleInfo last = *play.war().info.held();
    last.status = StatusType::STATUS_FINISH;
    // Puts a finished war in store before the map is entered. A finished battle normally stops the
    // requests, but this old one must not keep the map from asking until a reply gets through.
    play.war().info.store(std::make_shared<BattleInfo>(last));
    play.server.misbehave({.path = "showBlockNQueue", .times = 2, .kind = standin::World::Mischief::cut});
    changeBattleScene::changeToWorld(War::guild, true);
    EXPECT_TRUE(g_guildWarMap->getCurrentAreaDatas().Map.empty());
    for (int poll = 0; poll < 3; ++poll) play.skip(8).wait(0.7);
    EXPECT_FALSE(g_guildWarMap->getCurrentAreaDatas().Map.empty());

    const auto clock = [&] { return dynamic_cast<stage::Label&>(*play.control("Panel_3/Text_1")).text(); };
    const std::string before = clock();
    // Slightly longer than a second, so a clock that shows seconds must have changed.
    play.wait(1.1);
    EXPECT_NE(clock(), before) << "the panel's clock goes on, too";
}

TEST(BattleMap, GivesAFingerWhatLiesUnderIt) {
    AtWar play(War::guild);
    const SiegePlace& engine = play.siege.place(catapult);
    // Converts the map position at the moment of the tap, so it stays right if the view has moved
    // since the last one.
    const auto tapOn = [&](stage::Vec2 position) { play.tapAt(play.map.position_2_worldPosition(position)).wait(0.6); };
    const auto middleOf = [&](Tile tile) { return play.map.grid.bigTileIndex_2_positionCenter(tile); };
    const auto showsRange = [&] { return play.map.getBuildTopEffectNode(engine.id)->visible(); };
    play.enter(tileOf(engine));

    tapOn(middleOf({engine.x - 1, engine.y}));  // any tile of the engine
    EXPECT_TRUE(play.shows("order_182") && showsRange());
    // A tile beside the engine: this tap must close the menu and hide the range.
    tapOn(middleOf({engine.x - 3, engine.y + 1}));
    EXPECT_FALSE(play.map.getSmallMenu() || showsRange());

    // An army that passes over the engine is tapped first.
    play.siege.march(1, March::TYPE_ATTACKDOOR_GOTO, me, 1, {engine.x - 3, engine.y}, {engine.x + 3, engine.y}, 300);
    play.siege.tell();
    // The figure moves, so its position is read just before the tap. The path crosses the engine's
    // tile, and the menu that opens must not be the engine's.
    tapOn(play.map.getTeamInterface(1)->position());
    EXPECT_TRUE(play.map.getSmallMenu());
    EXPECT_FALSE(play.shows("order_182") || showsRange());
}

TEST(BattleMap, ComesToRestWithOneMovementWhereThePlayerWasSent) {
    AtWar play(War::city);
    play.siege.enter();
    play.map.changeBigTileIndexAndOpenInterface_Manual(tileOf(play.siege.place(catapult)), true);
    // By now the menu is open and the view must have come to its final place. A later correction,
    // for instance to keep the buttons clear of the notices, would show up after the next wait.
    play.wait(0.75);
    ASSERT_TRUE(play.map.getSmallMenu());
    for (const stage::Rect& button : mapMenus::placesOf(play.map.getSmallMenu()))
        EXPECT_FALSE(button.meets(battleNews::noticesPlace()));
    const stage::Vec2 rests = play.map.getPosition_CurrentLookAt();
    play.wait(1.5);
    EXPECT_EQ(play.map.getPosition_CurrentLookAt(), rests);
}

TEST(BattleMap, FindsAnEngineUnderWhatIsSeenOfIt) {
    constexpr std::pair<SiegeRole, const char*> upperParts[] = {
        {ram, "log"}, {ladder, "rung_3"}, {catapult, "arm"}, {crossbow, "stock"}};
    for (const War war : {War::guild, War::city}) {
        AtWar play(war);
        play.siege.enter();
        for (const auto& [role, part] : upperParts) {
            SCOPED_TRACE(part);
            const SiegePlace& place = play.siege.place(role);
            play.map.changeBigTileIndex_Manual(tileOf(place), false);
            play.wait(0.1);
            // Taps the middle of a part drawn high on the engine, which may lie over other tiles
            // than the engine's own. The tap must still find the engine.
            const stage::Node& seen = SiegeEngine::of(play.map, place.id)->part(part);
            play.tapAt(seen.toWorld({seen.width() / 2, seen.height() / 2})).wait(1);
            ASSERT_TRUE(play.map.getSmallMenu());
            for (const stage::Rect& button : mapMenus::placesOf(play.map.getSmallMenu()))
                EXPECT_FALSE(button.meets(battleNews::noticesPlace()));
        }
    }
}

TEST(BattleMap, HasLandThatLeavesRoomForWhatStandsOnIt) {
    Play play;
    // Holds each tile used so far, by land and position, so two places that overlap on the same
    // land fail at the second one.
    std::set<std::tuple<std::string, int, int>> taken;
    for (const War war : {War::guild, War::city})
        for (const SiegePlace& place : siegePlaces(war)) {
            const std::string land = war == War::guild ? "guildwar" : "citybattle_" + std::to_string(place.mapType);
            for (const auto offset : g_data->map_element.find(place.elementId)->x_y) {
                const int x = place.x + offset.dx, y = place.y + offset.dy;
                // Land is made of templates of 12 by 12 tiles. For x = 38 this takes template 38 /
                // 12 = 3 and asks it for column 38 % 12 = 2.
                const bool isWall =
                    data::areaTemplate(data::areaTemplateOf(land, x / 12, y / 12)).takes(x % 12, y % 12);
                // A crossbow's tower is a part of the wall, which runs on beside it.
                const bool isTower = place.role == crossbow && Tile{x, y} == tileOf(place);
                // The tower's tile must be wall and the tiles of other places must not be. The
                // remaining tiles of a crossbow may be either.
                if (isTower || place.role != crossbow) {
                    EXPECT_EQ(isWall, isTower) << land << " place " << place.id;
                }
                EXPECT_TRUE(taken.emplace(land, x, y).second) << land << " place " << place.id;
            }
        }
}

// The target of a suggestion, and the side that gets it.
constexpr int toAPlace = 1, toAZone = 3, toArmies = 4, toItsLand = 5;
constexpr int attacker = 1, defender = 2;

// Calls `check(zone, holds)` for every state of the guild war. `holds` answers the conditions of suggestions.
template <class Check>
void inEverySituation(const Check& check) {
    // Runs through 4 * 2 * 5 = 40 states, including unlikely ones such as zone 5 with no gate
    // broken. The condition passed to the check refers to the loop variables, so it must not be
    // kept after the check returns.
    for (int broken = 0; broken <= 3; ++broken)  // gates, from the outermost on
        for (const bool ladder : {false, true})
            for (int zone = 1; zone <= 5; ++zone) {
                SCOPED_TRACE(testing::Message() << broken << " gates broken, ladder " << ladder << ", zone " << zone);
                check(zone, [&](int code) {
                    if (code == 1) return broken == 0;
                    // Codes 2 to 4 ask for at least 1 to 3 broken gates. With two broken, codes 2
                    // and 3 hold and 4 does not.
                    if (code >= 2 && code <= 4) return broken >= code - 1;
                    if (code >= 6 && code <= 10) return zone == code - 5;
                    // Code 5 needs the ladder and 12 its absence. Code 11 is never met, and any
                    // code not named here always is.
                    return code == 5 ? ladder : code == 12 ? !ladder : code != 11;
                });
            }
}

TEST(BattleMap, HasNoHintThatLeadsToThePlayersOwnZone) {
    Play play;
    inEverySituation([](int zone, const auto& holds) {
        for (const int side : {attacker, defender})
            for (const data::Recommend_tips* hint : data::guildWarHints(side, holds))
                EXPECT_FALSE(hint->skip_type == toAZone && hint->skip_show == data::Ints{zone}) << hint->id;
    });
}

TEST(BattleMap, AdvisesADefenderToDoMoreThanToFillArmies) {
    Play play;
    inEverySituation([](int, const auto& holds) {
        // A state without any hint fails as well, because any_of is false for an empty range.
        EXPECT_TRUE(std::ranges::any_of(data::guildWarHints(defender, holds),
                                        [](const auto* hint) { return hint->skip_type != toArmies; }));
    });
}

TEST(BattleMap, HasSomethingWhereverAHintPoints) {
    Play play;
    const auto check = [](War war, const auto& hints) {
        for (const auto& hint : hints) {
            // These two kinds are read as a pair of tile coordinates; hints of other kinds are
            // passed over.
            if (hint.skip_type != toAPlace && hint.skip_type != toItsLand) continue;
            EXPECT_TRUE(siegePlaceAt(war, 1, hint.skip_show.at(0), hint.skip_show.at(1))) << "hint " << hint.id;
        }
    };
    check(War::guild, g_data->recommend_tips);
    check(War::city, g_data->country_recommend_tips);
}

// Outside the walls a defender sees only the zone of the own home.
TEST(BattleMap, LeadsNoDefenderIntoTheFog) {
    Play play;
    constexpr int outside = 2;
    for (const data::Recommend_tips& hint : g_data->recommend_tips) {
        if (hint.location != defender || hint.skip_type != toItsLand) continue;
        // Dereferenced without a check: a hint that points at an empty tile must already fail in
        // the test above.
        const int zone = siegePlaceAt(War::guild, 1, hint.skip_show.at(0), hint.skip_show.at(1))->area;
        // Zone + 5 is the code that holds while the player's home is in that zone, as in
        // inEverySituation. A hint into zone 1 must therefore list code 6 and one into zone 2 code
        // 7, while zones 3 to 5 need none.
        EXPECT_TRUE(zone > outside || std::ranges::count(hint.open_type, zone + 5)) << "hint " << hint.id;
    }
}

}  // namespace battle_map_test

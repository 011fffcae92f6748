// The panel, the rings and the windows of the battle maps, with a server that gives prepared answers.
#include <gtest/gtest.h>

#include "core/localization.h"
#include "doors/battle.h"
#include "doors/frame.h"
#include "game/battle/GuildWarFuHuoDianLayer.h"
#include "game/battle/battleDialogs.h"
#include "game/battle/battleNews.h"
#include "game/battle/battleRing.h"
#include "game/wars/CityTechnologyLayer.h"
#include "game/world/mapMenus.h"
#include "game/world/mapPlacement.h"
#include "kit/screenRoom.h"
#include "stage/director.h"
#include "state/BagMode.h"
#include "state/GodGeneralMode.h"
#include "state/map/mapParams.h"
#include "tests/play/in_game.h"
#include "tests/play/markup.h"
#include "tests/play/ring_steps.h"
#include "tests/play/staged_siege.h"

namespace battle_panel_test {

using enum SiegeRole;
using S = StatusType;
using Is = battleRing::Situation;
using standin::Call;
// The ids alone carry no side: mate and foe get one when a test gives them homes through
// siege.home, on sides 1 and 2.
constexpr long long me = StagedSiege::me, mate = 1'000'008, foe = 2'000'009;

// The visible pieces of coloured texts that contain these letters.
std::vector<stage::RichPart> piecesWith(std::string_view letters, const Node& below = *stage::director().scene()) {
    // The walk is depth first, and an invisible node cuts off all that is below it, so texts in
    // hidden windows are not counted. The letters must lie within one part: a phrase that a change
    // of style splits over two parts is not found. The results are copies of the parts.
    std::vector<stage::RichPart> found;
    if (!below.visible()) return found;
    if (const auto* rich = dynamic_cast<const RichText*>(&below))
        std::ranges::copy_if(rich->parts(), std::back_inserter(found),
                             [&](const auto& part) { return part.text.find(letters) != std::string::npos; });
    for (const NodePtr& child : below.children())
        std::ranges::copy(piecesWith(letters, *child), std::back_inserter(found));
    return found;
}

// The city with a prepared battle on top of it. Tests change the reply through own() and info(),
// and the game learns of it only when it is told or asks by itself. What is set before enter() is
// what the map starts with.
struct AtWar : InCity {
    // The base is complete before the members, so siege can be built on *this. News that carries
    // this nick is news about the player.
    explicit AtWar(War war, int status = S::STATUS_ATTACK) : siege(*this, war, status) { own()["nick"] = "子龙"; }

    // Looked up in the reply at each call, so a test that replaced or erased this part does not go
    // on writing to an old object.
    standin::Json& own() { return siege.reply[siege.mode.playerKey]; }
    standin::Json& info() { return siege.reply["battleInfo"]; }
    // Where the mode announces rounds with a banner the wait is longer, so that a test begins
    // after the announcement.
    void enter() { siege.enter(), wait(siege.mode.roundBanner ? 3 : 0.1); }
    // Slightly more than a second, so that whatever runs once a second has had its turn before the
    // test looks.
    void tell() { siege.tell(), wait(1.05); }

    // The ids of the buttons in the ring of the element on that tile.
    std::set<int> ringOf(int x, int y) {
        // The view goes to the tile first, then the ring is opened through the map's own click
        // handler, without a tap on the screen.
        siege.map().changeBigTileIndex_Manual({x, y}, false);
        wait(0.05);
        // The result of the lookup is dereferenced, so an element must stand on the tile.
        siege.map().onClickBuild_buildServerData(*siege.map().getSpBuildDataBy_xy(x, y));
        wait(0.5);
        std::set<int> ids;
        // Buttons with ids outside 101 to 192 go unnoticed here. The set is sorted, so comparisons
        // do not depend on the order in the ring.
        for (int id = 101; id <= 192; ++id)
            if (shows("order_" + std::to_string(id))) ids.insert(id);
        return ids;
    }

    // As a member it is destroyed before the InCity base on which it was built.
    StagedSiege siege;
};

// Needs no scene and no server, since the key follows from the situation alone.
TEST(BattleRing, KeysFollowSideHolderAndState) {
    // Each row names only the fields that differ from the defaults, so neighbouring rows show what
    // decides: a catapult held by a foe has key 4, and the same one inside the city has key 5.
    const std::pair<Is, int> cases[] = {
        {{.role = gate, .attacker = true}, 1},
        {{.role = gate, .attacker = true, .spent = true}, 2},
        {{.role = base}, 2},
        {{.role = ram, .holder = Is::me, .attacker = true}, 3},
        {{.role = ram, .holder = Is::me, .attacker = true, .spent = true}, 4},
        {{.role = ladder, .attacker = true, .foreign = true}, 4},
        {{.role = ladder}, 4},
        {{.role = crossbow, .attacker = true}, 4},
        {{.role = crossbow, .spent = true}, 4},
        {{.role = crossbow, .holder = Is::me, .spent = true}, 3},  // the player can still withdraw
        {{.role = catapult, .holder = Is::foe}, 4},
        {{.role = catapult, .holder = Is::foe, .insideCity = true}, 5},
        {{.role = catapult, .foreign = true}, 4},
        {{.role = catapult, .holder = Is::friend_, .foreign = true}, 5},
        {{.role = home, .holder = Is::foe, .warHall = true}, 3}};
    // The distance from the start of the table is the row's index, so a failure names its row,
    // with 0 for the first.
    for (const auto& entry : cases) EXPECT_EQ(battleRing::keyOf(entry.first), entry.second) << &entry - cases;
}

// One ram is taken through its states. The marches add up, as none is removed between the steps,
// so the order of the crew calls matters.
TEST(BattleRing, KnowsWhoMansAnEngineAndWhichGateIsWhose) {
    AtWar play(War::city);
    StagedSiege& siege = play.siege;
    const SiegePlace &own = siege.place(ram), &others = siege.place(ram, 2);
    // The march starts and ends on the ram's own tile, and to_map_id ties it to the ram. The type
    // alone decides whether the army counts as on its way or at work.
    const auto crew = [&](int id, int type, long long player) {
        siege.march(id, type, player, 1, {own.x, own.y}, {own.x, own.y}, 60)["to_map_id"] = own.id;
        siege.tell();
    };
    play.enter();
    EXPECT_EQ(play.ringOf(others.x, others.y), (std::set{171}));
    // An army on its way does not man the ram, so 168 is still offered. With the mate at work 169
    // joins it, and once the player's own army is at work 170 takes the place of 168.
    crew(1, BattleQueueTypes::TYPE_HAMMER_GOTO, me);
    EXPECT_EQ(play.ringOf(own.x, own.y), (std::set{168, 171}));
    crew(2, BattleQueueTypes::TYPE_HAMMER_ING, mate);
    EXPECT_EQ(play.ringOf(own.x, own.y), (std::set{168, 169, 171}));
    crew(3, BattleQueueTypes::TYPE_HAMMER_ING, me);
    EXPECT_EQ(play.ringOf(own.x, own.y), (std::set{169, 170, 171}));
    EXPECT_FALSE(play.shows("bookmark"));

    // Both buttons are in the open ring now. There is one tip, and the second call moves it from
    // 169 to 170.
    mapMenus::setTipMenuID(siege.map(), 169);
    mapMenus::setTipMenuID(siege.map(), 170);
    EXPECT_EQ(play.find("tip")->parent()->name(), "order_170");

    // With the gate down the ram has no more work: although all three marches are still there,
    // only 171 remains.
    siege.change(siege.place(gate).id, {{"durability", 0}});
    siege.tell();
    EXPECT_EQ(play.ringOf(own.x, own.y), (std::set{171}));
}

TEST(BattleRing, LeavesTheElementsPlateAndTheButtonsInSight) {
    for (const War war : {War::guild, War::city}) {
        AtWar play(war);
        play.enter();
        BattleMap& map = play.siege.map();
        for (const SiegeRole role : {ram, gate, ladder, catapult}) {
            // The place is looked up by role, since the two wars have maps of their own and the
            // same role stands on different tiles.
            const SiegePlace& place = play.siege.place(role);
            play.ringOf(place.x, place.y);
            // The ring must be open before its bar is measured. Bar and plate are compared as
            // boxes on the screen, so the check holds for the position to which ringOf has moved
            // the view.
            const stage::Rect bar = play.find("bar")->worldBox();
            for (const stage::Rect& plate : screenRoom::seenOf(*map.getBuildTitleNode(place.id)))
                EXPECT_FALSE(plate.meets(bar)) << int(war) << " " << int(role);
        }
        const SiegePlace& engine = play.siege.place(ram);
        ringSteps::tapAtEachEdge(play, map, {engine.x, engine.y});
    }
}

TEST(BattleRing, OfAMarchSaysWhatSpeedCostsAndLeadsToItsEnd) {
    AtWar play(War::guild);
    // The first argument is the march's id, under which it is found in the queue below. The end
    // {37, 59} is the tile that the bar must lead to.
    play.siege.march(1, BattleQueueTypes::TYPE_ATTACKDOOR_GOTO, me, 1, {30, 66}, {37, 59}, 60);
    play.enter();
    BattleMap& map = play.siege.map();
    // The march is fetched anew at each opening, and at() throws if the map does not know it,
    // which ends the test at once.
    const auto open = [&] { map.onClickTeam_queueServerData(map.getCurrentQueueDatas().Queue.at(1)), play.wait(0.6); };
    open();
    EXPECT_TRUE(play.find("order_136")->parent()->find("Text_1_0"));
    // A tap on the open land closes the ring, so it has to be opened again before its bar can be
    // tapped.
    play.tapAt({900, 300}).wait(0.1);
    EXPECT_FALSE(map.getSmallMenu());
    open();
    play.tap("bar").wait(1);
    EXPECT_EQ(map.getBigTileIndex_CurrentLookAt(), (Tile{37, 59}));
}

TEST(BattlePlacement, KnowsThePlayersHomeThereAndAsksThePriceOfABattle) {
    for (const War war : {War::guild, War::city}) {
        AtWar play(war);
        play.enter();
        BattleMap& map = play.siege.map();
        // One column to the left of the home: the nearest tile on that side, which is allowed
        // although the home's own tile is not.
        const Tile home = map.side().home, beside{home.x - 1, home.y};
        std::optional<Tile> chosen;
        // Puts the ghost on the tile and reads whether it may be placed there. The callback stores
        // the tile only when the player has confirmed, so chosen stays empty during the mere
        // questions.
        const auto allowedAt = [&](Tile tile) {
            map.changeBigTileIndex_Manual(tile, false);
            mapPlacement::openInputMenu_moveCity({tile, [&](Tile origin) { chosen = origin; }});
            play.wait(0.1);
            return play.find("ghost")->get<Button>("btn_place").enabled();
        };
        // With an empty bag the price shown can't depend on things that the player happens to own.
        g_BagMode->SetData(StagedSiege::valueOf(standin::Json::object()));
        EXPECT_FALSE(allowedAt({play.siege.place(ram).x, play.siege.place(ram).y}));
        EXPECT_FALSE(allowedAt(home));
        // The following taps need this ghost, so the test stops here if the tile is refused.
        ASSERT_TRUE(allowedAt(beside));
        EXPECT_EQ(play.find("ghost")->get<Label>("count").text(), "1,000");
        play.tap("btn_place").wait(0.3).tap("btn_ok").wait(0.3);
        EXPECT_EQ(chosen, beside);
        EXPECT_FALSE(play.shows("ghost"));
    }
}

// The prepared status changes only where the test says so. Whatever the panel shows between two
// such changes comes from its own clock.
TEST(BattlePanel, CountsPhasesByTheClockAndReportsARoundOnce) {
    AtWar play(War::guild, S::STATUS_ATTACK_READY);
    play.info()["real_start_time"] = StagedSiege::now() + 20;
    play.enter();
    EXPECT_TRUE(play.sees(g_tr("guild_war_status_atk_ready1")));
    play.skip(20).wait(1);
    // The reply still says that the attack is being prepared, yet the panel has begun the attack
    // by itself. The text fits 29:50 to 29:59, so a slow frame does no harm.
    EXPECT_TRUE(play.sees("29:5"));

    play.info()["status"] = S::STATUS_ATTACK_CLAC;
    play.tell();
    EXPECT_TRUE(play.shows("waiting") && !play.shows("btn_next"));
    // No new status comes during these seconds: a report that has waited this long offers the way
    // out by itself.
    play.skip(31).wait(1);
    EXPECT_TRUE(play.shows("btn_leave"));
    play.info()["status"] = S::STATUS_DEFEND_READY;
    play.tell();
    play.siege.answer("data/index", [](Call&) {});
    play.tap("btn_next").wait(0.3);
    // The same status arrives once more after the report was closed, and must not open it a second
    // time.
    play.tell();
    EXPECT_FALSE(play.shows("stamp"));

    // A win of 0 names neither side, so the window shows the end without a winner or a loser.
    play.info().update({{"status", S::STATUS_FINISH}, {"win", 0}});
    play.tell();
    EXPECT_TRUE(play.shows("btn_done"));
    EXPECT_FALSE(play.shows("won") || play.shows("lost"));
}

TEST(BattlePanel, CountsDownToTheTrueEndFromTheFirstSecond) {
    // Deliberately shorter than the siege time in the settings, so that an end reckoned from the
    // settings alone differs visibly from the true one.
    constexpr int lasts = 480;
    AtWar play(War::guild, S::STATUS_ATTACK_READY);
    const long long start = StagedSiege::now() + 60;
    play.info()["real_start_time"] = start;
    // From the start on, the answer moves real_start_time so that adding the siege time gives the
    // true end. With a siege time of 1800 seconds it lies 1320 before the start, and 1320 less
    // than 1800 leaves the 480 that the fight lasts.
    play.siege.answer(mapParams(play.siege.mode.map).method("showBlockNQueue"), [&](Call& call) {
        if (StagedSiege::now() >= start)
            play.info().update({{"status", S::STATUS_ATTACK},
                                {"real_start_time", start + lasts - play.siege.mode.settings().siegeTime}});
        call.data = play.siege.reply;
    });
    play.enter();
    // Stops two seconds before the start, so that the change of phase happens during the small
    // steps below.
    play.skip(static_cast<int>(start - StagedSiege::now()) - 2);
    // Forty steps of 0.1 seconds cross the start. Looking after each one catches even a brief
    // flash of the long time.
    for (int i = 0; i < 40; ++i) EXPECT_FALSE(play.wait(0.1).sees("29:5"));
    // About two seconds of the 480 have passed by now, which leaves roughly 07:58.
    EXPECT_TRUE(play.sees("07:5"));
}

TEST(BattlePanel, ReportsARoundAsSoonAsTheHeadquartersHaveFallen) {
    AtWar play(War::guild);
    play.enter();
    play.wait(3);  // until all requests of the map are answered
    // Changed in the reply only: the map has not asked again, so half a second later it still
    // knows nothing of it.
    play.info()["status"] = S::STATUS_ATTACK_CLAC;
    EXPECT_FALSE(play.wait(0.5).shows("waiting"));
    // This news makes the map ask at once instead of waiting for its usual turn, and the answer
    // brings the changed status.
    play.siege.push({{"type", "baseBroken"}, {"nick", "子龙"}});
    EXPECT_TRUE(play.wait(2).shows("waiting"));
    play.info()["status"] = S::STATUS_DEFEND_READY;
    EXPECT_TRUE(play.wait(3).shows("btn_next"));

    // The next round is announced after the report has been closed.
    const auto announced = [] { return stage::director().scene()->find("roundBanner") != nullptr; };
    // The status for the next round has already arrived, but the report is still open and holds
    // the banner back.
    EXPECT_FALSE(announced());
    play.siege.answer("data/index", [](Call&) {});
    play.tap("btn_next").wait(0.5);
    EXPECT_TRUE(announced());
}

TEST(BattlePanel, ShowsEachEventToThePlayersWhomItConcerns) {
    AtWar play(War::guild);
    StagedSiege& siege = play.siege;
    play.enter();
    // The nick contains a colour mark and a placeholder. It has to appear letter by letter:
    // neither may it colour the text nor may the other player's nick be filled in.
    const std::string forger = "甲|<#255,0,0#>%{toNick}";
    siege.push({{"type", "playerDead"}, {"from_nick", forger}, {"to_nick", "子龙"}});
    // One coordinate comes as text and the other as a number, and both forms must be read.
    siege.push({{"type", "hammerTaken"}, {"nick", "乙"}, {"x", "1"}, {"y", 999}});  // nothing stands there
    // An unknown type, and below it a skill without its values: nothing is expected of them but
    // that the later news still appears.
    siege.push({{"type", "unheardOf"}});
    siege.push({{"type", "skill_10098"}});
    // A number is shown with separators, as 1,930, while a text in the same field is shown as it
    // is.
    siege.push({{"type", "skill_10098"}, {"reduce", 1930}});
    siege.push({{"type", "skill_10098"}, {"reduce", "过半"}});
    // Only the players in toPlayerIds read this. The first list names the foe alone, the second
    // names the player, with the id written as text.
    siege.push({{"type", "skill_10110"}, {"fromNick", "丙"}, {"second", 7}, {"toPlayerIds", {foe}}});
    siege.push({{"type", "skill_10110"}, {"fromNick", "丁"}, {"second", 7}, {"toPlayerIds", {std::to_string(me)}}});
    play.wait(0.5);
    EXPECT_TRUE(seesRich(forger + " 击破了 子龙"));
    // The victim reads a line of their own besides the one for everybody.
    EXPECT_TRUE(seesRich("被 " + forger));
    EXPECT_TRUE(seesRich("乙 占领了"));
    EXPECT_TRUE(seesRich("耐久减少 1,930") && seesRich("耐久减少 过半"));
    EXPECT_FALSE(seesRich("丙"));
    EXPECT_TRUE(seesRich("丁"));
    play.wait(12);
    EXPECT_FALSE(seesRich("乙") || seesRich("丁"));

    // The streak of 7 takes no turn of its own, so the one of 10 is shown at once and the one of
    // 15 waits behind it. The avatar is one that the tables lack.
    for (const int num : {7, 10, 15})
        siege.push({{"type", "continuekill"}, {"nick", "戊"}, {"avatar", 9999}, {"num", num}});
    // The player's own streak has a place of its own and does not wait behind the others.
    siege.push({{"type", "continuekill"}, {"nick", "子龙"}, {"num", 3}});
    play.wait(0.5);
    EXPECT_TRUE(play.sees("十连破") && play.shows("own_streak"));
    // Ten is written without a leading one. This needs its own check, because the longer text
    // contains the shorter.
    EXPECT_FALSE(play.sees("一十连破"));
    EXPECT_FALSE(play.sees("十五连破"));
    // Long enough for the banner of 10 to end and the next one to take its place.
    play.wait(3.4);
    EXPECT_TRUE(play.sees("十五连破"));
}

TEST(BattlePanel, LeavingTheMapDropsOnlyTheNewsThatStillWaits) {
    AtWar play(War::guild);
    play.enter();
    // The first banner starts at once and the second has to wait, which makes one of each kind at
    // the moment of leaving.
    for (const int num : {5, 10}) play.siege.push({{"type", "continuekill"}, {"nick", "戊"}, {"num", num}});
    play.siege.push({{"type", "playerDead"}, {"from_nick", "甲"}, {"to_nick", "子龙"}});
    play.wait(0.5);
    changeMapScene::changeToHome(true);
    play.wait(1);
    EXPECT_TRUE(play.sees("五连破"));
    EXPECT_TRUE(seesRich("被 甲"));
    // By now 4.5 seconds have passed since the banners were sent, more than the 3.9 after which
    // the test above sees the next one. If 10 were still waiting, it would be visible.
    play.wait(3);
    EXPECT_FALSE(play.sees("十连破"));
}

TEST(BattlePanel, BurnsItsBeaconUntilTheNewsThatTheAttackHasEnded) {
    AtWar play(War::guild);
    play.enter();
    g_gameCommon->dispatchEvent(Consts::CustomEvent::Attacked);
    play.wait(61);  // meanwhile the server has told once that nobody attacks the player's city
    EXPECT_TRUE(play.shows("Image_TheFlames"));
    // The flames are gone without any wait, so the panel must hide them while the event is being
    // dispatched.
    g_gameCommon->dispatchEvent(Consts::CustomEvent::CloseTower);
    EXPECT_FALSE(play.shows("Image_TheFlames"));
}

TEST(BattlePanel, APortraitThatTheTablesLackIsReplacedInTheRecord) {
    AtWar play(War::guild);
    // The value is replaced in the stored record itself and not just when it is drawn, so every
    // reader of the record gets an avatar that exists.
    play.own()["avatar_id"] = 9999;
    play.enter();
    EXPECT_EQ(play.siege.map().war().player.held()->avatar_id, 1);
}

TEST(BattlePanel, TheSignOfAnAttackTakesTheTapsOnIt) {
    AtWar play(War::guild);
    play.enter();
    battlePanel::showBeacon(true);
    // The reference is used again after the beacon has been put out, so the panel must hide this
    // node and not destroy it.
    const stage::Node& sign = *play.find("Image_TheFlames");
    const auto tap = [&] { play.tapAt(sign.toWorld({sign.width() / 2, sign.height() / 2})).wait(0.5); };
    tap();
    EXPECT_FALSE(play.shows("menu")) << "a mark on the land behind it";
    battlePanel::showBeacon(false);
    // The same point on the screen as before: without the sign the tap reaches the land and opens
    // the menu.
    tap();
    EXPECT_TRUE(play.shows("menu"));
}

TEST(BattlePanel, GivesFriendsAndFoesColoursOfTheirOwn) {
    AtWar play(War::guild);
    // The map learns from these homes which side each of the two is on. They have to be there on
    // entering, because they are gone when the news arrives.
    play.siege.home(mate, 1, {30, 66});
    play.siege.home(foe, 2, {40, 50});
    play.enter();
    // A fallen home is no longer on the map, but its owner still makes news.
    for (const long long fallen : {mate, foe}) play.siege.reply["block"]["Map"].erase(std::to_string(fallen));
    play.tell();
    play.siege.push({{"type", "playerDead"}, {"from_nick", "诸侯9"}, {"to_nick", "诸侯8"}});
    play.wait(0.1);
    // The size is asserted first, as the checks below read the first piece. It also shows that the
    // name appears just once.
    ASSERT_EQ(piecesWith("诸侯8").size(), 1u);
    ASSERT_EQ(piecesWith("诸侯9").size(), 1u);
    EXPECT_EQ(piecesWith("诸侯8")[0].style.color, (Color{130, 190, 250}));
    EXPECT_EQ(piecesWith("诸侯9")[0].style.color, (Color{255, 140, 120}));
}

TEST(BattlePanel, ScoresHaveTheColoursOfFriendAndFoe) {
    for (const bool attacks : {true, false}) {
        AtWar play(War::city, S::STATUS_MELEE);
        play.info().update({{"attack_score", 41}, {"defend_score", 52}});
        // The camps change places while the scores stay, so 52 becomes the score of the player's
        // side. The colours must follow the side and not the role of attacker.
        if (!attacks) play.info().update({{"attack_camp", 2}, {"defend_camp", 1}});
        play.enter();
        ASSERT_EQ(piecesWith("41").size(), 1u);
        ASSERT_EQ(piecesWith("52").size(), 1u);
        EXPECT_EQ(piecesWith(attacks ? "41" : "52")[0].style.color, (Color{130, 190, 250}));
        EXPECT_EQ(piecesWith(attacks ? "52" : "41")[0].style.color, (Color{255, 140, 120}));
    }
}

TEST(BattlePanel, ShowsOneNoticeToThePlayerWhoUsedASkill) {
    AtWar play(War::guild);
    // The same notice comes twice, once in the answer to the player's own request and once as a
    // push to everybody.
    const standin::Json blow = {{"type", "skill_10111"}, {"fromNick", "子龙"}, {"toNick", "诸侯9"}};
    play.siege.answer(play.siege.mode.methods.useSkill, [&](Call& call) { call.data["notice"] = blow; });
    play.enter();
    GuildWarUseSkillLayer::open(War::guild, {.skill_id = battleNews::raid, .rest_times = 1, .general_id = 1}, nullptr);
    play.wait(0.1).tap("btn_use").wait(0.1);
    play.siege.push(blow);
    play.wait(0.2);
    // Exactly one piece: the second arrival of the notice must not show it again.
    EXPECT_EQ(piecesWith("退回了营地").size(), 1u);
}

TEST(BattlePanel, AddsUpAPassiveSkillOverTheGodGeneralsWhoHaveIt) {
    AtWar play(War::guild);
    play.enter();
    const data::Battle_skill& skill = *g_data->battle_skill.find(10001);
    const data::General& god = *GodGeneralMode::getGodGeneralConfig().front();
    // Makes a general who has the skill in the first slot at level 5. The slot matters, because
    // the formula below is asked for slot 1.
    const auto carrier = [&](int general) {
        return standin::Json{
            {"general_id", general}, {"lv", 10}, {"cross_skill_id_1", skill.id}, {"cross_skill_lv_1", 5}};
    };
    // A general below the quality of gods, who is given the same skill and still must not count.
    const auto& common =
        *std::ranges::find_if(g_data->general, [](auto& row) { return row.general_quality < data::godQuality; });
    auto& generals = play.siege.map().war().generals;
    generals.SetData(StagedSiege::valueOf(standin::Json::array(
        {carrier(god.general_original_id), carrier(god.general_original_id), carrier(common.general_original_id)})));
    generals.NotificationUpdateShow();

    const auto one = GodGeneralMode::getBattleSkillFormula(god, generals.held()->front(), 1).value();
    // With a value of zero every sum would be equal, and the test would prove nothing.
    ASSERT_GT(one.v1, 0);
    play.wait(0.1).tap("passive_" + std::to_string(skill.id)).wait(0.3);
    // Two carriers count and the third doesn't, so the sum is twice one value. The %g leaves out
    // trailing zeros.
    const std::string sum = localization::fill("%g", {2 * one.v1});
    EXPECT_TRUE(play.sees(sum) || seesRich(sum)) << sum;
}

TEST(BattlePanel, TheCatapultFiresOnlyWhenItIsLoaded) {
    AtWar play(War::city);
    const char* method = play.siege.mode.methods.useCatapult;
    play.siege.answer(method, [](Call&) {});
    // The last shot was fired just now and loading takes three seconds, so the first tap comes too
    // early. The coordinates are given as text.
    play.siege.reply["catapult"] = {
        {"attack_time", StagedSiege::now()},
        {"attack_cd", 3},
        {"target", {{{"x", "30"}, {"y", "31"}, {"nick", "守将"}, {"camp_id", 9}, {"wall_durability", 640}}}}};
    play.enter();
    play.tap("btn_fire").wait(0.2);
    // The early tap sends no request at all, so the refusal is the panel's own.
    EXPECT_EQ(play.server.count(method), 0);
    play.wait(5).tap("btn_fire").wait(1);
    // The request carries the row as a number, although the target held it as text.
    EXPECT_EQ(play.server.last(method)["y"], 31);
    EXPECT_EQ(play.siege.map().getBigTileIndex_CurrentLookAt(), (Tile{30, 31}));

    // Without this part of the reply there is no catapult to fire, and the button goes.
    play.siege.reply.erase("catapult");
    play.tell();
    EXPECT_FALSE(play.shows("btn_fire"));
}

TEST(BattlePanel, LeadsADefenderToTheCrossbowsAndOutlastsRepliesThatLackParts) {
    AtWar play(War::city);
    play.info()["camp_id"] = 1;
    play.enter();
    play.tap("hint_1010").wait(0.3);
    play.tapAt(g_sceneManager->root(SceneManager::ui)->get("btn_go").toWorld({20, 20})).wait(1.2);  // the first row's
    EXPECT_TRUE(play.shows("order_174"));

    // No part is put back, so each pass goes on with less than the one before. The panel has to
    // keep what it knew from earlier replies.
    for (const char* part : {"battleInfo", play.siege.mode.playerKey, "block", "queue"}) {
        play.siege.reply.erase(part);
        play.tell();
        EXPECT_TRUE(play.shows("hint_1012") && play.shows("Image_g2")) << part;
    }
}

TEST(BattlePanel, TheArrowLeadsToAHomeThatAFoeHasSentAway) {
    AtWar play(War::guild);
    play.enter();
    EXPECT_EQ(play.text("Text_8_1"), "0");
    // The server has moved the home while the view stays where it was, so the distance beside the
    // arrow is no longer 0.
    play.own().update({{"x", 55}, {"y", 23}});
    play.tell();
    EXPECT_NE(play.text("Text_8_1"), "0");
}

TEST(BattlePanel, AThirdCampIsToldThatItStaysOutsideTheCity) {
    AtWar play(War::city, S::STATUS_MELEE);
    // The attack now belongs to a camp that isn't the player's, and the player does not defend
    // either.
    play.info()["attack_camp"] = 3;
    play.own()["is_in_map"] = 0;
    play.enter();
    EXPECT_TRUE(play.sees(g_tr("city_battle_left_out")));
    // The player has no place on the map, but must not be asked to choose one.
    EXPECT_FALSE(play.shows("zone_1"));
    play.tap("btn_done").wait(2.5);
    EXPECT_EQ(changeMapScene::getCurrentMapStatus(), m_MapEnum::home);
}

TEST(BattleWindows, AReportThatOpensWhileThePlayerLeavesDoesNotKeepThemThere) {
    AtWar play(War::city);
    play.enter();
    GuildWarSettingsLayer::open(War::city);
    play.wait(0.1).tap("btn_leave").wait(0.3);
    // The report opens while the question about leaving still waits for its answer. The tap on
    // btn_ok2 below must reach that question, and the report must not come along to the city.
    play.info()["status"] = S::STATUS_CLAC_SEIGE;
    play.tell();
    ASSERT_TRUE(play.shows("defend"));
    play.tap("btn_ok2").wait(2.5);
    EXPECT_EQ(changeMapScene::getCurrentMapStatus(), m_MapEnum::home);
    EXPECT_FALSE(play.shows("defend"));
}

TEST(BattleWindows, TheStrategicMapChoosesAZoneWhenTheTimeIsOver) {
    AtWar play(War::guild);
    play.info()["attack_area"] = {4, 2};
    // A time of 0 means that no zone has been chosen yet, which opens the window. The answer below
    // sets the time, and that closes it.
    play.own()["change_location_time"] = 0;
    play.siege.answer("cross/changeLocation", [&](Call&) { play.own()["change_location_time"] = StagedSiege::now(); });
    play.enter();
    // Only zones 4 and 2 are open for attack, so zone 1 is shown but takes no taps.
    EXPECT_FALSE(play.find("zone_1")->touchable());
    play.skip(20).wait(1);
    EXPECT_EQ(play.server.count("cross/changeLocation"), 0);
    // Thirty seconds in all are over now, so the window chooses by itself. It takes 2, although 4
    // stands first in the list.
    play.skip(10).wait(1.2);
    EXPECT_EQ(play.server.last("cross/changeLocation")["areaId"], 2);
    EXPECT_FALSE(play.shows("zone_1"));
}

TEST(BattleWindows, TheStrategicMapMarksThePlayersHomeOnlyAfterTheChoice) {
    for (const bool chosen : {false, true}) {
        AtWar play(War::guild);
        if (!chosen) play.own()["change_location_time"] = 0;
        play.enter();
        GuildWarFuHuoDianLayer::show(War::guild);
        play.wait(0.1);
        const Node& plan = *play.find("Image_5");
        const Tile place = play.siege.map().side().home;
        // Turns the tile into a point on the plan by the same function that the map's grid offers,
        // with the plan's size, so the positions can be compared exactly.
        const Vec2 point = play.siege.map().grid.out_bigTileIndex_2_position(place, plan.size());
        const bool marked = std::ranges::any_of(
            plan.children(), [&](const NodePtr& node) { return node->name() == "pin" && node->position() == point; });
        EXPECT_EQ(marked, chosen);
    }
}

TEST(BattleWindows, TheStrategicMapExplainsWhatThisRoundHas) {
    for (const int status : {S::STATUS_SEIGE, S::STATUS_MELEE}) {
        AtWar play(War::city, status);
        play.enter();
        GuildWarFuHuoDianLayer::show(War::city);
        play.wait(0.1);
        const Node& legend = *play.find("Panel_tis");
        const bool atTheGates = status == S::STATUS_SEIGE;
        // These three lines belong to the fight at the gates and vanish in the melee, whereas
        // Panel_5 stays in both.
        for (const char* line : {"Panel_1", "Panel_2", "Panel_4"}) EXPECT_EQ(legend.get(line).visible(), atTheGates);
        EXPECT_TRUE(legend.get("Panel_5").visible());
        EXPECT_EQ(play.sees(g_tr("citybttle_sections_rule")), !atTheGates);
    }
}

TEST(BattleWindows, TheWindowOfAnAimedSkillClosesWhenThePlayersZoneChanges) {
    AtWar play(War::guild);
    play.enter();
    const auto* target = data::skillTarget(play.siege.mode.skillScene(1), battleNews::fireAttack, 1, 1);
    GuildWarUseSkillLayer::open(War::guild, {.skill_id = battleNews::fireAttack, .rest_times = 1}, target);
    // A reply without any change comes first, to show that the window closes because of the new
    // zone and not at every reply.
    play.tell();
    EXPECT_TRUE(play.shows("btn_use"));
    play.own()["area"] = 2;
    play.tell();
    EXPECT_FALSE(play.shows("btn_use")) << "it promised to strike another zone";
}

TEST(BattleWindows, TheQuestionAboutAZoneClosesWhenTheTimeToChooseIsOver) {
    AtWar play(War::guild);
    play.info()["attack_area"] = {4, 2};
    play.own()["change_location_time"] = 0;
    play.siege.answer("cross/changeLocation", [&](Call&) { play.own()["change_location_time"] = StagedSiege::now(); });
    play.enter();
    // The question for zone 4 is open but not answered, so it does not count as a choice: when the
    // time is over the window takes 2.
    play.tap("zone_4").wait(0.3);
    play.skip(31).wait(1.2);
    EXPECT_EQ(play.server.last("cross/changeLocation")["areaId"], 2);
    EXPECT_FALSE(play.shows("zone_1"));
    EXPECT_FALSE(play.shows("btn_ok2")) << "the home has a place now, and can't be moved yet";
}

TEST(BattleWindows, AStrategicMapThatStaysOpenLeavesTimeToChooseAnew) {
    AtWar play(War::guild);
    play.siege.answer("cross/changeLocation", [](Call&) {});
    play.enter();
    GuildWarFuHuoDianLayer::show(War::guild);
    // The map has been open for longer than the time to choose before there is anything to choose.
    play.wait(0.1).skip(60).wait(1.2);
    play.own()["change_location_time"] = 0;  // the status follows later
    // The choice begins only here. If the time were counted from the opening of the window, a zone
    // would be sent at once.
    play.tell();
    play.wait(2);
    EXPECT_EQ(play.server.count("cross/changeLocation"), 0);
    EXPECT_TRUE(play.shows("zone_1"));
}

TEST(BattleWindows, AZoneOfTheLastRoundIsNoChoiceForTheNext) {
    AtWar play(War::guild);
    play.siege.answer("cross/changeLocation", [](Call&) {});
    play.siege.answer("data/index", [](Call&) {});
    play.enter();
    GuildWarFuHuoDianLayer::show(War::guild);
    play.wait(0.1).tap("zone_1").wait(0.3);
    ASSERT_TRUE(play.shows("btn_ok2"));
    play.info()["status"] = S::STATUS_DEFEND_READY;  // no request was sent between the rounds
    play.own()["change_location_time"] = 0;
    // The new round closes the question, which belonged to the old one, but leaves the strategic
    // map open beneath it.
    play.tell();
    EXPECT_FALSE(play.shows("btn_ok2"));
    EXPECT_TRUE(play.shows("zone_1")) << "the player has still to choose";
}

TEST(BattleWindows, TheReviveWindowCountsWithThePanelAndGoesWithTheDeath) {
    AtWar play(War::guild);
    // The number of deaths enters the waiting time, so it has a value that shows in the result.
    play.own().update({{"is_dead", 1}, {"dead_time", StagedSiege::now() + 3}, {"dead_times", 4}});
    play.siege.answer("cross/revive", [&](Call&) { play.own()["is_dead"] = 0; });
    play.enter();
    GuildWarResurgenceLayer::open(War::guild, "");
    // The wait is 20 seconds and 5 more for each death: 20 + 4 * 5 = 40, counted from dead_time,
    // with one more so that the last second is shown in full.
    const long long left = play.own()["dead_time"].get<long long>() + 20 + 4 * 5 + 1 - StagedSiege::now();
    EXPECT_TRUE(play.sees(g_tr("guild_war_fh_cd", {{"sec", left}})));
    play.wait(0.1).tap("btn_revive").wait(0.5);
    EXPECT_FALSE(play.shows("btn_revive"));
}

TEST(BattleWindows, TheSciencesOpenOnlyWithAnAnswer) {
    InCity play;
    CityTechnologyLayer::open();
    // The mark moves to the tapped science alone, and the other one must stay without it.
    play.wait(0.5).tap("science_12").wait(0.1);
    EXPECT_TRUE(play.find("science_12")->get("Image_28_0").visible());
    EXPECT_FALSE(play.find("science_11")->get("Image_28_0").visible());
    play.tap("btn_close").wait(0.2);

    play.refuse("data/index");
    CityTechnologyLayer::open();
    play.wait(0.5);
    // After a refusal nothing may remain on the layer for windows, not even an empty one.
    EXPECT_TRUE(g_sceneManager->root(SceneManager::ui)->children().empty());
}

}  // namespace battle_panel_test

/*
 * Opens the windows that belong to the world map, for gathering, march details, searching, the
 * overview, profiles, scouts and castle buffs, and compares their labels with the game's data and
 * the requests they send. Each test builds its own player and world, opens a window by a tap, an
 * order or a direct call, and reads nodes by name. Answers put into play.server.answers replace
 * what the server would say and have to be set before the window that asks is opened. Windows that
 * count time are tested by moving the clock and then waiting a little so that they notice.
 */
#include "core/localization.h"
#include "data/tables.h"
#include "doors/frame.h"
#include "doors/mapwindows.h"
#include "game/mapwindows/cityBufferLayer.h"
#include "host/clock.h"
#include "kit/DropItemView.h"
#include "stage/widgets.h"
#include "standin/rules.h"
#include "state/AllianceMode.h"
#include "state/ArmyMode.h"
#include "state/MapCollectMode.h"
#include "state/PlayerMode.h"
#include "state/map/mapParams.h"
#include "tests/play/in_battle.h"
#include "tests/play/map_steps.h"
#include "tests/play/on_map.h"
#include "tests/play/worlds.h"

namespace map_windows_test {

using Kind = data::m_MapOriginType;
using standin::Call, standin::Json;

struct AtMapWindow : OnMap {
    using OnMap::OnMap;
    // Types a level and ends the input.
    void enterLevel(std::string_view level) {
        auto& box = dynamic_cast<EditBox&>(*find("TextField_1"));
        box.setText(level);
        // The text alone isn't enough; the window takes over the level when it hears that the
        // input has ended.
        box.edited(stage::EditEvent::returned);
    }
    // The castle of a player of another alliance, without a shield.
    static BuildServerData stranger() {
        // The order of the conditions matters: the owner is looked up with at(), which needs an
        // entry for that player, so the kind and the alliance are checked first.
        return mapSteps::element([](const BuildServerData& build) {
            return build.map_element_origin_id == Kind::player_home && build.guild_id > 9000 &&
                   !g_worldMap->sync()->getCurrentAreaDatas().Player.at(build.player_id).avoid_battle;
        });
    }
};

PreparedWorld aPlayerWith(standin::Json fields) {
    // The fields are captured by value, because the function runs after this one has returned.
    return aGrownPlayer([fields](standin::Player& player) { player["Player"].update(fields); });
}

// ---- fields and marches

TEST(Gathering, CountsWhatTheArmyHasGatheredAndClosesWhenItEnds) {
    AtMapWindow play;
    // The march has been gathering for 90 seconds, which is the 1.5 minutes expected below.
    const BuildServerData field = mapSteps::gather(play, 90);
    play.server.answers["player/getitembuff"] = [](Call& call) { call.data["PlayerItemBuff"] = Json::array(); };
    mapResGetInfoLayer::createLayer(field.id);
    play.wait(0.1);
    const QueueServerData work = *g_worldMap->sync()->getSelfQueueDoing_bigTileIndex_queueType(field.id, 102);
    const auto perMinute = static_cast<int>(work.target_info.speed);
    const auto count = [&](const char* label) {
        std::string text = play.text(label);
        // Numbers are shown with commas, and stoi would stop at the first: "14,400" would be read
        // as 14.
        std::erase(text, ',');
        return std::stoi(text);
    };
    // The queue holds the speed per minute but the window shows it per hour: 240 becomes 14,400.
    EXPECT_EQ(count("speed"), perMinute * 60);
    // Allows for one second's yield and one for rounding. At 240 a minute that means 360, give or
    // take 5.
    EXPECT_NEAR(count("gathered"), perMinute * 1.5, perMinute / 60.0 + 1);
    EXPECT_EQ(count("gathered") + count("left"), field.resource);
    EXPECT_EQ(play.text("buff_time"), "0");
    // Moves on by the whole length of the work. As 90 seconds had passed already, this is surely
    // beyond its end.
    host::clock::advance(static_cast<double>(work.end_time - work.create_time));
    play.wait(1.1);
    EXPECT_FALSE(play.shows("gathered"));
}

TEST(Gathering, CountsByTheHourInAStrongholdAndStaysClosedForAnEmptyField) {
    AtMapWindow play;
    const auto empty = mapSteps::element([](auto& build) { return build.map_element_origin_id == Kind::world_iron; });
    mapResGetInfoLayer::createLayer(empty.id);
    // Nobody gathers in this field, so there is nothing to count and no window.
    EXPECT_FALSE(play.wait(0.1).shows("gathered"));
    const Tile hold{onMap::home.x + 3, onMap::home.y};
    const Json work = {{"player_id", g_PlayerMode->GetData()->id},
                       {"army_id", g_ArmyUnitMode->GetData()->front().army_id},
                       {"to_map_id", 7},
                       {"target_info", {{"speed", 240}}}};
    // The march starts and ends on the stronghold's tile, and to_map_id 7 ties it to the element
    // with that id.
    onMap::tell(play, {.elements = {onMap::element(7, data::kStrongholdElement, hold)},
                       .marches = {onMap::march(1, QueueTypes::TYPE_COLLECT_ING, hold, hold, work)}});
    mapResGetInfoLayer::createLayer(7);
    play.wait(0.1);
    // The speed of 240 is shown as it is, not times sixty as for a field.
    EXPECT_EQ(play.text("speed"), "240/h");
    EXPECT_TRUE(play.sees(g_tr("MapJuDianOverTime")));
    EXPECT_FALSE(play.shows("btn_buff"));
}

TEST(Gathering, ShowsTheBuffThatWasJustBought) {
    AtMapWindow play(
        aGrownPlayer([](standin::Player& player) { player["PlayerItem"] = player["PlayerBuff"] = Json::object(); }));
    mapResGetInfoLayer::createLayer(mapSteps::gather(play, 90).id);
    // Buys in the window on top and closes it; the gathering window below has to show the new time
    // without being opened again.
    play.wait(0.1).tap("btn_buff").tap("btn_buy").wait(0.5).tap("btn_ok").wait(0.5).tap("btn_close");
    EXPECT_EQ(play.text("buff_time"), "3d 00:00:00");
}

TEST(MarchDetails, ListEachPlayerAndSkipUnknownGenerals) {
    AtMapWindow play;
    const data::General& general = *g_data->general.begin();
    const data::Soldier& soldier = *g_data->soldier.begin();
    play.server.answers["map/getqueueinfo"] = [&](Call& call) {
        const auto unit = [](int leader, Json kind, int count) -> Json {
            return {{"general_id", leader}, {"soldier_id", kind}, {"soldier_num", count}};
        };
        const int known = general.general_original_id;
        call.data["armyInfo"] = {
            {{"player_nick", "甲"},
             {"army", {unit(known, std::to_string(soldier.id), 700), unit(7, soldier.id, 31), unit(known, 7, 46)}}},
            {{"player_nick", "乙"}, {"army", Json::array()}}};
    };
    fightingInfoLayer::createLayer(5);
    play.wait(0.2);
    // The total includes units that aren't listed: 700 + 31 + 46 = 777.
    EXPECT_TRUE(play.sees(g_tr("force_details_num", {{"num", 777}})));
    EXPECT_TRUE(play.sees("乙"));
    const auto& rows = dynamic_cast<ListView&>(*play.find("list")).rows();
    // One row names the first player, one holds that player's units and one names the second,
    // whose empty army adds no further row.
    ASSERT_EQ(rows.size(), 3U);
    ASSERT_EQ(rows[1]->children().size(), 2U);
    EXPECT_EQ(rows[1]->children()[0]->get<Label>("soldiers").text(), g_tr(soldier.soldier_name));
    // The unit of the unknown general is left out. The one with the unknown soldier stays but
    // shows 0 instead of 46.
    EXPECT_EQ(rows[1]->children()[1]->get<Label>("count").text(), "0");
}

TEST(MarchDetails, StayEmptyWithoutArmiesAndCloseWhenRefused) {
    AtMapWindow play;
    fightingInfoLayer::createLayer(5);
    EXPECT_FALSE(play.wait(0.2).sees(g_tr("force_details_title")));
    // An answer without armyInfo still opens the window, unlike a refusal.
    play.server.answers["map/getqueueinfo"] = [](Call& call) { call.data = Json::object(); };
    fightingInfoLayer::createLayer(5);
    EXPECT_TRUE(play.wait(0.2).sees(g_tr("force_details_title")));
}

TEST(MarchDetails, AskTheControllerOfTheirMap) {
    for (const War war : {War::guild, War::city}) {
        InBattle play(war);
        changeBattleScene::changeToWorld(war, true);
        fightingInfoLayer::createLayer(5);
        play.wait(0.2);
        // The method's name depends on the map, so each war must reach its own controller, and
        // exactly once.
        EXPECT_EQ(play.server.count(mapParams(play.war().mode.map).method("getQueueInfo")), 1);
    }
}

// ---- searching

TEST(Search, LeadsANewPlayerToAWeakMonster) {
    AtMapWindow play(aNewPlayer());
    play.tap("Image_search");
    // Opening the window already sends the search; no button has been tapped yet.
    EXPECT_EQ(mapSteps::asked(play, "Map/findNpc"),
              (Json{{"blockId", g_worldMap->getCurrentShowCenterAreaID()}, {"level", 1}}));
    play.tap("btn_go").wait(2);
    EXPECT_FALSE(play.shows("tab_boss"));
    const auto* found =
        g_worldMap->sync()->getBuildServerData_originBigTileIndex(g_worldMap->getBigTileIndex_CurrentLookAt());
    ASSERT_NE(found, nullptr);
    EXPECT_EQ(found->map_element_id, 1401);
    // An arrow points at it until the player taps it.
    const auto isPointedAt = [] { return g_worldMap->layer(MapLayer::m_TouchMaskNode)->child("menu") != nullptr; };
    EXPECT_TRUE(isPointedAt());
    play.tapAt(onMap::pointOf({found->x, found->y})).wait(0.3);
    EXPECT_FALSE(isPointedAt());
    // The tap that removes the arrow also has to reach the monster and open its window.
    EXPECT_TRUE(play.shows("btn_attack"));
}

TEST(Search, ForABeatenLevelAlsoShowsMonstersOfTheNext) {
    AtMapWindow play(aPlayerWith({{"monster_lv", 2}}));
    g_MapCollectMode->SetMonsterSearchLevel(2);
    play.tap("Image_search");
    EXPECT_TRUE(play.sees("Lv.2") && play.sees("Lv.3"));
}

TEST(Search, KeepsALevelForEachTabUpToTheHighestBeaten) {
    AtMapWindow play(aPlayerWith({{"monster_lv", 30}}));
    play.tap("Image_search");
    // Monsters end at level 26 even though the player has beaten 30, whereas the boss tab goes up
    // to 30.
    EXPECT_EQ(play.text("highest"), "/26");
    // Text that is no number and 0 both become 1, and 99 is cut to the highest level, 26.
    for (const auto& [typed, level] : {std::pair{"abc", 1}, {"99", 26}, {"0", 1}, {"7", 7}}) {
        play.enterLevel(typed);
        play.tap("btn_search");
        EXPECT_EQ(play.server.last("Map/findNpc")["level"], level) << typed;
    }
    const int searches = play.server.count("Map/findNpc");
    play.tap("tab_boss").tap("btn_minus");
    EXPECT_EQ(play.text("highest"), "/30");
    play.tap("tab_monsters");
    // Changing tabs and lowering the boss level must not send another search for monsters.
    EXPECT_EQ(play.server.count("Map/findNpc"), searches);
    // This entry has an element but no place on the map, so it counts as nothing found.
    play.server.answers["map/findnpc"] = [](Call& call) { call.data["npc"] = {{{"element_id", "5"}}}; };
    play.tap("btn_close").tap("Image_search");
    // The level 7 typed before is still there after the window was closed and opened again.
    EXPECT_EQ(play.server.last("Map/findNpc")["level"], 7);
    EXPECT_TRUE(play.sees(g_tr("noEnemyFinded")));
    play.tap("tab_boss").tap("btn_search_boss");
    // The minus button took the boss from 30 to 29, and that level asks for element 1729.
    EXPECT_EQ(play.server.last("Map/findItem")["elementId"], 1729);
    EXPECT_TRUE(play.sees(g_tr("noBossFind")));
}

TEST(Search, FindsABossAsStrongAsTheMonstersThatWereBeaten) {
    for (const int level : {1, 18, 26}) {
        // The 100 gems pay for exactly one search.
        AtMapWindow play(aPlayerWith({{"monster_lv", level}, {"gift_gem", 100}}));
        play.tap("Image_search").tap("tab_boss").tap("btn_search_boss");
        EXPECT_EQ(play.text("boss_level"), "Lv." + std::to_string(level));
    }
}

TEST(Search, IsPaidOnceForABossUntilItIsCleared) {
    AtMapWindow play(aPlayerWith({{"monster_lv", 3}, {"rmb_gem", 0}, {"gift_gem", 205}}));
    play.tap("Image_search").tap("tab_boss").tap("btn_search_boss").tap("btn_search_boss");
    // Two taps cost only one payment: 205 - 100 = 105. The second tap gives a message instead.
    EXPECT_EQ(g_PlayerMode->getDiamonds(), 105);
    EXPECT_TRUE(play.sees(g_tr("searchSameLevel")));
    play.tap("btn_close").tap("Image_search").tap("tab_boss");
    EXPECT_EQ(play.text("boss_level"), "Lv.3");
    play.tap("btn_clear").tap("btn_search_boss").tap("btn_go_boss");
    // Clearing allows a new paid search, 105 - 100 = 5. The tap on btn_go_boss takes nothing,
    // since 5 gems are too few.
    EXPECT_EQ(g_PlayerMode->getDiamonds(), 5);
    EXPECT_TRUE(play.shows("btn_go_boss"));
    EXPECT_FALSE(dynamic_cast<stage::Button&>(*play.find("btn_go_boss")).enabled())
        << "the player can't pay for being led there";
}

// ---- the whole world

TEST(MiniMap, LeadsToTheTileUnderTheFingerButNotOffTheLand) {
    AtMapWindow play(aNewPlayer());
    mapSteps::openOverview(play);
    // This player belongs to no alliance, so its buildings must not be asked for.
    EXPECT_EQ(play.server.count("guild/viewGuildBuild"), 0);
    const Node& land = *play.find("land");
    // This point lies inside the picture but off the land, so the window stays open.
    play.tapAt(land.toWorld({1000, 550}));
    ASSERT_TRUE(play.shows("land"));
    play.tapAt(land.toWorld({600, 450})).wait(2);
    EXPECT_FALSE(play.shows("land"));
    EXPECT_NEAR(g_worldMap->getBigTileIndex_CurrentLookAt().x, 309, 1);
    EXPECT_NEAR(g_worldMap->getBigTileIndex_CurrentLookAt().y, 309, 1);
}

TEST(MiniMap, ShowsAndHidesAllMarksOfTheAlliance) {
    AtMapWindow play(aGrownPlayer([](standin::Player& player) {
        // The second place lies outside the map and gets no mark, so just one fort is counted
        // below.
        player.hidden["territory"]["1"] = {{{"x", 300}, {"y", 900}}, {{"x", 5000}, {"y", 1}}};
    }));
    mapSteps::openOverview(play);
    const Node& marks = *play.find("alliance_marks");
    // The player has no mark, but the fort has one.
    EXPECT_EQ(marks.children().size(), g_AllianceMode->getGuildPlayers()->size() - 1 + 1);
    EXPECT_NE(marks.child("leader"), nullptr);
    EXPECT_FALSE(play.tap("btn_alliance").shows("alliance_marks"));
    // The marks are used again after being hidden, so the button may only hide them and not remove
    // them. The tap on a mark leads to its exact tile.
    play.tap("btn_alliance").tapAt(marks.child("fort")->toWorld({10, 15})).wait(2);
    EXPECT_EQ(g_worldMap->getBigTileIndex_CurrentLookAt(), (Tile{300, 900}));
}

// ---- other players

TEST(Profile, ShowsAnotherPlayerAndOffersNoMailToOneself) {
    AtMapWindow play;
    const BuildServerData castle = play.stranger();
    mapSteps::order(play, castle, 112);
    EXPECT_EQ(play.text("nick"), g_worldMap->sync()->getCurrentAreaDatas().Player.at(castle.player_id).nick);
    EXPECT_TRUE(play.shows("btn_mail"));
    play.tap("btn_close");
    // Order 116 opens the same window for the player's own castle.
    mapSteps::order(play, BuildServerData(*g_worldMap->sync()->getMyHomeBuildServerData()), 116);
    EXPECT_EQ(play.text("guild"), g_tr("MasterGuildName") + g_AllianceMode->getBaseData()->name);
    EXPECT_FALSE(play.shows("btn_mail"));
}

TEST(Profile, WorksWithoutOptionalFieldsAndClosesWhenRefused) {
    AtMapWindow play;
    mapPlayerInfoView::open(5);
    EXPECT_FALSE(play.wait(0.2).sees(g_tr("MasterPlayerInfoStr")));
    const int treasure = g_data->equip_master.begin()->id;
    play.server.answers["player/viewtargetplayerinfo"] = [&](Call& call) {
        call.data["Player"] = {{"id", 5}, {"nick", "丙"}, {"total_rmb", 5000}};
        // The same treasure comes twice: position -1 means that it isn't worn, and position 2 puts
        // it into item_2. No alliance is given at all.
        call.data["PlayerEquipMaster"] = {{{"equip_master_id", treasure}, {"position", -1}},
                                          {{"equip_master_id", treasure}, {"position", 2}}};
    };
    mapPlayerInfoView::open(5);
    play.wait(0.2);
    // The title before the nick comes from the total_rmb of 5000 in the answer.
    EXPECT_EQ(play.text("nick"), "(" + g_tr("city_battle_zhuhou") + ")丙");
    EXPECT_EQ(play.text("guild"), g_tr("MasterGuildName") + g_tr("MasterNoGuild"));
    EXPECT_TRUE(play.find("item_1")->children().empty());
    EXPECT_EQ(play.find("item_2")->children().size(), 1U);
}

TEST(Scouts, SetOutOnlyAfterTheQuestionAboutTheShield) {
    AtMapWindow play;
    const BuildServerData castle = play.stranger();
    play.server.answers["map/getgototime"] = [](Call& call) { call.data["time"] = {{"501", 100000}}; };
    mapSteps::order(play, castle, 113);
    EXPECT_EQ(mapSteps::asked(play, "map/getGotoTime"), (Json{{"x", castle.x}, {"y", castle.y}, {"type", 4}}));
    // 100000 seconds are 27 hours, 46 minutes and 40 seconds; the hours run past 24 without
    // turning into days.
    EXPECT_EQ(play.text("time"), "27:46:40");
    // Cancelling must send nothing and leave the window open, so that the second attempt can start
    // from it.
    play.tap("btn_scout").wait(0.5).tap("btn_cancel").wait(0.5);
    EXPECT_EQ(play.server.count("player/spy"), 0);
    play.tap("btn_scout").wait(0.5).tap("btn_ok2").wait(0.5);
    EXPECT_FALSE(play.shows("btn_scout"));
    EXPECT_NE(g_worldMap->sync()->getSelfQueueDoing_bigTileIndex_queueType(castle.id, 601), nullptr);
}

TEST(Scouts, MayTryAgainWhenRefusedButNotWithoutTheirTime) {
    // With avoid_battle_time at 0 there is no shield to ask about, so the first tap sends the
    // scouts directly.
    AtMapWindow play(aPlayerWith({{"avoid_battle_time", 0}}));
    play.refuse("player/spy");
    mapSteps::order(play, play.stranger(), 113);
    EXPECT_TRUE(play.tap("btn_scout").shows("btn_scout"));
    EXPECT_EQ(play.server.count("player/spy"), 1);
    play.tap("btn_close");
    // This time the travel time is refused, and the window can't open without it.
    play.refuse("map/getgototime");
    mapSteps::order(play, play.stranger(), 113);
    EXPECT_FALSE(play.shows("btn_scout"));
}

// ---- the castle's buffs

PreparedWorld aBareCastle(Json bag = Json::object()) {
    return aGrownPlayer([bag](standin::Player& player) {
        // Items and buffs are replaced as a whole, so nothing but the given bag can be used.
        player["PlayerItem"] = bag;
        player["PlayerBuff"] = Json::object();
    });
}

TEST(CastleBuffs, BeginWithAnItemAndEndByThemselves) {
    AtMapWindow play(aBareCastle({{"22002", {{"item_id", 22002}, {"num", 1}}}}));
    mapSteps::order(play, BuildServerData(*g_worldMap->sync()->getMyHomeBuildServerData()), 117);
    EXPECT_FALSE(play.find("kind_2")->get("running").visible());
    play.tap("kind_2").tap("btn_use").tap("btn_use").wait(0.5);
    EXPECT_EQ(mapSteps::asked(play, "Item/use"), (Json{{"itemId", 22002}, {"itemNum", 1}}));
    EXPECT_FALSE(play.shows("idle"));
    // The only item is used up, so there is nothing left to use.
    EXPECT_FALSE(play.shows("btn_use"));
    play.tap("btn_close");
    const Node& cell = *play.find("kind_2");
    EXPECT_EQ(cell.get<Label>("desc").text(), g_tr(13010, {{"buff_value", "20%"}}));
    EXPECT_TRUE(cell.get("running").visible());
    // Goes one second beyond the three days that the buff lasts; no news from the server ends it.
    host::clock::advance(3 * 86400 + 1);
    play.wait(1.1);
    EXPECT_FALSE(cell.get("running").visible());
}

TEST(CastleBuffs, AskTwiceBeforeASecondShieldIsBought) {
    AtMapWindow play(aBareCastle());
    cityBufferLayer::createLayer();
    EXPECT_FALSE(play.find("kind_1")->get("bar").visible());
    play.tap("kind_1").tap("btn_buy").wait(0.5);
    EXPECT_TRUE(play.sees(g_tr("protectedUsed")));
    play.tap("btn_ok2").wait(0.5);
    // The place is kept because the button may be gone by the second tap. Two quick taps must
    // still buy only once.
    const stage::Vec2 ok = play.find("btn_ok")->toWorld({20, 20});
    play.tapAt(ok).tapAt(ok).wait(0.5);
    EXPECT_EQ(play.server.count("Player/shopBuy"), 1);
    // The 1 in use makes the server put the shield to work at once instead of leaving it in the
    // bag.
    EXPECT_EQ(mapSteps::asked(play, "Player/shopBuy"), (Json{{"shopId", 2007}, {"itemNum", 1}, {"use", 1}}));
    EXPECT_TRUE(play.sees("3d 00:00:00"));
}

TEST(CastleBuffs, DontSellAShieldToANewPlayer) {
    AtMapWindow play(aNewPlayer());
    cityBufferLayer::createLayer();
    play.tap("kind_1").tap("btn_buy").wait(0.3);
    EXPECT_TRUE(play.sees(g_tr("battleAvoidUseCondition")));
    EXPECT_FALSE(play.shows("btn_ok"));
}

TEST(CastleBuffs, LeaveOutMissingGoodsAndStayClosedWithoutTheirBlock) {
    AtMapWindow play;
    // This is a copy, so the changed link doesn't get into the shared table. Good 7 doesn't exist
    // and is skipped, while 2009 is still shown.
    data::Build_buff_type kind = *g_data->build_buff_type.find(2);
    kind.link = {7, 2009};
    cityGainLayer::open(kind, {}, {});
    EXPECT_TRUE(play.shows("good_2009"));
    play.tap("btn_close");
    // An answer without PlayerItemBuff keeps the window closed, whereas an empty list would simply
    // mean that no buff is running.
    play.server.answers["player/getitembuff"] = [](Call& call) { call.data = Json::object(); };
    cityBufferLayer::createLayer();
    EXPECT_FALSE(play.shows("kind_1"));
}

}  // namespace map_windows_test

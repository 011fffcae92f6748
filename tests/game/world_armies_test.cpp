/*
 * Checks how marches look, move, fight and react to taps on the world map. Most tests hand the map
 * elements and marches through tell, let time pass, and then inspect march 1's figure, its line,
 * the ring menu or the number of requests. A march told again under the same id needs a higher
 * rowversion, or its picture stays as it was. Arrival is set by end_time on the server's clock,
 * and what happens afterwards depends on the scripted answer to the battle request, which
 * therefore has to be in place before the march arrives.
 */
#include "core/localization.h"
#include "game/world/MarchFigure.h"
#include "kit/ui.h"
#include "state/AllianceMode.h"
#include "state/PlayerMode.h"
#include "tests/play/on_map.h"
#include "tests/stage/blank_canvas.h"

namespace onMap::world_armies_test {

// Both tiles lie close to home, so they are in view from the start. They differ by four on each
// axis in opposite directions, which makes the way between them purely horizontal on the map, 1024
// points long.
constexpr Tile west{home.x - 2, home.y + 2}, east{home.x + 2, home.y - 2};

long long now() { return g_clock->getCurServerTime(); }
// Marks a march as the player's own. Without player_id, a march counts as a stranger's.
Json own(const Json& more = {}) { return with({{"player_id", g_PlayerMode->GetData()->id}}, more); }

// The number of march 1's pictures whose names contain `part`.
long pictured(std::string_view part) {
    return std::ranges::count_if(shownIn<Image>(g_worldMap->getTeamInterface(1)),
                                 [&](const Image* image) { return image->path().find(part) != std::string::npos; });
}

TEST(MapArmies, LookLikeWhatTheyDo) {
    OnMap play;
    // The general's id comes from the loaded data, so the test holds for any table with at least
    // one general.
    const Json led = {{"army_type", {{std::to_string(g_data->general.begin()->general_original_id), 2}, {"1", 4}}}};
    // Rows that share a type or an army show what makes the difference: a destination turns two
    // spears into three infantry pictures, 202 drops the rider that 201 has, and the head's frame
    // appears just for the player's own army.
    const struct {
        int type;
        Json more;
        const char* picture;
        long count;
    } looks[] = {{601, {}, "spy_run_Ce", 1},
                 {101, {}, "spear", 2},
                 {101, {{"to_map_id", 7}}, "infantry", 3},  // soldiers, not a cart, go to a stronghold
                 {731, {}, "huangjin", 1},
                 {201, led, "cavalry", 1},
                 {202, led, "cavalry", 0},
                 {201, led, "head_line", 0},
                 {201, own(led), "head_line", 1}};
    int version = 0;
    for (const auto& [type, more, picture, count] : looks) {
        // Element 7 stays in every round, so that to_map_id 7 has something to refer to.
        tell(play, {{element(7, data::kStrongholdElement, east)},
                    {march(1, type, west, east, with({{"rowversion", ++version}}, more))}});
        EXPECT_EQ(pictured(picture), count) << type << " " << picture;
    }
    // Once the army works in one place, its line and figure are gone.
    tell(play, {{}, {march(1, 102, east, east, {{"rowversion", ++version}})}});
    EXPECT_TRUE(g_worldMap->layer(MapLayer::m_QueueMoveNode)->children().empty());
}

TEST(MapArmies, WalkOnALineInTheColourOfTheirSide) {
    // Drawing the line onto this canvas reveals which picture it uses. Only the path of the last
    // part drawn is kept.
    struct Pen : BlankCanvas {
        void part(const stage::PicturePtr& picture, const stage::Rect&, const stage::Rect&) override {
            used = picture->path;
        }
        std::string used;
    };
    OnMap play;
    const Json ally = {{"guild_id", g_AllianceMode->getGuildId()}};
    // The values are the numbers in the picture names, so white is line1.png and yellow is
    // line5.png.
    enum { white = 1, green, blue, red, yellow };
    // The destination outweighs the type for strangers: 301 and 502 both turn red when they head
    // for home. For the player's own marches the type can outweigh the side, as 502 stays yellow
    // where 506 is green.
    const struct {
        int type;
        Json whose;
        Tile to;
        int colour;
    } lines[] = {{301, {}, east, white},  {301, {}, home, red},      {502, {}, east, yellow},   {502, {}, home, red},
                 {301, ally, east, blue}, {506, own(), east, green}, {502, own(), east, yellow}};
    int version = 0;
    for (const auto& [type, whose, to, colour] : lines) {
        tell(play, {{}, {march(1, type, west, to, with({{"rowversion", ++version}}, whose))}});
        Pen pen;
        // The child's name is "line" followed by the march's id.
        stage::drawTree(*g_worldMap->layer(MapLayer::m_QueueMoveNode)->child("line1"), pen);
        EXPECT_EQ(pen.used, "worldmap/notPlist/line" + std::to_string(colour) + ".png") << type << whose;
    }
}

TEST(MapArmies, GoOnFasterFromWhereTheyWereSpedUp) {
    OnMap play;
    // The march has run for 50 seconds and has 30 left, 80 in all. The 20 seconds cut just now
    // make it 100 before the speed-up, so an own march should be about half way and not at 50 of
    // 80.
    const Json sped = {{"create_time", now() - 50},
                       {"end_time", now() + 30},
                       {"accelerate_info", {{"second", 100}, {"log", {{{"time", now()}, {"cutsecond", 20}}}}}}};
    tell(play, {{}, {march(1, 601, west, east, own(sped)), march(2, 601, west, east, sped)}});
    // Gives the share of the way covered, from 0 at west to 1 at east. It works for this pair of
    // tiles alone, because of the fixed length.
    const auto done = [](long long id) {
        const double from = g_worldMap->grid.bigTileIndex_2_positionCenter(west).x;
        return (g_worldMap->getTeamInterface(id)->position().x - from) / 1024;
    };
    EXPECT_NEAR(done(1), 50 / 100.85, 0.02);
    EXPECT_NEAR(done(2), 50 / 80.85, 0.02);  // a stranger's march has one speed all the way
    play.wait(31);
    // One second past the end the figure must stand exactly on its target, not beyond it.
    EXPECT_EQ(done(1), 1);
}

TEST(MapArmies, AskForTheResultOfTheirBattleUntilTheyKnowIt) {
    // Results come as numbers or as strings. 3 and "4" bring a message and a fight, 2 and 7 end
    // the questions quietly, and the others, like a refusal, leave the result open, so the map
    // asks again about once a second.
    const struct {
        Json battle;  // null: the request fails
        int least, most;
        bool fights;
    } answers[] = {{3, 1, 1, true},   {"4", 1, 1, true},   {2, 1, 1, false},       {7, 1, 1, false},
                   {1, 8, 10, false}, {"?", 8, 10, false}, {nullptr, 8, 10, false}};
    for (const auto& answer : answers) {
        OnMap play;
        play.server.answers["map/queuebattleret"] = [&](standin::Call& call) {
            if (answer.battle.is_null()) throw standin::Refused{1};
            call.data = {{"battle", answer.battle}};
        };
        tell(play, {{element(7, 1401, east)}, {march(1, 201, west, east, own({{"end_time", now() + 1}}))}});
        // Requests made before the arrival are subtracted, so that the limits apply to this
        // march's battle alone.
        const int before = play.server.count("map/queueBattleRet");
        play.wait(7.5);
        EXPECT_EQ(play.sees(g_tr("queue_battle_win")), answer.battle == 3) << answer.battle;
        EXPECT_EQ(play.sees(g_tr("queue_battle_lose")), answer.battle == "4") << answer.battle;
        play.wait(4);
        EXPECT_EQ(pictured("_atk_") > 0, answer.fights) << answer.battle;
        const int asked = play.server.count("map/queueBattleRet") - before;
        EXPECT_TRUE(asked >= answer.least && asked <= answer.most) << answer.battle << ": " << asked;
    }
}

TEST(MapArmies, FightInViewForFiveSecondsWhateverTheServerTells) {
    OnMap play;
    play.server.answers["map/queuebattleret"] = [](standin::Call& call) { call.data = {{"battle", 3}}; };
    // Arrives after one second. The army_id links this march to the return march told later under
    // another id.
    const Json hunt = march(1, 201, west, east, own({{"army_id", 501}, {"end_time", now() + 1}}));
    tell(play, {{element(7, 1701, east)}, {hunt}});
    g_worldMap->onClickTeam_queueServerData(g_worldMap->getCurrentQueueDatas().Queue.at(1));
    EXPECT_NE(g_worldMap->getSmallMenu(), nullptr);
    play.wait(2.2);
    EXPECT_EQ(g_worldMap->getSmallMenu(), nullptr) << "the ring doesn't cover the fight";
    // For the server, the army is already on its way home and the beast is gone.
    tell(play, {{}, {march(2, 203, east, west, own({{"army_id", 501}}))}});
    // 6.2 seconds have passed since the start, so the fight that began after about one second is
    // still on. The old march and the beast must stay and the return march must wait, although the
    // server's data already says otherwise.
    play.wait(4);
    EXPECT_GT(pictured("_atk_"), 0);
    EXPECT_TRUE(g_worldMap->hasMapElement_bigTileIndex(east));
    EXPECT_EQ(g_worldMap->getTeamInterface(2), nullptr);
    // At 7.7 seconds the fight is over, and the delayed news has to take effect in full.
    play.wait(1.5);
    EXPECT_EQ(g_worldMap->getTeamInterface(1), nullptr);
    EXPECT_FALSE(g_worldMap->hasMapElement_bigTileIndex(east));
    EXPECT_NE(g_worldMap->getTeamInterface(2), nullptr);
}

TEST(MapArmies, LeaveTheMapTheLatestNewsOfWhatTheyFightFor) {
    OnMap play;
    play.server.answers["map/queuebattleret"] = [](standin::Call& call) { call.data = {{"battle", 3}}; };
    const Json soon = own({{"end_time", now() + 1}});
    // Two fights start together, one against a beast that stays where it is and one against a
    // castle that is about to move.
    tell(play, {{element(7, 1701, east, {{"durability", 9}}), element(8, 1501, home)},
                {march(1, 201, west, east, soon), march(2, 301, west, home, soon)}});
    play.wait(2.2);
    const Tile refuge{home.x - 4, home.y - 4};
    // The higher rowversion makes both records news. The stored durability and the castle's tile
    // must follow at once, even while the armies fight on.
    tell(play, {{element(7, 1701, east, {{"durability", 5}, {"rowversion", 2}}),
                 element(8, 1501, refuge, {{"rowversion", 2}})}});
    EXPECT_GT(pictured("_atk_"), 0) << "the fight goes on";
    EXPECT_EQ(g_worldMap->getCurrentAreaDatas().Map.at(7).durability, 5);
    EXPECT_FALSE(g_worldMap->hasMapElement_bigTileIndex(home));
    EXPECT_TRUE(g_worldMap->hasMapElement_bigTileIndex(refuge));
}

TEST(MapArmies, ShowTheirFightsToANewPlayerWhoIsntBusy) {
    const Tile target{home.x + 9, home.y + 9};
    // Returns the tile in the middle of the view after the fight has begun. Each call starts a
    // fresh map, so the three cases don't affect each other.
    const auto looksAt = [&](int beaten, bool busy) {
        OnMap play(aGrownPlayer([=](standin::Player& lord) { lord["Player"]["monster_lv"] = beaten; }));
        play.server.answers["map/queuebattleret"] = [](standin::Call& call) { call.data = {{"battle", 3}}; };
        tell(play, {{element(7, 1401, target)}, {march(1, 201, home, target, own({{"end_time", now() + 1}}))}});
        // Opens a window, which makes the player busy.
        if (busy) play.tap("Image_search");
        play.wait(4);
        return g_worldMap->getBigTileIndex_CurrentLookAt();
    };
    EXPECT_EQ(looksAt(1, false), target);
    EXPECT_EQ(looksAt(1, true), home);
    EXPECT_EQ(looksAt(20, false), home);
}

TEST(MapArmies, OfStrangersDelayTheMapsNewsOnlyInSight) {
    for (const Tile target : {east, Tile{home.x + 14, home.y + 9}}) {
        OnMap play;
        play.server.answers["map/queuebattleret"] = [](standin::Call& call) { call.data = {{"battle", 1}}; };
        // The march has no owner given, so it is a stranger's, and answer 1 leaves its result
        // open.
        tell(play, {{element(7, 1401, target)}, {march(1, 201, west, target, {{"end_time", now() + 6}})}});
        const int before = play.server.count("map/showBlockNQueue");
        play.wait(10);
        // The regular request for the map falls into these ten seconds. It is held back for the
        // fight at east and goes out when the fight is out of sight.
        EXPECT_EQ(play.server.count("map/showBlockNQueue") - before, target == east ? 0 : 1);
    }
}

TEST(MapArmies, CanBeTappedUntilTheyAreThere) {
    OnMap play;
    tell(play, {{}, {march(1, 601, west, east, {{"end_time", now() + 10}})}});
    const auto tapFigure = [&] {
        // The position is read at the moment of the tap, because the figure moves.
        play.tapAt(g_worldMap->position_2_worldPosition(g_worldMap->getTeamInterface(1)->position()));
    };
    tapFigure();
    EXPECT_NE(g_worldMap->getSmallMenu(), nullptr);
    play.wait(10);
    stage::director().touchBegin(0, {300, 200});  // the view follows the army, but this counts as a tap
    play.wait(0.1);
    stage::director().touchEnd(0, {300, 200});
    EXPECT_EQ(g_worldMap->getSmallMenu(), nullptr) << "a tap beside the ring closes it";
    // The ring had to be closed first. Otherwise this tap would merely close it and prove nothing
    // about the figure.
    tapFigure();
    EXPECT_EQ(g_worldMap->getSmallMenu(), nullptr);
}

TEST(MapArmies, LetTapsThroughToATargetWithAnArrow) {
    OnMap play;
    const Tile field{home.x + 4, home.y};
    g_worldMap->changeBigTileIndex_Manual(field, false);
    // The army's way leads straight across the field, so one tap hits both.
    tell(play, {{element(7, 1101, field)},
                {march(1, 601, {field.x - 1, field.y - 1}, {field.x + 1, field.y + 1}, {{"end_time", now() + 10}})}});
    const auto tapped = [&] {
        play.tapAt(pointOf(field)).wait(0.5);
        const stage::Node* ring = g_worldMap->getSmallMenu();
        // The space after the second number keeps Y:12 from matching Y:123.
        return ring && ring->get<stage::Label>("place").text().starts_with("X:" + std::to_string(field.x) +
                                                                           " Y:" + std::to_string(field.y) + " ");
    };
    EXPECT_FALSE(tapped()) << "the army covers it";
    // With a ring still open, the next tap would be spent on closing it.
    g_worldMap->closeSmallMenu();
    g_worldMap->pointAt(field, 1101);
    EXPECT_TRUE(tapped());
}

}  // namespace onMap::world_armies_test

/*
 * Feeds map replies written as JSON into a WarState and checks what it works out from them: side,
 * zones, phase and who may enter the city's map. tell() joins a battle part and a player part into
 * one reply, which takeMapReply() lays over what the state already holds. The play object of a
 * test is made before the state is touched. The last test changes the tables under siegePlaces()
 * and needs FreshBase::endAll() between its rounds.
 */
#include "core/clock.h"
#include "host/fresh.h"
#include "state/CityBattleMode.h"
#include "state/requestManager.h"
#include "tests/data/fixture.h"
#include "tests/play/in_battle.h"

namespace war_state_test {

using S = StatusType;

void tell(WarState& war, const standin::Json& info, const standin::Json& own) {
    war.takeMapReply(*Value::parse(standin::Json{{"battleInfo", info}, {war.mode.playerKey, own}}.dump()));
}

TEST(WarState, SidesAndZonesFollowThePhase) {
    struct Case {
        War war;
        int status, side;
        bool attacks;
        int firstZone;
        std::set<int> zones;
        bool ownsCatapultsOfZone2;
    };
    Play play;
    for (const Case& c : std::vector<Case>{{War::guild, 3, 1, true, 2, {2, 4}, true},
                                           {War::guild, 3, 2, false, 3, {1, 2, 3, 4, 5}, false},
                                           {War::guild, 7, 2, true, 2, {2, 4}, true},
                                           {War::city, 2, 1, true, 1, {1}, false},
                                           {War::city, 2, 2, false, 4, {1, 2, 3, 4}, true},
                                           {War::city, 4, 3, false, 4, {1, 2, 3, 4, 5}, true}}) {
        SCOPED_TRACE(testing::Message() << "status " << c.status << ", side " << c.side);
        WarState& war = warState(c.war);
        // Each case gets ids and camps of both kinds, some as numbers and some as strings, and the
        // zones unsorted: attack_area ["4", "2"] must come out as {2, 4} with 2 as the first.
        // Status 7 turns the guild sides round, so side 2 attacks there.
        tell(war,
             {{"status", c.status},
              {"guild_1_id", 1},
              {"guild_2_id", "2"},
              {"attack_area", standin::Json::array({"4", "2"})},
              {"camp_id", 2},
              {"attack_camp", 1},
              {"defend_camp", 2}},
             {{"guild_id", c.side}, {"camp_id", c.side}});
        EXPECT_EQ(war.IsAttacker(), c.attacks);
        EXPECT_EQ(war.GetCurrentDefaultArea(), c.firstZone);
        EXPECT_EQ(war.GetCurrentArea(), c.zones);
        EXPECT_EQ(war.IsSelfOccupationArea(2), c.ownsCatapultsOfZone2);
        EXPECT_FALSE(war.CanEnterMeleeRound());
    }
}

TEST(WarState, TheClockCorrectsThePhaseAndAPartialReplyKeepsTheRest) {
    Play play;
    WarState& war = warState(War::guild);
    tell(war, {{"status", 2}, {"real_start_time", g_clock->getCurServerTime()}}, {{"player_id", 7}});
    EXPECT_EQ(war.getRealStatus(), S::STATUS_ATTACK_READY);
    play.skip(1);
    // Neither the empty list nor the absent player part may wipe what is held: the start time is
    // now a second old, which alone moves the phase on, and the id stays 7.
    war.takeMapReply(*Value::parse(R"({"battleInfo":[]})"));
    EXPECT_EQ(war.getRealStatus(), S::STATUS_ATTACK);
    EXPECT_EQ(war.playerId(), 7);
    g_requestManager->forgetPlayer();
    EXPECT_FALSE(war.info.held() || war.player.held());
}

TEST(WarState, OnlyWhoHasAPlaceIsLetOntoTheCitysMap) {
    const auto admission = [](Play& play) {
        std::string answer;
        // An empty answer would mean that neither callback was called within the second.
        CityBattleMode::GoToBattleWorld([&] { answer = "in"; }, [&](const char* why) { answer = why; });
        play.wait(1);
        return answer;
    };
    {
        InCity play;
        EXPECT_EQ(admission(play), "city_battle_sign_nosign");
    }
    InBattle play(War::city, S::STATUS_MELEE);
    EXPECT_EQ(admission(play), "in");
    play.change([](standin::siege::Battle& battle) { battle.attackCamp = 3; });
    EXPECT_EQ(admission(play), "city_battle_lose");
}

TEST(SiegePlaces, AreReadAnewAfterARestartThatHasBroughtOtherTables) {
    OwnTables tables;
    for (const int x : {21, 34}) {
        // Without this the second round could still get the places made from x = 21.
        host::FreshBase::endAll();
        tables->cross_map_config.assign({{.id = 1, .x = x, .cross_map_element_id = 1}});
        EXPECT_EQ(siegePlaces(War::guild).at(0).x, x);
    }
    host::FreshBase::endAll();
}

}  // namespace war_state_test

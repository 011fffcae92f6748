// Events around a battle: its round, its fighters, and the news that the player gets elsewhere.
#include "data/alliance.h"
#include "data/tables.h"
#include "standin/land.h"
#include "standin/siege/spoils.h"
#include "state/map/mapParams.h"
#include "tests/play/alliance_steps.h"
#include "tests/standin/siege_soldier.h"

namespace standin::siege_rounds_test {

using S = StatusType;

// The round doesn't start by itself: after three idle days round_status is still 0 and entering is
// refused. Once the player has signed up, a single day brings it to 3, and by then a second
// sign-up is refused with signUpOver.
TEST(Siege, TheGuildWarWaitsForThePlayerAndOpensAnew) {
    Soldier soldier(War::guild);
    const auto status = [&] { return soldier.ask("cross/basicInfo")["current_guild_info"]["round_status"]; };
    soldier.wait(3 * 86400);
    EXPECT_EQ(status(), 0);
    EXPECT_TRUE(soldier.ask("Cross/enterBattlefield").contains("refused"));
    soldier.ask("cross/joinBattle");
    soldier.wait(86400);
    EXPECT_EQ(status(), 3);
    EXPECT_EQ(soldier.ask("cross/joinBattle")["refused"], siege::signUpOver);
    EXPECT_EQ(soldier.ask("cross/basicInfo")["current_guild_info"]["cross_joined_flag"], 1)
        << "nobody was chosen by hand";
    EXPECT_EQ(soldier.play.player()["CrossPlayer"]["status"], 0);

    // The reply to this request isn't checked. What counts is that a day later the round is back
    // at 0 and holds exactly one battle in its history.
    soldier.ask("Cross/enterBattlefield");
    soldier.wait(86400);
    EXPECT_EQ(status(), 0);
    EXPECT_EQ(soldier.round()["history"].size(), 1u);
    // heard grows from the start of the test and isn't cleared here, so this check covers every
    // wait above.
    EXPECT_FALSE(soldier.heard.contains("doorBroken")) << "yesterday's news";
}

TEST(Siege, AnOfficerCanSignUpInTheLetterOfTheMorning) {
    constexpr int day = 86'400;
    Soldier soldier(War::guild);
    Player& player = soldier.play.player();
    allianceSteps::giveRank(player, officer);
    soldier.wait(1);
    // Letters are told apart by their time. Only one created after this moment counts, so a notice
    // that is already in the mailbox can't satisfy the test.
    const std::int64_t evening = soldier.now;
    soldier.wait(day);
    // Searches the mailbox anew at each call and returns a copy, or an empty object if there is no
    // such letter. The last check needs the fresh look, since exec_flag is set after the first
    // one.
    const auto letter = [&] {
        for (const Json& kept : mailsOf(player))
            if (const Json& mail = kept["mail"];
                mail["type"] == MailType::CrossLeaderJoinNotice && numberIn(mail, "create_time") > evening)
                return mail;
        return Json::object();
    };
    ASSERT_FALSE(letter().empty());
    EXPECT_FALSE(soldier.round().contains("signedAt"));
    soldier.ask("cross/applyToJoinBattle", {{"mail_id", letter()["id"]}});
    EXPECT_TRUE(soldier.round().contains("signedAt"));
    EXPECT_EQ(letter()["memo"]["exec_flag"], 1);
}

// The two pieces of news go out 144 seconds apart (9 waits of 16) while the player stays on the
// field. After the last wait of 21 seconds the first is 309 seconds old and is dropped, while the
// second is 165 seconds old and is still cried. The server's limit must lie between these ages, so
// whoever changes it may have to change the waits, too.
TEST(Siege, NewsOfTheWorldWaitAFewMinutesForAPlayerOnABattlefield) {
    Soldier soldier(War::guild);
    soldier.signUpAndEnter();
    soldier.cried.clear();
    const auto isCried = [&](const char* news) { return soldier.cried.find(news) != std::string::npos; };
    for (const char* news : {"大梁易主", "邯郸易主"}) {
        const Json none = Json::object();
        // The call is built in each pass, because soldier.now has moved on by 144 seconds when the
        // second news goes out.
        Call call{soldier.play.server, soldier.play.player(), none, soldier.now};
        soldier.ask("Cross/showBlockNQueue");
        proclaim(call, news);
        for (int i = 0; i < 9; ++i) {
            soldier.wait(16);
            EXPECT_FALSE(isCried(news));
            // A request for the battlefield's map every 16 seconds keeps the player counted as
            // present there. The 21 seconds without one after the loops are enough to end that.
            soldier.ask("Cross/showBlockNQueue");
        }
    }
    soldier.wait(21);
    EXPECT_FALSE(isCried("大梁易主")) << "old news";
    EXPECT_TRUE(isCried("邯郸易主"));
}

TEST(Siege, LeavingARunningBattleShowsOnceTheWayBack) {
    for (const War war : {War::guild, War::city}) {
        Soldier soldier(war);
        soldier.signUpAndEnter();
        soldier.ask(mapParams(soldier.mode.map).method("showBlockNQueue"));
        // Clears cried first, so that each result speaks of this return alone, and then asks for
        // something that belongs to home. The wait is needed because ask() doesn't collect the
        // pushes; wait() adds them to cried.
        const auto goHome = [&] {
            soldier.cried.clear();
            soldier.ask("Activity/getActivity");
            soldier.wait(1);
            return soldier.cried.find(war == War::guild ? "「联盟争霸」可重返" : "「城战」可重返") != std::string::npos;
        };
        EXPECT_TRUE(goHome());
        EXPECT_FALSE(goHome()) << "the player was at home already";

        soldier.ask(mapParams(soldier.mode.map).method("showBlockNQueue"));
        // For a whole minute no request comes, so the player no longer counts as present. The way
        // back must be shown all the same, because the battlefield was the last place that the
        // player looked at.
        soldier.wait(60);
        EXPECT_TRUE(goHome()) << "the game had ended on the field";

        soldier.ask(mapParams(soldier.mode.map).method("showBlockNQueue"));
        // round() gives a reference into the player's record, so this moves the round on by one
        // status without a fight. The player was on the field a moment ago, and still no way back
        // may be offered.
        soldier.round()["status"] = numberIn(soldier.round(), "status") + 1;
        EXPECT_FALSE(goHome()) << "the battle is over";
    }
}

TEST(Siege, ACallDuringAClosedGameIsRepeatedOnceAtHome) {
    for (const War war : {War::guild, War::city}) {
        Soldier soldier(war);
        soldier.ask(war == War::city ? "city_battle/signCityBattle" : "cross/joinBattle",
                    {{"cityId", 2001}, {"signType", 3}});
        soldier.wait(140);
        // The clock goes one second past the last tick, and the player's entry is dated to that
        // second, which puts it after a call sent during the wait. The first request from home
        // must then bring the call, the second must not.
        soldier.play.player().hidden["entered"] = ++soldier.now;
        for (const bool first : {true, false}) {
            soldier.cried.clear();
            soldier.ask("Activity/getActivity");
            soldier.wait(1);
            EXPECT_EQ(soldier.cried.find("诸将速往战场") != std::string::npos, first);
        }
    }
}

TEST(Siege, OnlyReportsOfMissedFightsAreMarkedAsNew) {
    Soldier soldier(War::guild);
    soldier.signUpAndEnter();
    for (const bool there : {true, false}) {
        // A watchedAt equal to the present stands for a player who is looking on, and 0 for one
        // who isn't. The report added in the same edit becomes the last letter in the mailbox,
        // with a read_flag of 1 in the first case and 0 in the second.
        soldier.change([&](siege::Battle& battle) {
            battle.watchedAt = there ? soldier.now : 0;
            battle.reports.push_back({Box::crossFight, MailType::CrossAtkCityWin});
        });
        EXPECT_EQ(mailsOf(soldier.play.player()).back()["mail"]["read_flag"], int(there));
    }
}

TEST(Siege, TheLookoutCallsOnlyThoseOnTheField) {
    Soldier soldier(War::guild);
    soldier.signUpAndEnter();
    soldier.change([](siege::Battle& battle) { siege::leapTo(battle, S::STATUS_ATTACK); });
    soldier.standIn(1);
    // Sends the first army of a foe against the player's camp. The foe's earlier marches are
    // removed so that this army is free to go, and the arrival is put off by 60 seconds, so the
    // march is still under way during the checks that follow. A finishattacked therefore comes
    // from the player's going away and not from the army's arrival.
    const auto raid = [&] {
        soldier.heard.clear();
        soldier.change([&](siege::Battle& battle) {
            siege::Fighter &own = battle.player(), &foe = battle.fighters.back();
            std::erase_if(battle.marches, [&](auto& march) { return march.fighter == foe.id; });
            siege::order(battle, foe, foe.armies[0], own.x, own.y);
            battle.marches.back().end += 60;
        });
        soldier.wait(1);
    };
    soldier.ask("Cross/showBlockNQueue");
    raid();
    EXPECT_TRUE(soldier.heard.contains("attacked"));
    soldier.wait(21);
    EXPECT_TRUE(soldier.heard.contains("finishattacked")) << "the player has left the game";
    raid();
    EXPECT_FALSE(soldier.heard.contains("attacked"));

    // The march of the second raid, which wasn't announced to the absent player, is still under
    // way. Coming back to the field must bring the warning for it after all.
    soldier.ask("Cross/showBlockNQueue");
    soldier.wait(1);
    EXPECT_TRUE(soldier.heard.contains("attacked"));
    soldier.heard.clear();
    // A request from home ends the warning within a second, without the long silence that was
    // needed above.
    soldier.ask("Activity/getActivity");
    soldier.wait(1);
    EXPECT_TRUE(soldier.heard.contains("finishattacked")) << "the player looks at the city";
}

TEST(Siege, TheChosenFightAndEmptyPlacesAreFilled) {
    constexpr std::size_t most = 10;
    for (const std::size_t wanted : {0, 2, 10}) {
        SCOPED_TRACE(wanted);
        Soldier soldier(War::guild);
        soldier.ask("cross/joinBattle");
        Json chosen = Json::array();
        const Json members = soldier.ask("cross/basicInfo")["members"];
        // Takes the choice from the end of the member list. The test i-- > 0 lets the unsigned
        // index stop at the first member without using a wrapped value.
        for (std::size_t i = members.size(); i-- > 0 && chosen.size() < wanted;)
            chosen.push_back(members[i]["player_id"]);
        // With nobody chosen the request is left out altogether, so the pass for 0 shows how the
        // list is filled without any choice.
        if (wanted > 0) soldier.ask("cross/commitBattleMemberList", {{"List", chosen}});
        soldier.wait(121);
        std::set<long long> listed;
        const Json settled = soldier.ask("cross/basicInfo")["members"];
        for (const Json& member : settled)
            if (member["read2join_flag"] == 1) listed.insert(numberIn(member, "player_id"));
        soldier.wait(15);

        const siege::Battle battle = soldier.battle();
        std::set<long long> fighting;
        std::set<std::string> nicks;
        for (const siege::Fighter& one : battle.fighters) {
            // A made-up fighter of the player's guild counts in any case, so one who isn't on the
            // list makes the two sets differ. Others count only if they are listed, which lets the
            // player fight without having been chosen.
            if (one.side == battle.guilds[0].id && (one.bot || listed.contains(one.id))) fighting.insert(one.id);
            nicks.insert(one.nick);
        }
        EXPECT_EQ(fighting, listed);
        EXPECT_EQ(listed.size(), wanted == 0 ? most : std::max<std::size_t>(wanted, siege::perSide));
        for (const Json& id : chosen) EXPECT_TRUE(listed.contains(id));
        EXPECT_EQ(nicks.size(), battle.fighters.size());
    }
}

TEST(Siege, TheEndOfABattleIsForetold) {
    Soldier soldier(War::guild);
    soldier.signUpAndEnter();
    const auto foretold = [&] {
        return numberIn(soldier.ask("cross/basicInfo")["current_guild_info"], "wf_award_start_finish_time");
    };
    const long long end = foretold();
    soldier.wait(60);
    EXPECT_EQ(foretold(), end);

    // The clock of the battlefield counts down to this time.
    const Json info = soldier.ask("Cross/battleInfo")["battleInfo"];
    const long long firstEnds = numberIn(info, "real_start_time") + soldier.mode.settings().siegeTime;
    EXPECT_LT(firstEnds, end);
    // wait() counts from the present, so this lands one second before the siege phase runs out,
    // and the wait of 1 below lands exactly on its end.
    soldier.wait(static_cast<int>(firstEnds - soldier.now) - 1);
    EXPECT_EQ(soldier.battle().status, S::STATUS_ATTACK) << "nobody breaks through while the player is idle";
    soldier.wait(1);
    EXPECT_EQ(soldier.battle().status, S::STATUS_ATTACK_CLAC);
    EXPECT_EQ(foretold(), end);
    // The siege phase has used up its whole time and the forecast hasn't moved, so this wait lands
    // on the very second that was foretold at the start.
    soldier.wait(static_cast<int>(end - soldier.now));
    EXPECT_EQ(soldier.battle().status, S::STATUS_FINISH);
}

TEST(Siege, TheLastSecondOfThePreparationTellsWhenTheFightEnds) {
    for (const War war : {War::guild, War::city}) {
        Soldier soldier(war);
        soldier.signUpAndEnter();
        soldier.wait(2);
        const auto told = [&] { return soldier.ask(soldier.mode.methods.battleInfo)["battleInfo"]; };
        // Lands on the second at which the fight is due to begin. The reply in that second must
        // already say STATUS_ATTACK, and its start time plus siegeTime must give the end of the
        // phase that the battle itself keeps.
        soldier.wait(static_cast<int>(numberIn(told(), "real_start_time") - soldier.now));
        const Json info = told();
        EXPECT_EQ(info["status"], S::STATUS_ATTACK);
        EXPECT_EQ(numberIn(info, "real_start_time") + soldier.mode.settings().siegeTime, soldier.battle().phaseEnds);
    }
}

TEST(Siege, ALetterLeadsToTheRewardsOfOnesOwnScore) {
    for (const long long score : {0, 100'000}) {
        Soldier soldier(War::city);
        soldier.signUpAndEnter();
        // The score is set before the leap, so the battle finishes with it. With 0 no letter may
        // speak of the reward, with 100,000 one must.
        soldier.change([&](siege::Battle& battle) {
            battle.player().score = score;
            siege::leapTo(battle, S::STATUS_FINISH);
        });
        const std::string letters = mailsOf(soldier.play.player()).dump();
        EXPECT_EQ(letters.find("城战个人积分有") != std::string::npos, score > 0);
    }
}

TEST(Siege, WithANewSeasonAllBeginsAnew) {
    for (const bool last : {false, true}) {
        Soldier soldier(War::city);
        // The last round of a season has the number seasonLength(). From there the next round is
        // seasonLength() + 1 and must find no owners and an untouched ladder. From one lower, the
        // next round still belongs to the season and keeps both.
        const long long number = siege::seasonLength() - (last ? 0 : 1);
        soldier.round()["number"] = number;
        soldier.signUpAndEnter();
        soldier.change([](siege::Battle& battle) {
            battle.player().score = 30;  // enough for two steps
            siege::leapTo(battle, S::STATUS_FINISH);
        });
        const std::vector<const data::Country_battle_drop*> steps = data::cityBattleRewards(7);
        const auto states = [&] {
            const Json told = soldier.ask("City_Battle/playerCampScoreAward");
            std::vector<int> all;
            for (const Json& step : told["award_id_status"]) all.push_back(step["award_flag"]);
            return all;
        };
        soldier.ask("City_Battle/playerCampScoreAward", {{"country_battle_drop_id", steps[0]->id}});
        // Here 2 is a reward already taken, 1 one that can be taken and 0 one that is out of
        // reach. The score of 30 reaches two steps, and the request above has taken the first.
        EXPECT_EQ(states(), (std::vector{2, 1, 0}));
        const auto letters = mailsOf(soldier.play.player()).size();
        soldier.wait(60);
        EXPECT_EQ(soldier.round()["number"], number + 1);
        EXPECT_EQ(soldier.round()["owners"].empty(), last);
        EXPECT_EQ(states(), (last ? std::vector{0, 0, 0} : std::vector{2, 1, 0}))
            << "the player's own ladder begins anew as well";
        // last counts as 0 or 1, so two more letters are expected after a season's end and none
        // otherwise. The second step, which still stood at 1, is the untaken reward.
        EXPECT_EQ(mailsOf(soldier.play.player()).size(), letters + 2 * last) << "untaken rewards, and the title's";
    }
}

TEST(Siege, AnotherTaskFollowsOnceTheCityOfTheWeekIsTaken) {
    Soldier soldier(War::city);
    soldier.round()["history"].push_back({{"score", 0}, {"won", true}, {"battleInfo", Json::object()}});
    const auto task = [&]() -> const data::Alliance_quest& {
        return *g_data->alliance_quest.find(
            numberIn(soldier.ask("Guild_Mission/showGuildMission")["guildMission"], "missionId"));
    };
    std::set<int> cities;
    // Gives each city that the task names to the country that the task names, until a task without
    // a country comes. A city named twice makes insert() fail and ends the loop, so a task that
    // never changes can't keep the test running; the checks below then report it.
    while (task().country_id != 0 && cities.insert(task().num_value).second)
        soldier.round()["owners"][std::to_string(task().num_value)] = task().country_id;
    EXPECT_EQ(cities.size(), 2u);
    EXPECT_EQ(task().country_id, 0) << "there is nothing left to take";
}

// Checked in the alliance's own window, in the king war and on the battlefield.
TEST(Siege, TheRivalsAreOneAlliance) {
    Soldier soldier(War::guild);
    const Json guild = soldier.ask("guild/viewGuildInfo", {{"guild_id", archRivals}});
    const Json score = soldier.ask("king/getScore")["GuildKingPoint"][std::to_string(archRivals)];
    soldier.signUpAndEnter();
    const Json info = soldier.ask("Cross/battleInfo")["battleInfo"];
    const Json members = soldier.ask("guild/viewAllMemberKing", {{"guild_id", archRivals}})["PlayerGuild"];
    for (const auto& [name, flag] :
         {std::pair{score["guild_name"], score["guild_icon"]}, {info["guild_2_name"], info["guild_2_avatar"]}}) {
        EXPECT_EQ(name, guild["name"]);
        EXPECT_EQ(flag, guild["icon_id"]);
    }
    EXPECT_EQ(score["guild_power"], guild["guild_power"]);
    const siege::Battle battle = soldier.battle();
    for (const siege::Fighter& one : battle.fighters) {
        if (one.side != battle.guilds[1].id) continue;
        // members is const, and reading a missing key of a const Json is undefined, so a fighter
        // who isn't in the list has to stop the test here.
        ASSERT_TRUE(members.contains(std::to_string(one.id)));
        EXPECT_EQ(members[std::to_string(one.id)]["nick"], one.nick);
        EXPECT_EQ(members[std::to_string(one.id)]["avatar_id"], one.avatar);
    }
}

TEST(Siege, TheSeasonsBestBearTheirTitlesOnEveryMap) {
    Soldier soldier(War::city);
    const std::string own = std::to_string(soldier.play.player().id);
    // Asks for the one map area in which the player stands and reads the title from the player's
    // own entry there, so each call shows what the map tells at that moment.
    const auto title = [&] {
        const Json& lord = soldier.play.player()["Player"];
        const int area = areaAt(numberIn(lord, "x"), numberIn(lord, "y"));
        const Json map = soldier.ask("map/showBlockNQueue", {{"blockList", {area}}, {"queueList", Json::array()}});
        return numberIn(map["block"]["Player"][own], "rank_title");
    };
    EXPECT_EQ(title(), 0);
    soldier.round()["history"].push_back({{"score", 500}, {"won", true}, {"battleInfo", Json::object()}});
    EXPECT_EQ(title(), 2);

    soldier.signUpAndEnter();
    std::multiset<long long> titles;
    const Json lords = soldier.ask("City_Battle/showBlockNQueue")["block"]["Player"];
    for (const Json& lord : lords) titles.insert(numberIn(lord, "rank_title"));
    // The multiset keeps equal titles, so this asks for at least four lords with the title 2.
    EXPECT_GT(titles.count(2), 3u);
    EXPECT_GT(titles.count(1), 0u);
    EXPECT_GT(titles.count(0), 0u);
}

}  // namespace standin::siege_rounds_test

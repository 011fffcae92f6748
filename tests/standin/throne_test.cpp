// The war for the throne, from its first second to the crown.
#include "standin/throne.h"
#include "standin/marches.h"
#include "standin/post.h"
#include "standin/towns.h"
#include "tests/play/alliance_steps.h"
#include "tests/play/war_steps.h"

namespace standin::throne_test {

// Each test builds its own claimant, so every case begins with a fresh war. Towns are named by
// their index in thrones(): send and holds take the same number, and holds turns it into the id of
// the town.
struct Claimant : InCity {
    Claimant() {
        warSteps::awaitWar(*this);
        skip(122);
    }
    void send(int army, int town) { warSteps::sendToTown(thrones()[town], army); }
    bool holds(int town) { return holdsTown(player(), thrones()[town].id); }
    // Moves the clock on by 400 seconds before it reads the crown, so whatever depends on the time
    // of the war has to be checked first.
    bool wins() {
        skip(400);
        return player().hidden["kingWar"]["King"]["guild_id"] == player()["Guild"]["id"];
    }
};

TEST(Throne, TakesTwoTownsToWin) {
    for (const bool both : {false, true}) {
        Claimant play;
        play.send(501, 2);
        if (both) play.send(503, 4);
        play.skip(300);
        EXPECT_TRUE(play.holds(2));
        // The loop variable is also the expected result: town 2 alone doesn't win, towns 2 and 4
        // together do.
        EXPECT_EQ(play.wins(), both);
    }
}

TEST(Throne, ScoutsReportTheGuardsOfATown) {
    Claimant play;
    const Landmark& town = thrones()[2];
    ASSERT_TRUE(g_vhHttp->ask("player/spy", {{"to_x", town.x}, {"to_y", town.y}}));
    play.skip(300);
    auto& letters = mailsOf(play.player()).get_ref<Json::array_t&>();
    // Searches from the back, so that the newest scouting letter is found and not an older one.
    const auto report = std::ranges::find(letters.rbegin(), letters.rend(), Json(Box::scouting),
                                          [](const Json& kept) { return kept["kind"]; });
    ASSERT_EQ((*report)["mail"]["data"]["map_element_id"], town.element);
    EXPECT_EQ((*report)["mail"]["data"]["troop"]["total_num"], townGuards);
}

// The last raid comes nine minutes into the war.
TEST(Throne, ATownIsHeldAgainstTheRivalsByTwoArmiesButNotByOne) {
    for (const bool reinforced : {false, true}) {
        Claimant play;
        play.send(501, 2);
        play.skip(300);
        if (reinforced) play.send(503, 2);
        // The two skips make 550 seconds, ten more than the nine minutes of the last raid.
        play.skip(250);
        EXPECT_EQ(play.holds(2), reinforced);
        std::set<std::string> channels;
        // A set, because a channel may tell of the loss more than once. What counts is on how many
        // channels it is told.
        for (const World::Push& push : play.server.takePushes())
            if (push.body.value("content", "").find("失守") != std::string::npos) channels.insert(push.body["type"]);
        EXPECT_EQ(channels.size(), reinforced ? 0u : 3u);
    }
}

TEST(Throne, TheRivalsAreSeenOnTheirWayAndTheirAttackIsReported) {
    Claimant play;
    play.send(501, 2);
    play.skip(250);
    const Json raid = raidOnMap(play.player(), numberIn(play.player().hidden["kingWar"], "start") + 250);
    ASSERT_FALSE(raid.is_null());
    EXPECT_EQ(raid["to_map_id"], thrones()[2].id);
    // Counts the battle letters, as the box may hold some already. One raid must add exactly one.
    const auto reports = [&] {
        return std::ranges::count(mailsOf(play.player()), Json(Box::battle),
                                  [](const Json& kept) { return kept["kind"]; });
    };
    const auto before = reports();
    play.skip(60);
    EXPECT_EQ(reports(), before + 1);
}

TEST(Throne, AFightThatIsStillOnWhenTheWarEndsTakesNoTown) {
    Claimant play;
    play.send(501, 2);
    Json& march = marchesOf(play.player()).back();
    // The army arrives half a fight before the war ends, so the fight begins in time but would be
    // decided too late.
    march["end_time"] = numberIn(play.player().hidden["kingWar"], "end") - fightLasts / 2;
    play.skip(600).skip(fightLasts);
    EXPECT_FALSE(play.holds(2));
    EXPECT_TRUE(std::ranges::none_of(marchesOf(play.player()), guardsATown)) << "nobody stays there";
}

TEST(Throne, ALeaderOnTheWayToTheCourtIsNotRemindedOfIt) {
    Claimant play;
    allianceSteps::giveRank(play.player(), leader);
    play.player()["Guild"]["leader_player_id"] = play.player().id;
    play.send(501, 2);
    play.send(503, 4);
    // Takes the pushes every five seconds, which empties the queue, so no reminder is counted
    // twice.
    const auto reminders = [&](int seconds) {
        int heard = 0;
        for (; seconds > 0; seconds -= 5) {
            play.skip(5);
            for (const World::Push& push : play.server.takePushes())
                heard += push.body.dump().find("王位空悬") != std::string::npos;
        }
        return heard;
    };
    // Goes to one second after the end of the war, however long the marches took.
    play.skip(static_cast<int>(numberIn(play.player().hidden["kingWar"], "end") - g_clock->getCurServerTime()) + 1);
    EXPECT_EQ(reminders(80), 0);
    EXPECT_EQ(reminders(50), 1);
    ASSERT_TRUE(g_vhHttp->ask("King/getJob"));
    // Asking for the court starts the silence anew: nothing for 80 seconds, then one reminder
    // within the next 20.
    EXPECT_EQ(reminders(80), 0);
    EXPECT_EQ(reminders(20), 1);
}

}  // namespace standin::throne_test

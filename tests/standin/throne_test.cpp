// The war for the throne, from its first second to the crown.
#include "standin/throne.h"
#include "standin/marches.h"
#include "standin/post.h"
#include "standin/towns.h"
#include "tests/play/war_steps.h"

namespace standin {
namespace {

struct Claimant : InCity {
    Claimant() {
        warSteps::awaitWar(*this);
        skip(122);
    }
    void send(int army, int town) { warSteps::sendToTown(thrones()[town], army); }
    bool holds(int town) { return holdsTown(player(), thrones()[town].id); }
    bool wins() {
        skip(400);
        return player().hidden["kingWar"]["King"]["guild_id"] == player()["Guild"]["id"];
    }
};

TEST(Throne, GoesToWhoeverTakesTwoTownsAndNotToOneWhoStopsAtTheFirst) {
    for (const bool both : {false, true}) {
        Claimant play;
        play.send(501, 2);
        if (both) play.send(503, 4);
        play.skip(300);
        EXPECT_TRUE(play.holds(2));
        EXPECT_EQ(play.wins(), both);
    }
}

// The last raid comes nine minutes into the war.
TEST(Throne, ATownIsHeldAgainstTheRivalsByTwoArmiesButNotByOne) {
    for (const bool reinforced : {false, true}) {
        Claimant play;
        play.send(501, 2);
        play.skip(300);
        if (reinforced) play.send(503, 2);
        play.skip(250);
        EXPECT_EQ(play.holds(2), reinforced);
    }
}

TEST(Throne, TheRivalsAreSeenOnTheirWayAndTheirAttackIsReported) {
    Claimant play;
    play.send(501, 2);
    play.skip(250);
    const Json raid = raidOnMap(play.player(), numberIn(play.player().hidden["kingWar"], "start") + 250);
    ASSERT_FALSE(raid.is_null());
    EXPECT_EQ(raid["to_map_id"], thrones()[2].id);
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
    march["end_time"] = numberIn(play.player().hidden["kingWar"], "end") - fightLasts / 2;
    play.skip(600).skip(fightLasts);
    EXPECT_FALSE(play.holds(2));
    EXPECT_TRUE(std::ranges::none_of(marchesOf(play.player()), guardsATown)) << "nobody stays there";
}

}  // namespace
}  // namespace standin

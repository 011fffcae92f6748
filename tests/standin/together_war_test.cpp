// Two players of one alliance in its guild war.
#include "standin/profiles.h"
#include "standin/records.h"
#include "standin/rules.h"
#include "standin/siege/schedule.h"
#include "tests/standin/together.h"

namespace standin::together_war_test {

using S = StatusType;

// Plays the guild war from the side of two players of one alliance, who share one battle but each
// have their own record of the round. Requests go through ask, wait moves the clock, and battleOf
// reads the battle back from a player's round, so a test can act as one player and check what the
// other sees. A battle needs its steps in order: sign up, wait until the match is made, enter,
// pass to the attack, choose a zone, and only then march. Tests that need just the outcome leap to
// the final status instead of playing it through.
struct AtWar : Together {
    Json& roundOf(PlainClient& who) { return siege::roundOf(who.player(), War::guild); }
    // Each call restores the battle anew from the round's JSON and returns it by value, so edits
    // to the result are lost. Use change to alter the battle itself.
    siege::Battle battleOf(PlainClient& who) { return siege::restored(roundOf(who)["battle"]); }
    Json infoOf(PlainClient& who) { return ask(who, "cross/basicInfo"); }

    // Runs an edit on the stored battle as seen by the given player: inside it, battle.player() is
    // that player, and others are reached with battle.fighter(id).
    void change(PlainClient& who, const std::function<void(siege::Battle&)>& edit) {
        const Json none = Json::object();
        Call call{world, who.player(), none, now};
        siege::withBattle(call, War::guild, edit);
    }
    void signUpAndEnter() {
        ask(one, "cross/joinBattle");
        // The match is made 120 after the sign-up, so 135 is past it and both can enter.
        wait(135);
        for (PlainClient* who : {&one, &other}) ask(*who, "Cross/enterBattlefield");
    }
    void attackFrom(int zone) {
        // The status belongs to the shared battle, so one leap serves both players. The zone is
        // kept per fighter, so each has to choose it.
        change(one, [](siege::Battle& battle) { siege::leapTo(battle, S::STATUS_ATTACK); });
        for (PlainClient* who : {&one, &other})
            ask(*who, "cross/changeLocation", {{warMode(War::guild).methods.siegeChangeLocation.field, zone}});
    }
    // The army is an index into the player's own armies, not an id, and it must be below their
    // number. The id is looked up in the battle, so the player has to be a fighter there.
    void march(PlainClient& who, const siege::Building& target, int army = 0) {
        ask(who, "cross/gogogo",
            {{"x", target.x}, {"y", target.y}, {"armyId", battleOf(who).player().armies[army].id}});
    }
    siege::Building buildingFor(PlainClient& who, SiegeRole role) {
        siege::Battle battle = battleOf(who);
        // The result is dereferenced at once, so a building of this role must be open to the
        // player at this stage. It is returned as a copy because the battle it is found in ends
        // with this method.
        return *std::ranges::find_if(battle.buildings, [&](const siege::Building& one) {
            return one.role == role && isOpenTo(battle, one, battle.player());
        });
    }
};

TEST_F(AtWar, OneSignsUpForBoth) {
    // A player outside the alliance, whose status has to stay 0 when the alliance signs up.
    PlainClient far{world, "s2/88003_qirv"};
    far.enter();
    ask(one, "cross/joinBattle");
    EXPECT_EQ(infoOf(far)["current_guild_info"]["guild_status"], 0);
    EXPECT_FALSE(heard(other, "round_message").empty());
    for (PlainClient* who : {&one, &other}) {
        const Json info = infoOf(*who), &guild = info["current_guild_info"];
        EXPECT_EQ(guild["guild_status"], 1);
        EXPECT_EQ(guild["cross_joined_flag"], 1);
        // The clock has not moved since the sign-up, so both see the same moment, now + 120.
        EXPECT_EQ(guild["wf_match_start_finish_time"], now + 120);
        EXPECT_EQ(info["members"][0]["player_id"], who->player().id);
        // Each player heads his own list and the other real member comes second, so the expected
        // order differs between the two.
        EXPECT_EQ(info["members"][1]["player_id"], (who == &one ? other : one).player().id)
            << "before the made-up members";
    }
    ask(other, "cross/joinBattle");
    // Both have asked by now, so a further request gets alreadyTaken. It goes through the client
    // itself because the code of the answer is compared.
    EXPECT_EQ(other.ask("cross/joinBattle", Json::object(), now)["code"], int(alreadyTaken));

    const Json chosen = {one.player().id, other.player().id};
    ask(other, "cross/commitBattleMemberList", {{"List", chosen}});
    EXPECT_EQ(infoOf(one)["joined_number"], 2);
    // One step past the 120 of the match. By then the two chosen names have been filled up to
    // perSide, with the same list for both players.
    wait(121);
    EXPECT_EQ(roundOf(one)["chosen"], roundOf(other)["chosen"]);
    EXPECT_EQ(roundOf(one)["chosen"].size(), std::size_t(siege::perSide));
}

TEST_F(AtWar, TheSignUpBelongsToTheAlliance) {
    ask(one, "cross/joinBattle");
    PlainClient late{world, "88003_qirv"};
    late.enter();
    EXPECT_EQ(infoOf(late)["current_guild_info"]["cross_joined_flag"], 1);
    ask(late, "cross/joinBattle");
    // A player who names himself as the target leaves the alliance. This happens before the match
    // is made, so the battle is drawn up without him but with the late member.
    ask(other, "guild/expelPlayer", {{"targetPlayerId", other.player().id}});
    wait(135);
    EXPECT_TRUE(battleOf(one).fighter(late.player().id)) << "the new member fights in the alliance's battle";
    EXPECT_FALSE(battleOf(one).fighter(other.player().id));
    EXPECT_FALSE(roundOf(other).contains("battle")) << "a former member has no war";
}

TEST_F(AtWar, AFormerMemberLeavesTheBattle) {
    signUpAndEnter();
    attackFrom(1);
    // The army is already on its way when its player leaves, so leaving has to work in the middle
    // of a march too.
    march(other, buildingFor(other, SiegeRole::ram));
    ask(other, "guild/expelPlayer", {{"targetPlayerId", other.player().id}});
    wait(30);
    EXPECT_FALSE(battleOf(one).fighter(other.player().id));
    change(one, [](siege::Battle& battle) { siege::leapTo(battle, S::STATUS_FINISH); });
    // Only those still in the alliance at the end get a line in their history. The one who left
    // has neither a line nor a status that would hold him back.
    EXPECT_FALSE(roundOf(one)["history"].empty());
    EXPECT_TRUE(roundOf(other)["history"].empty());
    EXPECT_EQ(roundOf(other)["status"], 0) << "free for the war of the next alliance";
}

TEST_F(AtWar, ANewMemberJoinsTheBattle) {
    signUpAndEnter();
    attackFrom(1);
    // Frees the places of this player's armies.
    ask(other, "guild/expelPlayer", {{"targetPlayerId", other.player().id}});
    wait(30);
    PlainClient late{world, "88003_qirv"};
    late.enter();
    const Json guild = infoOf(late)["current_guild_info"];
    EXPECT_EQ(guild["round_status"], 3);
    EXPECT_EQ(guild["cross_joined_flag"], 1);
    ask(late, "cross/changeLocation", {{warMode(War::guild).methods.siegeChangeLocation.field, 1}});
    march(late, buildingFor(late, SiegeRole::ram));
    wait(30);

    const siege::Battle battle = battleOf(one);
    // The battle is shared, yet one's view must still name one as its player after the newcomer
    // was added.
    EXPECT_EQ(battle.player().id, one.player().id);
    std::set<long long> armies;
    // Orders name an army by its id alone, so no id may occur twice in the whole battle. The
    // insertion fails for a repeated one.
    for (const siege::Fighter& fighter : battle.fighters)
        for (const siege::Army& army : fighter.armies) EXPECT_TRUE(armies.insert(army.id).second);
    change(one, [](siege::Battle& now) { siege::leapTo(now, S::STATUS_FINISH); });
    EXPECT_EQ(roundOf(late)["history"].size(), 1);
    EXPECT_TRUE(letter(late, MailType::CrossRewardJoined));
}

TEST_F(AtWar, MadeUpLordsLeaveTheirNamesToPlayers) {
    const Json foe = lordsOf(archRivals, 1).at(0);
    const std::string name = foe["nick"];
    one.player()["Player"]["nick"] = name;
    // Both the lord's name and its first variant are now taken. With a name N, the players hold N
    // and 小N, so the made-up lord has to become 小小N.
    other.player()["Player"]["nick"] = "小" + name;
    signUpAndEnter();
    EXPECT_EQ(battleOf(one).fighter(numberIn(foe, "id"))->nick, "小小" + name);
}

TEST_F(AtWar, TheyFightSideBySide) {
    signUpAndEnter();
    attackFrom(1);
    const std::string friendsHome = std::to_string(one.player().id);
    Json map = ask(other, "Cross/showBlockNQueue");
    const Json own = map[warMode(War::guild).playerKey];
    EXPECT_EQ(own["player_id"], other.player().id);
    EXPECT_EQ(map["block"]["Map"][friendsHome]["guild_id"], own["guild_id"]);

    const siege::Building ram = buildingFor(one, SiegeRole::ram);
    world.takePushes();
    for (PlainClient* who : {&one, &other}) march(*who, ram);
    // Waits in steps of 1 until both armies are at the ram, and gives up after 60 so that a
    // failure ends the test instead of hanging it.
    for (int i = 0; i < 60 && battleOf(one).crewOf(ram).size() < 2; ++i) wait(1);
    std::set<long long> crew;
    siege::Battle battle = battleOf(other);
    for (const siege::March* march : battle.crewOf(ram)) crew.insert(march->fighter);
    EXPECT_TRUE(crew.contains(one.player().id) && crew.contains(other.player().id));

    const siege::Building gate = buildingFor(other, SiegeRole::gate);
    // Army 0 is at the ram, so the second army goes to the gate.
    march(other, gate, 1);
    // Drops the pushes gathered so far, so that the counts below cover just the next 40.
    world.takePushes();
    wait(40);
    std::map<long long, int> blows, arrivals;
    for (const World::Push& push : world.takePushes()) {
        // Each comparison adds 0 or 1. The defaults let pushes without Data or type count as 0.
        blows[push.player] += push.body.value("Data", Json::object()).value("type", "") == "playerAttackDoor";
        arrivals[push.player] += push.body.value("type", "") == "queue";
    }
    EXPECT_GT(blows[one.player().id], 0);
    // Both see every blow at the gate, but the news of the army's queue and the letter go only to
    // the player who sent it.
    EXPECT_EQ(blows[one.player().id], blows[other.player().id]);
    EXPECT_EQ(arrivals[one.player().id], 0) << "it is another player's army";
    EXPECT_GT(arrivals[other.player().id], 0);
    EXPECT_FALSE(letter(one, MailType::CrossAtkDoor));
    EXPECT_TRUE(letter(other, MailType::CrossAtkDoor));
}

TEST_F(AtWar, EachPlayersPartInTheResultIsCounted) {
    // The shared round takes its number from the player who has fought more: 4 before this battle
    // gives 5 for both at the end, while joined_round is 1 for both.
    roundOf(other)["number"] = 4;  // as if this player had fought before
    signUpAndEnter();
    const long long before[] = {numberIn(one.player()["Player"], "kill_soldier_num"),
                                numberIn(other.player()["Player"], "kill_soldier_num")};
    // Edited from the other player's view, so battle.player() is other with 300 kills and one is
    // looked up by id for 500.
    change(other, [&](siege::Battle& battle) {
        battle.player().kills = 300;
        battle.fighter(one.player().id)->kills = 500;
        siege::leapTo(battle, S::STATUS_FINISH);
    });
    // The index follows the order of the loop, which has to match the order of the totals in
    // before.
    for (int i = 0; PlainClient * who : {&one, &other}) {
        const Json& line = roundOf(*who)["history"].back();
        EXPECT_EQ(line["won"], true);
        EXPECT_EQ(line["kills"], who == &one ? 500 : 300);
        EXPECT_EQ(numberIn(who->player()["Player"], "kill_soldier_num"), before[i++] + numberIn(line, "kills"));
        EXPECT_TRUE(letter(*who, MailType::CrossRewardJoined));
    }
    wait(60);
    for (PlainClient* who : {&one, &other}) {
        EXPECT_EQ(infoOf(*who)["current_guild_info"]["round_status"], 0);
        EXPECT_EQ(infoOf(*who)["current_guild_info"]["joined_round"], 1);
        EXPECT_EQ(infoOf(*who)["current_guild_info"]["current_round_id"], 5);
    }
}

TEST_F(AtWar, ABattleBeginsWhenAnOnlookerComes) {
    wait(400);  // both have been away for a while
    ask(one, "cross/joinBattle");
    // Only one is named for the battle, so other is the onlooker.
    ask(one, "cross/commitBattleMemberList", {{"List", {one.player().id}}});
    wait(140);
    // A battle clock of 0 means that it has not begun, though the time of the match has passed:
    // nobody has been online lately.
    EXPECT_EQ(battleOf(one).now, 0);
    ask(other, "common/setOnlineTimestamp");
    wait(2);
    EXPECT_GT(battleOf(one).now, 0) << "the onlooker could neither begin it nor sign up for another";
}

TEST_F(AtWar, NobodyWaitsForAFriend) {
    ask(one, "cross/joinBattle");
    wait(135);
    EXPECT_EQ(battleOf(one).now, 0) << "both are awaited";
    ask(one, "Cross/enterBattlefield");
    // One of the two has entered, and the battle goes on to the attack without the other.
    wait(100);
    EXPECT_EQ(battleOf(one).status, S::STATUS_ATTACK);
    ask(other, "Cross/enterBattlefield");
    ask(other, "cross/changeLocation", {{warMode(War::guild).methods.siegeChangeLocation.field, 1}});
    EXPECT_GT(battleOf(one).fighter(other.player().id)->zone, 0) << "late, but on the field";
    // At most 400 steps of 5, which is 2000 in all, and it stops as soon as the battle is
    // finished.
    for (int i = 0; i < 400 && battleOf(one).status != S::STATUS_FINISH; ++i) world.tick(now += 5);
    EXPECT_EQ(battleOf(other).status, S::STATUS_FINISH);
    // Lets the finished round close, so that the next sign-up is accepted.
    world.tick(now += 60);

    ask(one, "cross/joinBattle");
    for (PlainClient* who : {&one, &other}) ask(*who, "common/setOnlineTimestamp");
    // This time one leaves himself out and names only the other player.
    ask(one, "cross/commitBattleMemberList", {{"List", {other.player().id}}});
    wait(140);
    EXPECT_GT(battleOf(one).now, 0) << "nobody waits for the friend";
    // The dumped name keeps its quotes and escapes, so it is compared in the form it would have in
    // the dumped answer.
    const std::string nick = one.player()["Player"]["nick"].dump();
    EXPECT_EQ(ask(other, "Cross/getAllPlayerList").dump().find(nick), std::string::npos) << "nor expected";
}

}  // namespace standin::together_war_test

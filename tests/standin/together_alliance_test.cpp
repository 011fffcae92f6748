// Things that two players share as members of one alliance: its offices, help and talk.
#include <set>

#include "data/alliance.h"
#include "data/prices.h"
#include "standin/alliances.h"
#include "standin/controllers.h"
#include "standin/land.h"
#include "standin/rules.h"
#include "standin/siege/schedule.h"
#include "standin/throne.h"
#include "tests/play/alliance_steps.h"
#include "tests/standin/together.h"

namespace standin::together_alliance_test {

using allianceSteps::giveRank;

// The level is changed in the first player's record and no request tells of it. The second player
// sees 77 only if the list of members is made from the record as it stands now.
TEST_F(Together, KnowEachOtherAsTheyAreNow) {
    constexpr int justNow = 60;
    wait(600);
    // After 600 seconds of waiting, the time of entering is far older than the 60 seconds allowed
    // below, so it can't pass for the time of this call.
    ask(one, "common/setOnlineTimestamp");
    one.player()["Player"]["level"] = 77;
    const Json members = ask(other, "guild/viewAllMember")["PlayerGuild"];
    const Json& seen = members[std::to_string(one.player().id)]["Player"];
    EXPECT_GE(numberIn(seen, "last_online_time"), now - justNow);
    EXPECT_EQ(seen["level"], 77);

    std::set<std::string> names;
    // insert says false for a name that is there already, so two members with one nick fail here.
    for (const Json& member : members) EXPECT_TRUE(names.insert(member["Player"]["nick"]).second);
    // Asks through the client itself, because the helper of the fixture would count the refusal as
    // a failure.
    EXPECT_NE(one.ask("player/alterPlayer", {{"type", 1}, {"nick", other.player()["Player"]["nick"]}}, now)["code"], 0);
}

TEST_F(Together, MadeUpAlliesAreStillAboutAfterAMonth) {
    constexpr int day = 86'400;
    // The month passes in one leap with a single tick after it, so no allies can have been kept up
    // to date day by day.
    now += 30 * day;
    wait(1);
    const Json members = ask(one, "guild/viewAllMember")["PlayerGuild"];
    const auto isAbout = [&](const Json& member) {
        // Real players are found in the world and left out: these two have truly been away for a
        // month, and the test is about the others.
        return !world.findPlayer(numberIn(member, "player_id")) &&
               now - numberIn(member["Player"], "last_online_time") < 2 * day;
    };
    EXPECT_GT(std::ranges::count_if(members, isAbout), 3);
}

TEST_F(Together, HaveNoAlliesOnAnotherServer) {
    PlainClient far{world, "s2/88003_qirv"};
    far.enter();
    // The rest of the test depends on this. If the numbers differed, code that compares alliances
    // by number alone would pass as well.
    ASSERT_EQ(guildOf(far.player()), guildOf(one.player())) << "each server has an alliance of that number";
    EXPECT_FALSE(areAllies(far.player(), one.player()));
    for (PlainClient* who : {&one, &far}) {
        const Json members = ask(*who, "guild/viewAllMember")["PlayerGuild"];
        EXPECT_EQ(members.contains(std::to_string(one.player().id)), who == &one);
        EXPECT_EQ(members.contains(std::to_string(far.player().id)), who == &far);
    }
    const Json noFields = Json::object();
    Call call{world, one.player(), noFields, now};
    // Drops what was pushed while the players entered, so that the guild_chat looked for below can
    // come from the announcement alone.
    world.takePushes();
    announce(call, guildOf(one.player()), {{"type", int(News::left)}, {"member_nick", "渭水老翁"}});
    EXPECT_TRUE(heard(far, "guild_chat").empty());
    const auto battles = [&] { return ask(far, "Army/getBattleLog")["log"].size(); };
    // The log may hold battles already, so its length is compared before and after and not with
    // zero.
    const std::size_t before = battles();
    logBattle(call, {.attacker = {{{.nick = "渭水老翁"}}}, .defender = {{{.nick = "乐毅"}}}}, {{"type", 1}});
    EXPECT_EQ(battles(), before);
}

TEST_F(Together, MadeUpNamesakesAreToldApart) {
    const Json noFields = Json::object();
    Call call{world, one.player(), noFields, now};
    Json alliance = ownAlliance(call);
    // Three people with different ids get one and the same nick before they join. The second
    // player must nevertheless see a different name for each ally.
    for (int i = 0; i < 3; ++i) {
        Json person = madeUpPerson(firstMadeUp + i, now);
        person["nick"] = "渭水老翁";
        welcome(alliance, person, now);
    }
    // The alliance changed so far is a copy. The new members count for the other player once it is
    // published.
    publish(call, std::move(alliance));
    std::set<std::string> names;
    for (const Json& ally : alliesOf(other.player())) EXPECT_TRUE(names.insert(ally["Player"]["nick"]).second);
}

TEST_F(Together, HelpEachOthersTimers) {
    constexpr int hall = 1015;
    // A reference into the first player's record, not a copy: the later reads of build_finish_time
    // show what the help of the other player has done to it.
    Json& building = *findBy(one.player()["PlayerBuild"], "position", hall);
    // Puts the hall under construction by hand, with 90'000 seconds or 25 hours to go, so there is
    // plenty for the help to shorten.
    building.update({{"status", 2}, {"need_help", 1}, {"build_begin_time", now}, {"build_finish_time", now + 90'000}});
    world.takePushes();
    ask(one, "player_help/sendHelp", {{"position", hall}});
    EXPECT_FALSE(heard(other, "guild_help_add").empty());

    // Kept in a variable because findBy returns a pointer into it. When requests is filled again
    // further down, the old pointer is no longer valid, which is why helped is read before that.
    Json requests = other.block("PlayerHelp", now);
    const Json* request = findBy(requests, "player_id", one.player().id);
    ASSERT_TRUE(request);
    const long long left = numberIn(building, "build_finish_time"), helped = numberIn(*request, "help_num");
    ask(other, "player_help/helpAll");
    EXPECT_LT(numberIn(building, "build_finish_time"), left);
    const std::vector<Json> news = heard(one, "guild_help");
    ASSERT_FALSE(news.empty());
    EXPECT_EQ(news.back()["from_player_nick"], other.player()["Player"]["nick"]);

    requests = other.block("PlayerHelp", now);
    EXPECT_EQ(numberIn(*findBy(requests, "player_id", one.player().id), "help_num"), helped + 1);
    // The second round of help is accepted, since ask expects code 0, but there is nothing left to
    // help with and the first player hears no news.
    ask(other, "player_help/helpAll");
    EXPECT_TRUE(heard(one, "guild_help").empty()) << "once for each request";
}

// The alliance's channel tells all members of each of these deeds.
TEST_F(Together, ReadInTheirChannelWhatHappensInTheAlliance) {
    // The division cuts off the last six digits and leaves the base of the server: an id of
    // 5'088'001 would give 5'000'000, and so the member 5'002'110.
    const long long server = one.player().id / 1'000'000 * 1'000'000, recruit = firstMadeUp + 7, member = server + 2110;
    giveRank(one.player(), leader);
    one.player()["Player"].update({{"gift_gem", 1'000'000}, {"guild_coin", 1'000'000}});
    // Copied before the deeds begin, because buying may change the shop.
    const Json good = one.player()["GuildShop"][0]["item_id"];
    const Json& lord = one.player()["Player"];
    const Json tower = {{"type", 2}, {"x", lord["x"].get<int>() + 3}, {"y", lord["y"].get<int>() + 3}};
    // The order matters. The member gets a rank before being expelled, and the site has to be
    // chosen before it can be given up with the same fields.
    const struct {
        News kind;
        const char* method;
        Json fields;
    } deeds[] = {
        {News::joined, "guild/inviteGuild", {{"invite_player_id", recruit}}},
        {News::ranked, "guild/changePlayerRank", {{"targetPlayerId", member}, {"targetRank", 3}}},
        {News::expelled, "guild/expelPlayer", {{"targetPlayerId", member}}},
        {News::bought, "Guild/shopBuy", {{"itemId", good}, {"itemNum", 1}}},
        {News::siteChosen, "guild/createGuildBuild", tower},
        {News::siteGivenUp, "guild/dismissSingleGuildBuild", tower},
        {News::campChanged, "guild/changeCamp", {{"camp_id", 3}}},
    };
    for (const auto& [kind, method, fields] : deeds) {
        SCOPED_TRACE(method);
        ask(one, method, fields);
        // The comparison works both ways: these three deeds must make the other player's list of
        // members old, and the remaining four must not. Each call of heard empties the queue, so a
        // deed is judged by its own pushes.
        const bool moves = kind == News::joined || kind == News::ranked || kind == News::expelled;
        EXPECT_EQ(!heard(other, "guild_accept").empty(), moves) << "the list of members is old";
        for (PlainClient* who : {&one, &other}) {
            const Json channel = ask(*who, "Common/viewAllGuildMsg");
            // Both players look at the last line of the channel, so the deed must be the newest
            // entry for either of them.
            EXPECT_EQ(channel.back()["data"]["type"], int(kind));
        }
    }
    // A player who expels himself is announced as one who has left, not as one who was expelled.
    ask(other, "guild/expelPlayer", {{"targetPlayerId", other.player().id}});
    EXPECT_EQ(ask(one, "Common/viewAllGuildMsg").back()["data"]["type"], int(News::left));
}

TEST_F(Together, ANewNoteReachesMembersWhoHaveReadTheBoard) {
    giveRank(one.player(), leader);
    // Two rounds, because the second is the real case: by then the other player has read the board
    // once. Both notes go to the same place on it.
    for (const char* title : {"集结", "散会"}) {
        // Clears the queue in each round, or a push left over from earlier could pass for the one
        // that this note must cause.
        world.takePushes();
        ask(one, "guild/changeBoard", {{"orderId", 2}, {"title", title}, {"text", "今晚八时"}});
        EXPECT_FALSE(heard(other, "guild_accept").empty()) << "by itself the board doesn't ask again";
        EXPECT_EQ(ask(other, "Guild/comboGuildMemberInfo")["GuildBoard"].back()["title"], title);
    }
}

TEST_F(Together, PayBothPricesOfASecondCampInASeason) {
    giveRank(one.player(), leader);
    // Adds up both kinds of gem, so it makes no difference from which of them the price is taken.
    // The second number is the alliance's own coin.
    const auto funds = [this] {
        const Json& lord = one.player()["Player"];
        return std::pair(numberIn(lord, "gift_gem") + numberIn(lord, "rmb_gem"),
                         numberIn(one.player()["Guild"], "coin"));
    };
    const auto [gems, honour] = funds();
    ask(one, "guild/changeCamp", {{"camp_id", 3}});
    EXPECT_EQ(funds(), std::pair(gems, honour)) << "the first is free";
    ask(one, "guild/changeCamp", {{"camp_id", 2}});
    // The second change must take the gems and the coin together, each by exactly its price.
    EXPECT_EQ(funds(), std::pair(gems - data::priceOf(29)->num, honour - data::priceOf(30)->num));
}

TEST_F(Together, HearTheSameNeighboursAndAMadeUpAllyCalls) {
    one.player().hidden.erase("war");
    long long line = takeLine(one);
    std::set<std::string> kinds;
    Json caller;
    // Up to 2000 seconds in steps of five, with a heartbeat after each step, to give each of the
    // four kinds of message time to turn up.
    for (int i = 0; i < 400; ++i) {
        wait(5);
        world.answerPush(line, Consts::NetMsg::HeartBeatReq, Json::object(), now);
        // insert is true just for the first push of a type. The caller is therefore read once, at
        // the first rally, while that rally can still be seen.
        for (const World::Push& push : world.takePushes())
            if (push.player == one.player().id && kinds.insert(push.body.value("type", "")).second &&
                push.body["type"] == "gather")
                caller = ralliesSeenBy(one)[0][0]["player_nick"];
    }
    for (const char* kind : {"world_chat", "guild_chat", "round_message", "gather"})
        EXPECT_TRUE(kinds.contains(kind)) << kind;
    EXPECT_TRUE(caller.is_string());
    for (const char* channel : {"Common/viewAllWorldMsg", "Common/viewAllGuildMsg"})
        EXPECT_EQ(ask(one, channel).back(), ask(other, channel).back());

    const Json members = ask(other, "guild/viewAllMember")["PlayerGuild"];
    const auto seen = [&](const Json& member) { return numberIn(member["Player"], "last_online_time"); };
    for (const Json& member : members) {
        const bool called = member["Player"]["nick"] == caller;
        // Says something about the caller alone: whoever calls a rally must have been online since
        // the test began. For the other members the first half is already true.
        EXPECT_TRUE(!called || seen(member) > PlainClient::start);
    }
    for (const Json& line : ask(one, "Common/viewAllGuildMsg")) {
        const auto speaker = members.find(line["player_id"].dump());
        // Lines by people who aren't in the list of members, and lines without words, say nothing
        // about when a member was online.
        if (speaker == members.end() || line["content"] == "") continue;
        // Nobody can have spoken later than they were last online. The list was fetched before the
        // chat, with no time passing between the two.
        EXPECT_GE(seen(*speaker), numberIn(line, "time")) << line["nick"];
    }
}

TEST_F(Together, HearTheChatOfTheirAbsence) {
    // Connects and counts the chat lines that are handed over at that moment. It also empties the
    // queue, so a second call starts from nothing.
    const auto comeOnTheLine = [this](PlainClient& who) {
        takeLine(who);
        return heard(who, "guild_chat").size();
    };
    comeOnTheLine(other);
    wait(60);
    say(world, one.player(), "guild_chat", {{"content", "你去哪了？"}}, now);
    world.takePushes();  // drops them, as if nobody were connected
    wait(60);
    // Forgetting the login and asking for a new code makes this a real return to the game. The
    // second connection below has no new login before it, and so brings nothing again.
    other.login.clear();
    const Json code = other.ask("common/getValidCode", Json::object(), now)["data"]["valid_code"];
    other.ask("common/checkPlayer", {{"valid_code", code}}, now);
    EXPECT_EQ(comeOnTheLine(other), 1);
    EXPECT_EQ(comeOnTheLine(other), 0) << "when the line broke for a moment";
}

TEST_F(Together, OnlyFightersOfTheBattleSpeakOnItsChannel) {
    const Json noFields = Json::object();
    PlainClient far{world, "s2/88001_qirv"};
    far.enter();
    Call call{world, far.player(), noFields, now};
    siege::openBattle(call, War::guild);
    // Taken when the battle opens. Each speaker is looked up here by nick, and one who isn't in
    // the list ends the test.
    const std::vector<Json> comrades = siege::comradesOf(far.player(), War::guild);
    long long line = far.player().id;
    std::size_t spoken = 0;
    // Stops as soon as five lines have been heard, and otherwise gives up after 1500 seconds. The
    // check at the end tells the two apart.
    for (int i = 0; i < 300 && spoken < 5; ++i) {
        wait(5);
        world.answerPush(line, Consts::NetMsg::HeartBeatReq, Json::object(), now);
        for (const Json& said : heard(far, "battle_fight")) {
            ++spoken;
            const auto who = std::ranges::find(comrades, said["nick"], [](const Json& lord) { return lord["nick"]; });
            ASSERT_NE(who, comrades.end());
            EXPECT_EQ(said["server_id"], 2) << "like the allies";
        }
    }
    EXPECT_GE(spoken, 5u);
}

TEST_F(Together, EachDonationIsCountedOnce) {
    const auto exp = [&](const Json& answer) { return numberIn(answer["GuildScience"], "science_exp"); };
    // Reads the counter through the other player, although the first one gives: it belongs to the
    // alliance and not to the giver.
    const auto given = [this] { return numberIn(other.block("Guild", now), "donate_counter"); };
    const Json fields = {{"scienceType", 11}, {"btn", 1}};
    const long long before = exp(ask(one, "Guild/getDonate", fields)), givenBefore = given();
    // One donation is worth 60 points of experience. It must raise them by that once, and the
    // counter by one.
    EXPECT_EQ(exp(ask(one, "Guild/scienceDonate", fields)), before + 60);
    EXPECT_EQ(given(), givenBefore + 1);
    wait(60);
    EXPECT_GT(exp(ask(other, "Guild/getDonate", fields)), before + 60) << "others give later";
    // One donation by the player and three by others in the minute of waiting make four.
    EXPECT_EQ(given(), givenBefore + 4);
}

struct Donors : Together {
    void donateThrice() {
        for (int i = 0; i < 3; ++i) ask(one, "Guild/scienceDonate", {{"scienceType", 11}, {"btn", 1}});
    }
    // Whether chests came by mail after two days on which the server was off.
    bool getsChests(PlainClient& who) {
        // The player reports back first, and the mailbox is looked at after that. Without this
        // call a letter that is written on the return would be missed.
        ask(who, "common/setOnlineTimestamp");
        return std::ranges::any_of(mailsOf(who.player()), [](const Json& letter) {
            return letter["mail"].value("msg", "").starts_with("此前联盟捐献");
        });
    }
    void letTwoDaysPass() {
        // Leaps over the two days with one tick at the end, so whatever others would have given
        // meanwhile has to be made up for afterwards.
        now += 2 * 86'400;
        wait(1);
    }
};

TEST_F(Donors, MissNoChestThatTheirDonationsFill) {
    donateThrice();
    // Three donations alone don't fill a chest. It takes the gifts of the others, which have come
    // after 31 seconds.
    EXPECT_TRUE(heard(other, "round_message").empty());
    wait(31);
    EXPECT_FALSE(heard(other, "round_message").empty()) << "others have given, too";
    // The first player opens the chest by hand and must get no letter for it. The second leaves
    // it, so it has to come by mail.
    ask(one, "Guild/donateReward", {{"id", 1}});
    letTwoDaysPass();
    EXPECT_FALSE(getsChests(one));
    EXPECT_TRUE(getsChests(other));
}

TEST_F(Donors, MissNoChestThatOthersFillOnceTheyHaveLeft) {
    // Ten seconds before midnight. The day ends before the 31 seconds of the test above have
    // passed, so the chest can't be filled while the server is running.
    now = lastMidnight(now) + 86'400 - 10;
    donateThrice();
    letTwoDaysPass();
    for (PlainClient* who : {&one, &other}) EXPECT_TRUE(getsChests(*who));
}

TEST_F(Together, ScoreAsOneInTheMissionsOfTheAlliances) {
    constexpr int roundLasts = 1500;
    const auto donations = [this](PlainClient& who) { return ask(who, "Guild/getMissionRank")["1"]; };
    // Asked for its effect: the missions are running from here on. A minute later the other player
    // must be given the same start and not a round of his own.
    donations(one);
    wait(60);
    ASSERT_EQ(donations(other)["activityStartTime"], donations(one)["activityStartTime"]);

    // Six donations are written into each record, in place of twelve requests.
    for (PlainClient* who : {&one, &other}) who->player().hidden["deeds"][std::to_string(deed::donate)] = 6;
    EXPECT_EQ(donations(one)["myScore"], 60'000);
    wait(roundLasts);
    donations(one);
    EXPECT_EQ(donations(one)["rank"], donations(other)["rank"]);
    for (PlainClient* who : {&one, &other}) {
        const Json* prize = letter(*who, MailType::GuildMissionRankGift);
        ASSERT_TRUE(prize);
        EXPECT_TRUE(letter(*who, MailType::GuildMissionScoreGift));
        EXPECT_TRUE(letter(*who, MailType::GuildMissionGift)) << "their leader is made up";
        // The rank in the letter must agree with the one that the ranking itself shows.
        EXPECT_EQ((*prize)["data"]["rank"], donations(one)["myRank"]);
    }
}

TEST_F(Together, FightEachWaveOfTheInvasionOnce) {
    constexpr int betweenWaves = 60, ofInvasion = 10;
    for (PlainClient* who : {&one, &other}) ask(*who, "Guild/getMissionRank");
    const Json fortress = ask(one, "Map/getHjNpc")["pos"];
    // The first player asked where the fortress is, and the second looks at the map there, so both
    // must mean the same one.
    const Json seen = seenIn(areaAt(fortress["x"], fortress["y"]), other.player(), now)["Map"];
    ASSERT_TRUE(seen.contains(fortress["id"].dump())) << "the made-up allies have raised one";
    wait(betweenWaves);
    const Json log = ask(other, "Army/getBattleLog", {{"type", ofInvasion}})["log"];
    // Exactly one battle after one wave. If each of the two players set off a wave of their own,
    // the shared log would hold two.
    ASSERT_EQ(log.size(), 1u);
    EXPECT_EQ(log[0]["defend_x"], fortress["x"]);
    EXPECT_EQ(log[0]["defend_y"], fortress["y"]);
    for (PlainClient* who : {&one, &other}) EXPECT_EQ(ask(*who, "Guild/getMissionRank")["3"]["myScore"], 25'000);
}

TEST_F(Together, AreLeftAloneByTheRebelsUntilTheLeaderHasAFortress) {
    // Each account has its own record of the alliance, so the leader is entered in both. With a
    // real player as leader nobody raises the fortress for them, and no rebels come.
    for (PlainClient* who : {&one, &other}) who->player()["Guild"]["leader_player_id"] = one.player().id;
    const Json invasion = ask(other, "Map/getHjNpc");
    EXPECT_EQ(invasion["hasBase"], false);
    EXPECT_TRUE(invasion["npc"].empty());
}

TEST_F(Together, OnlyPlayersWithoutAnAllianceAreInvited) {
    constexpr int hasAnother = 10088;
    EXPECT_EQ(one.ask("guild/inviteGuild", {{"invite_player_id", other.player().id}}, now)["code"], hasAnother);
}

TEST_F(Together, ASecondAcceptanceOfTheSameApplicantSaysSo) {
    constexpr int isMember = 10113, isGone = 10070;
    const long long applicant = firstMadeUp + 5000;
    giveRank(one.player(), leader);
    giveRank(other.player(), officer);
    const Json noFields = Json::object();
    Call call{world, one.player(), noFields, now};
    Json alliance = ownAlliance(call);
    // Writes the application straight into a copy of the alliance, which publish then makes known.
    // Leader and officer both have the right to accept it.
    alliance["requests"][std::to_string(applicant)] = memberRecord(alliance, madeUpPerson(applicant, now), 0, now);
    publish(call, std::move(alliance));
    ask(one, "guild/agree", {{"apply_player_id", applicant}});
    EXPECT_EQ(other.ask("guild/agree", {{"apply_player_id", applicant}}, now)["code"], isMember);
    // The next id never applied, so the answer must be another one than for somebody who has
    // already been accepted.
    EXPECT_EQ(other.ask("guild/agree", {{"apply_player_id", applicant + 1}}, now)["code"], isGone);
}

TEST_F(Together, AllSeeTheSameJadeAtACastleDuringTheHunt) {
    const Json& lord = one.player()["Player"];
    const int area = areaAt(numberIn(lord, "x"), numberIn(lord, "y"));
    const auto jadeSeenBy = [&](PlainClient& viewer) {
        const Json block = ask(viewer, "map/showBlockNQueue", {{"blockList", {area}}, {"queueList", {area}}})["block"];
        return numberIn(block["Player"][std::to_string(one.player().id)], "hsb");
    };
    EXPECT_EQ(jadeSeenBy(other), 0);
    // Before this question the hunt isn't on and the castle shows no jade. Afterwards both viewers
    // must see the amount in the owner's record.
    ask(one, "Guild/getMissionRank");
    for (PlainClient* viewer : {&one, &other}) EXPECT_EQ(jadeSeenBy(*viewer), numberIn(lord, "hsb"));
    // Without this, the comparison above would also hold if the owner had no jade at all.
    EXPECT_GT(jadeSeenBy(other), 0);
}

TEST_F(Together, MeetTheirRivalsInEveryRanking) {
    constexpr const char* rivals = "河西盟";
    enum { lordsByPower = 1, alliancesByPower = 5 };
    // Looks for one row whose field has that value. Lords are recognised by the number of their
    // alliance, alliances by their name.
    const auto isListed = [&](int type, const char* field, const Json& value) {
        const Json rows = ask(one, "Player/getRank", {{"type", type}})["Rank"];
        return std::ranges::any_of(rows, [&](const Json& row) { return row[field] == value; });
    };
    EXPECT_TRUE(isListed(alliancesByPower, "name", rivals));
    EXPECT_TRUE(isListed(lordsByPower, "guild_id", archRivals));
    EXPECT_EQ(ask(one, "cross/resultList")["result_list"][0]["guild_2_name"], rivals);
}

TEST_F(Together, HearOfWhatOthersLayIntoTheirBags) {
    const Json noFields = Json::object();
    Call call{world, one.player(), noFields, now};
    world.takePushes();
    // The call belongs to the first player, but give runs on the account of the second, who must
    // be told of the item without having asked.
    atAccount(call, other.player(), [](Call& theirs) { give(theirs, {Consts::DropType::Props, 20701, 1}); });
    EXPECT_EQ(heard(other, "item").size(), 1);

    long long line = takeLine(other);
    // A heartbeat brings the news again until the player looks into the bag. Item/setNew is that
    // look, and after it the next heartbeat is silent.
    const auto hears = [&] {
        world.answerPush(line, Consts::NetMsg::HeartBeatReq, Json::object(), now);
        return heard(other, "item").size();
    };
    EXPECT_EQ(hears(), 1) << "this player was away and hasn't looked into the bag yet";
    ask(other, "Item/setNew");
    EXPECT_EQ(hears(), 0);
}

TEST_F(Together, TheLeadersGiftComesByMail) {
    giveRank(one.player(), leader);
    // The gifts are an object with the item's number as its key, so the key is text. The letter
    // holds a number, hence the stoi below.
    const std::string gift = ask(one, "guild/getGuildGiftInfo")["giftList"].begin().key();
    ask(one, "guild/distributeGift", {{"targetPlayerId", other.player().id}, {"giftId", gift}});
    ASSERT_TRUE(letter(other, MailType::GuildMissionGift));
    EXPECT_EQ((*letter(other, MailType::GuildMissionGift))["item"][0][1], std::stoi(gift));
}

TEST_F(Together, TheLeaderGetsMoreToShareOutAfterTheMissions) {
    constexpr int roundLasts = 1500;
    ask(one, "guild/replaceGuildLeader");
    ask(one, "Guild/getMissionRank");
    one.player().hidden["deeds"][std::to_string(deed::donate)] = 6;
    // One second longer than the round, so that it is surely over and the prizes are given.
    wait(roundLasts + 1);
    const Json* prize = letter(one, MailType::GuildMissionRankGift);
    ASSERT_TRUE(prize);
    const auto won = data::leaderGifts((*prize)["data"]["rank"].get<int>());
    const Json gifts = ask(one, "guild/getGuildGiftInfo")["giftList"];
    // With no gifts for that rank the loop would check nothing and the test would pass for no
    // reason.
    EXPECT_FALSE(won.empty());
    for (const auto* gift : won)
        EXPECT_EQ(gifts.value(std::to_string(gift->item_id), 0), gift->max_count + 1) << "and one that it had before";
}

TEST_F(Together, TheNewLeaderIsToldByMail) {
    ask(one, "guild/replaceGuildLeader");
    const Json refusal = other.ask("guild/replaceGuildLeader", Json::object(), now)["code"];
    EXPECT_TRUE(refusal != 0 && refusal != noRight) << "this player has the right, but came second";
    ask(one, "guild/transferLeader", {{"targetPlayerId", other.player().id}});
    ASSERT_TRUE(letter(other, MailType::AllianceRankChange));
    EXPECT_EQ((*letter(other, MailType::AllianceRankChange))["data"]["to_rank"], int(leader));

    const Json castle = castleOf(other, one);
    // Changed in the record alone, with no request that could tell the alliance. The question
    // about the alliance must nevertheless find the new name.
    other.player()["Player"]["nick"] = "新名";
    EXPECT_EQ(ask(one, "guild/viewGuildInfo")["leader_player_nick"], "新名");
    EXPECT_GT(castleOf(other, one)["rowversion"], castle["rowversion"]) << "or the old name stands on the map";
}

TEST_F(Together, ADeposedLeaderIsToldByMail) {
    constexpr int longAway = 4 * 86'400;
    ask(one, "guild/replaceGuildLeader");
    // After four days without a sign of the leader the same request that was refused in the test
    // above succeeds.
    now += longAway;
    ask(other, "guild/replaceGuildLeader");
    EXPECT_TRUE(letter(one, MailType::GuildLeaderImpeach));
}

TEST_F(Together, SparWithEachOthersGenerals) {
    const Json bout = ask(one, "pk/getGuildPlayerGeneralInfo", {{"target_player_id", other.player().id}});
    // Each general must be worth the same whether seen as the opponent or by the owner.
    EXPECT_EQ(bout["target"],
              ask(other, "pk/getGuildPlayerGeneralInfo", {{"target_player_id", one.player().id}})["me"]);
}

TEST_F(Together, ReadTheSameInAGroup) {
    // Collects the lines of a player's chats in the order of the mailbox, without those from
    // before the test.
    const auto talk = [](PlainClient& reader) {
        std::vector<std::string> lines;
        for (const Json& entry : mailsOf(reader.player()))
            if (entry["kind"] == Box::chat && numberIn(entry["mail"], "create_time") >= PlainClient::start)
                lines.push_back(entry["mail"]["msg"]);
        return lines;
    };
    // The third in the group is a made-up ally, who answers each line. The waits give time for
    // that answer.
    const Json madeUp = madeUpAllies(world, one.player()).front()["Player"]["nick"];
    constexpr int toGroup = 2;
    ask(one, "Mail/chat",
        {{"type", toGroup}, {"toPlayer", {other.player()["Player"]["nick"], madeUp}}, {"msg", "明日出兵？"}});
    wait(5);
    // The first message names the people, but the reply is addressed to the number of the group
    // that came with it.
    const Json group = mailsOf(other.player()).back()["mail"]["connect_id"];
    ask(other, "Mail/chat", {{"type", toGroup}, {"toPlayer", group}, {"msg", "好"}});
    wait(5);
    ask(other, "Mail/groupQuit", {{"groupId", group}});
    const std::vector<std::string> all = talk(one);
    ASSERT_EQ(all.size(), 5) << "two lines, an answer to each, and a note that a member has left";
    // The second player has left before the note about it is written, so this mailbox ends one
    // line earlier: four lines against five.
    EXPECT_EQ(talk(other), std::vector(all.begin(), all.end() - 1));
}

TEST_F(Together, TheStoreOfAStrangeAllianceHasGoods) {
    const Json noFields = Json::object();
    Call call{world, other.player(), noFields, now};
    // Takes the player out of the old alliance first, as joining is meant for somebody who has
    // none.
    other.player()["Guild"] = {{"id", 0}};
    joinAlliance(call, 201);
    other.player()["Player"]["guild_coin"] = 1'000'000;
    // There is nothing more to compare: ask itself fails the test if the purchase is refused.
    ask(other, "Guild/shopBuy", {{"itemId", other.block("GuildShop", now)[0]["item_id"]}, {"itemNum", 1}});
}

TEST_F(Together, FindTheirStoreFilledAnewTheNextDay) {
    const Json good = one.block("GuildShop", now)[0];
    // Looks into the store as the second player, while the first one buys. A good that is no
    // longer listed counts as none left.
    const auto left = [&] {
        Json goods = other.block("GuildShop", now);
        const Json* entry = findBy(goods, "item_id", numberIn(good, "item_id"));
        return entry ? numberIn(*entry, "num") : 0;
    };
    one.player()["Player"]["guild_coin"] = 1'000'000;
    ask(one, "Guild/shopBuy", {{"itemId", good["item_id"]}, {"itemNum", good["num"]}});
    ASSERT_EQ(left(), 0);
    // No tick follows the leap, so the store has to be filled when somebody looks into it.
    now += 86'400;
    EXPECT_EQ(left(), numberIn(good, "num"));
}

TEST_F(Together, TheirFlagChangesOverEverythingTheyHave) {
    const Json before = castleOf(one, other);
    giveRank(one.player(), leader);
    ask(one, "guild/alterGuild", {{"type", 4}, {"icon_id", 1005}});
    // A higher version is what shows that the castle on the map has changed, though the request
    // was about the alliance.
    EXPECT_GT(castleOf(one, other)["rowversion"], before["rowversion"]);
}

TEST_F(Together, TheThroneWaitsForALeaderWhoComesBackLater) {
    constexpr int twoHours = 2 * 3600;
    hastenKingWars(world);
    giveRank(one.player(), leader);
    const long long guild = numberIn(one.player()["Guild"], "id"), king = one.player().id;
    one.player()["Guild"]["leader_player_id"] = king;
    ask(one, "King/getInfo");
    // Puts a war of 600 seconds into the past, over for 100 seconds and won by this alliance.
    // update replaces King as a whole, so nothing of an earlier king stays behind.
    one.player().hidden["kingWar"].update(
        {{"start", now - 700}, {"end", now - 100}, {"King", {{"status", 3}, {"guild_id", guild}}}});
    // Far longer than the war itself. The crown must still wait for the alliance that won it, and
    // its leader can then take it.
    now += twoHours;
    EXPECT_EQ(ask(one, "King/getInfo")["King"]["guild_id"], guild);
    ask(one, "King/appointKing", {{"target_player_id", king}});
    EXPECT_EQ(ask(one, "King/getInfo")["King"]["player_id"], king) << "a king reigns for a while";
}

// Lets the friends' alliance win the war for the throne. The first friend has to choose the king.
void winThrone(Together& friends) {
    Player& head = friends.one.player();
    giveRank(head, leader);
    // Both accounts have to name the same leader, since each holds a record of its own.
    for (PlainClient* who : {&friends.one, &friends.other}) who->player()["Guild"]["leader_player_id"] = head.id;
    friends.ask(friends.one, "King/getInfo");
    head.hidden["kingWar"].update({{"start", friends.now - 700},
                                   {"end", friends.now - 100},
                                   {"King", {{"status", 3}, {"guild_id", head["Guild"]["id"]}}}});
}

TEST_F(Together, TheLeaderIsRemindedUntilAKingIsChosen) {
    winThrone(*this);
    // Counts the notices that call for a new king. Looking empties the queue for both players, so
    // one call covers the time since the last.
    const auto reminders = [&](PlainClient& who) {
        return std::ranges::count_if(heard(who, "round_message"), [](const Json& cry) {
            return cry["data"].value("gm_notice", "").find("推选新王") != std::string::npos;
        });
    };
    world.takePushes();
    wait(200);
    EXPECT_GE(reminders(one), 2);
    ask(one, "King/appointKing", {{"target_player_id", other.player().id}});
    // Throws away what came up to the appointment, so the 200 seconds that follow are judged
    // alone.
    world.takePushes();
    wait(200);
    EXPECT_EQ(reminders(one), 0);
    // The king was chosen in the first player's name, and the second player's record of the war
    // must know it too.
    EXPECT_EQ(other.player().hidden["kingWar"]["King"]["player_id"], other.player().id);
}

TEST_F(Together, TheKingsAppointmentsAreToldByMail) {
    winThrone(*this);
    ask(one, "King/appointKing", {{"target_player_id", one.player().id}});
    constexpr int general = 2;
    ask(one, "King/appointment", {{"nick", other.player()["Player"]["nick"]}, {"jobId", general}});
    ASSERT_TRUE(letter(other, MailType::KingAppoint));
    EXPECT_EQ((*letter(other, MailType::KingAppoint))["data"]["target_player_job"], general);
    // The king makes the appointment and gets no such letter, neither for this office nor for his
    // own crown.
    EXPECT_FALSE(letter(one, MailType::KingAppoint));
}

}  // namespace standin::together_alliance_test

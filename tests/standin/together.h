/*
 * Gives tests one world, two clients that have entered it, and a clock that moves only when a test
 * moves it. Requests go through ask, which expects success; a test that wants a refusal calls the
 * client's own ask and reads the code. What the server sends unasked is collected in the world
 * until heard or takePushes fetches it. The other helpers read the players' records or put a
 * question that several tests need.
 */
#pragma once
#include <gtest/gtest.h>

#include "core/Consts.h"
#include "data/worldmap.h"
#include "host/files.h"
#include "programs/checkout.h"
#include "standin/land.h"
#include "standin/post.h"
#include "standin/rallies.h"
#include "tests/standin/plain_client.h"

namespace standin {

// Two players on one server. Each meets the results of what the other does.
struct Together : testing::Test {
    static constexpr int army = 501;

    World world;
    std::int64_t now = PlainClient::start;
    PlainClient one{world, "88001_qirv"}, other{world, "88002_qirv"};

    explicit Together(bool grown = true) {
        host::files::appendSearchPath(checkout::res());
        world.accountsBeginGrown = grown;
        for (PlainClient* who : {&one, &other}) who->enter();
        wait(2);
    }

    // Ticks once for each second, so nothing that falls due on the way is passed over. A test that
    // adds to now itself makes the server miss that time.
    void wait(int seconds) {
        for (; seconds > 0; --seconds) world.tick(++now);
    }
    Json ask(PlainClient& who, const char* method, const Json& fields = Json::object()) {
        const Json reply = who.ask(method, fields, now);
        EXPECT_EQ(reply["code"], 0) << method;
        return reply["data"];
    }
    // The pushes of that type to the player since the last look.
    std::vector<Json> heard(PlainClient& who, std::string_view type) {
        // Empties the queue for both players and all types. Whatever doesn't match is lost, so a
        // second look for another type or player finds nothing of the same moment.
        std::vector<Json> all;
        for (const World::Push& push : world.takePushes())
            if (push.player == who.player().id && push.body.value("type", "") == type) all.push_back(push.body);
        return all;
    }
    // Logs the player in on the push channel. Returns the id by which the server knows the connection.
    long long takeLine(PlainClient& who) {
        const long long id = who.player().id;
        long long line = 0;
        world.answerPush(line, Consts::NetMsg::LoginReq,
                         {{"player_id", id}, {"hash_code", host::md5(std::to_string(id))}}, now);
        return line;
    }
    Json castleOf(PlainClient& owner, PlainClient& viewer) {
        const Json& lord = owner.player()["Player"];
        const int area = areaAt(numberIn(lord, "x"), numberIn(lord, "y"));
        const Json block = ask(viewer, "map/showBlockNQueue", {{"blockList", {area}}, {"queueList", {area}}})["block"];
        // Null if the viewer's answer doesn't contain the castle.
        return block["Map"].value(std::to_string(owner.player().id), Json());
    }
    Json& armyOf(PlainClient& who) { return who.player()["PlayerArmy"][std::to_string(army)]; }
    Json startRally(PlainClient& leader) {
        // Attacks the first home without a shield and stops there, so one rally is begun.
        for (const Landmark& mark : landmarksOf(50 * areas + 52))
            if (mark.kind == data::m_MapOriginType::player_home && !isShielded(mark)) {
                ask(leader, "map/startGather", {{"x", mark.x}, {"y", mark.y}, {"armyId", army}, {"time", 1}});
                break;
            }
        return ralliesOf(leader.player()).back()[0];
    }
    Json ralliesSeenBy(PlainClient& who) { return ask(who, "Army/warArmyInfo")["gatherArmy"]; }
    Json* letter(PlainClient& to, MailType type) {
        // Letters dated before the start of the test are passed over. The pointer leads into the
        // player's mailbox, so use it before more mail comes.
        for (Json& kept : mailsOf(to.player()))
            if (kept["mail"]["type"] == type && numberIn(kept["mail"], "create_time") >= PlainClient::start)
                return &kept["mail"];
        return nullptr;
    }
};

}  // namespace standin

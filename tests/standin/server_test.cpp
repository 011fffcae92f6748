#include "standin/server.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "core/versionConfig.h"
#include "data/tables.h"
#include "host/cipher.h"
#include "host/digest.h"
#include "host/files.h"
#include "programs/checkout.h"
#include "standin/battles.h"
#include "standin/encounters.h"
#include "standin/marches.h"
#include "standin/rules.h"
#include "tests/standin/plain_client.h"

namespace {

using standin::Json;
using standin::numberIn;
using standin::World;

using Client = PlainClient;

constexpr std::int64_t now = PlainClient::start;

class Standin : public testing::Test {
protected:
    Standin() { host::files::appendSearchPath(checkout::res()); }
    World world;
};

constexpr int hall = 1015, wall = 1016;

TEST_F(Standin, RaisesABuildingForItsPriceAndInItsTime) {
    Client client(world);
    client.player()["Player"].update({{"gold", 1'000'000}, {"food", 1'000'000}, {"wood", 1'000'000}});
    const data::Build& next = *data::buildAt(1, 2);

    const Json reply = client.ask("build/lvUp", {{"position", hall}});
    ASSERT_EQ(reply["code"], 0);
    EXPECT_EQ(reply["data"]["status"], 2);
    EXPECT_EQ(reply["basic"]["Player"]["gold"], 1'000'000 - next.cost[0].value);
    EXPECT_NE(client.ask("build/lvUp", {{"position", wall}})["code"], 0) << "one queue, one building";

    EXPECT_EQ(client.building(hall, now + next.construction_time - 1)["build_level"], 1);
    const Json raised = client.building(hall, now + next.construction_time);
    EXPECT_EQ(raised["build_level"], 2);
    EXPECT_EQ(raised["build_id"], "1002");
    EXPECT_EQ(raised["status"], 1);
}

TEST_F(Standin, GivesBackHalfOfWhatACalledOffUpgradeCost) {
    Client client(world);
    client.player()["Player"].update({{"gold", 1'000'000}, {"food", 1'000'000}});
    client.player()["PlayerBuff"]["build_cost_reduce"] = {{"v", 5000}};
    client.ask("build/lvUp", {{"position", hall}});
    const long long left = numberIn(client.player()["Player"], "gold");
    EXPECT_EQ(left, 1'000'000 - data::buildAt(1, 2)->cost[0].value / 2);
    EXPECT_EQ(client.ask("build/cancel", {{"position", hall}})["data"]["status"], 1);
    EXPECT_EQ(numberIn(client.player()["Player"], "gold"), left + (1'000'000 - left) / 2);
    EXPECT_NE(client.ask("build/cancel", {{"position", hall}})["code"], 0);
}

TEST_F(Standin, TakesNothingForWhatItRefuses) {
    Client client(world);
    client.player()["Player"].update({{"gold", 1'000'000}, {"food", 0}, {"wood", 0}, {"stone", 0}, {"iron", 0}});
    client.ask("common/ntpdate", {});  // what a first request brings by itself
    const Json before = client.player().blocks;
    EXPECT_NE(client.ask("build/lvUp", {{"position", wall}})["code"], 0);
    EXPECT_NE(client.ask("soldier/recruit", {{"position", 1003}, {"soldierId", 10001}, {"num", 50}})["code"], 0);
    EXPECT_NE(client.ask("no/such", {})["code"], 0);
    EXPECT_EQ(client.player().blocks, before);
}

TEST_F(Standin, TrainsSoldiersThatAreFetchedWhenDone) {
    Client client(world);
    const auto held = [&] {
        Json soldiers = client.block("PlayerSoldier");
        const Json* record = standin::findBy(soldiers, "soldier_id", 10001);
        return record ? numberIn(*record, "num") : 0;
    };
    const long long before = held();
    const Json camp = client.ask("soldier/recruit", {{"position", 1003}, {"soldierId", 10001}, {"num", 50}})["data"];
    const std::int64_t end = numberIn(camp, "work_finish_time");
    EXPECT_GT(end, now);
    EXPECT_NE(client.ask("soldier/finishRecruit", {{"position", 1003}}, end - 1)["code"], 0);
    EXPECT_EQ(client.ask("soldier/finishRecruit", {{"position", 1003}}, end)["code"], 0);
    EXPECT_EQ(held(), before + 50);
}

TEST_F(Standin, LetsBuffsServeTheArmies) {
    standin::Player& player = Client(world).player();
    const auto twice = [&](std::string name) { player["PlayerBuff"][name] = {{"v", 10000}, {"tmp", Json::array()}}; };
    const auto send = [&](int type) { return standin::sendOut(player, 1, type, 100, 100, 0, now); };
    const auto way = [&](int type) { return numberIn(send(type), "end_time") - now; };
    const auto gathered = [&](std::int64_t seconds) {
        Json march = send(101);
        standin::unpack(player, march, now);
        standin::packUp(player, march, now + seconds);
        return march["carried"].front().get<long long>();
    };
    const auto beatsMore = [&] {
        const standin::Party foe{{{.nick = "foe", .troops = {standin::troopOf(0, 10001, 150)}}}};
        return standin::fight(standin::partyOf(player, {standin::troopOf(0, 10001, 100)}), foe).won;
    };
    player["PlayerArmyUnit"] = Json::array({{{"army_id", 1}, {"soldier_id", 10001}, {"soldier_num", 20}}});
    const long long plainWay = way(101), inASecond = gathered(1), load = gathered(3600);
    EXPECT_FALSE(beatsMore());

    for (const char* name : {"march_speed", "move_to_npc_speed", "weight_plus"}) twice(name);
    for (const std::string resource : {"gold", "food", "wood", "stone", "iron"})
        twice("collect_" + resource + "_speed");
    for (const std::string figure : {"atk", "def", "life"}) twice("infantry_" + figure + "_plus");
    EXPECT_EQ(way(101), plainWay / 2);
    EXPECT_EQ(way(201), plainWay / 4);
    EXPECT_EQ(gathered(1), 2 * inASecond);
    EXPECT_EQ(gathered(3600), 2 * load);
    EXPECT_TRUE(beatsMore());
}

TEST_F(Standin, GivesSpentStaminaBackWithTime) {
    Client client(world);
    const auto spend = [&](long long points, std::int64_t at) {
        const Json fields;
        standin::Call call{world, client.player(), fields, at};
        standin::pay(call, Consts::AllCurrencyType::Move, points);
        return numberIn(client.player()["Player"], "move");
    };
    const long long full = numberIn(client.player()["Player"], "move_max");
    EXPECT_EQ(spend(full, now), 0);
    EXPECT_THROW(spend(5, now), standin::Refused);
    EXPECT_EQ(spend(5, now + 7 * 24 * 3600), full - 5) << "and never more than he can hold";
}

TEST_F(Standin, LetsOneDeviceInAtATime) {
    Client first(world), second(world);
    first.enter();
    EXPECT_EQ(first.ask("data/index")["code"], 0);
    second.enter();
    EXPECT_EQ(first.ask("data/index")["code"], 9999);
    EXPECT_EQ(second.ask("data/index")["code"], 0);
}

TEST_F(Standin, FindsEveryPlayerAgain) {
    const auto folder = std::filesystem::temp_directory_path() / ("standin-" + std::to_string(getpid()));
    std::filesystem::remove_all(folder);
    Json before;
    {
        World kept(folder.string());
        Client client(kept), elsewhere(kept, "88002_qirv");
        client.enter();
        elsewhere.enter();
        client.ask("player/updatePushTag", {{"pushTag", {4}}});
        before = client.player().blocks;
    }
    World found(folder.string());
    Client client(found);
    EXPECT_EQ(client.player().blocks, before);
    EXPECT_EQ(client.block("Player")["push_tag"], Json::array({4}));
    Client newcomer(found, "88003_qirv");
    EXPECT_NE(newcomer.player().id, Client(found, "88002_qirv").player().id);
    std::filesystem::remove_all(folder);
}

TEST_F(Standin, KeepsTheServersApart) {
    World apart;
    Client client(apart);
    const long long id = client.block("Player")["id"];
    const Json there = client.ask("s2/data/index", {{"name", {"Player"}}})["data"]["Player"];
    EXPECT_EQ(there["server_id"], 2);
    EXPECT_NE(there["id"], id);
    const Json played =
        Json::parse(apart.serve({"/login_server/getPlayerServerList", "", "uuid=88001_qirv"}, double(now)).text);
    EXPECT_EQ(played["list"].size(), 2);
}

// ---- the account platform

class Platform {
public:
    explicit Platform(World& world) : world_(world) {}

    // `fields` are the signed ones, in order.
    Json ask(const std::string& path, const std::vector<std::pair<std::string, std::string>>& fields,
             std::int64_t at = now, const std::string& key = versionConfig().userPlatformSignKey) {
        std::string query, text;
        for (const auto& [name, value] : fields) {
            query += name + "=" + host::percentEncode(value) + "&";
            text += value;
        }
        const std::string source = versionConfig().userPlatformSource, time = std::to_string(at);
        query += "source=" + source + "&timestamp=" + time + "&skey=" + host::sha1(text + source + time + key);
        return Json::parse(world_.serve({"/account" + path, query, ""}, double(now)).text);
    }
    static std::string secret(const std::string& password) {
        return host::encrypt(password, versionConfig().userPlatformPasswordKey);
    }

private:
    World& world_;
};

TEST_F(Standin, RegistersAnAccountAndKnowsItAgain) {
    Platform platform(world);
    const auto account = [&](const char* password) {
        return std::vector<std::pair<std::string, std::string>>{{"user_account", "lord & lady"},
                                                                {"password", Platform::secret(password)}};
    };
    ASSERT_EQ(platform.ask("/auth/register/", account("secret1"))["status"], "success");
    EXPECT_EQ(platform.ask("/auth/register/", account("secret1"))["message"], "1003");
    EXPECT_EQ(platform.ask("/auth/login.php", account("secret2"))["message"], "1002");
    EXPECT_EQ(platform.ask("/auth/login.php", account("secret1"), now, "WRONG")["message"], "1012");
    EXPECT_EQ(platform.ask("/auth/login.php", account("secret1"), now - 3600)["message"], "1013");
    EXPECT_EQ(world.shared.dump().find("secret1"), std::string::npos) << "no password is kept";

    const Json in = platform.ask("/auth/login.php", account("secret1"));
    const std::string body = "json=" + Json{{"sessionId", in["user_token"]}, {"channel", "qirv"}}.dump();
    const Json verified = Json::parse(world.serve({"/login_server/login", "", body}, double(now)).text)["returnMsg"];
    EXPECT_EQ(verified["status"], "success");
    EXPECT_EQ(verified["uid"], "88001");
}

TEST_F(Standin, BindsAQuickAccountToAPhoneThatAnsweredItsCode) {
    Platform platform(world);
    const Json quick = platform.ask("/auth/registerQuick.php", {});
    const std::string guest = quick["user_account"], phone = "13800138000";
    const auto bind = [&] {
        return platform.ask("/mobileauth/bindMobile/", {{"user_account", guest},
                                                        {"country_code", "86"},
                                                        {"password", Platform::secret(quick["password"])},
                                                        {"user_account_new", phone},
                                                        {"password_new", Platform::secret("another1")}});
    };
    EXPECT_EQ(bind()["message"], "1007");
    platform.ask("/mobileauth/getVerification/", {{"user_account", phone}, {"country_code", "86"}});
    const std::string code = world.shared["phoneCodes"][phone]["code"];
    const auto verify = [&](const std::string& code) {
        return platform.ask("/mobileauth/verify/",
                            {{"user_account", phone}, {"country_code", "86"}, {"password_code", code}});
    };
    EXPECT_EQ(verify("0")["message"], "1007");
    EXPECT_EQ(verify(code)["status"], "success");
    EXPECT_EQ(bind()["status"], "success");
    EXPECT_EQ(platform.ask("/auth/login.php",
                           {{"user_account", phone}, {"password", Platform::secret("another1")}})["status"],
              "success");
}

}  // namespace

/*
 * Sends a player through a list of paid errands while the test server spoils one request of each,
 * then compares the belongings on the server, in the client and in a calculated expectation. Each
 * trouble gets its own test, which walks the whole list in a single Play, so an errand starts from
 * the world its predecessors left behind. The expectation comes from a copy of the server's world
 * taken before the errand, on which the request is carried out once. A second test cuts the
 * network altogether and counts the alarms.
 */
#include "core/Consts.h"
#include "core/localization.h"
#include "core/vhHttpEx.h"
#include "data/settings.h"
#include "data/worldmap.h"
#include "doors/frame.h"
#include "doors/items.h"
#include "game/city/homeMapLayer.h"
#include "game/world/MapLayer.h"
#include "host/clock.h"
#include "kit/BaseLayer.h"
#include "state/ArmyMode.h"
#include "state/BagMode.h"
#include "state/PlayerBuildMode.h"
#include "state/PlayerMode.h"
#include "state/requestManager.h"
#include "tests/play/play.h"
#include "tests/play/worlds.h"

namespace rough_road_test {

// The road of the first hour, with a server that misbehaves at each request that costs something. The player is told,
// and taps again when nothing has happened. In the end the player has paid once and got the goods.

using Mischief = standin::World::Mischief;

// Positions in the city. They also name the controls: tapPlace taps "1003" for the barracks.
constexpr int barracks = 1003, farm = 3004, clearing = 3005, mine = 5002, ripeField = 3001;
// The numbers end the names of the menu's buttons, so levelUp is tapped as "menu_102".
enum Menu { levelUp = 102, speedUpByItem = 104, finishForGems = 105, moreForGems = 121 };

// The result is null where nothing is built, which is how the errand for a new building tells that
// it is done. The other signs dereference it and need a building at their place.
PlayerBuildMode::Build at(int place) { return g_PlayerBuildMode->FindBuild_Place(place); }

// The place is brought to the centre first, and the wait lets the map arrive there before the tap.
void tapPlace(Play& play, int place) {
    homeMapLayer::moveToCenterForGuide(place);
    play.wait(1).tap(std::to_string(place)).wait(1);
}
void choose(Play& play, int place, Menu menu) {
    tapPlace(play, place);
    play.tap("menu_" + std::to_string(menu)).wait(0.2);
}
void leaveWindows(Play& play) {
    // The bound keeps a window that won't close from holding the test forever.
    constexpr int most = 10;  // windows on top of each other
    for (int i = 0; i < most && play.shows("btn_close"); ++i) play.tap("btn_close").wait(0.2);
}

// The player's belongings, as the server has them and as the client shows them.
struct Purse {
    // purseOf and shownPurse fill the first four fields by position, so their order matters. The
    // last three are summed up from zero. Levels, items and armies are the goods, the rest is
    // mostly the price, so one comparison covers both paying and getting.
    long long gold = 0, food = 0, gems = 0, stamina = 0, items = 0, levels = 0, armiesOut = 0;
    // A new field takes part in the comparison by itself, but it has to be filled in both purseOf
    // and shownPurse.
    bool operator==(const Purse&) const = default;
};
std::ostream& operator<<(std::ostream& out, const Purse& p) {
    return out << p.gold << " gold, " << p.food << " food, " << p.gems << " gems, " << p.stamina << " stamina, "
               << p.items << " items, " << p.levels << " levels, " << p.armiesOut << " armies out";
}
Purse purseOf(const standin::Player& player) {
    const standin::Json& lord = player.blocks.at("Player");
    // The server keeps two kinds of gems, and the client shows one number. With 30 of one and 20
    // of the other, the purse holds 50.
    Purse purse{lord["gold"], lord["food"], lord["rmb_gem"].get<long long>() + lord["gift_gem"].get<long long>(),
                lord["move"]};
    // Adds up the pieces and not the entries: stacks of 3 and 4 count as 7, so using one piece
    // shows.
    for (const auto& item : player.blocks.at("PlayerItem")) purse.items += item["num"].get<long long>();
    for (const auto& building : player.blocks.at("PlayerBuild"))
        purse.levels += building["build_level"].get<long long>();
    for (const auto& army : player.blocks.at("PlayerArmy")) purse.armiesOut += army["status"].get<long long>();
    return purse;
}
// Has to count in the same way as purseOf, or the final comparison of client and server would fail
// without any fault in the game.
Purse shownPurse() {
    const auto lord = g_PlayerMode->GetData();
    Purse purse{lord->gold, lord->food, g_PlayerMode->getDiamonds(), lord->move};
    for (const auto& [id, item] : *g_BagMode->GetData()) purse.items += item.num;
    for (const auto& [id, building] : *g_PlayerBuildMode->GetData()) purse.levels += building.build_level;
    for (const auto& [id, army] : *g_ArmyMode->GetData()) purse.armiesOut += army.status;
    return purse;
}

// Somewhere on the world map.
void tapRobbers(Play& play) {
    for (const auto& [id, build] : g_worldMap->sync()->getCurrentAreaDatas().Map) {
        if (build.map_element_origin_id != data::m_MapOriginType::monster_small) continue;
        // A copy, so that the record doesn't hang on the map's entry while the view moves. The
        // return below also ends the loop before the map is read again.
        const BuildServerData robbers = build;
        g_worldMap->changeBigTileIndex_Manual({robbers.x, robbers.y}, false);
        g_worldMap->onClickBuild_buildServerData(robbers);
        play.wait(1);
        return;
    }
    // This marks the test as failed but doesn't stop it, so the errand's remaining taps still
    // follow.
    ADD_FAILURE() << "no robbers in sight";
}

// The functions are plain pointers, so the lambdas in the table can't capture anything and reach
// the game through Play or the global managers.
struct Errand {
    const char* what;
    const char* request;
    void (*go)(Play&);    // the player's taps
    long long (*sign)();  // a number that changes when the player sees that the errand is done
    void (*prepare)(Play&) = [](Play&) {};
};
// The order matters. The first errand starts the upgrade of the barracks that the second shortens
// and the third ends. The hunt comes last because its preparation leaves the city, where the other
// errands have their places.
constexpr Errand road[] = {
    {"an upgrade", "build/lvUp",
     [](Play& play) {
         choose(play, barracks, levelUp);
         play.tap("btn_start");
     },
     [] { return static_cast<long long>(at(barracks)->status); }},
    {"speed-up by items", "build/accelerate",
     [](Play& play) {
         choose(play, barracks, speedUpByItem);
         play.tap("btn_ok");
     },
     [] { return at(barracks)->build_finish_time; }},
    {"the free end of an upgrade", "build/accelerate", [](Play& play) { tapPlace(play, barracks); },
     [] { return static_cast<long long>(at(barracks)->build_level); }},
    {"an upgrade for gems", "build/lvUp",
     [](Play& play) {
         choose(play, farm, levelUp);
         play.tap("btn_fast").wait(0.5).tap("btn_ok");
     },
     [] { return static_cast<long long>(at(farm)->build_level); }},
    {"the rest of an upgrade for gems", "build/accelerate",
     [](Play& play) {
         choose(play, farm, finishForGems);
         play.wait(0.5).tap("btn_ok");
     },
     [] { return static_cast<long long>(at(farm)->build_level); },
     [](Play& play) {
         // Starts an ordinary upgrade so that there is a rest to pay for. This happens before the
         // trouble is set and before the world is copied, so its price isn't counted against the
         // errand.
         choose(play, farm, levelUp);
         play.tap("btn_start").wait(0.5);
     }},
    {"a new building", "build/construct",
     [](Play& play) {
         tapPlace(play, clearing);
         play.tap("btn_build").wait(0.3).tap("btn_start");
     },
     [] { return at(clearing) ? 1LL : 0LL; }},
    {"a harvest", "build/gainResource", [](Play& play) { tapPlace(play, ripeField); },
     [] { return at(ripeField)->resource_start_time; }},
    {"a better yield for gems", "build/increaseProduce",
     [](Play& play) {
         choose(play, mine, moreForGems);
         play.wait(0.5).tap("btn_ok");
     },
     [] { return at(mine)->ex_addition_end_time; }},
    {"an item", "Item/use",
     [](Play& play) {
         UseResourceView::show(Consts::AllCurrencyType::Food);
         // The sign for this errand falls instead of rising. That is enough, because signs are
         // compared only for being different.
         play.wait(0.3).tap("Button_use").wait(0.3).tap("btn_use").wait(0.3).tap("btn_ok2");
     },
     [] { return shownPurse().items; }},
    {"a hunt", "map/gotoAttackNpc",
     [](Play& play) {
         tapRobbers(play);
         play.tap("btn_attack").wait(0.5).tap("btn_march");
     },
     [] { return shownPurse().armiesOut; },
     [](Play& play) {
         changeMapScene::changeToWorld(true);
         play.wait(1);
     }},
};

// The player's belongings after a request was carried out exactly once, in a fresh world.
Purse afterOnce(standin::World before, const char* request, const standin::Json& fields) {
    // The world was passed by value, so the request runs on a copy and play.server stays as it is.
    // Its own timestamp goes along, so the call is reckoned for the moment at which the client
    // sent it.
    standin::Player& player = before.players.begin()->second;
    standin::Call call{before, player, fields, fields["timestamp"]};
    before.run(request, fields, call);
    return purseOf(player);
}

// The message is a function so that its text is looked up while the test runs, not when the table
// is built.
struct Trouble {
    const char* name;
    Mischief mischief;
    std::string (*says)();  // null when the player needs no message
};
void PrintTo(const Trouble& trouble, std::ostream* out) { *out << trouble.name; }
// The server sends this code and the expected text is looked up by the same number, so the two
// can't drift apart.
constexpr int queueFull = 10022;
std::string netError() { return g_tr("msgBox_netError"); }
std::string dataError() { return g_tr("msgBox_netDataError"); }
const Trouble troubles[] = {
    {"Late", {.kind = Mischief::late}, netError},
    {"CutOff", {.kind = Mischief::cut}, netError},
    {"ServerError", {.kind = Mischief::status, .number = 503}, netError},
    {"NoJson", {.kind = Mischief::notJson}, dataError},
    {"Nothing", {.kind = Mischief::empty}, dataError},
    {"NoCode", {.kind = Mischief::noCode}, dataError},
    {"TextAsCode", {.kind = Mischief::textCode}, [] { return g_tr("msgBox_unknowError"); }},
    {"Refusal",
     {.kind = Mischief::code, .number = queueFull},
     [] { return data::errorText(queueFull, localization::language()).value(); }},
    {"MissingBlock", {.kind = Mischief::missingBlock, .block = "Player"}, nullptr},
};

class RoughRoad : public testing::TestWithParam<Trouble> {};

// Ends when the player has read about the trouble and closed the message.
void rideOut(Play& play, const Trouble& trouble) {
    const std::string word = trouble.says ? trouble.says() : "";
    bool told = !trouble.says;
    // Steps of a quarter of a second, 14 seconds at most. Once the message has been seen, the loop
    // still runs until more than a second has passed: a trouble without a message takes five
    // steps, or 1.25 seconds.
    for (double waited = 0; waited < 14 && !(told && waited > 1); waited += 0.25) {
        play.wait(0.25);
        // What was seen once stays true, even if the message vanishes by itself before the loop
        // ends.
        told |= !word.empty() && play.sees(word);
    }
    EXPECT_TRUE(told) << "the player isn't told: " << word;
    // Only these two messages are closed with btn_ok here. The other texts get no tap.
    if (play.sees(netError()) || play.sees(dataError())) play.wait(0.4).tap("btn_ok").wait(0.5);
}

TEST_P(RoughRoad, CostsWhatASmoothOneDoes) {
    Play play(aGrownPlayer([](standin::Player& player) {
        for (const char* currency : {"gold", "food", "wood", "stone", "iron", "gift_gem"})
            player["Player"][currency] = 90'000'000;
        player["PlayerBuff"].erase("build_queue");
        player["Player"]["monster_lv"] = 60;  // so that every robber can be fought
        player["Guild"] = {{"id", 0}};        // without an alliance there are no allies to ask for help
        for (auto& building : player["PlayerBuild"]) {
            building["status"] = 1;
            // The other buildings start producing now, while the ripe field keeps its earlier
            // time, so that there is something to harvest.
            if (building["position"] != ripeField)
                building["resource_start_time"] = static_cast<std::int64_t>(host::clock::wall());
        }
    }));
    g_sceneManager->setScene(sceneMode::game);
    play.wait(1);
    leaveWindows(play);

    for (const Errand& errand : road) {
        SCOPED_TRACE(errand.what);
        errand.prepare(play);
        leaveWindows(play);
        // Brings the client level with the server, so that the sign, read from the client, and the
        // copy of the server's world describe the same state.
        g_requestManager->RequestPlayer();
        const long long sign = errand.sign();
        const standin::World before = play.server;

        Mischief mischief = GetParam().mischief;
        // The trouble is aimed at the errand's own request and has to be set before the taps that
        // send it.
        mischief.path = errand.request;
        play.server.misbehave(mischief);
        errand.go(play);
        rideOut(play, GetParam());
        leaveWindows(play);
        // An unchanged sign is the player's only reason to tap again. If the lost request did take
        // effect and the client has noticed, a second round would pay twice.
        if (errand.sign() == sign) {  // nothing has happened, so the player tries again
            play.wait(4);             // by now a tapped bubble is back
            errand.go(play);
            play.wait(1);
            leaveWindows(play);
        }
        EXPECT_NE(errand.sign(), sign) << "never done";
        // Here the answer came without the Player block and without a message, so the client has
        // to fetch the player before its purse can be compared.
        if (!GetParam().says) g_requestManager->RequestPlayer();
        const Purse held = purseOf(play.server.players.begin()->second);
        // If an errand costs 100 gold and the player had 1000, both sides must say 900. A retry
        // that was charged again would leave 800 and fail here.
        EXPECT_EQ(held, afterOnce(before, errand.request, play.server.last(errand.request)));
        EXPECT_EQ(shownPurse(), held);
    }
}

INSTANTIATE_TEST_SUITE_P(With, RoughRoad, testing::ValuesIn(troubles),
                         [](const auto& info) { return std::string(info.param.name); });

// Without a line the game keeps asking for news. The player is told once, and again when a request of the player's own
// is lost.
TEST(LostLine, IsToldOnceForWhatTheGameAsksByItself) {
    for (const bool outside : {false, true}) {
        SCOPED_TRACE(outside ? "on the world map" : "in the city");
        Play play(aGrownPlayer());
        g_sceneManager->setScene(sceneMode::game);
        if (outside) changeMapScene::changeToWorld(true);
        play.wait(3);
        leaveWindows(play);
        // The line goes dead only after the scene has loaded and its windows are closed, so that
        // the count starts from a quiet game.
        host::http::playNetwork([](const auto&) { return host::http::Played{{.failure = "no line"}}; });
        const auto alarm = [] { return g_sceneManager->root(SceneManager::topMsgBox)->find("btn_ok"); };
        int told = 0;
        for (int second = 0; second < 60; ++second) {
            // Closing the message lets a second one be noticed and counted. An alarm left open
            // would be counted anew each second.
            if (const stage::Node* ok = alarm()) ++told, play.tapAt(ok->toWorld({20, 20}));
            play.wait(1);
        }
        EXPECT_LE(told, 1);
        BaseLayer& window = *openWindow<BaseLayer>();
        // The panel covers the window, so the tap in its middle sends a request that belongs to
        // the player, and this one has to raise the alarm.
        BaseLayer::actOn(*window.make<stage::Panel>(stage::Size{1280, 720}),
                         [&window] { window.post("Player/viewAttackArmy"); });
        play.tapAt({640, 360}).wait(1);
        EXPECT_TRUE(alarm());
        // The failing network must not outlast this round, since the next one loads a scene again.
        host::http::playNetwork([](const auto&) { return host::http::Played{}; });
    }
}

}  // namespace rough_road_test

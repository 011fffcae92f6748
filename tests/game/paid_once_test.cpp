#include <algorithm>
#include <set>
#include <sstream>

#include "game/gods/GodGeneralEnhance.h"
#include "game/observatory/CornucopiaView.h"
#include "standin/rules.h"
#include "state/BagMode.h"
#include "state/ExpeditionData.h"
#include "state/PlayerMode.h"
#include "state/requestManager.h"
#include "tests/pictures/gallery.h"
#include "tests/play/contest_steps.h"
#include "tests/play/network.h"
#include "tests/play/worlds.h"

// The orders beyond the first hour's road (rough_road_test.cpp) that cost something. Each is refused, then given again
// and its answer lost, then given once more by a player who can't know that it was carried out.
namespace {

using Tree = standin::Json;

struct Order {
    const char* method;  // in lower case
    const char* screen;  // of the gallery
    const char* way;     // controls that are tapped once, to get from there to the order
    const char* taps;    // those that give it; "row/control" is one inside another. Questions are answered with yes.
    void (*prepare)(Play&) = [](Play&) {};  // once the screen shows
};
void PrintTo(const Order& order, std::ostream* out) { *out << order.method; }

void noFreeSacrifice(Play& play) { play.player()["PlayerInfo"]["sacrifice_free_flag"] = 0; }
void noFreeMatch(Play& play) {
    play.player()["PkPlayerInfo"]["free_search_times_per_day"] = 0;
    g_expeditionData->RequestData();
}
void aVip(Play& play) { play.player()["Player"]["vip_level"] = 8; }
void aGodToTurn(Play& play) {
    play.tap("btn_close");
    GodGeneralEnhance::open(10050);
}
void aWholeSuit(Play& play) {
    play.tap("btn_close");
    for (int piece = 51001; piece <= 51006; ++piece) play.player()["PlayerItem"][std::to_string(piece)]["num"] = 2;
    g_BagMode->RequestData();
    CornucopiaView::open(3);
}
void medals(Play& play) {
    play.tap("btn_close");
    for (Tree& secret : play.player().hidden)
        if (secret.contains("archer")) secret["archer"]["medal"] = 9000;
    openContest(play, 1032);
}

const Order orders[] = {
    {"smithy/levelup", "forge_worn", "", "btn_advance"},
    {"smithy/rebuild", "forge_recast", "", "btn_recast"},
    {"smithy/split", "forge_decompose", "", "btn_decompose"},
    {"smithy/materialcombine", "forge_compose", "", "btn_compose btn_batch"},
    {"mill/additem", "workshop", "", "product_3"},
    {"mill/buyposition", "workshop", "", "wait_6/btn_lock"},
    {"pub/turngod", "god_conditions", "", "Button_hs", aGodToTurn},
    {"pub/generaladdexp", "god_level", "", "material_51021"},
    {"pub/starlvup", "god_level", "", "Button_starup"},
    {"pub/upgodskill", "god_skill", "", "btn_raise"},
    {"pub/upbattleskill", "god_battle_skills", "", "btn_raise"},
    {"pub/washbattleskill", "god_wash", "", "btn_wash"},
    {"pub/buyprisoner", "tavern", "", "btn_recruit"},
    {"pub/buyfragment", "tavern_pieces", "", "btn_buy_pieces btn_buy", aVip},
    {"player/treasurebowl", "observatory_meteors", "", "btn_ten"},
    {"player/sacrificetoheaven", "observatory_sacrifice", "", "btn_ten", noFreeSacrifice},
    {"pub/combinegodarmor", "observatory_combine", "", "btn_combine", aWholeSuit},
    {"pub/smeltinggodarmor", "observatory_smelt", "", "btn_smelt"},
    {"activity/growthbuy", "activity_fund", "", "btn_buy"},
    {"lottery/quickmoney", "activity_wealth", "", "btn_draw"},
    {"activity/wheelplay", "activity_wheel", "", "btn_one"},
    {"activity/doexchange", "activity_exchange", "", "offer_1/btn_exchange"},
    {"activity/dopanic", "activity_sale", "", "good_2/btn_buy"},
    {"player/sacrificetoheaven", "activity_sacrifice", "", "btn_ten", noFreeSacrifice},
    {"arrow/prearchery", "contest_archery", "", "btn_start"},
    {"arrow/buyarrow", "contest_arrows", "", "btn_buy10"},
    {"arrow/doexchange", "contest_archery", "btn_exchange", "good_1 btn_ok", medals},
    {"lottery/playergo", "contest_board", "", "Image_34"},
    {"lottery/playerdraw", "contest_cards_open", "", "card_1"},
    {"pk/pkmatch", "arena", "", "Button_3", noFreeMatch},
    {"guild/createguild", "alliance_founding", "edit_name=天下会 edit_short_name=天 edit_desc=来", "btn_create"},
    {"guild/alterguild", "alliance_flags", "", "flag_1005 btn_save"},
    {"guild/changecamp", "alliance_camp", "", "Button_d3"},
    {"guild/sciencedonate", "alliance_technology", "", "btn_donate_1"},
    {"guild/storeresource", "alliance_warehouse", "row_2/edit=5000", "btn_confirm"},
    {"guild_mission/cityshopbuy", "wars_shop", "", "buy_3001 btn_buy"},
    {"city_battle/sciencedonate", "wars_science", "", "btn_donate_3"},
    {"city_battle/signcitybattle", "wars_sign_up", "", "btn_sign_1"},
    {"cross/revive", "panel_revive", "", "btn_revive"},
};

constexpr const char* currencies[] = {"gold",       "food",  "wood",  "stone",   "iron",     "silver", "gift_gem",
                                      "guild_coin", "point", "feats", "xuantie", "jiangyin", "junzi"};

// Hears all that passes between client and server, and cuts the line when it is told to.
struct Line {
    explicit Line(Play& play) {
        host::http::playNetwork([this, &play](const host::http::Post& post) -> host::http::Played {
            host::http::Played played = answer(play.server, post);
            const std::string address = standin::lowered(post.address);
            const auto asks = [&](const std::string& method) {
                return address.find('/' + method + '?') != address.npos;
            };
            const Tree reply = Tree::parse(played.answer.text, nullptr, false);
            const bool isLost = asks(losing) && reply.value("code", 0) == 0;
            if (isLost) {
                ++carriedOut;
                away = true;
                if (reply.contains("basic"))
                    for (const auto& block : reply["basic"].items()) unheard.insert(standin::lowered(block.key()));
            }
            if (away) return {{.failure = "the answer was cut off"}};
            for (const char* part : {"basic", "data"})
                if (reply.contains(part) && reply[part].is_object())
                    for (const auto& block : reply[part].items()) unheard.erase(standin::lowered(block.key()));
            return played;
        });
    }
    ~Line() {
        host::http::playNetwork([](const auto&) { return host::http::Played{}; });
    }

    std::string losing = "nothing";  // from this method's success on, requests arrive and answers don't
    bool away = false;
    int carriedOut = 0;
    std::set<std::string> unheard;  // blocks that changed without the client's knowledge
};

stage::Node* control(Play& play, const std::string& name) {
    const std::size_t slash = name.find('/');
    stage::Node* outer = play.find(name.substr(0, slash));
    return outer && slash != name.npos ? &outer->get(name.substr(slash + 1)) : outer;
}

// Taps or fills in those of the controls that are there.
void go(Play& play, const char* steps) {
    std::istringstream words(steps);
    for (std::string step; words >> step;) {
        const std::size_t equals = step.find('=');
        stage::Node* node = control(play, step.substr(0, equals));
        if (!node) continue;
        if (auto* box = dynamic_cast<stage::EditBox*>(node)) {
            box->setText(step.substr(equals + 1));
            box->edited(stage::EditEvent::ended);
        } else {
            play.tapAt(node->toWorld({node->width() / 2, node->height() / 2})).wait(0.5);
        }
    }
}

void give(Play& play, const Order& order) {
    const int asked = play.server.count(order.method);
    go(play, order.taps);
    for (const char* yes : {"btn_ok2", "btn_ok"})
        if (play.server.count(order.method) == asked) go(play, yes);
    play.wait(1);
}

class PaidOnce : public testing::TestWithParam<Order> {};

TEST_P(PaidOnce, RefusedOrWithItsAnswerLost) {
    const Order& order = GetParam();
    const auto screen = std::ranges::find(screens(), order.screen, &Screen::name);
    ASSERT_NE(screen, screens().end());
    Play play(aGrownPlayer([&](standin::Player& player) {
        for (const char* currency : currencies) player["Player"][currency] = 900'000;
    }));
    g_requestManager->RequestPlayer();
    screen->show(play);
    order.prepare(play.wait(3));
    g_requestManager->RequestPlayer();
    go(play.wait(0.5), order.way);
    Line line(play);

    const auto expectHisTrueWealth = [&] {
        const Tree& lord = play.player()["Player"];
        EXPECT_EQ(g_PlayerMode->getDiamonds(), lord["rmb_gem"].get<long long>() + lord["gift_gem"].get<long long>());
        EXPECT_EQ(g_PlayerMode->held()->silver, lord["silver"]);
        std::map<long long, long long> held, shown;
        for (const auto& item : play.player()["PlayerItem"]) held[item["item_id"]] += item["num"].get<long long>();
        for (const auto& [id, item] : *g_BagMode->GetData()) shown[item.item_id] += item.num;
        EXPECT_EQ(shown, held);
    };

    const int asked = play.server.count(order.method);
    play.server.answers[order.method] = [](standin::Call&) { throw standin::Refused{standin::targetGone}; };
    give(play, order);
    play.wait(3);
    ASSERT_EQ(play.server.count(order.method), asked + 1) << "one order, refused, is one request";
    expectHisTrueWealth();
    play.server.answers.erase(order.method);

    line.losing = order.method;
    give(play, order);
    ASSERT_EQ(play.server.count(order.method), asked + 2) << "after a refusal it can be given again";
    ASSERT_EQ(line.carriedOut, 1);
    go(play, "btn_ok");  // he has read of the trouble
    give(play, order);
    go(play, "btn_ok");
    line.away = false;
    for (int second = 0; second < 10 && !line.unheard.empty(); ++second) play.wait(1);
    play.wait(1);
    EXPECT_EQ(play.server.count(order.method), asked + 2);
    EXPECT_EQ(line.unheard, std::set<std::string>()) << "he doesn't see what he has paid for";
    expectHisTrueWealth();
}

INSTANTIATE_TEST_SUITE_P(, PaidOnce, testing::ValuesIn(orders), [](const auto& info) {
    std::string name = std::string(info.param.method) + "_in_" + info.param.screen;
    std::ranges::replace(name, '/', '_');
    return name;
});

}  // namespace

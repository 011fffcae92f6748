// Each order is first refused. Then it is given again and its answer is lost. Then the player, who can't know that it
// was carried out, gives it twice more: while the server is away, and the moment it is back. The player's finger
// bounces each time.
#include "tests/game/paid_once.h"

#include <algorithm>
#include <set>
#include <sstream>

#include "core/clock.h"
#include "game/city/homeMapLayer.h"
#include "host/clock.h"
#include "stage/director.h"
#include "standin/rules.h"
#include "state/AllianceMode.h"
#include "state/BagMode.h"
#include "state/BuffMode.h"
#include "state/PlayerMode.h"
#include "state/requestManager.h"
#include "tests/pictures/gallery.h"
#include "tests/play/network.h"
#include "tests/play/worlds.h"

namespace paidOnce {
namespace {

using Tree = standin::Json;

constexpr const char* currencies[] = {"gold",       "food",  "wood",  "stone",   "iron",     "silver", "gift_gem",
                                      "guild_coin", "point", "feats", "xuantie", "jiangyin", "junzi"};
// The figure serves twice: answers to the order take this long, and tap() takes a touch that
// lasted at least as long as proof that the client waited.
constexpr double latency = 0.25;  // seconds until the answer to the order

// Sees all traffic between client and server, and cuts the line when the order has been carried out.
struct Line {
    // The handler keeps `this` and the play by reference, so a Line must stay where it was made
    // and end before its Play. The server's answer is worked out before pass() sees it: whatever
    // pass() cuts off has already been carried out.
    Line(Play& play, const Order& order) : order(order) {
        host::http::playNetwork([this, &play](const auto& post) { return pass(post, answer(play.server, post)); });
    }
    // The old handler points into this object, so it is replaced by one that gives empty answers.
    ~Line() {
        host::http::playNetwork([](const auto&) { return host::http::Played{}; });
    }

    host::http::Played pass(const host::http::Post& post, host::http::Played played) {
        const std::string address = standin::lowered(post.address);
        // The slash and the question mark make the whole name match: `buy` isn't found in
        // `/buyextra?`. The address is in lower case, so the order's names must be, too.
        const auto asks = [&](const std::string& method) { return address.find('/' + method + '?') != address.npos; };
        const Tree reply = Tree::parse(played.answer.text, nullptr, false);
        const auto blocks = [&](const char* part) {
            std::vector<std::string> names;
            if (reply.contains(part) && reply[part].is_object())
                for (const auto& block : reply[part].items()) names.push_back(standin::lowered(block.key()));
            return names;
        };
        // Set before the cut below, which hands the same seconds on, so a lost answer takes as
        // long as one that arrives.
        if (asks(order.method)) played.seconds = latency;
        // The count is last in the condition, so refusals leave it alone: refused, 0; carried out,
        // 0 becomes 1 and the line is cut; a second success would make it 2 and leave the state as
        // it is.
        if (asks(order.method) && reply.value("code", 0) == 0 && carriedOut++ == 0) {
            state = away;
            for (const std::string& block : blocks("basic")) unheard.insert(block);
            if (order.told) unheard.insert(order.told);
        }
        // Comes before the next check, so the request made while the finger is down is itself the
        // first to be answered again.
        if (state == backAtNextTap && stage::director().touching()) state = back;
        if (state == away || state == backAtNextTap) return {{.failure = "the answer was cut off"}, played.seconds};
        for (const char* part : {"basic", "data"})
            for (const std::string& block : blocks(part)) unheard.erase(block);
        if (order.told && asks(order.told)) unheard.erase(order.told);
        return played;
    }

    const Order& order;
    enum { sound, away, backAtNextTap, back } state = sound;  // away: requests arrive, but answers don't
    int carriedOut = 0;
    std::set<std::string> unheard;  // blocks that have changed without the client's knowledge
};

class Customer {
public:
    Customer(Play& play, const Order& order) : play_(play), order_(order) {}

    int orders() const { return play_.server.count(order_.method); }

    void comeToTheCounter() {
        if (order_.open) order_.open(play_), play_.wait(0.5);
        go(order_.way);
    }

    // The player stops after giving the order, or after having `learnt` that it was carried out before.
    void give(const std::function<bool()>& learnt = [] { return false; }) {
        const std::string taps = order_.taps;
        // The first control of the order may have gone with a closed window; then the way is
        // walked again. Without a space, find() gives npos and substr() the whole text.
        if (!play_.control(taps.substr(0, taps.find(' ')))) comeToTheCounter();
        const int before = orders();
        go(taps + " btn_ok2 btn_ok btn_ok2", [&] { return orders() > before || learnt(); });
        play_.wait(0.7);
    }

    void readTheAlarm() {
        if (const stage::Node* ok = g_sceneManager->root(SceneManager::topMsgBox)->find("btn_ok")) tap(*ok);
    }

private:
    // Taps through the controls that exist.
    void go(
        const std::string& steps, const std::function<bool()>& stop = [] { return false; }) {
        std::istringstream words(steps);
        for (std::string step; !stop() && words >> step;) {
            // `@12` centres the city on place 12. The step then goes on as `12`, so a control of
            // that name is tapped, if there is one.
            if (step.starts_with('@')) {
                homeMapLayer::moveToCenterForGuide(std::stoi(step.erase(0, 1)));
                play_.wait(1);
            }
            // `nick=abc` writes `abc` into the box `nick`. Without an equals sign the position is
            // npos, so the name is the whole word; npos + 1 is 0, and a box would get its own name
            // as text.
            const std::size_t equals = step.find('=');
            stage::Node* node = play_.control(step.substr(0, equals));
            if (auto* box = dynamic_cast<stage::EditBox*>(node)) {
                box->setText(step.substr(equals + 1));
                box->edited(stage::EditEvent::ended);
            } else if (node) {
                tap(*node);
            }
        }
    }

    // A second tap follows the tap that gives the order, unless the client waits for the answer and ignores touches.
    void tap(const stage::Node& node) {
        // Worked out before the first tap, since that may remove the node; the second needs just
        // the point.
        const stage::Vec2 middle = node.toWorld({node.width() / 2, node.height() / 2});
        const int before = orders();
        const double then = host::clock::steady();
        play_.tapAt(middle);
        // The bounce needs three things: this tap sent an order, less than the latency passed
        // during it, and a second tap isn't an order in its own right.
        if (orders() > before && host::clock::steady() - then < latency && !order_.eachTapCounts) play_.tapAt(middle);
        play_.wait(0.5);
    }

    Play& play_;
    const Order& order_;
};

void expectTrueWealth(Play& play) {
    const Tree& lord = play.player()["Player"];
    EXPECT_EQ(g_PlayerMode->getDiamonds(), lord["rmb_gem"].get<long long>() + lord["gift_gem"].get<long long>());
    EXPECT_EQ(g_PlayerMode->held()->silver, lord["silver"]);
    std::map<long long, long long> held, shown;
    // An item may be spread over several records, so both sides are summed by item_id. A record
    // with none left still makes an entry of 0, and must then be on both sides.
    for (const auto& item : play.player()["PlayerItem"]) held[item["item_id"]] += item["num"].get<long long>();
    for (const auto& [id, item] : *g_BagMode->GetData()) shown[item.item_id] += item.num;
    EXPECT_EQ(shown, held);
}

}  // namespace

TEST_P(PaidOnce, RefusedOrWithItsAnswerLost) {
    const Order& order = GetParam();
    Play play(aGrownPlayer([&](standin::Player& player) {
        for (const char* currency : currencies) player["Player"][currency] = 90'000'000;
    }));
    g_clock->ntpServerTime();
    g_AllianceMode->RequestData();
    g_BuffMode->RequestData();
    g_requestManager->RequestPlayer();
    if (*order.screen) {
        const auto screen = std::ranges::find(screens(), order.screen, &Screen::name);
        ASSERT_NE(screen, screens().end());
        screen->show(play);
    }
    if (order.prepare) order.prepare(play.wait(0.5));
    g_requestManager->RequestPlayer();
    play.wait(2.5);
    Customer customer(play, order);
    customer.comeToTheCounter();
    Line line(play, order);
    const int asked = customer.orders();

    constexpr const char* success = "成功";  // part of every text about a success
    const bool toldOfSuccess = play.sees(success);
    const std::size_t windows = g_sceneManager->root(SceneManager::ui)->children().size();
    play.server.answers[order.method] = [](standin::Call&) { throw standin::Refused{standin::targetGone}; };
    customer.give();
    ASSERT_EQ(customer.orders(), asked + 1) << "one order, refused, is one request";
    EXPECT_TRUE(toldOfSuccess || !play.sees(success));
    EXPECT_LE(g_sceneManager->root(SceneManager::ui)->children().size(), windows) << "a result is shown";
    expectTrueWealth(play);
    play.server.answers.erase(order.method);
    play.wait(1);

    customer.give();
    ASSERT_EQ(customer.orders(), asked + 2) << "after a refusal it can be given again";
    ASSERT_EQ(line.carriedOut, 1);
    EXPECT_TRUE(toldOfSuccess || !play.sees(success));

    for (const auto state : {Line::away, Line::backAtNextTap}) {
        customer.readTheAlarm();
        line.state = state;
        // While the line is away this gives no stop; on the second round it ends the taps as soon
        // as a request has got through.
        customer.give([&] { return line.state == Line::back; });
    }
    // If no request was made during a touch, the line is still cut. Now the client can catch up,
    // for at most 30 seconds.
    line.state = Line::back;
    for (int second = 0; second < 30 && !line.unheard.empty(); ++second) play.wait(1);
    play.wait(0.5);
    // Still two: one refused, one carried out. Both later tries sent no further order.
    EXPECT_EQ(customer.orders(), asked + 2);
    EXPECT_EQ(line.unheard, std::set<std::string>()) << "the client doesn't show what was paid for";
    expectTrueWealth(play);
}

void PrintTo(const Order& order, std::ostream* out) { *out << order.method; }

// Index 3 and `pub/buy` give `3_pub_buy`: the framework allows no slash in a name, and the index
// tells two orders with the same method apart.
std::string nameOf(const testing::TestParamInfo<Order>& info) {
    std::string name = std::to_string(info.index) + '_' + info.param.method;
    std::ranges::replace(name, '/', '_');
    return name;
}

}  // namespace paidOnce

// Orders whose answer is lost. When the true state has come, the window of the order has closed or shows that state, so
// that the player doesn't repeat the order or undo something else.
#include <algorithm>
#include <sstream>

#include "core/Consts.h"
#include "core/clock.h"
#include "core/localization.h"
#include "doors/alliance.h"
#include "doors/army.h"
#include "doors/items.h"
#include "doors/warhall.h"
#include "game/barracks/TrapInfoView.h"
#include "state/AllianceMode.h"
#include "state/ArmyMode.h"
#include "state/ZhuanPanData.h"
#include "state/requestManager.h"
#include "tests/pictures/gallery.h"
#include "tests/play/war_steps.h"

namespace lost_answers_test {

using Mischief = standin::World::Mischief;
using Step = void (*)(Play&);

// One row of the table: method is the path the trouble is tied to, and it also gives the test its
// name.
struct Order {
    const char* method;
    const char* screen;  // name of a SCREEN, or null
    const char* taps;    // controls that give the order
    const char* old;     // a control or a text that shows only before the order
    Step prepare{};      // runs when the screen is open
};
// GoogleTest finds this by argument-dependent lookup, so a failure prints the method instead of
// the bytes of the struct.
void PrintTo(const Order& order, std::ostream* out) { *out << order.method; }

// A session brought to the moment before the order, with the window open and its old sign visible.
struct Ordering : Play {
    explicit Ordering(const Order& order) : Play(aGrownPlayer()), order(order) {
        g_clock->ntpServerTime();
        g_requestManager->RequestPlayer();
        g_AllianceMode->RequestData();
        // The iterator is used at once, so screen has to be in screens().
        if (order.screen) std::ranges::find(screens(), order.screen, &Screen::name)->show(*this);
        if (order.prepare) order.prepare(*this);
        wait(0.5);
        // If the old sign weren't there now, its absence later would prove nothing.
        EXPECT_TRUE(showsOld());
    }
    bool showsOld() const { return shows(order.old) || sees(order.old); }
    // The caller gives only the kind of trouble. The path is the order's own, and it is set before
    // the first tap so that the request runs into it.
    void giveOrder(Mischief trouble) {
        trouble.path = order.method;
        server.misbehave(trouble);
        std::istringstream taps(order.taps);
        // Taps are split at blanks: "btn_ok btn_ok2" gives the order and, half a second later,
        // confirms it.
        for (std::string control; taps >> control;) tap(control).wait(0.5);
    }
    // Closes the notice and leaves three seconds for the true state to arrive.
    void readThatAnAnswerIsLost() { tap("btn_ok").wait(3); }

    // Only a reference, so the row must outlive the session. Table rows and test parameters do.
    const Order& order;
};

class LostAnswer : public testing::TestWithParam<Order> {};

// The second request brings the changed amount to the client, so that 777 is a text to look for.
void openCoins(Play& play) {
    g_zhuanPanData->RequestData();
    play.player()["PlayerLotteryInfo"]["coin_num"] = 777;
    g_zhuanPanData->RequestData();
    UseResourceView::show(Consts::AllCurrencyType::Coin);
}

void openRally(Play& play) {
    warSteps::startRally();
    play.skip(40);  // until allies have come to the rally point
    BattleHallView::open();
    play.wait(0.3).tap("right");
}
void findOne(Play& play) { play.type("edit_search", "大梁旧部").tap("btn_search"); }
void openATrap(Play& play) { openWindow<TrapInfoView>(play.player()["PlayerTrap"].front()["trap_id"].get<int>()); }
void openWeakArmy(Play& play) {
    standin::Json& units = play.player()["PlayerArmyUnit"];
    // Backwards, since an erase moves only entries already looked at. The unsigned index stops
    // after 0 without wrapping.
    for (std::size_t i = units.size(); i-- > 0;)
        if (units[i]["army_id"] != warSteps::idleArmy) units.erase(i);
    // The idle army needs at least one unit, which is now first.
    units[0]["soldier_num"] = 777;
    battleSettingView::createLayer({.x = 1, .y = 1}, [](long long, bool) {});
}

// A row without a screen opens its window in prepare.
const Order orders[] = {
    {"build/setGeneral", "garrison", "btn_ok", "btn_ok"},
    {"build/cancel", "building_information_rising", "btn_cancel btn_ok2", "btn_cancel"},
    {"guild/changeCamp", "alliance_camp", "Button_d3 btn_ok2", "Button_d3"},
    {"General/equip", "window_equipment", "Button_3", "Button_3"},
    {"player/equipMasterOff", "lord_treasure", "btn_off", "btn_off"},
    {"Player/shopBuy", nullptr, "Button_buy btn_ok", "777", openCoins},
    {"guild/changeBoard", "alliance_post", "btn_delete btn_ok2", "集结须知"},
    {"Map/kickGather", nullptr, "btn_kick btn_ok2", "btn_kick", openRally},
    {"Mail/sendGatherMail", "warhall_invitation", "btn_send", "btn_send"},
    {"player/spy", "mapwin_scouts", "btn_scout btn_ok2", "btn_scout"},
    {"guild/changePlayerRank", "alliance_members", "btn_5 btn_ok2", "member_1002107"},
    {"guild/expelPlayerBat", "alliance_cleanup", "btn_expel btn_ok2", "check"},
    {"guild/applyForGuild", "alliance_search", "applyJoinAlliance", "申请加入", findOne},
    {"guild/kickDefendArmyFromGuildBase", "alliance_fortress", "btn_home btn_ok2", "btn_home"},
    {"soldier/dismissSoldier", "window_soldiers", "Button_jianhao btn_ok2", "Button_jianhao"},
    {"trap/removeTrap", nullptr, "btn_remove btn_ok2", "btn_remove", openATrap},
    {"cross/crossArmyInfo", "wars_generals", "general_20050 btn_send", "李牧"},
    {"Army/fullfillSoldier", nullptr, "btn_refill", "777", openWeakArmy},
};

// Here the server carries out the order and only its answer is cut, so the old sign contradicts
// the true state.
TEST_P(LostAnswer, LeavesNothingOldOnTheScreen) {
    Ordering play(GetParam());
    play.giveOrder({.kind = Mischief::cut});
    play.readThatAnAnswerIsLost();
    EXPECT_FALSE(play.showsOld());
}

// The counterpart: after a refusal the old state is the true one. Losing the answer to an
// unrelated request mustn't close the window.
TEST_P(LostAnswer, OfSomethingElseLeavesARefusedOrderOnTheScreen) {
    Ordering play(GetParam());
    play.giveOrder({.kind = Mischief::code, .number = 1});
    EXPECT_TRUE(play.showsOld());
    play.server.misbehave({.path = "ntpdate", .kind = Mischief::cut});
    g_vhHttp->post("common/ntpdate");
    play.wait(0.5);
    play.readThatAnAnswerIsLost();
    EXPECT_TRUE(play.showsOld());
}

// Test names take only letters, digits and underscores, so guild/changeCamp becomes
// guild_changeCamp. Each method may stand in the table only once, as names must be unique.
INSTANTIATE_TEST_SUITE_P(, LostAnswer, testing::ValuesIn(orders), [](const auto& info) {
    std::string name = info.param.method;
    std::ranges::replace(name, '/', '_');
    return name;
});

// The order had no effect, so catching up finds nothing changed and the selection must survive it,
// such as 3/3 in the second row.
TEST(LostOrder, LeavesThePlayersChoice) {
    const Order choices[] = {{"build/setGeneral", "garrison", "btn_ok", "btn_ok"},
                             {"guild/expelPlayerBat", "alliance_cleanup", "btn_expel btn_ok2", "已选：3/3"}};
    for (const Order& order : choices) {
        Ordering play(order);
        play.giveOrder({.kind = Mischief::notJson});  // the server doesn't carry it out
        play.readThatAnAnswerIsLost();
        EXPECT_TRUE(play.showsOld()) << order.method;
    }
}

TEST(LostOrder, DoesntLeaveAChangeOfCampLookingFree) {
    Ordering play(*std::ranges::find(orders, std::string_view("guild/changeCamp"), &Order::method));
    play.server.misbehave({.path = "data/index", .kind = Mischief::cut});  // the true state comes a second later
    play.giveOrder({.kind = Mischief::cut});
    // This window opens on the outdated state, without prices. It must gain them by itself when
    // the true state arrives, as it isn't opened again.
    AllianceManageCamp::show();
    EXPECT_FALSE(play.shows("prices"));
    play.readThatAnAnswerIsLost();
    EXPECT_TRUE(play.shows("prices"));
}

}  // namespace lost_answers_test

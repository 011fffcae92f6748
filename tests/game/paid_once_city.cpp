// The orders of the home city, the bag, the shops and the lord.
#include "core/Consts.h"
#include "core/clock.h"
#include "doors/barracks.h"
#include "doors/items.h"
#include "game/barracks/TrapInfoView.h"
#include "game/frame/overlay.h"

#include "doors/lord.h"
#include "game/study/CollegeView.h"
#include "standin/records.h"
#include "state/PlayerBuildMode.h"
#include "state/ShopMarketData.h"
#include "state/SoldierMode.h"
#include "tests/game/paid_once.h"

namespace paidOnce {
namespace {

// Makes every building, camp and research idle, and empties the fields.
void allIdle(Play& play) {
    // Production is reckoned from resource_start_time, so setting it to the present leaves nothing
    // to collect. A building is idle at status 1.
    for (standin::Json& building : play.player()["PlayerBuild"])
        building.update({{"status", 1}, {"resource_start_time", g_clock->getCurServerTime()}});
    // Idle is 0 for research, unlike the 1 used for buildings.
    for (standin::Json& science : play.player()["PlayerScience"]) science["status"] = 0;
}
// Removes the bubble that would take the tap on a building at work.
void nobodyToAsk(Play& play) {
    for (standin::Json& building : play.player()["PlayerBuild"]) building["need_help"] = 0;
}
// Prepares the menu_120 row, which uses an item, while the menu_121 row for the same building gets
// by with allIdle.
void aBoost(Play& play) {
    allIdle(play);
    // The item depends on the type of the building at place 5002, so its id is looked up from the
    // client's own table instead of being fixed here.
    const int item = Consts::ResAddSpeedItemId(g_PlayerBuildMode->FindBuild_Place(5002)->origin_build_id);
    // Items are keyed by their id as text, and the record repeats that id as a number. The two
    // have to agree.
    play.player()["PlayerItem"][std::to_string(item)] = {{"item_id", item}, {"num", 3}};
}
// Marks the first naming as used up, so the rename in the lord_name row is a later one.
void namedBefore(Play& play) { play.player()["PlayerInfo"]["first_nick"] = 1; }
// The count is a template argument because Step is a plain function pointer and could not carry a
// captured value. The table uses 2 with btn_free and 3 with btn_refresh, so the third refresh is
// still free and the fourth is paid.
template <int used>
void marketRefreshed(Play& play) {
    play.player()["PlayerMarket"]["counter"] = used;
    // The counter was changed on the server side; the client learns of it through this request.
    g_shopMarketData->RequestData();
}
// Finds the camp by its type, not its place in the city, and opens its training window. The table
// uses it for the workshop, which makes traps through the same layer.
template <int kind>
void openCamp(Play&) {
    SoldierTraningLayer::createLayer(g_PlayerBuildMode->FindBuild_OriginID(kind)->build_id);
}
// Compares by soldier_id through the projection and returns that id, not the position. The list
// must not be empty.
int lowestSoldier() { return std::ranges::min(*g_SoldierMode->GetData(), {}, &PlayerSoldier::soldier_id).soldier_id; }
void openATrap(Play& play) { openWindow<TrapInfoView>(play.player()["PlayerTrap"].front()["trap_id"].get<int>()); }
void openHospital(Play&) {
    // Looked up once, because the window wants both the building's id and its record.
    const auto hospital = g_PlayerBuildMode->FindBuild_OriginID(m_BuildOriginType::hospital);
    HospitalLayer::open(hospital->build_id, hospital);
}
// An empty object, not an array, since items are keyed by id. With nothing in the bag, the gold
// window of its row has to offer goods to buy.
void anEmptyBag(Play& play) { play.player()["PlayerItem"] = standin::Json::object(); }
// Clears the first study place so a new study can begin there, and removes the second record.
// Records after the second would move down by one.
void anIdleScholar(Play& play) {
    play.player()["PlayerStudy"][0].update({{"type", 0}, {"start_time", 0}, {"end_time", 0}});
    play.player()["PlayerStudy"].erase(1);
}
void openStudyHall(Play& play) {
    // open() can return null; then there is no hall to load and the row's first tap has nothing to
    // work on.
    if (CollegeView* hall = CollegeView::open()) hall->getData();
    play.wait(0.1);
}
void toTheListsEnd(Play& play) {
    auto& list = dynamic_cast<ListView&>(*play.find("list"));
    // The btn_buy of the study/buyposition row is at the bottom of the list, so the list is
    // scrolled there before the tap.
    list.setPlace(list.bottomPlace());
}
// Replaces the player's skills with a single enabled one. Both times are 0, so it is neither in
// effect nor waiting to be used again.
void aRestingSkill(Play& play) {
    play.player()["PlayerMasterSkill"] = {{{"talent_id", 306301}, {"enable", 1}, {"effect_time", 0}, {"next_time", 0}}};
}

// A row reads from left to right: {"build/accelerate", "city", "@1016 menu_104", "btn_ok",
// nobodyToAsk} opens the city, readies the player, taps the building at 1016, then menu_104, and
// gives the order with btn_ok. Methods appear in several rows where different buttons lead to the
// same order, such as btn_start and btn_fast for build/lvup. Fields left off at the end stay null,
// while an empty {} in the middle keeps later fields in their places. Lambdas used as steps must
// capture nothing, or they would not convert to Step.
const Order cityOrders[] = {
    {"build/construct", "city", "@3005 btn_build", "btn_start", allIdle},
    {"build/lvup", "city", "@3004 menu_102", "btn_start", allIdle},
    {"build/lvup", "city", "@3004 menu_102", "btn_fast", allIdle},
    {"build/accelerate", "city", "@1016", "menu_105", nobodyToAsk},
    {"build/accelerate", "city", "@1016 menu_104", "btn_ok", nobodyToAsk},
    {"build/cancel", "city", "@1016 menu_101", "btn_cancel", nobodyToAsk},
    {"build/increaseproduce", "city", "@5002", "menu_121", allIdle},
    {"build/increaseproduce", "city", "@5002", "menu_120", aBoost},
    {"player/buyextrabuildqueue",
     "",
     "",
     "btn_ok",
     {},
     [](Play&) { mainSurfaceQueue::showBuyInterface_with_needCount(1, {}); },
     "player/getbuff"},

    {"soldier/recruit", "camp_order", "", "btn_start"},
    {"soldier/recruit", "camp_order", "", "completeImmediately"},
    {"soldier/acceleraterecruit", "camp_job", "", "btn_accelerate"},
    {"soldier/acceleraterecruit", "city", "@1003 menu_129", "btn_ok"},
    {"soldier/acceleraterecruit", "city", "@1003", "menu_130", nobodyToAsk},
    {"soldier/lvupsoldier",
     "",
     "btn_plus",
     "btn_upgrade",
     {},
     [](Play&) { SoldierUpgrade::createLayer(lowestSoldier()); }},
    {"soldier/dismisssoldier", "window_soldiers", "", "Button_jianhao"},
    {"trap/produce", "", "", "btn_start", allIdle, openCamp<m_BuildOriginType::workshop>},
    {"trap/produce", "", "", "completeImmediately", allIdle, openCamp<m_BuildOriginType::workshop>},
    {"trap/accelerateproduce", "camp_workshop", "", "btn_accelerate"},
    {"trap/accelerateproduce", "city", "@1009 menu_137", "btn_ok"},
    {"trap/accelerateproduce", "city", "@1009", "menu_138", nobodyToAsk},
    {"trap/removetrap", "", "", "btn_remove", {}, openATrap},
    {"soldier/cureinjuredsoldier", "", "btn_all", "btn_cure", allIdle, openHospital},
    {"soldier/cureinjuredsoldier", "", "btn_all", "btn_fast", allIdle, openHospital},
    {"soldier/docureinjuredsoldierwithgemoritem", "city", "@1013", "menu_142", nobodyToAsk},
    {"soldier/docureinjuredsoldierwithgemoritem", "city", "@1013 menu_141", "btn_ok", nobodyToAsk},
    {"soldier/fireinjuredsoldier", "hospital", "", "btn_dismiss btn_dismiss"},
    {"player/clearfire", "wall_burns", "", "btn_fire"},

    {"science/begin", "research_next_level", "", "btn_update", allIdle},
    {"science/begin", "research_next_level", "", "btn_complete", allIdle},
    {"science/accelerate", "research_running", "", "btn_complete"},
    {"science/accelerate", "research_running", "btn_jiasu", "btn_ok"},
    {"science/accelerate", "city", "@1011", "menu_140", nobodyToAsk},
    {"study/begin", "", "list/btn_option btn_right btn_ok", "list/btn_act", anIdleScholar, openStudyHall},
    {"study/accelerate", "study_hall", "", "list/btn_act"},
    {"study/buyposition", "study_hall", "", "btn_buy", toTheListsEnd},
    {"mission/refreshdailymission", "tasks_daily", "", "btn_refresh"},

    {"item/use", "bag", "ListView_1/Panel_1", "btn_use"},
    {"item/use", "items_potions", "Panel_item", "btn_use"},
    {"item/use", "vip_points", "", "ListView_1/btn_use"},
    {"item/use", "mapwin_buffs", "kind_2", "btn_use btn_use", {}, {}, "player/getitembuff"},
    {"player/shopbuy", "shop_normal", "tab_3 ListView_1/Panel_goods", "btn_buy"},
    {"player/shopbuy", "", "", "ListView_1/Button_buy", anEmptyBag,
     [](Play&) { UseResourceView::show(Consts::AllCurrencyType::Gold); }},
    {"player/shopbuy", "vip_goods", "", "btn_buy"},
    {"player/shopbuy", "mapwin_buff_goods", "", "btn_buy", {}, {}, "player/getitembuff"},
    {"player/sellequipmaster", "bag", "Button_4 ListView_1/Panel_1", "btn_sell"},
    {"market/buy", "shop_market", "ListView_1/Panel_goods", "btn_buy"},
    {"market/reload", "shop_market", "", "btn_free", marketRefreshed<2>},
    {"market/reload", "shop_market", "", "btn_refresh", marketRefreshed<3>},

    {"player/alterplayer", "lord_name", "nick=无名氏", "btn_save", namedBefore},
    {"player/alterplayer", "lord_avatar", "heads/head", "btn_save"},
    {"player/talentadd", "lord_talent_to_learn", "", "btn_learn"},
    {"player/talentreset", "lord_talents", "", "btn_reset"},
    {"player/talentuse", "city", "", "Button_1", aRestingSkill, [](Play&) { mianSkillView::createLayer(); }},
};

// Runs the PaidOnce tests once per row. The prefix must differ from those of the other tables,
// which use the same fixture, and nameOf must give rows distinct names even when they share a
// method, because googletest rejects duplicates.
INSTANTIATE_TEST_SUITE_P(InTheCity, PaidOnce, testing::ValuesIn(cityOrders), nameOf);

}  // namespace
}  // namespace paidOnce

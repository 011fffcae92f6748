/*
 * Shows the windows for tasks, VIP, shops and items, opened straight from their entry functions.
 * Where a picture needs a special state, the server's player is changed and the bag requested
 * again first. The deeper pages are reached by taps, with waits for each window to appear.
 */
#include "core/Consts.h"
#include "doors/items.h"
#include "doors/lord.h"
#include "doors/shop.h"
#include "doors/tasks.h"
#include "game/items/QuickPropsLayer.h"
#include "game/lord/VIPInActivePop.h"
#include "game/lord/lordDialogs.h"
#include "stage/widgets.h"
#include "state/BagMode.h"
#include "state/PlayerShop.h"
#include "tests/pictures/gallery.h"

namespace shops_pictures {

SCREEN(tasks) {
    TaskMainLayer::open();
    play.wait(0.5);
}

SCREEN(tasks_daily) {
    TaskMainLayer::open();
    play.wait(0.1);
    // Looks for Button_1 inside the left list instead of by its bare name, then taps 20 units in
    // from its origin.
    play.tapAt(play.find("ListView_left")->get("Button_1").toWorld({20, 20})).wait(0.5);
}

SCREEN(tasks_weekly) {
    TaskWeekBattle::open();
    play.wait(0.5);
}

SCREEN(vip) {
    VIPMainLayer::open();
    play.wait(0.8);
}

SCREEN(vip_goods) {
    // Takes this item from each player before the bag is requested, so the popup opens for someone
    // who has none of it.
    for (auto& [uuid, player] : play.server.players) player["PlayerItem"].erase("23002");
    g_BagMode->RequestData();
    VIPActiveExpUp::showActivePop();
    play.wait(0.5);
}

SCREEN(vip_points) {
    VIPActiveExpUp::showAdvancePop();
    play.wait(0.5);
}

SCREEN(vip_lapsed) {
    VIPInActivePop::showPop();
    play.wait(0.5);
}

SCREEN(shop_normal) {
    ShopLayer::open(Consts::ShopType::NORMAL);
    play.wait(0.8);
}

SCREEN(shop_treasures) {
    ShopLayer::open(Consts::ShopType::NORMAL, ShopLayer::strategy);
    play.wait(0.8);
}

SCREEN(shop_alliance) {
    ShopLayer::open(Consts::ShopType::ALLIANCE_PLAYER);
    play.wait(0.8);
}

SCREEN(shop_buy) {
    ShopLayer::open(Consts::ShopType::NORMAL);
    play.wait(0.5).tap("tab_2").wait(0.5);
    // The first good is found by its place, as the first child of row 0, and tapped in its middle.
    const stage::Node& good = *dynamic_cast<stage::ListView&>(*play.find("ListView_1")).row(0)->children().front();
    play.tapAt(good.toWorld({good.width() / 2, good.height() / 2})).wait(0.5);
    play.tap("btn_plus").tap("btn_plus").wait(0.2);
}

SCREEN(shop_buy_treasure) {
    for (const ShopItemPtr& good : g_playerShop->GetShopItemDataList(6)) {
        // Skips to the first treasure in the list; with none in it, no window opens.
        if (good->Type != Consts::DropType::MasterEquipment) continue;
        ShopBuyAlertLayer::open(good);
        break;
    }
    play.wait(0.5);
}

SCREEN(shop_buy_general) {
    // front() needs a list that holds at least one good.
    ShopBuyAlertLayer::open(g_playerShop->GetShopItemDataList(6).front());
    play.wait(0.5);
}

SCREEN(shop_market) {
    ShopMarketLayer::open();
    play.wait(0.8);
}

SCREEN(redeem_code) {
    RedeemCodeLayer::open();
    play.wait(0.3);
}

SCREEN(items_potions) {
    UsePropsLayer::createLayer(UsePropsLayer::EXP);
    play.wait(0.5);
}

SCREEN(items_speed_up_quick) {
    QuickPropsLayer::create(1016);
    play.wait(0.3);
}

}  // namespace shops_pictures

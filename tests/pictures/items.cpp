/*
 * Shows the bag, item details and award views. Drops are written as type, id and count, with the
 * type names taken from Consts::DropType. Where a screen depends on what the player owns or where
 * the castle is, the server's records are edited first and the view is opened afterwards.
 */
#include "doors/items.h"
#include "core/Consts.h"
#include "doors/frame.h"
#include "game/items/BabItemInfoView.h"
#include "game/items/BagEquipInfoView.h"
#include "game/items/BagEquipMaskInfoView.h"
#include "game/items/BagItemNoButtonView.h"
#include "kit/TaskAwardAlertLayer.h"
#include "kit/airBox.h"
#include "state/PlayerMode.h"
#include "tests/pictures/gallery.h"

namespace items_pictures {

using namespace Consts::DropType;

SCREEN(items_speed_up) {
    GeneralPropsLayer::open(1016, GeneralPropsLayer::Build);
    play.wait(0.3);
}

SCREEN(items_get_more) {
    // Goes through the server's whole player table, so it need not know which entry belongs to
    // this client. The three items are removed before the view opens, so they cannot be offered
    // from stock.
    for (auto& [uuid, player] : play.server.players)
        for (const char* item : {"20103", "20104", "20106"}) player["PlayerItem"].erase(item);
    UseResourceView::show(Consts::AllCurrencyType::Gold);
    play.wait(0.3);
}

SCREEN(items_get_more_jade) {
    UseResourceView::show(Consts::AllCurrencyType::Gouyu);
    play.wait(0.3);
}

SCREEN(items_use) {
    openWindow<BabItemInfoView>(PlayerItem{20203, 38}, [](int, int) {});
    play.wait(0.3);
}

SCREEN(items_detail) {
    openWindow<BagItemNoButtonView>(data::DropTriple{Props, 22203, 6});
    play.wait(0.3);
}

SCREEN(items_awards_toast) {
    AwardsToast::show({{Props, 20806, 3},
                       {General, 2002901, 1},
                       {Resource, 10700, 200},
                       {Props, 22001, 1},
                       {Resource, 10100, 9000},
                       {Resource, 10300, 20000},
                       {Resource, 10500, 4500}});
    // Comes right after the awards, so that the picture shows both kinds of toast together.
    toast("actFetchSuc");
    play.wait(0.7);
}

SCREEN(items_awards) {
    openWindow<TaskAwardAlertLayer>(std::vector<data::DropTriple>{{Props, 20806, 3},
                                                                  {Resource, 10700, 200},
                                                                  {Resource, 10100, 50000},
                                                                  {Props, 20202, 11},
                                                                  {Equipment, 3000403, 1}});
    play.wait(0.3);
}

SCREEN(items_burnt_castle) {
    // Takes the castles off the map on the server. The client decides from its own copy, so
    // without the request on the next line the check would still see the old value.
    for (auto& [uuid, player] : play.server.players) player["Player"]["is_in_map"] = 0;
    g_PlayerMode->RequestData();
    recastView::checkShowForInGame_notGuide();
    play.wait(0.3);
}

SCREEN(bag) {
    // Marks two items as new before the bag opens, so that it has new entries to show.
    for (auto& [uuid, player] : play.server.players)
        for (const char* item : {"20102", "20806"}) player["PlayerItem"][item]["is_new"] = 1;
    BagView::open();
    play.wait(0.5);
}

SCREEN(bag_equipment) {
    BagView::open();
    play.tap("Button_3").wait(0.5);
}

SCREEN(bag_equipment_detail) {
    openWindow<BagEquipInfoView>(3000503, [] {});
    play.wait(0.3);
}

SCREEN(bag_treasure_detail) {
    openWindow<BagEquipMaskInfoView>(
        g_MasterEquipMode->GetData()->front(), [] {}, [](auto&) {});
    play.wait(0.3);
}

}  // namespace items_pictures

/*
 * Sends the player's orders for bag items, shop goods, treasures and the castle's position to the
 * server. An item passes through `refuseShield`, then `askBeforeOverflow`, and then `use`, which
 * sends the order and turns the reply into a list of drops. The other orders go out directly. A
 * failed reply ends an order without running its callback.
 */
#include "game/items/orders.h"

#include "core/localization.h"
#include "core/vhHttpEx.h"
#include "data/tables.h"
#include "doors/frame.h"
#include "doors/world.h"
#include "kit/BaseLayer.h"
#include "kit/airBox.h"
#include "state/PlayerMode.h"
#include "state/PlayerShop.h"

namespace {

void run(const std::function<void()>& done) {
    if (done) done();
}

// The order is sent even without a callback; just the reading of the drops is skipped then. A
// reply with no drops still runs `done`, with an empty list.
void use(int itemId, int count, const std::function<void(const BagActions::Drops&)>& done) {
    const Reply reply = g_vhHttp->ask("Item/use", {{"itemId", itemId}, {"itemNum", count}});
    if (!reply || !done) return;
    BagActions::Drops got;
    reply.data["dropItems"].each([&](auto, const Value& drop) {
        got.push_back({static_cast<int>(drop["type"].integer()), static_cast<int>(drop["id"].integer()),
                       static_cast<int>(drop["num"].integer())});
    });
    done(got);
}

}  // namespace

bool BagActions::isShield(int itemId) {
    constexpr int shields = 218;
    // Items that share this original id all count as shields. An id without a row counts as none.
    const data::Item* item = g_data->item.find(itemId);
    return item && item->item_original_id == shields;
}

bool BagActions::refuseShield(int itemId) {
    if (!isShield(itemId) || !g_PlayerMode->hasNewPlayerAvoid()) return false;
    toast("battleAvoidUseCondition");
    return true;
}

// `goOn` runs at once when there is nothing to ask, otherwise it goes to the message box. It may
// thus outlive the caller, so it should capture by value.
void BagActions::askBeforeOverflow(int itemId, std::function<void()> goOn) {
    if (!g_playerShop->IsShouldNoticeToBuyOrUse(itemId)) return goOn();
    g_msgBox->confirm(g_tr("bagUseResourceTip"), std::move(goOn), Ctp::warning);
}

void BagActions::itemUse(int itemId, int count, std::function<void(const Drops&)> done) {
    if (refuseShield(itemId)) return;
    askBeforeOverflow(itemId, [itemId, count, done = std::move(done)] { use(itemId, count, done); });
}

void BagActions::shopBuy(int shopId, std::function<void()> done) {
    if (g_vhHttp->ask("Player/shopBuy", {{"shopId", shopId}, {"itemNum", 1}, {"use", 1}})) run(done);
}

void BagActions::saleItem(long long treasureId, std::function<void()> done) {
    if (g_vhHttp->ask("Player/sellEquipMaster", {{"id", treasureId}})) run(done);
}

void BagActions::changePosition(std::function<void()> done) {
    constexpr int anywhere = 2;
    if (!g_vhHttp->ask("map/changeCastleLocation", {{"type", anywhere}, {"x", 0}, {"y", 0}})) return;
    currentMap().requestMapAllData_Manual();
    // The target is the player's own record, read after the order succeeded, not the zeros sent
    // above. Without a record the jump is skipped, but `done` still runs.
    if (const auto player = g_PlayerMode->GetData())
        changeMapScene::gotoWorld_BigTileIndex(player->x, player->y, [] { worldMap().playRebuild(); });
    run(done);
}

void BagActions::setNew() { g_vhHttp->post("Item/setNew"); }

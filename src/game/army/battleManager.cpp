/*
 * Turns the player's orders to armies into requests to the server. For most orders a constant
 * describes the request, the player chooses an army in a window, and the army's id joins the
 * fields of the target before they are posted. Checks such as the question about the shield come
 * before that choice. Windows and replies answer after the ordering function has returned, so the
 * callbacks hold copies of target and march. They look up the current map only when the reply
 * arrives.
 */
#include "doors/army.h"

#include "core/clock.h"
#include "core/localization.h"
#include "core/vhHttpEx.h"
#include "data/tables.h"
#include "doors/frame.h"
#include "doors/guide.h"
#include "doors/items.h"
#include "doors/mapwindows.h"
#include "doors/warhall.h"
#include "doors/world.h"
#include "kit/airBox.h"
#include "kit/msgBox.h"
#include "state/AllianceMode.h"
#include "state/BagMode.h"
#include "state/PlayerBuildMode.h"
#include "state/PlayerMode.h"
#include "state/PlayerShop.h"
#include "state/format.h"
#include "state/war/WarState.h"

namespace {

using namespace Consts::FightCostPowerType;

// What tells one order from another. The name of the army's field is part of it, because some
// methods expect "armyId" and others "army_id".
struct Order {
    const char* method;
    const char* army;  // name of the request's field for the army's id
    Consts::FightCostPowerType::Type cost;
    Consts::FightType::Type fightType;
};
constexpr Order collect{"map/gotoCollection", "armyId", CostCollect, Consts::FightType::Collect};
constexpr Order build{"Guild/gotoGuildBuild", "army_id", CostFree, Consts::FightType::Expedition};
constexpr Order attack{"map/gotoAttackCity", "armyId", CostCastle, Consts::FightType::Expedition};
constexpr Order rally{"map/startGather", "armyId", CostCastle, Consts::FightType::Expedition};
constexpr Order help{"player_help/sendArmy", "army_id", CostAid, Consts::FightType::Expedition};
constexpr Order town{"map/gotoTown", "armyId", CostCastle, Consts::FightType::Expedition};
// Sends the same request as town and differs from it only in the kind of cost.
constexpr Order garrison{"map/gotoTown", "armyId", CostAid, Consts::FightType::Expedition};

// The player chooses an army, which is then sent. `fields` hold its target.
void send(const Order& order, const BuildServerData& target, Json fields, bool isRally = false) {
    // Nothing is posted until the player has chosen an army; closing the window without a choice
    // sends nothing.
    battleSettingView::createLayer({.x = target.x,
                                    .y = target.y,
                                    .fightType = order.fightType,
                                    .powerType = order.cost,
                                    .isJiJie = isRally,
                                    .viewed = {}},
                                   [order, fields, isRally](long long army, bool useMove) {
                                       Json all = fields;
                                       all[order.army] = army;
                                       // A rally's request has no such field at all, whichever
                                       // button was used.
                                       if (!isRally) all["useMove"] = useMove ? 1 : 0;
                                       // The button of the faster march has gone on with the tutorial by itself.
                                       if (!useMove && g_guideManager->getLastShowStep()) g_guideManager->execute();
                                       battleManager::postMarch(order.method, std::move(all));
                                   });
}

Json tileOf(const BuildServerData& target) { return {{"x", target.x}, {"y", target.y}}; }

void attackWith(const Order& order, const BuildServerData& target) {
    // The question comes before the choice of an army, so a player who wants to keep the shield
    // never gets to that window.
    battleManager::battleHasAvoidMsgShow([order, target] { send(order, target, tileOf(target)); });
}

// A march that ends in this very second counts as ended.
bool hasEnded(const QueueServerData& march) { return march.end_time <= g_clock->getCurServerTime(); }

// On a battle map the item is bought without a question, as its price stands on the button.
void speedUpInBattle(ArmyMap& map, const QueueServerData& march) {
    // Checked before the purchase, so nothing is bought for a march that has arrived.
    if (hasEnded(march)) return toast("RunQuickComplete", Ctp::good);
    const int good = mainSurfaceQueueWorld::getGuildWarSpeedCost().shopId;
    // With a shopId of 0 there is nothing to buy and the request goes out directly. A failed
    // purchase ends the order here.
    if (good != 0 && !UseActions::shopBuy(good, 1)) return;
    // The result is needed at once: costs and map are refreshed only after a successful answer.
    if (!g_vhHttp->ask(map.params.method("acceQueue"), {{"queueId", march.id}})) return;
    mainSurfaceQueueWorld::updateQueueCostIcons();
    map.requestMapAllData_Manual();
}

}  // namespace

void battleManager::postAndRefresh(std::string_view method, Json fields) {
    g_vhHttp->post(
        method, std::move(fields),
        [](const Reply& reply) {
            // A refused request leaves the shown map as it is.
            if (reply) currentMap().requestMapAllData_Manual();
        },
        Busy::yes);
}

void battleManager::postMarch(std::string_view method, Json fields) {
    const auto left = [](const Reply& reply) {
        if (!reply) return;
        currentMap().requestMapAllData_Manual();
        battleSettingView::playMarchSound();
    };
    g_vhHttp->post(method, std::move(fields), left, Busy::yes);
}

void battleManager::battleHasAvoidMsgShow(std::function<void()> then) {
    // Without a shield the order goes on at once, before this function returns. Otherwise it waits
    // for the player's consent.
    if (!g_PlayerMode->hasAvoid()) return then();
    g_msgBox->confirm(g_tr("battleMissAegis"), std::move(then), Ctp::warning);
}

void battleManager::gotoCollect(const BuildServerData& target, Consts::FightCostPowerType::Type cost) {
    // A copy, so that the caller's cost replaces the one in the constant.
    Order order = collect;
    order.cost = cost;
    send(order, target, tileOf(target));
}
void battleManager::gotoBuildGuild(const BuildServerData& target) { send(build, target, tileOf(target)); }
void battleManager::gotoAttack(const BuildServerData& target) { attackWith(attack, target); }
void battleManager::gotoBattleTown(const BuildServerData& target) { attackWith(town, target); }
void battleManager::gotoGarrison(const BuildServerData& target) { attackWith(garrison, target); }
void battleManager::gotoSendArmy(const BuildServerData& target, long long player) {
    // The request names only the player to be helped. The target's tile is used just for the
    // window that offers the armies.
    battleHasAvoidMsgShow([target, player] { send(help, target, {{"to_player_id", player}}); });
}

// Alliance and battle hall are checked first, then come the shield, the waiting time and last the
// army. Only after all of these is the rally posted.
void battleManager::gotoGather(const BuildServerData& target) {
    if (!g_AllianceMode->getSelfHaveAlliance()) return toast("battleHallNoAlliance", Ctp::error);
    if (!g_PlayerBuildMode->FindBuild_OriginID(m_BuildOriginType::battleHall)) return toast("MapJJError", Ctp::error);
    battleHasAvoidMsgShow([target] {
        BattleCollectTimeView::open([target](int wait) {
            // The waiting time travels in the same fields as the tile, and send() adds the army to
            // them.
            Json fields = tileOf(target);
            fields["time"] = wait;
            send(rally, target, std::move(fields), true);
        });
    });
}

void battleManager::gotoAttack2GuildWar(const BuildServerData& target) {
    const int map = changeMapScene::getCurrentMapStatus();
    // Other maps have no war state to ask for, so nothing happens there.
    if (map != m_MapEnum::guildwar && map != m_MapEnum::citybattle) return;
    const WarState& war = warStateOfMap(map);
    if (!war.isFighting()) return toast("guild_war_no_battle");
    // The flag for a faster march is ignored: useMove goes out as 0 in every case.
    const auto sent = [x = target.x, y = target.y, method = war.mode.methods.gogogo](long long army, bool) {
        postMarch(method, {{"x", x}, {"y", y}, {"armyId", army}, {"useMove", 0}});
    };
    // Passing the war makes the window list the armies of that war and not those at home.
    battleSettingView::createLayer(
        {.x = target.x, .y = target.y, .fightType = Consts::FightType::Expedition, .war = war.mode.war}, sent);
}

void battleManager::gotoBackStayQueue(long long targetId, int queueType, Answered done) {
    const QueueServerData* march = currentMap().getSelfQueueDoing_bigTileIndex_queueType(targetId, queueType);
    // Here `done` is not called either, so a caller must not count on an answer.
    if (!march) return;
    const auto answered = [done = std::move(done)](const Reply& reply) {
        currentMap().requestMapAllData_Manual();  // also after a refusal: then the shown map is out of date
        if (done) done(reply);
    };
    g_vhHttp->post(currentMap().params.method("callbackStayQueue"), {{"queueId", march->id}}, answered, Busy::yes);
}

void battleManager::gotoBackQueue(const QueueServerData& march) {
    constexpr int forMarches = 2001, forRallies = 2002;  // rows of the shop
    const ArmyMap& map = currentMap();
    // Rallies are told apart only on the world map. On a battle map each march uses the item for
    // ordinary marches.
    const bool isRally = map.params.map == m_MapEnum::world && map.params.marches.is(march, isGatherGotoType);
    const int good = isRally ? forRallies : forMarches;
    const ShopItemPtr onSale = g_playerShop->GetShopItemDataByShopId(good);
    if (!onSale) return;
    // Id and method are taken now, because the answer to the question may come when the march's
    // record or the current map has changed.
    const auto turnBack = [id = march.id, method = map.params.method("callbackMoveQueue")] {
        postAndRefresh(method, {{"queueId", id}});
    };
    // A player who has the item is not asked, and the march turns back at once.
    if (g_BagMode->findItemNumberById(onSale->ItemConfigId) > 0) return turnBack();
    const data::Item* item = g_data->item.find(onSale->ItemConfigId);
    // The march may end while the question is open. Then nothing is bought.
    const auto buy = [good, turnBack, march] {
        if (hasEnded(march)) return toast("RunQuickComplete", Ctp::good);
        // Two requests in a fixed order: the army is called back only once the purchase has
        // succeeded. If it fails, the march goes on.
        g_vhHttp->post(
            "Player/shopBuy", {{"shopId", good}, {"itemNum", 1}},
            [turnBack](const Reply& reply) {
                if (reply) turnBack();
            },
            Busy::yes);
    };
    g_msgBox->confirm(g_tr("queue_back_buy_tips", {{"item_name", item ? g_tr(item->item_name) : ""},
                                                   {"price", gameTools::groupedCount(onSale->getPrice())}}),
                      buy);
}

void battleManager::speedDialog(const QueueServerData& march) {
    if (ArmyMap& map = currentMap(); map.params.map != m_MapEnum::world) return speedUpInBattle(map, march);
    using Q = QueueTypes;
    // These types open the first window below. A type that is not listed here gets the other one,
    // so a new type must be added if it belongs with these.
    constexpr int ofOneArmy[] = {Q::TYPE_COLLECT_GOTO,     Q::TYPE_COLLECT_RETURN,  Q::TYPE_NPCBATTLE_GOTO,
                                 Q::TYPE_NPCBATTLE_RETURN, Q::TYPE_CITYBATTLE_GOTO, Q::TYPE_CITYBATTLE_RETURN,
                                 Q::TYPE_DETECT_GOTO,      Q::TYPE_DETECT_RETURN};
    if (std::ranges::count(ofOneArmy, march.type))
        UseOnlyPowerLayer::createLayer(march);
    else
        UseBuffItemLayer::createLayer(march);
}

// The army's reports.
#include "app/registry.h"
#include "game/world/MapLayer.h"
#include "programs/tour/road.h"

namespace {

// Gives a copy of the first march that belongs to the player, or nothing when there is none. Each
// call searches the current queues, so the callers see the march change its type.
std::optional<QueueServerData> ownMarch() {
    for (const auto& [id, march] : g_worldMap->getCurrentQueueDatas().Queue)
        if (march.player_id == g_PlayerMode->GetData()->id) return march;
    return {};
}

}  // namespace

void readTheReport(Walk& walk) {
    leaveTheCity(walk);
    walk.until("the army", [] { return ownMarch().has_value(); });
    constexpr int forStamina = -1;
    // Only an army still on its way is hurried. If it has reached the field already, the request
    // is left out.
    if (ownMarch()->type == QueueTypes::TYPE_COLLECT_GOTO)
        g_vhHttp->ask("map/acceQueue", {{"queueId", ownMarch()->id}, {"itemId", forStamina}});
    walk.until(
        "the army in its field", [] { return ownMarch() && ownMarch()->type == QueueTypes::TYPE_COLLECT_ING; }, 60);
    // Gives the army time to gather, since the report has to show more than 0 gold.
    walk.wait(2);
    require(g_vhHttp->ask("map/callbackStayQueue", {{"queueId", ownMarch()->id}}).ok, "the army can be called home");
    walk.until("its report", [] { return g_MailMode->getDataCount(viewType::CollectionReport).all > 0; });

    walk.tap("Button_3", mainMenu).await("tab_collectionReport").settle().picture("mail");
    walk.tap("tab_collectionReport").settle();
    walk.until("the list of reports", [] { return !g_MailMode->getListData(viewType::CollectionReport).empty(); });
    // Takes the first report of the list. With 120 gold in its data, "+120" must stand on the
    // screen.
    const Value report = g_MailMode->getListData(viewType::CollectionReport).front()->mail.data;
    require(report["resource"]["gold"].integer() > 0 && walk.sees("+" + report["resource"]["gold"].text()),
            "the report tells what was gathered");
    walk.picture("harvest-report");
    walk.tap("btn_close");
}

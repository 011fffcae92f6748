/*
 * Delays the reload of a stale bag until someone reads it. GetData() is the gate that the item
 * look-ups pass, and it renews a marked bag before handing it out. The mark goes away when new
 * data arrives, whether through a refresh or an ordinary load.
 */
#include "state/BagMode.h"

#include "core/vhHttpEx.h"
#include "state/requestManager.h"

namespace {
const std::vector<std::string> freshBlocks = {"PlayerItem", "PlayerEquipment", "PlayerEquipMaster"};
}

BagMode::Ptr BagMode::GetData() {
    if (held()) refreshIfStale();
    return Model::GetData();
}

void BagMode::refreshIfStale() {
    // The mark is cleared first, because listeners to the new blocks read the bag again.
    if (!stale_) return;
    stale_ = false;
    // A failed refresh sets the mark again, so a later read gets another chance.
    if (!patience_.tries([this] { return RequestFreshData(); })) stale_ = true;
}

bool BagMode::accept(const Value& reply) {
    const bool came = Model::accept(reply);
    if (came) stale_ = false;
    return came;
}

bool BagMode::RequestFreshData() {
    if (!g_requestManager->RequestDataIndex(freshBlocks)) return false;
    stale_ = false;
    return true;
}

void BagMode::RequestSycFreshData() {
    g_vhHttp->post("data/index", {{"name", freshBlocks}}, [this](const Reply& reply) {
        // A failed reply leaves the mark alone, so the next read still fetches the bag itself.
        if (!reply) return;
        g_requestManager->onRequestAutoUpdate(reply.data);
        // Cleared only after the new blocks have been passed on.
        stale_ = false;
    });
}

std::shared_ptr<const PlayerItem> BagMode::FindItemByID(int itemId) {
    const Ptr items = GetData();
    if (!items) return nullptr;
    const auto found = items->find(itemId);
    return found == items->end() ? nullptr : part(&found->second);
}

long long BagMode::findItemNumberById(int itemId) {
    const auto item = FindItemByID(itemId);
    return item ? item->num : 0;
}

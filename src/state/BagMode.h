#pragma once
#include <unordered_map>

#include "state/model.h"

struct PlayerItem {
    int item_id{};
    long long num{};
    int is_new{};  // 1: arrived after the player last opened the bag
};

// The bag, by item id. Marches bring items without a message. So the bag can be marked stale: the next read then
// fetches it again, together with equipment and the lord's treasures.
class BagMode : public Model<std::unordered_map<int, PlayerItem>> {
public:
    BagMode() : Model("PlayerItem") {}

    Ptr GetData();
    std::shared_ptr<const PlayerItem> FindItemByID(int itemId);
    long long findItemNumberById(int itemId);  // 0 without one

    void Refresh() { SetRefresh(true); }
    void SetRefresh(bool stale) { stale_ = stale; }
    bool GetRefresh() const { return stale_; }
    bool RequestFreshData();  // items, equipment and treasures; waits
    void RequestSycFreshData();
    void refreshIfStale();

    host::Signal<> NotificationClose;  // asks the open bag window to close

protected:
    bool accept(const Value& reply) override;

private:
    bool stale_ = false;
    Patience patience_;
};

inline BagMode* g_BagMode = nullptr;

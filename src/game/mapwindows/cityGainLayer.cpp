/*
 * Shows one kind of buff with its remaining time and a list of the goods that grant it, which the
 * player can use from the bag or buy for gems. Both ways pass refresh on as the callback: it asks
 * the server for the running buffs, redraws the window and hands the buffs to whoever opened it.
 * updateView rebuilds the goods, the labels and the countdown from buffs_, so buffs_ must be
 * replaced before it runs.
 */
#include "core/clock.h"
#include "core/localization.h"
#include "data/tables.h"
#include "doors/items.h"
#include "game/mapwindows/GoodCell.h"
#include "game/mapwindows/cityBufferLayer.h"
#include "game/mapwindows/windowParts.h"
#include "kit/DropItemView.h"
#include "kit/cellRows.h"
#include "kit/msgBox.h"
#include "state/PlayerMode.h"
#include "state/format.h"

namespace {

class CityGainWindow : public BaseLayer {
public:
    CityGainWindow(const data::Build_buff_type& kind, ItemBuffs buffs, std::function<void(const ItemBuffs&)> changed)
        : kind_(kind), buffs_(std::move(buffs)), changed_(std::move(changed)) {
        loadUI("CityGain_main");
        closeOn("btn_close");
        setText("title", g_tr(kind.name));
        setText("about", g_tr(kind.dec));
        setText("idle", g_tr(kind.dec));
        ui("bar").setVisible(!cityBufferLayer::isShield(kind));
        updateView();
        // After a lost answer the buff may run already.
        whenCaughtUp([this] { refresh(); });
    }

private:
    void updateView() {
        // updateView runs again after each refresh, so the countdown of an earlier run has to end
        // before a new one starts.
        stopAll();
        buildShopList();
        const std::optional<ItemBuff> buff = cityBufferLayer::getSeverBuffInfo(kind_, buffs_);
        const bool running = cityBufferLayer::isRunning(buff);
        ui("running").setVisible(running);
        ui("idle").setVisible(!running);
        if (!running) return;
        countDown(buff->expire_time, [this, buff = *buff](std::int64_t left) {
            setText("time", gameTools::convertSecondToString(left));
            // The bar shows what is left, not what has passed: 30 percent passed gives 100 - 30 =
            // 70.
            ui<LoadingBar>("bar").setPercent(100 - windowParts::percentPassed(buff.begin_time, buff.expire_time));
        });
    }

    void buildShopList() {
        auto& list = ui<ListView>("list");
        list.clear();
        for (const ShopItemPtr& good : GoodCell::onSale(kind_.link)) {
            const GoodCell::Actions actions{[this, good] { use(good->ItemConfigId); }, [this, good] { buy(good); }};
            addToRows(list, std::make_shared<GoodCell>(good, g_tr("shopBuyAndUse"), actions), 2);
        }
    }

    void use(int itemId) {
        const auto item = g_BagMode->FindItemByID(itemId);
        // The item may have left the bag since the list was built; then nothing is used and the
        // list is drawn anew.
        if (!item) return updateView();
        const auto chosen = [used = bound([this](auto&) { refresh(); })](int id, int count) {
            BagActions::itemUse(id, count, used);
        };
        askHowMany(*item, chosen);
    }

    void buy(const ShopItemPtr& good) {
        if (BagActions::refuseShield(good->ItemConfigId)) return;
        // Only a shield bought while hasAvoid holds needs the extra question; other goods go
        // straight to the price.
        if (!BagActions::isShield(good->ItemConfigId) || !g_PlayerMode->hasAvoid()) return askForGems(*good);
        g_msgBox->confirm(g_tr("protectedUsed"), bound([this, good] { askForGems(*good); }));
    }

    void askForGems(const ShopItemData& good) {
        const std::string name = DropItemView(good.Type, good.ItemConfigId).getOriginalName();
        const auto agreed = [id = static_cast<int>(good.Id), used = bound([this] { refresh(); })](long long) {
            BagActions::shopBuy(id, used);
        };
        g_msgBox->showConsume(good.getPrice(), g_tr("tipShopBuyAndUse", {{"item_name", name}}), agreed, {},
                              g_tr("shopBuyAndUse"));
    }

    // If the server doesn't answer, the buffs known so far stay.
    void refresh() {
        if (auto buffs = cityBufferLayer::askItemBuffs()) buffs_ = std::move(*buffs);
        updateView();
        // Called even without an answer, then with the buffs known before.
        if (changed_) changed_(buffs_);
    }

    // Only a reference, so the row must outlive the window; buffs_ is the window's own copy.
    const data::Build_buff_type& kind_;
    ItemBuffs buffs_;
    std::function<void(const ItemBuffs&)> changed_;
};

}  // namespace

void cityGainLayer::open(const data::Build_buff_type& kind, ItemBuffs buffs,
                         std::function<void(const ItemBuffs&)> changed) {
    openWindow<CityGainWindow>(kind, std::move(buffs), std::move(changed));
}

/*
 * Offers goods that give a currency, to be used from the bag or bought on the spot. `show` decides
 * whether the window may open, the tabs choose the currency, and `showGoods` builds the list for
 * it from the offer at the main building's level. Using and buying each pass through further
 * windows and callbacks and end in `refresh`, which renews the amounts and the goods and tells the
 * opener. The cells keep copies of their goods, so the list has to be rebuilt after every change.
 */
#include "game/items/orders.h"

#include "core/Consts.h"
#include "core/localization.h"
#include "data/tables.h"
#include "game/items/BabItemInfoView.h"
#include "kit/BaseLayer.h"
#include "kit/Tabs.h"
#include "kit/airBox.h"
#include "kit/cellRows.h"
#include "kit/gameTools.h"
#include "kit/icons.h"
#include "state/BagMode.h"
#include "state/PlayerBuildMode.h"
#include "state/PlayerShop.h"
#include "state/ZhuanPanData.h"
#include "state/format.h"
#include "state/money.h"

namespace {

using namespace Consts::AllCurrencyType;

struct Source {
    int currency, building;
};
// The currencies that a building produces, in the order of their tabs. One that is absent here
// depends on no building and gets a window with a single tab.
constexpr Source sources[] = {{Gold, m_BuildOriginType::gold},
                              {Food, m_BuildOriginType::food},
                              {Wood, m_BuildOriginType::wood},
                              {Stone, m_BuildOriginType::stone},
                              {Iron, m_BuildOriginType::iron}};

const Source* sourceOf(int currency) {
    const auto found = std::ranges::find(sources, currency, &Source::currency);
    return found == std::end(sources) ? nullptr : found;
}
// One building of the kind is enough; its level doesn't matter.
bool produces(const Source& source) { return g_PlayerBuildMode->FindBuild_OriginID(source.building) != nullptr; }

// A currency and how much of it the player has.
class UseTitleItem : public BaseWidget {
public:
    explicit UseTitleItem(int currency) : currency_(currency) {
        LoadUI("Resources_list_Button1");
        ui<Image>("Image_icon").setPath(gameTools::getCurrencyIcon(currency));
        update();
    }
    void update() {
        ui<Label>("Text_num").setText(gameTools::shortCount(gameTools::getPlayerCurrencyCount(currency_)));
    }
    int currency() const { return currency_; }

private:
    int currency_;
};

// One good. It is used from the bag, or bought when the bag has none.
struct Good {
    ShopItemPtr onSale;
    long long held = 0;
};
using Act = std::function<void(const Good&)>;

// Empty when the shop doesn't have the good at present, so the caller skips it. Only items can be
// held: any other type counts as 0 and is always offered for purchase.
std::optional<Good> goodOf(int shopId) {
    ShopItemPtr onSale = g_playerShop->GetShopItemDataByShopId(shopId);
    if (!onSale) return {};
    const bool item = onSale->Type == Consts::DropType::Props;
    return Good{onSale, item ? g_BagMode->findItemNumberById(onSale->ItemConfigId) : 0};
}

class UseItemView : public BaseWidget {
public:
    UseItemView(const Good& good, Act use, Act buy) {
        LoadUI("Resources_list");
        const ShopItemData& onSale = *good.onSale;
        const bool held = good.held > 0;
        const bool resource = onSale.Type == Consts::DropType::Resource;  // shows the amount of one purchase
        // For an item the number is what the bag holds, for a resource what one purchase gives. An
        // item that isn't held shows no number rather than 0.
        const int count = resource ? onSale.Count : static_cast<int>(good.held);
        const DropItemView* icon = showIcon(ui("Panel_icon"), {onSale.Type, onSale.ItemConfigId, count},
                                            {.count = held || resource, .tip = false});
        ui<Label>("Text_name").setText(icon->getName());
        ui<Label>("Text_desc").setText(icon->getDesc());

        ui("Button_use").setVisible(held);
        ui("Panel_buy").setVisible(!held);
        // The full price appears only beside a real discount: 100 against a price of 80 shows it,
        // 100 against 100 doesn't, and a good that can be used from the bag never does.
        ui("Panel_full").setVisible(!held && onSale.getMaxPrice() > onSale.getPrice());
        ui<Label>("Text_full")
            .setText(g_tr("marketOriginalPrice", {{"price", gameTools::groupedCount(onSale.getMaxPrice())}}));
        ui<Label>("Text_price").setText(gameTools::groupedCount(onSale.getPrice()));
        ui<Image>("Image_price").setPath(gameTools::getCurrencyIcon(onSale.CostType));
        // Both actions copy the good, since the reference given to the constructor doesn't last
        // until a tap.
        actOn("Button_use", [good, use = std::move(use)] { use(good); });
        actOn(
            "Button_buy", [good, buy = std::move(buy)] { buy(good); }, Taps::silent);
    }
};

class UseResourceWindow : public BaseLayer {
public:
    UseResourceWindow(int currency, std::function<void()> gained) : gained_(std::move(gained)) {
        loadUI("Resources_main");
        closeOn("btn_close");
        tabs_.wire(*this, {}, [this](int) { showGoods(); });
        // A currency without a building stands alone. Otherwise each currency that the player's
        // buildings produce gets a tab, so he can switch without leaving the window.
        if (!sourceOf(currency))
            addTab(currency);
        else
            for (const Source& source : sources)
                if (produces(source)) addTab(source.currency);
        // `addTab` appends to `titles_` and `tabs_` together, so a position in one is an index in
        // the other. The currency is found because `show` has turned away those whose building is
        // missing.
        tabs_.select(static_cast<int>(std::ranges::find(titles_, currency, &UseTitleItem::currency) - titles_.begin()));
        // Something may have been bought or used, though the answer was lost.
        whenCaughtUp([this] { refresh(); });
        // The coins and the jade of the board game arrive after that.
        g_zhuanPanData->board.changed.on(life(), [this](auto&, auto&) { showAmounts(); });
    }

private:
    void addTab(int currency) {
        auto tab = std::make_shared<UseTitleItem>(currency);
        // The count is read before the tab is added, so the first one stands at 0 and each next
        // one a width and a gap of 10 further right.
        tab->setPosition(tabs_.count() * (tab->width() + 10), 0);
        tabs_.add(tab->ui<Button>("Button_1"));
        titles_.push_back(ui("Panel_tabs").add(tab));
    }

    void showGoods() {
        auto& list = ui<ListView>("ListView_1");
        list.clear();
        const int currency = titles_.at(tabs_.current())->currency();
        // The offer depends on the main building's level as well as the currency. With none, the
        // list stays empty and the text for that is shown.
        const data::Quick_bug* offer = data::quickBuy(currency, g_PlayerBuildMode->getMainCityBuilding_lv());
        ui("Text_none").setVisible(!offer);
        if (!offer) return;
        for (const int shopId : offer->shop_id) {
            const std::optional<Good> good = goodOf(shopId);
            if (!good) continue;
            const auto cell = std::make_shared<UseItemView>(
                *good, [this](auto& g) { use(g); }, [this](auto& g) { buy(g); });
            addToRows(list, cell, 2);
        }
    }

    void use(const Good& good) {
        // Looked up again at the tap, because the cell's copy may be out of date. If the item is
        // gone, the list is rebuilt and offers it for purchase instead.
        const auto record = g_BagMode->FindItemByID(good.onSale->ItemConfigId);
        if (!record) return showGoods();
        // Runs when the player has settled the number in the item's window. The message and the
        // refresh wait inside the second callback, for the use itself to be done.
        const auto chosen = bound([this](int itemId, int count) {
            BagActions::itemUse(itemId, count, bound([this, itemId, count](const BagActions::Drops&) {
                                    const data::Item* item = g_data->item.find(itemId);
                                    const std::string name = item ? g_tr(item->item_name) : "";
                                    g_airBox->show(g_tr("useItem") + name + "x" + gameTools::groupedCount(count));
                                    refresh();
                                }));
        });
        openWindow<BabItemInfoView>(*record, chosen);
    }

    void buy(const Good& good) {
        // The ids are copied out because `good` belongs to the cell, and the list may be rebuilt
        // before the callbacks below run.
        const int shopId = good.onSale->Config->id, item = good.onSale->ItemConfigId;
        // Three steps in a fixed order: the player confirms the price, is asked about an overflow
        // of what the item gives, and only then is the purchase made. Stopping at either question
        // spends nothing.
        const auto pay = bound([this, shopId, item](long long) {
            BagActions::askBeforeOverflow(item, bound([this, shopId] {
                                              BagActions::shopBuy(shopId, bound([this] {
                                                                      g_airBox->show(g_tr("buyAndUseSus"));
                                                                      refresh();
                                                                  }));
                                          }));
        });
        g_msgBox->showConsume(good.onSale->getPrice(), g_tr("txtShopBuyTip"), pay, "", g_tr("shopBuyAndUse"));
    }

    void showAmounts() {
        for (UseTitleItem* title : titles_) title->update();
    }

    // Runs after the player has gained something.
    void refresh() {
        // Needed beside `showGoods` because that renews only the current tab's goods, while a
        // purchase can change the amount in another title, such as the currency paid with.
        showAmounts();
        showGoods();
        if (gained_) gained_();
    }

    std::function<void()> gained_;
    Tabs tabs_;
    std::vector<UseTitleItem*> titles_;
};

}  // namespace

void UseResourceView::show(int currency, std::function<void()> gained) {
    // Only a currency with a building can be refused. This check also guarantees that the window
    // finds a tab for `currency`, so the window must not be opened around it.
    if (const Source* source = sourceOf(currency); source && !produces(*source)) return toast("notUseResource");
    openWindow<UseResourceWindow>(currency, std::move(gained));
}

/*
 * Opens a dialog for one good, lets the player choose how many to buy, and sends the purchase to
 * the server. The limit most_ is worked out once at opening; choose() keeps count_ between 1 and
 * that limit, and both the total and the order are made from count_. Which request is sent depends
 * on the shop the good comes from. The dialog closes after the server's answer whatever it was,
 * but the caller's callback runs only on success.
 */
#include "doors/shop.h"

#include "core/Consts.h"
#include "core/localization.h"
#include "data/tables.h"
#include "game/shop/ShopCommodity.h"
#include "kit/BaseLayer.h"
#include "kit/CountControls.h"
#include "kit/airBox.h"
#include "kit/gameTools.h"
#include "kit/icons.h"
#include "state/BagMode.h"
#include "state/GeneralMode.h"
#include "state/PlayerPubMode.h"
#include "state/ShopMarketData.h"
#include "state/equipText.h"
#include "state/format.h"
#include "state/money.h"

namespace {

namespace Shop = Consts::ShopType;

// Gives the general whose pieces the good consists of, or null for other goods. The id is looked
// up among the items only if the good is a prop, since ids of other types belong elsewhere.
const data::General* generalOf(const ShopItemData& good) {
    constexpr int token = 4;
    const data::Item* item = good.Type == Consts::DropType::Props ? g_data->item.find(good.ItemConfigId) : nullptr;
    return item && item->item_type == token ? PlayerPubMode::getGeneralInfoByPieceItemId(item->id) : nullptr;
}

struct Order {
    const char* method;
    Json fields;
};
// The shops differ in the request and in what names the good: an item id, a slot, a general or a
// shop id. The market's request carries no count, so it can't buy several at once.
Order orderOf(const ShopItemData& good, int count) {
    if (good.ShopType == Shop::ALLIANCE)
        return {"Guild/shopStock", {{"itemId", good.ItemConfigId}, {"itemNum", count}}};
    if (good.ShopType == Shop::ALLIANCE_PLAYER)
        return {"Guild/shopBuy", {{"itemId", good.ItemConfigId}, {"itemNum", count}}};
    if (good.ShopType == Shop::MARKET) return {"market/buy", {{"id", good.Id}}};
    if (good.ShopType == Shop::PUB) {
        const data::General* general = generalOf(good);
        return {"Pub/buyFragment", {{"generalId", general ? general->general_original_id : 0}, {"num", count}}};
    }
    return {"Player/shopBuy", {{"shopId", good.Id}, {"itemNum", count}}};
}

// A treasure's skills are rolled on purchase. This lists them with the range of their values.
std::string treasureText(int treasureId) {
    std::string text = g_tr("equipmentTypeMaster");
    const data::Equip_master* row = g_data->equip_master.find(treasureId);
    // An unknown treasure gives an empty list, which leaves just the heading.
    for (const int id : row ? row->equip_skill_id : data::Ints()) {
        const data::Equip_skill* skill = g_data->equip_skill.find(id);
        const data::Buff* buff =
            skill && !skill->skill_buff_id.empty() ? g_data->buff.find(skill->skill_buff_id.front()) : nullptr;
        if (!buff) continue;
        // Both ends of the range take the type of the skill's first buff, which decides how
        // shown() writes them.
        const data::BuffValue least{buff->buff_type, skill->min}, most{buff->buff_type, skill->max};
        text += "\n" + equipSkillText(id, -1) + " (" + least.shown() + "-" + most.shown() + ")";
    }
    return text;
}

class ShopBuyWindow : public BaseLayer {
public:
    ShopBuyWindow(ShopItemPtr good, std::function<void()> bought) : good_(std::move(good)), bought_(std::move(bought)) {
        loadUI("alliance_store_check_popup");
        closeOn("btn_close");
        setText("title", g_tr(good_->ShopType == Shop::PUB ? "generalDuijiuTitle" : "shopItemDetail"));
        // This must precede mostToBuy(), which may call showFull(). The other way round,
        // showGood() would hide the notice again and could bring the count controls back.
        showGood();
        most_ = mostToBuy();

        controls_.bind(ui("Panel_count"), [this](int wanted) { choose(wanted); });
        actOn("btn_buy", [this] { buy(); });
        whenCaughtUp([this] { close(); });  // the shown stock may be out of date
        // A purchase in the market names only the slot, and the slot may hold another good by now.
        if (good_->ShopType == Shop::MARKET) g_shopMarketData->changed.on(life(), [this](auto&&...) { close(); });
        choose(1);
    }

private:
    void showGood() {
        DropItemView* icon = showIcon(ui("Panel_icon"), {good_->Type, good_->ItemConfigId, good_->Count},
                                      {.fits = false, .tip = generalOf(*good_) != nullptr});
        showStock(*icon, *good_);
        setText("Text_name", icon->getName());
        setText("Text_desc",
                good_->Type == Consts::DropType::MasterEquipment ? treasureText(good_->ItemConfigId) : icon->getDesc());
        for (const char* currency : {"Image_unit", "Image_total"})
            ui<Image>(currency).setPath(gameTools::getCurrencyIcon(good_->CostType));
        setText("Text_unit", gameTools::groupedCount(good_->getPrice()));
        ui("Text_full").setVisible(false);
        // Special offers are sold one at a time.
        ui("Panel_count").setVisible(good_->ShopType != Shop::MARKET && good_->getMaxPrice() <= good_->getPrice());
    }

    int mostToBuy() {
        constexpr long long atOnce = 99;
        long long most = atOnce;
        // A free good skips the division and keeps the limit of 99. With 100 in hand and a price
        // of 30 the result is 3.
        if (good_->getPrice() > 0) most = gameTools::getPlayerCurrencyCount(good_->CostType) / good_->getPrice();
        // Stocking the alliance's store isn't limited by the pieces this player still needs, so
        // those goods are left out here.
        if (const data::General* general = good_->ShopType == Shop::ALLIANCE ? nullptr : generalOf(*good_)) {
            const bool recruited = g_GeneralMode->getOwnedGeneralByOriginalId(general->general_original_id) != nullptr;
            // A recruited general needs no more pieces. Otherwise, with 50 required and 20 in the
            // bag, 30 are missing.
            const long long missing =
                recruited ? 0 : general->piece_required - g_BagMode->findItemNumberById(general->piece_item_id);
            if (missing <= 0) showFull();
            most = missing;
        }
        // For these goods Count is the stock that is left, not the size of one purchase.
        if (good_->ShopType == Shop::ALLIANCE_PLAYER) most = std::min<long long>(most, good_->Count);
        // The result is at least 1 even if the player can't pay for one: the dialog then still
        // shows a price, buy() does the refusing, and the clamp in choose() keeps a valid range.
        return static_cast<int>(std::clamp(most, 1LL, atOnce));
    }

    // Says that the player needs no more pieces of this general, and hides the controls of the purchase.
    void showFull() {
        ui("Text_full").setVisible(true);
        for (const char* part : {"Panel_count", "Panel_total", "btn_buy"}) ui(part).setVisible(false);
    }

    void choose(int count) {
        count_ = std::clamp(count, 1, most_);
        controls_.show(count_, most_);
        setText("Text_total", gameTools::groupedCount(total()));
    }
    // Widened before multiplying, so that a high price times the count doesn't overflow an int.
    long long total() const { return static_cast<long long>(good_->getPrice()) * count_; }

    void buy() {
        // Holds the window until the function ends, because the calls below can lead to its
        // closing while members are still in use.
        const NodePtr alive = shared_from_this();
        if (good_->ShopType == Shop::MARKET) g_shopMarketData->GetData();  // a new day brings new goods
        // If the market's data changed just now, the handler from the constructor has closed the
        // window, and the order must not go out.
        if (!running()) return;
        // The money is read again, as it may have changed since the dialog opened.
        if (gameTools::getPlayerCurrencyCount(good_->CostType) < total())
            return gameTools::tipCostLimit(good_->CostType);
        const Order order = orderOf(*good_, count_);
        if (g_vhHttp->ask(order.method, order.fields)) {
            toast("buySuccess");
            if (bought_) bought_();
        }
        close();
    }

    ShopItemPtr good_;
    std::function<void()> bought_;
    CountControls controls_;
    int most_ = 1, count_ = 1;
};

}  // namespace

void ShopBuyAlertLayer::open(const ShopItemPtr& good, std::function<void()> bought) {
    openWindow<ShopBuyWindow>(good, std::move(bought));
}

/*
 * Shows goods under tabs, in one window that serves both the shop and the alliance's store. The
 * table of pages passed to it decides the captions, the currency in the title, the help and where
 * the goods come from. Selecting a tab runs tabTags, then showGoods, which finds the goods locally
 * or requests them, and layOut, which turns them into rows of cells. Changes to the player or the
 * alliance redraw only the currency in the title, while a sold-out good reloads the list.
 */
#include "doors/shop.h"

#include "core/Consts.h"
#include "core/localization.h"
#include "data/tables.h"
#include "doors/guide.h"
#include "game/shop/ShopCommodity.h"
#include "kit/HelpInfoBox.h"
#include "kit/Tabs.h"
#include "kit/airBox.h"
#include "kit/cellRows.h"
#include "kit/gameTools.h"
#include "kit/resourcesInterface.h"
#include "kit/richText.h"
#include "state/AllianceMode.h"
#include "state/AllianceShop.h"
#include "state/PlayerMode.h"
#include "state/PlayerShop.h"
#include "state/format.h"
#include "state/money.h"

namespace {

namespace Type = Consts::ShopType;
namespace Currency = Consts::AllCurrencyType;

// One tab. The currency is what the title shows; the price on a cell comes from the good itself.
struct Page {
    const char* label;
    const char* shopType;
    int currency;
    int help;  // row of Help_type, 0 for no help
};
// The order matters: the normal pages share one shop type, and the tab's number, from 1, selects
// the goods in showGoods.
constexpr Page shopTabs[] = {
    {"goodsType1", Type::NORMAL, Currency::Gem, 0},     {"goodsType2", Type::NORMAL, Currency::Gem, 0},
    {"goodsType3", Type::NORMAL, Currency::Gem, 0},     {"goodsType4", Type::NORMAL, Currency::Gem, 0},
    {"goodsType5", Type::NORMAL, Currency::ZhanXun, 0}, {"goodsType6", Type::NORMAL, Currency::JinNang, 16},
};
constexpr Page storeTabs[] = {
    {"goodsExchange", Type::ALLIANCE_PLAYER, Currency::PlayerHonor, 9},
    {"goodsList", Type::ALLIANCE, Currency::AllianceHonor, 9},
};

// The goods with which officers can stock the alliance's store.
std::vector<ShopItemPtr> restockGoods() {
    std::vector<ShopItemPtr> goods;
    for (const data::Alliance_shop& row : g_data->alliance_shop) {
        auto good = std::make_shared<ShopItemData>();
        // A row whose cost can't be resolved is left out, as it would have no price to show.
        if (!good->costs(row.alliance_cost)) continue;
        good->Id = row.id;
        good->Type = Consts::DropType::Props;
        good->ItemConfigId = row.item_id;
        good->Count = 1;
        good->ShopType = Type::ALLIANCE;
        goods.push_back(std::move(good));
    }
    // Sorting by id makes the order on screen independent of the order of the table.
    std::ranges::sort(goods, {}, &ShopItemData::Id);
    return goods;
}

class ShopWindow : public BaseLayer {
public:
    ShopWindow(std::span<const Page> tabs, int first, std::function<void()> closed)
        : tabs_(tabs), closed_(std::move(closed)) {
        g_resourcesInterface->installResources(loadUI("alliance_store_main"));
        closeOn("btn_close");
        actOn("btn_help", [this] { HelpInfoBox::show(tab().help); });
        // The string_view makes this compare the text and not the pointers.
        const bool store = tabs.front().shopType != std::string_view(Type::NORMAL);
        if (store) setText("title", g_tr("allianceShop"));
        // Must exist before the first tab is selected, because showGoods hides it straight away.
        empty_ =
            gameTools::createRichText(ui<Label>("Text_none"), g_tr(store ? "allianceStoreRule" : "shopNothingYet"));
        addTabs();
        // The caller counts tabs from 1 and the buttons count from 0. Numbers out of range go to
        // the nearest tab: 9 among six tabs becomes 6, which is index 5.
        buttons_.select(std::clamp(first, 1, buttons_.count()) - 1);
        const auto follow = [this](auto&, auto&) { updateTitleView(); };
        g_PlayerMode->changed.on(life(), follow);
        g_AllianceMode->changed.on(life(), follow);
        // A purchase may have counted, though its answer was lost.
        whenCaughtUp([this] { showGoods(true); });
    }

private:
    void onExit() override {
        // Tied to leaving the window and not to the close button, so other ways of closing it tell
        // the caller too.
        if (closed_) closed_();
    }

    // Valid only once a tab has been selected, since tab_ starts at 0.
    const Page& tab() const { return tabs_[static_cast<std::size_t>(tab_ - 1)]; }

    void addTabs() {
        buttons_.wire(*this, {}, [this](int index) { tabTags(index + 1); });
        const double gap = tabs_.size() > 2 ? 6 : 20;
        for (std::size_t i = 0; i < tabs_.size(); ++i) {
            Node* cell = ui("Panel_tabs").add(stage::loadLayout("alliance_list_Button1"));
            cell->setPosition(static_cast<double>(i) * (cell->width() + gap), 0);
            auto& button = cell->get<Button>("Button_1");
            button.setName("tab_" + std::to_string(i + 1));
            button.setCaption(g_tr(tabs_[i].label));
            buttons_.add(button);
        }
    }

    void tabTags(int tab) {
        tab_ = tab;
        ui("btn_help").setVisible(this->tab().help != 0);
        updateTitleView();
        showGoods(false);
    }

    void updateTitleView() {
        ui<Image>("Image_currency").setPath(gameTools::getCurrencyIcon(tab().currency));
        setText("Text_currency", gameTools::groupedCount(gameTools::getPlayerCurrencyCount(tab().currency)));
    }

    // With `stays` the old list is shown until the new goods are here, and keeps its scroll position.
    void showGoods(bool stays) {
        // On a change of tab the old goods go at once, so they aren't seen under the new tab while
        // a request runs.
        if (!stays) ui<ListView>("ListView_1").clear();
        empty_->setVisible(false);
        if (tab().shopType == std::string_view(Type::NORMAL))
            return layOut(g_playerShop->GetShopItemDataList(tab_), stays);
        if (tab().shopType == std::string_view(Type::ALLIANCE)) return layOut(restockGoods(), stays);
        g_busyTip->show_1();
        AllianceShop::reqBaseDataAsync([this, stays, life = life()](const Reply&) {
            // Comes before the check of the window's life, otherwise closing the window during the
            // request would leave the busy sign up.
            g_busyTip->hide_1();
            // After this window is gone, neither its members nor its list may be touched.
            if (!life.lock()) return;
            layOut(AllianceShop::getShopItemList(), stays);
        });
    }

    void layOut(const std::vector<ShopItemPtr>& goods, bool stays) {
        constexpr int columns = 4, atOnce = 2;
        empty_->setVisible(goods.empty());
        // Rounds up, so 9 goods in 4 columns give 3 rows.
        const int rows = (static_cast<int>(goods.size()) + columns - 1) / columns;
        // Keeps its own copy of the goods, because the list may ask for the later rows after
        // layOut has returned.
        const auto makeRow = [this, goods](int row) {
            return goodsRow(goods, row, columns, [this](const ShopItemPtr& good) { return makeCell(good); });
        };
        auto& list = ui<ListView>("ListView_1");
        // A reload builds all rows at once, since the old scroll position needs the full height.
        // Otherwise two rows are made now and the rest is left to fill(): of 5 rows, its index 0
        // is row 2.
        const int now = stays ? rows : std::min(rows, atOnce);
        refill(list, [&] {
            for (int row = 0; row < now; ++row) list.append(makeRow(row));
        });
        if (now < rows) list.fill(rows - now, [makeRow, now](int index) { return makeRow(now + index); });
    }

    std::shared_ptr<ShopCommodity> makeCell(const ShopItemPtr& good) {
        ShopCommodity::Owner owner;
        // A cell redraws after a purchase, when the money in the title may have dropped.
        owner.redrawn = [this] { updateTitleView(); };
        owner.soldOut = [this] {
            // The title is updated here because a sold-out cell reports this instead of redrawing.
            updateTitleView();
            showGoods(true);
        };
        return std::make_shared<ShopCommodity>(good, std::move(owner));
    }

    std::span<const Page> tabs_;
    std::function<void()> closed_;
    Tabs buttons_;
    gameTools::MarkupText* empty_ = nullptr;
    int tab_ = 0;
};

}  // namespace

void ShopLayer::open(std::string_view shopType, ShopLayer::Tab tab, std::function<void()> closed) {
    // Whatever type isn't the normal shop opens the store with its two tabs.
    const std::span<const Page> tabs =
        shopType == Type::NORMAL ? std::span(shopTabs) : std::span<const Page>(storeTabs);
    const gameFeatures::Feature feature = shopType == Type::NORMAL ? gameFeatures::SHOP : gameFeatures::ALLIANCE_SHOP;
    g_guideManager->registGameFeature(*openWindow<ShopWindow>(tabs, tab, std::move(closed)), feature);
}

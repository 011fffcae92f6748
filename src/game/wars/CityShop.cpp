/*
 * Shows the goods of one contested city in pages of three and sells them to members of the camp
 * that holds it. Goods and prices come from the tables when the window is created, the numbers
 * left come from the server, and the window is built once the first stock has arrived. A buy
 * button opens a second window for the count; the confirmed count goes to the server, and the
 * answer updates left_, from which the slots are drawn. Later stock answers redraw the existing
 * slots instead of building new ones.
 */
#include "doors/wars.h"

#include "core/Consts.h"
#include "core/clock.h"
#include "core/localization.h"
#include "data/prices.h"
#include "data/tables.h"
#include "game/wars/warParts.h"
#include "kit/BaseLayer.h"
#include "kit/CountControls.h"
#include "kit/DropItemView.h"
#include "kit/airBox.h"
#include "kit/gameTools.h"
#include "kit/icons.h"
#include "kit/rewardStrip.h"
#include "stage/layout.h"
#include "stage/widgets/pager.h"
#include "state/CityBattleMode.h"
#include "state/format.h"
#include "state/money.h"

namespace {

// One row of the shop table as offered here. slot stays null until fill() assigns it, so
// showLeft() must not run for a good before that.
struct Good {
    int id;
    data::DropTriple thing;
    int currency;
    long long price;
    Node* slot = nullptr;
};

// Rows without contents or with a price of 0 or less are left out, and of several contents just
// the first is offered.
std::vector<Good> goodsOf(int cityId) {
    std::vector<Good> goods;
    for (const data::Shop* row : CityBattleMode::GetShopConfig(cityId)) {
        const auto things = contentsOf({row->commodity_data});
        const data::Amount price = data::priceOfRow(row->cost_id);
        if (!things.empty() && price.num > 0) goods.push_back({row->id, things.front(), price.currency, price.num});
    }
    return goods;
}

// The end of the current sign-up, or else of the next.
long long closingTime() {
    // nextSignUp() works on shifted local time, so the remaining span is taken there and added to
    // server time. With now 1000, local 29800 and close 33400, the result is 1000 + 3600 = 4600.
    const long long now = g_clock->getCurServerTime(), local = g_clock->getCurServerTimeWithTimezone(now);
    return now + data::nextSignUp(local).close - local;
}

// Asks the player how many pieces of a good to buy.
class CityShopBuy : public BaseLayer {
public:
    // The limit is kept between 1 and 100: 250 left gives 100, and 0 left still gives 1, so that
    // the clamp in choose() has a valid range.
    CityShopBuy(const Good& good, int left, std::function<void(int count)> confirmed)
        : price_(good.price), cap_(std::clamp(left, 1, 100)) {
        loadUI("alliance_store_check_popup");
        closeOn("btn_close");
        setText("title", g_tr("bagItemDetail"));
        ui("Text_full").setVisible(false);
        const DropItemView* icon = showIcon(ui("Panel_icon"), good.thing);
        setText("Text_name", icon->getName());
        setText("Text_desc", icon->getDesc());
        setText("Text_unit", gameTools::groupedCount(price_));
        for (const char* currency : {"Image_unit", "Image_total"})
            ui<Image>(currency).setPath(gameTools::getCurrencyIcon(good.currency));

        controls_.bind(ui("Panel_count"), [this](int wanted) { choose(wanted); });
        actOn("btn_buy", [this, confirmed = std::move(confirmed)] {
            confirmed(count_);
            close();
        });
        whenCaughtUp([this] { close(); });  // its limit comes from the old stock
        choose(1);
    }

private:
    // Changes count_ together with the controls and the total, so that they agree. With a limit of
    // 5 and a price of 200, a wish for 8 becomes 5 and the total 1000.
    void choose(int count) {
        count_ = std::clamp(count, 1, cap_);
        controls_.show(count_, cap_);
        setText("Text_total", gameTools::groupedCount(price_ * count_));
    }

    const long long price_;
    const int cap_;
    CountControls controls_;
    int count_ = 1;
};

class Shop : public BaseLayer {
public:
    explicit Shop(int cityId) : cityId_(cityId), goods_(goodsOf(cityId)) {
        const int holder = CityBattleMode::GetCityCamp(cityId);
        // Without the test for 0, a city without a holder would match a player without a camp.
        mayBuy_ = holder != 0 && holder == wars::ownCamp();
        askStock([this] { build(); });
    }

private:
    static constexpr int perPage = 3;
    stage::Pager& pager() const { return ui<stage::Pager>("pages"); }
    // Rounds up: 7 goods give (7 + 2) / 3 = 3 pages, and no goods give 0.
    int pages() const { return (static_cast<int>(goods_.size()) + perPage - 1) / perPage; }

    void askStock(std::function<void()> show) {
        const auto stocked = [this, show = std::move(show)](const Reply& reply) {
            const Value stock = reply.data["shop_info"];
            if (!reply || !stock.isBlock()) return children().empty() ? close() : void();  // a filled shop stays open
            // The whole map is replaced, so a good that the server no longer lists loses its
            // entry, and showLeft() hides its button.
            left_ = stock.as<std::map<int, int>>();
            show();
        };
        post("guild_mission/getCityShop", {{"cityId", cityId_}}, stocked, Busy::yes);
    }

    void build() {
        constexpr int shopkeeper = 1031091;
        loadUI("TreasureChest_panel");
        closeOn("btn_close");
        setText("title", wars::cityName(cityId_) + g_tr("city_battle_shop_str"));
        setPicture("portrait", shopkeeper);
        // The pages come first, because showPage() looks up a dot for each of them.
        for (int page = 0; page < pages(); ++page) addPage(page);
        pager().turned.on(life(), [this](int page) { showPage(page); });
        actOn("btn_previous", [this] { pager().showPage(pager().page() - 1); });
        actOn("btn_next", [this] { pager().showPage(pager().page() + 1); });
        showPage(0);
        showMoney();
        CityBattleMode::round().GetData();
        // Fixed when the window is built; once it has passed, the time left stays at 0.
        const long long end = closingTime();
        every(1, [this, end] { showTime(end); });
        showTime(end);
        // A purchase may have succeeded although its answer was lost.
        whenCaughtUp([this] {
            askStock([this] {
                for (const Good& good : goods_) showLeft(good);
                showMoney();
            });
        });
    }

    void addPage(int page) {
        Node& slots = *pager().append(stage::loadLayout("TreasureChest_panel_list1"));
        for (int i = 0; i < perPage; ++i) {
            Node& slot = slots.get("slot_" + std::to_string(i + 1));
            const int index = page * perPage + i;
            slot.setVisible(index < std::ssize(goods_));
            if (index < std::ssize(goods_)) fill(slot, goods_[index]);
        }
        constexpr double gap = 24;
        Node& dot = *ui("dots").add(ui("dot").clone());
        dot.setName("dot_" + std::to_string(page));
        dot.setVisible(true);
        // Centres the row of dots: 3 pages give offsets of -24, 0 and 24, and 2 pages give -12 and
        // 12. Dividing by 2.0 keeps the half step.
        dot.setPosition(ui("dots").width() / 2 + gap * (page - (pages() - 1) / 2.0), ui("dots").height() / 2);
    }

    void fill(Node& slot, Good& good) {
        good.slot = &slot;
        slot.get<Label>("name").setText(showIcon(slot.get("good"), good.thing)->getName());
        slot.get<Image>("icon").setPath(gameTools::getCurrencyIcon(good.currency));
        slot.get<Label>("text").setText(gameTools::groupedCount(good.price));
        // The slots share the layout's button name, so the button gets one that is unique in the
        // window, by which actOn() and showLeft() find it.
        slot.get("buy").setName(buttonName(good));
        actOn(buttonName(good), [this, &good] {
            openWindow<CityShopBuy>(good, left_[good.id], bound([this, &good](int count) { buy(good, count); }));
        });
        showLeft(good);
    }

    static std::string buttonName(const Good& good) { return "buy_" + std::to_string(good.id); }

    // A good without an entry in left_ has no button. With an entry of 0 the button says that the
    // good is sold out. It can be pressed only if something is left and the player's camp holds
    // the city.
    void showLeft(const Good& good) {
        const auto left = left_.find(good.id);
        Button& button = good.slot->get<Button>(buttonName(good));
        button.setVisible(left != left_.end());
        if (left == left_.end()) return;
        good.slot->get<Label>("left").setText(g_tr("leftNum") + " " + gameTools::groupedCount(left->second));
        button.setCaption(g_tr(left->second > 0 ? "queue_buy" : "city_battle_buy_over"));
        button.setEnabled(mayBuy_ && left->second > 0);
    }

    void showPage(int page) {
        ui("btn_previous").setVisible(page > 0);
        ui("btn_next").setVisible(page + 1 < pages());
        for (int i = 0; i < pages(); ++i) ui("dot_" + std::to_string(i)).get("mark").setVisible(i == page);
    }

    void showMoney() {
        constexpr int currency = Consts::AllCurrencyType::JunZi;
        ui("money").get<Image>("Image_1").setPath(gameTools::getCurrencyIcon(currency));
        ui("money").get<Label>("Text_1").setText(gameTools::groupedCount(gameTools::getPlayerCurrencyCount(currency)));
    }

    void showTime(long long end) {
        namespace Status = Consts::CityBattleStatus;
        const auto round = CityBattleMode::round().held();
        if (!round) return;
        const bool atWar = round->status >= Status::SELECT_PLAYER && round->status <= Status::CLAC_REWARD;
        const long long left = std::max<long long>(end - g_clock->getCurServerTime(), 0);
        setText("Text_time", atWar ? g_tr("city_battle_nocan_buy")
                                   : g_tr("city_battle_city_buy") + gameTools::convertSecondToString(left));
    }

    void buy(const Good& good, int count) {
        const auto bought = [this, &good](const Reply& reply) {
            const Value stock = reply.data["shop_info"];
            if (!reply || !stock.isBlock()) return;
            toast("buySuccess");
            // This answer describes one good, unlike the map in askStock(). Its total replaces the
            // stored number, so nothing is subtracted here.
            left_[static_cast<int>(stock["shop_id"].integer())] = static_cast<int>(stock["total"].integer());
            showMoney();
            showLeft(good);
        };
        post("guild_mission/cityShopBuy", {{"shopId", good.id}, {"itemNum", count}}, bought, Busy::yes);
    }

    const int cityId_;
    std::vector<Good> goods_;  // never changes in size, because buttons refer to its elements
    std::map<int, int> left_;
    bool mayBuy_ = false;
};

}  // namespace

void CityShop::open(int cityId) { openWindow<Shop>(cityId); }

// The shops of the archery contest: arrows for gems, and goods for medals.
#include "core/localization.h"
#include "game/contests/ActivityArrowMode.h"
#include "game/contests/contestParts.h"
#include "kit/airBox.h"
#include "kit/cellRows.h"
#include "kit/icons.h"
#include "kit/richText.h"
#include "state/PlayerMode.h"
#include "state/format.h"

namespace {

using namespace ActivityArrowMode;
using Good = contests::ArcheryRules::Good;

// Shows the current number of arrows and then follows UpdateArrowMatchInfo(). buy() publishes the
// server's new number there, so this window learns of its own purchase as a listener.
class ArrowShop : public BaseLayer {
public:
    explicit ArrowShop(long long price) : price_(price) {
        loadUI("Archery_main_store1");
        closeOn("mask");
        for (const int count : {1, 10}) {
            setText(contests::numbered("Text_price", count), price > 0 ? gameTools::groupedCount(price * count) : "");
            actOn(contests::numbered("btn_buy", count), [this, count] { buy(count); });
        }
        // Without a price the buttons stay wired, but buy() returns at once, so the count and the
        // listener are left out.
        if (price <= 0) return;
        showArrows(getArrowInfo().arrowNum);
        UpdateArrowMatchInfo().on(life(), [this](const Update& update) {
            if (update.arrowNum) showArrows(*update.arrowNum);
        });
    }

private:
    void showArrows(long long arrows) {
        setText("Text_count", g_tr("arrow_count2", {{"num", gameTools::groupedCount(arrows)}}));
    }

    void buy(int count) {
        if (price_ <= 0) return;  // the server has sent no price
        if (g_PlayerMode->getDiamonds() < price_ * count) return toast("no_enough_money");
        const auto answered = [this](const Reply& reply) {
            if (!reply) return;
            toast("fundBuySuccessTip", Ctp::good);
            UpdateArrowMatchInfo()({.arrowNum = reply.data["now_arrow"].integer()});
        };
        post("Arrow/buyArrow", {{"num", count}}, answered, Busy::yes);
    }

    const long long price_;
};

// Chooses how many of one good to take. count_ stays between 0 and most_, because both the slider
// and the buttons change it through showCount().
class activityArrowExchangeItemPop : public BaseLayer {
public:
    activityArrowExchangeItemPop(const Good& good, long long medals)
        : good_(good), most_(good.price > 0 ? std::clamp(medals / good.price, 0LL, 100LL) : 0) {
        loadUI("Archery_main_store2");
        closeOn("mask");
        const DropItemView* icon = showIcon(ui("Panel_icon"), good.drop);
        setText("Text_name", icon->getName());
        setText("Text_desc", gameTools::plainText(icon->getDesc()));
        setText("Text_price", gameTools::groupedCount(good.price));

        Slider& slider = ui<Slider>("Slider_1");
        // A drag updates the texts but does not set the slider itself. With most_ at 8, 50 percent
        // gives 8 * 50 / 100 = 4, and 49 percent gives 3, since the division drops the rest.
        slider.changed.on([this, &slider] { showCount(most_ * static_cast<int>(slider.percent()) / 100); });
        slider.released.on([this] {
            if (most_ > 0) return;
            toast("exchange_not_enough_medal");
            setCount(0);
        });
        actOn("btn_add", [this] { setCount(count_ + 1); });
        actOn("btn_reduce", [this] { setCount(count_ - 1); });
        actOn("btn_ok", [this] { exchange(); });
        setCount(1);
        whenCaughtUp([this] { close(); });  // its number of medals is out of date
    }

private:
    void showCount(long long count) {
        count_ = std::clamp(count, 0LL, most_);
        setText("Text_count", std::to_string(count_));
        setText("Text_total", gameTools::groupedCount(count_ * good_.price));
    }

    // Moves the slider as well, using the clamped count_: 3 of 8 gives 300 / 8 = 37 percent, and
    // asking for 9 of 8 ends at 8. most_ is tested first because it is the divisor.
    void setCount(long long count) {
        showCount(count);
        ui<Slider>("Slider_1").setPercent(most_ > 0 ? static_cast<double>(100 * count_ / most_) : 0);
    }

    void exchange() {
        // most_ tells whether the player chose nothing or can afford nothing.
        if (count_ == 0) return toast(most_ > 0 ? "plsSelectBuildCount" : "exchange_not_enough_medal");
        const auto answered = [this](const Reply& reply) {
            if (!reply) return;
            toast("exchange_ok", Ctp::good);
            contests::sound(contests::Sound::prize);
            // left_medal is the new balance, so MedalExchange replaces its number instead of
            // adding to it.
            UpdateArrowMatchInfo()({.medals = reply.data["left_medal"].integer()});
            close();
        };
        post("Arrow/doExchange", {{"exchangeId", good_.id}, {"num", count_}}, answered, Busy::yes);
    }

    const Good good_;
    const long long most_;
    long long count_ = 0;
};

class MedalExchange : public BaseLayer {
public:
    explicit MedalExchange(const Record& record) {
        loadUI("Archery_main5");
        closeOn("btn_close");
        showMedals(record->player_arrow.playerArrowInfo.medal);
        UpdateArrowMatchInfo().on(life(), [this](const Update& update) {
            // A balance replaces medals_ and a gain is added: from 120, addMedals of 30 gives 150,
            // while medals of 90 gives 90. A message with neither leaves the number as it is.
            showMedals(update.medals.value_or(medals_) + update.addMedals.value_or(0));
        });
        countDown(record->end_time, [this](std::int64_t left) {
            setText("Text_time", left > 0 ? gameTools::convertSecondToString(left) : g_tr("arrow_awarding"));
        });
        // The callback holds its own copy of record, so cells can be made after the constructor
        // has returned.
        fillGrid(ui<ListView>("ListView_1"), static_cast<int>(record->activity_para.shop.size()), 3,
                 [this, record](int index) { return goodCell(record->activity_para.shop[index]); });
    }

private:
    void showMedals(long long medals) {
        medals_ = medals;
        setText("Text_medals", gameTools::groupedCount(medals));
    }

    NodePtr goodCell(const Good& good) {
        const auto cell = contests::cell("Archery_main5_list1");
        Node& button = cell->ui("btn_cell");
        cell->setText("Text_name", showIcon(cell->ui("Panel_icon"), good.drop, {.tip = false})->getName());
        cell->setText("Text_price", gameTools::groupedCount(good.price));
        button.setName(contests::numbered("good_", good.id));
        // medals_ is read at the tap, so the pop-up gets the balance of that moment.
        actOn(button, [this, good] { openWindow<activityArrowExchangeItemPop>(good, medals_); });
        return cell;
    }

    long long medals_ = 0;
};

}  // namespace

void activityArrowShopView::open(long long arrowPrice) { openWindow<ArrowShop>(arrowPrice); }
void activityArrowExchangeView::open(Record record) { openWindow<MedalExchange>(record); }

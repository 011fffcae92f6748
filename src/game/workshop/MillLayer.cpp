/*
 * Runs the window where the player orders products of a tier, waits for the one in work or pays
 * gems to finish it, and buys positions in the queue. Orders, removals and purchases go to the
 * server, and g_millData's change signal leads to updateView(), which copies the state into mill_,
 * working_ and places_ and redraws from them. While a product is in work, tick() runs every second
 * and hands over to collect() once the time is up. The chosen tier lives outside the window, so it
 * is still there at the next visit.
 */
#include "doors/workshop.h"

#include "core/Consts.h"
#include "core/clock.h"
#include "core/localization.h"
#include "core/resManager.h"
#include "data/prices.h"
#include "data/tables.h"
#include "doors/frame.h"
#include "doors/guide.h"
#include "kit/BaseLayer.h"
#include "kit/airBox.h"
#include "kit/gameTools.h"
#include "kit/icons.h"
#include "kit/resourcesInterface.h"
#include "state/MillData.h"
#include "state/PlayerBuildMode.h"
#include "state/finishNow.h"
#include "state/format.h"
#include "state/money.h"
#include "state/perPlayer.h"

namespace {

constexpr int products = 8, positions = 8;  // products: of a tier; positions: in the queue

struct Kept {
    int tier = 0;  // from 1, 0 before the first visit; kept for the next visit
};
constinit PerPlayer<Kept> m;

// The row with the price of a position in the queue. Positions count from 1.
const data::Cost& priceRow(int position) {
    // The check on the number of rows is what lets the last line index without one: any position
    // from 1 to 8 has a row.
    constexpr int costId = 308;
    const auto rows = data::costRows(costId);
    if (rows.size() != positions) throw std::runtime_error("the workshop needs a price for each position");
    return *rows[position - 1];
}
long long priceOf(int position) { return data::goodsPrice(priceRow(position)).num; }

std::string numbered(const char* name, int number) { return name + std::to_string(number); }

void showProduct(Node& place, int item) {
    showIcon(place, {Consts::DropType::Props, item, 1}, {.count = false})->setNameVisible(true);
}

class MillWindow : public BaseLayer {
public:
    MillWindow() {
        g_resourcesInterface->installResources(loadUI("workshop_main"));
        g_guideManager->registGameFeature(*this, gameFeatures::MOFANG);
        furnace_ = ui("furnace").add(gameTools::LoadVelaAni("Effect_MoFang"));
        closeOn("btn_close");
        actOn("btn_switch", [this] { switchTier(); });
        actOn("btn_finish", [this] { finishAtOnce(); });
        ui<Image>("finish_gem").setPath(gameTools::getCurrencyIcon(Consts::AllCurrencyType::Gem));
        for (int i = 1; i <= products; ++i) actOn(numbered("product_", i), [this, i] { order(i); });
        for (int i = 1; i <= positions; ++i) wirePosition(i);

        const int level = g_PlayerBuildMode->getMainCityBuilding_lv();
        // Counts the tiers whose level_min the main building has reached. The count is also used
        // as the number of the best unlocked tier, so the tiers must be in ascending order of
        // level_min.
        open_ =
            std::max<int>(1, std::ranges::count_if(tiers_, [&](const auto& tier) { return tier.level_min <= level; }));
        // The first visit starts at the best unlocked tier. Later visits keep the chosen one, but
        // never above open_, because productAt() would then show products that are still locked.
        m->tier = m->tier == 0 ? open_ : std::min(m->tier, open_);
        g_millData->changed.on(life(), [this](auto&, auto&) { updateView(); });
        updateView();
    }

private:
    void onEnter() override {
        constexpr int switchComponent = 9999998;
        g_guideManager->registComponent(switchComponent, ui("btn_switch"));
        if (!g_guideManager->execute()) return;
        // With open_ = 3 the tier becomes 2, and switchTier() then gives 2 % 3 + 1 = 3. With a
        // single tier both stay at 1.
        m->tier = std::max(open_ - 1, 1);  // so that the tutorial's tap on the switch leads to the best tier
        updateSelectList();
    }

    // Both numbers count from 1, and at() throws if either is out of range.
    int productAt(int place) const { return tiers_.at(m->tier - 1).products.at(place - 1)->item; }
    Vec2 furnacePoint() const { return furnace_->toWorld({0, 0}); }

    void wirePosition(int position) {
        Node& cell = ui(numbered("wait_", position));
        cell.get<Image>("currency").setPath(gameTools::getCurrencyIcon(priceRow(position).cost_type));
        cell.get<Label>("price").setText(gameTools::groupedCount(priceOf(position)));
        actOn(cell.get("btn_lock"), [this, position] { buyUpTo(position); });
        // places_ is read at the tap, not when the button is wired, so the request names the
        // product that stands at this position by then.
        actOn(cell.get("btn_remove"), [this, position] {
            g_vhHttp->ask("mill/delItem", {{"num", places_.at(position - 1)}});
        });
    }

    // ---- display

    void updateSelectList() {
        constexpr int frames = 1994001, tierMarks = 1995001;
        for (int i = 1; i <= products; ++i) {
            const data::Item* item = g_data->item.find(productAt(i));
            // An item without a row leaves its button as it was.
            if (!item) continue;
            Node& button = ui(numbered("product_", i));
            button.get<Image>("frame").setPath(resManager::getResPath(frames + item->rank - 1));
            button.get<Image>("icon").setPath(resManager::getResPath(item->res_icon));
            // The mark of the whole tier is taken from the rank of its first product.
            if (i == 1) setPicture("tier", tierMarks + item->rank - 1);
        }
    }

    void updateView() {
        updateSelectList();
        const auto block = g_millData->GetData();
        // Must be read before mill_ and working_ are replaced below. 0 means that nothing was in
        // work.
        const long long begun = working_ ? mill_.begin_time : 0;
        mill_ = block ? *block : PlayerMill{};
        working_.reset();
        places_.clear();
        using Status = PlayerMill::Product::Status;
        // The place counts products of every status, because the server numbers its whole list.
        // One product in work followed by two waiting gives places_ = {2, 3}.
        for (int place = 1; const PlayerMill::Product& product : mill_.item_ids) {
            if (product.status == Status::inWork) working_ = product;
            if (product.status == Status::waiting) places_.push_back(place);
            ++place;
        }
        for (int i = 1; i <= positions; ++i) showPosition(i);
        // The city behind this window may hear first that the product in work is finished. Then tick() never sees its
        // end.
        const bool replaced = begun && (!working_ || mill_.begin_time != begun);
        // The former product has left work if nothing is in work now or if the begin time differs.
        // The reset gives this collection its own tries.
        if (replaced && g_millData->isHaveCollectionRes()) {
            collecting_.reset();
            collect();
        }
        showWork();
    }

    void showPosition(int position) {
        Node& cell = ui(numbered("wait_", position));
        const bool taken = position <= std::ssize(places_);
        cell.get("item").removeChildren();
        // Two steps from 1-based to 0-based: with places_ = {2, 3}, position 1 reads places_[0] =
        // 2 and so item_ids[1].
        if (taken) showProduct(cell.get("item"), mill_.item_ids[places_[position - 1] - 1].item_id);
        cell.get("btn_remove").setVisible(taken);
        // mill_.num is one more than the number of open waiting positions: with 1 all eight show a
        // lock, with 3 only positions 1 and 2 are open.
        cell.get("btn_lock").setVisible(position >= mill_.num);
    }

    void showWork() {
        // Stops the former ticking first, or each change of the data would add another one.
        stop(ticking_);
        ui("empty").setVisible(!working_);
        ui("work").setVisible(working_.has_value());
        furnace_->play(working_ ? "Effect_MoFangJianZhaoZhong" : "Effect_MoFangLuHuoXunHuan");
        if (!working_) return;
        const data::DropTriple product{Consts::DropType::Props, working_->item_id, 1};
        setText("work_name", showIcon(ui("work_item"), product, {.count = false})->getName());
        // Set before the direct call of tick(), which may go on to collect() and stop this very
        // ticking. The direct call fills the labels without waiting a second.
        ticking_ = every(1, [this] { tick(); });
        tick();
    }

    void tick() {
        const std::int64_t gone = g_clock->getCurServerTime() - mill_.begin_time, left = working_->second - gone;
        // Zero seconds left still counts as in work. A product of 60 seconds begun at 1000 is
        // collected from 1061 on.
        if (left < 0) return collect();
        collecting_.reset();
        for (const char* label : {"time", "finish_time"}) setText(label, gameTools::convertSecondToString(left));
        // The lower limit of 1 prevents a division by zero for a product that takes no time.
        ui<LoadingBar>("progress").setPercent(100.0 * static_cast<double>(gone) / std::max(working_->second, 1));
        setText("finish_price", gameTools::groupedCount(4 * gameTools::getGemCostBySeconds(left)));
        ui<Button>("btn_finish").setEnabled(isWorthGems(left));
    }

    // If the server's clock is behind, it answers that the product is still in work, and the window asks again. So the
    // number of tries is limited.
    void collect() {
        if (!collecting_.begin()) return;
        collecting_.done();
        // Only showWork() starts the ticking again, so after this the window waits for the next
        // change of the data.
        stop(ticking_);
        later(0, [this] {
            // The places of the waiting products change, so none can be removed until the answer is here.
            g_millData->RequestCollect_Async(furnacePoint(), Busy::yes);
        });  // in the next frame the furnace has its place
    }

    // ---- orders

    void switchTier() {
        // At the best unlocked tier, tells which building level opens the next one. tiers_ counts
        // from 0, so tiers_[open_] is the first locked tier.
        if (m->tier == open_ && open_ < std::ssize(tiers_))
            g_airBox->show(
                g_tr("millSwitchTip", {{"build_level", tiers_[open_].level_min}, {"item_level", open_ + 1}}));
        // Goes round the unlocked tiers: with open_ = 3 the order is 1, 2, 3, 1.
        m->tier = m->tier % open_ + 1;
        updateSelectList();
        g_guideManager->execute();
    }

    void order(int product) {
        // No waiting position is open and the work is occupied, so the player is offered the first
        // position instead.
        if (working_ && mill_.num == 1) return offer(1, priceOf(1));
        g_vhHttp->ask("mill/addItem", {{"itemId", productAt(product)}});
    }

    void buyUpTo(int position) {
        // Buys every locked position up to the tapped one. With num = 3 and a tap on 5, first is 3
        // and count is 3.
        const int first = std::max(mill_.num, 1), count = position - first + 1;
        long long price = 0;
        // Adds the price of a row from first on only if its min_count is no more than the tapped
        // position.
        for (int i = first; i <= positions; ++i)
            if (priceRow(i).min_count <= position) price += priceOf(i);
        // A sum of 0 is bought without a question.
        price > 0 ? offer(count, price) : buy(count);
    }

    static void buy(int count) { g_vhHttp->ask("mill/buyPosition", {{"num", count}}); }
    static void offer(int count, long long price) {
        g_msgBox->showConsume(
            price, g_tr("millBuyTip", {{"price", gameTools::groupedCount(price)}, {"cnt", count}}),
            [count](long long) { buy(count); }, "", g_tr("millBuy"));
    }

    void finishAtOnce() {
        // Needs a product in work. The end, the item and the furnace's place are copied now,
        // because working_ may hold another product, or none, when the player confirms.
        const std::int64_t end = mill_.begin_time + working_->second;
        const auto finish = [end, item = working_->item_id, from = furnacePoint()](long long) {
            if (!isWorthGems(end - g_clock->getCurServerTime())) return;  // the gems might pay for the next product
            const data::DropTriple product{Consts::DropType::Props, item, 1};
            if (g_vhHttp->ask("mill/acceItem", {{"itemId", item}})) dropFlyEffect::show({&product, 1}, from, true);
        };
        g_msgBox->showSpeedUp(end, g_tr("millFaskDoneTip"), finish, "", g_tr("millFaskDone"));
    }

    const std::vector<data::MillTier> tiers_{data::millTiers().begin(), data::millTiers().end()};
    int open_ = 1;  // number of tiers unlocked
    stage::Armature* furnace_ = nullptr;
    // The server's state as of the last updateView(); working_ and places_ are derived from it
    // there and must change together with it.
    PlayerMill mill_;
    std::optional<PlayerMill::Product> working_;
    std::vector<int> places_;  // of the waiting products in the server's list, from 1
    int ticking_ = 0;
    Retry collecting_;
};

}  // namespace

void MillLayer::open() { openWindow<MillWindow>(); }

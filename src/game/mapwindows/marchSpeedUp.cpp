#include "doors/mapwindows.h"

#include <cmath>

#include "core/Consts.h"
#include "core/clock.h"
#include "core/localization.h"
#include "core/sceneManager.h"
#include "data/tables.h"
#include "doors/frame.h"
#include "doors/items.h"
#include "doors/world.h"
#include "game/mapwindows/GoodCell.h"
#include "game/mapwindows/windowParts.h"
#include "kit/airBox.h"
#include "kit/cellRows.h"
#include "state/PlayerMode.h"
#include "state/format.h"

namespace {

constexpr int gemsPerPoint = 40;  // price of a missing point of stamina
constexpr int worthAsking = 15;   // points of stamina from which the player is asked first
constexpr int lastSeconds = 10;   // seconds at the end of a march that can't be skipped

// The common part of both dialogs: the way and time that are left, and the button that ends the march for stamina.
class MarchWindow : public BaseLayer {
public:
    // Shows the march as it is now and returns the stamina that it costs to end it. If the march is over, the window
    // closes and the result is empty.
    std::optional<int> updateRunLength() {
        const stage::Node* figure = map_.figureOf(march_.id);
        const long long left = march_.end_time - g_clock->getCurServerTime();
        if (!figure || left <= 0) {
            close();
            return {};
        }
        const Tile at = map_.grid.position_2_bigTileIndex(figure->position());
        const double tiles = std::hypot(march_.to_x - at.x, march_.to_y - at.y);
        const int need = marchFinishStamina(march_.type, tiles);
        setText("distance", gameTools::groupedCount(static_cast<int>(tiles)) + g_tr("worldmap_KM"));
        setText("stamina", g_tr("RunQuickMoveUse") + std::to_string(need));
        setText("march_time", gameTools::convertSecondToString(left, gameTools::ClockType::NODAY));
        ui<LoadingBar>("march_bar").setPercent(windowParts::percentPassed(march_.create_time, march_.end_time));
        ui<Button>("btn_finish").setEnabled(left > lastSeconds);
        return need;
    }

protected:
    MarchWindow(const char* layout, const QueueServerData& march) : map_(currentMap()), march_(march) {
        loadUI(layout);
        closeOn("btn_close");
        actOn("btn_finish", [this] { offerFinish(); });
        every(0, [this] { updateRunLength(); });
    }

    // Asks the player for gems. If the march ends before the answer, the player keeps them.
    void askForGems(long long gems, const char* question, std::function<void()> agreed) {
        g_msgBox->showConsume(gems, g_tr(question), [life = life(), gems, agreed = std::move(agreed)](long long) {
            if (life.expired()) return toast("RunQuickComplete", Ctp::good);
            if (g_PlayerMode->getDiamonds() < gems) return toast("no_enough_money", Ctp::error);
            agreed();
        });
    }

    ArmyMap& map_;
    QueueServerData march_;

private:
    void offerFinish() {
        const std::optional<int> need = updateRunLength();
        if (!need) return;
        if (const int missing = *need - g_PlayerMode->getMove().points; missing > 0)
            return askForGems(missing * gemsPerPoint, "RunQuickUseGemIsTrue", [this] { finish(); });
        if (*need < worthAsking) return finish();
        g_msgBox->confirm(g_tr("RunQuickUseMoveIsTrue", {{"num", *need}}), bound([this] { finish(); }));
    }

    void finish() {
        if (UseActions::useQuickItem(march_.id, UseActions::withStamina)) close();
    }
};

class StaminaWindow : public MarchWindow {
public:
    explicit StaminaWindow(const QueueServerData& march) : MarchWindow("CityGain_main1", march) { closeOn("mask"); }
};

class ItemWindow : public MarchWindow {
public:
    explicit ItemWindow(const QueueServerData& march) : MarchWindow("CityGain_march", march) {
        ui("finish").setVisible(!inBattle() && !map_.params.marches.is(march, isGatherGotoType));
        ui("gems").setVisible(inBattle());
        for (const auto& [item, good] : goodsByItem()) {
            const GoodCell::Actions actions{[this, item = item] { use(item); }, [this, good = good] { offer(good); }};
            const auto cell = std::make_shared<GoodCell>(good, g_tr("buy"), actions);
            cells_.push_back(cell.get());
            addToRows(ui<ListView>("list"), cell, 2);
        }
        refresh();
        // After a lost answer the item may have been used already.
        whenCaughtUp([this] {
            map_.requestMapAllData_Manual();
            follow();
        });
    }

private:
    bool inBattle() const { return map_.params.map != m_MapEnum::world; }

    // If the shop sells an item twice, the later good counts.
    std::map<int, ShopItemPtr> goodsByItem() const {
        std::map<int, ShopItemPtr> goods;
        if (const auto* list = data::marchGoods(inBattle() ? data::battleMarchSpeedUp : data::marchSpeedUp))
            for (const ShopItemPtr& good : GoodCell::onSale(list->shop_id)) goods[good->ItemConfigId] = good;
        return goods;
    }

    void refresh() {
        for (GoodCell* cell : cells_) cell->refresh();
        ui("gems").get<Label>("text").setText(gameTools::groupedCount(g_PlayerMode->getDiamonds()));
    }

    // Uses an item. Returns whether that succeeded and the march still goes on.
    bool use(int item) { return UseActions::useQuickItem(march_.id, item) && follow(); }

    // Shows the march's newest record, or closes the window if the march is over.
    bool follow() {
        const auto& marches = map_.getCurrentQueueDatas().Queue;
        const auto now = marches.find(march_.id);
        if (now == marches.end()) {
            close();
            return false;
        }
        march_ = now->second;
        refresh();
        return true;
    }

    bool buyAndUse(const ShopItemData& good) {
        if (!UseActions::shopBuy(static_cast<int>(good.Id), 1)) return false;
        refresh();
        return use(good.ItemConfigId);
    }

    // On a battle map the player isn't asked first, because time is short.
    void offer(const ShopItemPtr& good) {
        if (!inBattle())
            return askForGems(good->getPrice(), "RunQuickUseGemBuyTrue", [this, good] { buyAndUse(*good); });
        if (buyAndUse(*good)) toast("buyAndUseSus");
    }

    std::vector<GoodCell*> cells_;
};

void show(const std::shared_ptr<MarchWindow>& window) {
    g_sceneManager->addNodeForUI(window);
    window->updateRunLength();
}

}  // namespace

int marchFinishStamina(int type, double tiles) {
    return data::finishMarchStamina(tiles, type == QueueTypes::TYPE_CITYBATTLE_GOTO);
}

void UseOnlyPowerLayer::createLayer(const QueueServerData& march) { show(std::make_shared<StaminaWindow>(march)); }
void UseBuffItemLayer::createLayer(const QueueServerData& march) { show(std::make_shared<ItemWindow>(march)); }

/*
 * Lists the player's own marches on the maps other than home and lets the player find, speed up or
 * call back each one. Marches::updateQueueWold, run by a timer and on each change of map, has
 * takeMarches compare the rows with the queue data of the current map, then lays the rows out if
 * the set changed and refreshes their times. Each Row keeps its own copy of a march, and kindOf
 * picks its layout and button from the state of that march. A tap on the row itself goes through
 * show, which moves the map to the march. Nearly everything here reads currentMap(), so the rows
 * have to belong to that map.
 */
#include <algorithm>
#include <map>

#include "core/Consts.h"
#include "core/clock.h"
#include "core/localization.h"
#include "data/shops.h"
#include "doors/army.h"
#include "doors/frame.h"
#include "doors/warhall.h"
#include "doors/world.h"
#include "game/frame/overlay.h"
#include "kit/DropItemView.h"
#include "kit/OverlayPart.h"
#include "kit/airBox.h"
#include "kit/msgBox.h"
#include "state/AllianceMode.h"
#include "state/ArmyMode.h"
#include "state/BagMode.h"
#include "state/PlayerBuildMode.h"
#include "state/ShopItemData.h"
#include "state/format.h"
#include "state/map/mapParams.h"
#include "state/war/WarState.h"

namespace {

using March = QueueServerData;

bool is(const March& march, MarchTrait trait) { return currentMap().params.marches.is(march, trait); }

// ---- actions of a row

void speedUp(const March& march) { battleManager::speedDialog(march); }

void lookAtHall(const March&) {
    if (!g_AllianceMode->getSelfHaveAlliance()) return toast("battleHallNoAlliance");
    BattleHallView::open();
}

// Asks first, and keeps just the id for the answer, because the march passed in may be gone by
// then. The map's data is requested again only if the server accepted.
void callBack(const March& march) {
    g_msgBox->confirm(g_tr("queue_back_tips"), [id = march.id] {
        // `method` would write the controller as orders have it, but here the server expects it as in queries.
        const std::string method = std::string(currentMap().params.controller) + "/callbackStayQueue";
        if (g_vhHttp->ask(method, {{"queueId", id}})) currentMap().requestMapAllData_Manual();
    });
}

// Moves to the figure of the march and opens its menu. Returns false when the map draws no figure for it.
bool focus(const March& march) {
    ArmyMap& map = currentMap();
    if (!map.figureOf(march.id)) return false;
    map.changePositionToQueue_Manual(march);
    map.onClickTeam_queueServerData(march);
    return true;
}

// Brings the map to the march. A member of a rally on its way is shown by its leader's march, and
// nothing happens when that isn't in the list. A standing march outside a rally leads straight to
// its target. For the others the figure is tried first, and the target's coordinates serve when
// the map draws none.
void show(const March& march) {
    if (is(march, isGatherGotoType) && march.parent_queue_id != 0) {
        const auto& all = currentMap().getCurrentQueueDatas().Queue;
        // Passes a copy, so that focus doesn't work on an entry of the map's own list while it
        // moves that map.
        if (const auto leader = all.find(march.parent_queue_id); leader != all.end()) focus(March(leader->second));
        return;
    }
    const bool stands = !is(march, isGatherType) && march.isFixedPoint();
    if (stands || !focus(march)) currentMap().goTo({march.to_x, march.to_y});
}

// ---- look of a row

struct RowKind {
    const char *layout, *action;
    void (*act)(const March&);
};
// The last two kinds share a layout and differ in the caption and action of their button.
constexpr RowKind fasterRow{"worldmap_02_collection_1", "queue_btn_speedUp", speedUp},
    hallRow{"worldmap_02_collection_2", "queue_btn_look", lookAtHall},
    standingRow{"worldmap_02_collection_2", "queue_btn_back", callBack};

// The order of the tests matters, since a standing march must not get a speed-up button. After
// that a march in a rally gets the hall button, unless it is returning or leads the rally on its
// way. So a march of isGatherGotoType with parent 7 gets hallRow, and one with parent 0 gets
// fasterRow.
const RowKind& kindOf(const March& march) {
    const bool rally = is(march, isGatherType);
    if (is(march, isGatherShowBack) || (!rally && march.isFixedPoint())) return standingRow;
    const bool back = is(march, isGatherNormalReturnType);
    const bool leads = is(march, isGatherGotoType) && march.parent_queue_id == 0;
    return rally && !back && !leads ? hallRow : fasterRow;
}

std::string iconOf(const March& march) {
    if (is(march, isGatherGotoType)) return "worldmap_image_mass.png";
    if (is(march, isDetectType) || is(march, isFetchItemType)) return "worldmap_image_queue_spy.png";
    // A battle map has its own armies, whose ids may equal those of other armies at home.
    const int map = currentMap().params.map;
    const int slot = map == m_MapEnum::world ? g_ArmyMode->GetArmyPosition(march.army_id)
                                             : warStateOfMap(map).GetArmyPosition(march.army_id);
    // Position 3 gives "worldmap_image_queue_3.png". An army without a position gets the general
    // picture.
    return slot > 0 ? "worldmap_image_queue_" + std::to_string(slot) + ".png" : "worldmap_image_queue_other.png";
}

class Row : public BaseWidget {
public:
    explicit Row(const March& march) : march_(march) {
        const RowKind& kind = kindOf(march);
        LoadUI(kind.layout);
        ui<Label>("Text_2").setText(
            currentMap().params.marches.getQueueDesText(march, currentMap().getCurrentQueueDatas()));
        ui<Image>("Image_4").setPath(iconOf(march));
        ui<Button>("Image_3").setCaption(g_tr(kind.action));
        act("Panel_c", show);
        act("Image_3", kind.act);
        // Not each layout has this button, and updateCostIcon makes the same check.
        if (find("Button_1")) act("Button_1", speedUp);
        updateCostIcon();
        updateShowTime();
    }

    const March& march() const { return march_; }

    void updateShowTime() {
        const long long now = g_clock->getCurServerTime();
        const bool timed = march_.end_time != 0;
        // Created at 100 and due at 300, a march stands at 25 percent at time 150. The lower
        // bounds keep a clock that lags behind from giving a negative share and equal times from
        // dividing by zero.
        const double gone = std::max(0LL, now - march_.create_time);
        ui<LoadingBar>("LoadingBar_1")
            .setPercent(timed ? gone / std::max(march_.end_time - march_.create_time, 1LL) * 100 : 0);
        // A march with end time 0 has no countdown, so its target is shown instead, as in
        // "x:12,y:34".
        ui<Label>("Text_3").setText(timed ? gameTools::convertSecondToString(std::max(0LL, march_.end_time - now))
                                          : "x:" + std::to_string(march_.to_x) + ",y:" + std::to_string(march_.to_y));
        // The march stays in the list while its battle is shown.
        ui("arrived").setVisible(timed && !march_.isFixedPoint() && now >= march_.end_time);
    }

    // On the battle maps a tap pays at once, so the row shows the price.
    void updateCostIcon() {
        Node* button = find("Button_1");
        if (!button) return;
        const bool battle = currentMap().params.map != m_MapEnum::world;
        // The two buttons exclude each other: the one with the price shows on the battle maps, the
        // plain one on the world map.
        button->setVisible(battle);
        ui("Image_3").setVisible(!battle);
        if (!battle) return;
        const auto cost = mainSurfaceQueueWorld::getGuildWarSpeedCost();
        Node& holder = button->get("Image_1");
        // Comes before the check for an icon, so that the old icon goes even when there is no new
        // one.
        holder.removeChildren();
        button->get<Label>("Text_1_0").setText(gameTools::groupedCount(cost.count));
        if (!cost.icon) return;
        cost.icon->setAnchor(0.5, 0.5);
        cost.icon->setPosition(holder.width() / 2, holder.height() / 2);
        // Fits the icon to the holder's width: 80 wide in a holder of 40 gives a scale of 0.5. The
        // minimum of 1 avoids a division by zero.
        cost.icon->setScale(holder.width() / std::max(cost.icon->width(), 1.0));
        holder.add(cost.icon);
    }

private:
    // The action may remove the row, so it gets a copy of the march.
    void act(std::string_view button, void (*what)(const March&)) {
        actOn(
            button, [this, what] { what(March(march_)); }, Taps::silent);
    }

    // Isn't updated in place. When the map has a newer version of the march, takeMarches replaces
    // the whole row, because layout and action may differ too.
    March march_;
};

// The list of the player's own marches, the oldest on top.
class Marches : public OverlayPart<Marches> {
public:
    Marches() : OverlayPart("worldmap_02_collection", gameTools::Place::leftCenter) {
        Node& list = ui("Panel_1");
        toggle_ = list.add(stage::loadLayout("worldmap_02_collection_arrow"));
        // Like the rows, the toggle is placed by its upper left corner, so `top` can be used for
        // both.
        toggle_->setAnchor(0, 1);
        const auto turn = [this] {
            expanded_ = !expanded_;
            collapse();
        };
        actOn(toggle_->get("Panel_6"), turn, Taps::silent);
        collapse();
    }

    void viewChangeShow() override {
        const int map = changeMapScene::getCurrentMapStatus();
        // Must come before updateQueueWold, which returns at once while the part is hidden.
        setVisible(map != m_MapEnum::home);
        // The same id stands for another march on another map.
        if (std::exchange(map_, map) != map) clear();
        updateQueueWold();
    }

    void updateQueueWold() {
        if (!visible()) return;
        if (takeMarches()) {
            place();
            collapse();
        }
        for (Row* row : rows_) row->updateShowTime();
    }

    void updateQueueCostIcons() {
        if (!visible()) return;
        for (Row* row : rows_) row->updateCostIcon();
    }

private:
    static constexpr std::size_t fewRows = 2;  // rows that show while the list is folded
    static constexpr double gap = 5;

    void onEnter() override {
        every(1, [this] { updateQueueWold(); });
    }

    void clear() {
        for (Row* row : rows_) row->remove();
        rows_.clear();
        collapse();
    }

    // Brings the rows up to date with the map. Returns whether any row was added, removed or replaced.
    bool takeMarches() {
        const MapSide us = currentMap().side();
        const auto& marches = currentMap().getCurrentQueueDatas().Queue;
        // First drops the rows whose march is gone or has a higher rowversion. The loop below then
        // adds each own march without a row, so a march that went from version 4 to 5 gets a new
        // row in the same call.
        bool changed = std::erase_if(rows_, [&](Row* row) {
                           const auto now = marches.find(row->march().id);
                           if (now != marches.end() && now->second.rowversion <= row->march().rowversion) return false;
                           row->remove();
                           return true;
                       }) > 0;
        for (const auto& [id, march] : marches) {
            if (!us.owns(march)) continue;
            if (std::ranges::any_of(rows_, [&](Row* row) { return row->march().id == march.id; })) continue;
            Row* row = ui("Panel_1").make<Row>(march);
            row->setAnchor(0, 1);
            rows_.push_back(row);
            changed = true;
        }
        return changed;
    }

    void place() {
        // Stable, so marches created at the same time don't swap places from one update to the
        // next.
        std::ranges::stable_sort(rows_, {}, [](Row* row) { return row->march().create_time; });
        double top = ui("Panel_1").height();
        for (Row* row : rows_) {
            // Positions run downwards from the upper edge: with a panel of 400 and rows of 80 they
            // are 400, 315 and 230.
            row->setPosition(0, top);
            top -= row->height() + gap;
        }
    }

    // Folding hides rows at the end of the order, so the visible ones keep their positions and
    // only the toggle moves. With three rows of 80 in a panel of 400 it stands at 230 when folded.
    // `expanded_` is kept while there are too few rows for a toggle, and also across maps.
    void collapse() {
        double top = ui("Panel_1").height();
        for (std::size_t i = 0; i < rows_.size(); ++i) {
            const bool shown = expanded_ || i < fewRows;
            rows_[i]->setVisible(shown);
            if (shown) top -= rows_[i]->height() + gap;
        }
        toggle_->setVisible(rows_.size() > fewRows);
        toggle_->setPosition(0, top);
        toggle_->get<Label>("Text_13").setText(g_tr(expanded_ ? "queue_showAll_open" : "queue_showAll_close"));
        toggle_->get("Image_18").setVisible(!expanded_);
        toggle_->get("Image_19").setVisible(expanded_);
    }

    // Plain pointers to nodes in Panel_1. Whoever removes a row must take it out of here as well,
    // as clear and takeMarches do.
    std::vector<Row*> rows_;
    Node* toggle_ = nullptr;
    bool expanded_ = false;
    int map_ = 0;
};

}  // namespace

NodePtr mainSurfaceQueueWorld::create() { return Marches::create(); }
void mainSurfaceQueueWorld::viewChangeShow() { Marches::reshow(); }
void mainSurfaceQueueWorld::simulationTouchQueue(const QueueServerData& march) { show(march); }
void mainSurfaceQueueWorld::updateQueueCostIcons() {
    if (Marches* marches = Marches::built()) marches->updateQueueCostIcons();
}

// What one speed-up on a battle map costs. An item from the bag goes first and counts as 1, with 0
// in place of the shop id. Otherwise it is the price in the shop's currency. Without goods the
// result is empty, and updateCostIcon then shows no icon.
mainSurfaceQueueWorld::SpeedCost mainSurfaceQueueWorld::getGuildWarSpeedCost() {
    const data::Quick_bug* goods = data::marchGoods(data::battleMarchSpeedUp);
    if (!goods || goods->shop_id.empty()) return {};
    const ShopItemData good(goods->shop_id.front(), Consts::ShopType::NORMAL);
    if (const long long held = g_BagMode->findItemNumberById(good.ItemConfigId); held > 0) {
        auto icon = std::make_shared<DropItemView>(good.Type, good.ItemConfigId, held);
        // The row writes the cost beside the icon, so the icon's own number is switched off.
        icon->setCountEnabled(false);
        return {icon, 1, 0};
    }
    return {std::make_shared<Image>(gameTools::getCurrencyIcon(good.CostType)), good.getPrice(),
            goods->shop_id.front()};
}

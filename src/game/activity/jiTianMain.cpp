/*
 * Shows a pool of prizes and draws from it, one or ten at a time. The constructor loads `state_`
 * once, and the other methods only read it. The price of a single draw is shown again whenever the
 * bag changes, because an item may pay for it. A draw hands its prizes to showDraw() together with
 * a callback that leads back into sacrifice().
 */
#include "game/activity/jiTianMain.h"

#include "core/Consts.h"
#include "data/activities.h"
#include "data/tables.h"
#include "doors/observatory.h"
#include "kit/HelpInfoBox.h"
#include "kit/cellRows.h"
#include "kit/icons.h"
#include "state/BagMode.h"
#include "state/format.h"

jiTianMain::jiTianMain() : ActivityPage("activity4_mian6", data::ActivityId::sacrifice) {
    const Reply reply = g_vhHttp->ask("player/getSacrificeGM");
    // Leaves before `state_` is filled and before the buttons get their actions.
    if (!reply || !reply.data.isObject()) {
        leave();
        return;
    }
    state_ = reply.data.as<activity::Sacrifice>();
    showPool();
    showGodGeneral();
    showPrice();
    g_BagMode->changed.on(life(), [this](auto&, auto&) { showPrice(); });
    setText("Text_tenPrice", gameTools::groupedCount(state_.gemMulti));
    if (state_.end_time > 0) countDownTo(state_.end_time);

    actOn("btn_one", [this] { sacrifice(1); });
    actOn("btn_ten", [this] { sacrifice(10); });
    actOn("btn_help", [this] {
        if (!state_.memo.empty()) HelpInfoBox::showForStr(state_.memo);
    });
}

void jiTianMain::showPool() {
    constexpr int columns = 3;
    fillGrid(ui<ListView>("ListView_pool"), static_cast<int>(state_.wheel.size()), columns, [this](int index) {
        const NodePtr cell = stage::loadLayout("activity4_mian6_list");
        // A prize without drops keeps its cell with an empty icon panel, so the grid positions
        // still match the pool.
        if (const activity::Drops& prize = state_.wheel[index].drop; !prize.empty())
            showIcon(cell->get("Panel_icon"), prize.front(), {.count = false});
        return cell;
    });
}

// Searches the pool for the first prize whose first drop is an item of type `soul`, then for the
// general whose soul item it is. The search ends with that prize even if no general matches, and
// the picture then stays as the layout has it.
void jiTianMain::showGodGeneral() {
    constexpr int soul = 5;
    for (const activity::Prize& prize : state_.wheel) {
        const bool isItem = !prize.drop.empty() && prize.drop.front().type == Consts::DropType::Props;
        const data::Item* item = isItem ? g_data->item.find(prize.drop.front().id) : nullptr;
        if (!item || item->item_type != soul) continue;
        const auto god = std::ranges::find(g_data->general, item->id, &data::General::general_item_soul);
        if (god != g_data->general.end()) setPicture("Image_general", god->general_big_icon);
        return;
    }
}

// An item id of 0 means that no item can pay, so the bag isn't searched.
long long jiTianMain::itemsHeld() const { return state_.itemId ? g_BagMode->findItemNumberById(state_.itemId) : 0; }

void jiTianMain::showPrice() {
    const DrawPrice price = priceOfAgain({.times = 1, .gem = state_.gem, .itemId = state_.itemId, .itemNum = 1});
    setText("Text_onePrice", price.text);
    setPicture("Image_onePrice", price.icon);
}

void jiTianMain::sacrifice(int times) {
    const bool ten = times == 10;
    // An item pays for a single draw only. With three items held, a single draw sends multi_flag 0
    // and use_item_flag 1, while a draw of ten sends 1 and 0.
    const Reply reply = g_vhHttp->ask("Player/sacrificeToHeaven", {{"camp_id", 0},
                                                                   {"multi_flag", ten ? 1 : 0},
                                                                   {"free_flag", 0},
                                                                   {"use_item_flag", !ten && itemsHeld() > 0 ? 1 : 0}});
    if (!reply) return;
    // Repeats the draw with the same `times`, and both buttons of the result get it.
    const std::function<void()> again = bound([this, times] { sacrifice(times); });
    showDraw({.data = reply.data.as<activity::Drops>(),
              .times = times,
              .nextTen = again,
              .nextOne = again,
              .gem = ten ? state_.gemMulti : state_.gem,
              .itemId = state_.itemId,
              .itemNum = 1});
}

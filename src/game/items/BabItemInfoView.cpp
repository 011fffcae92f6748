/*
 * Lets the player pick a number of pieces and hands it, with the item id, to the callback. The
 * count controls report to `choose`, which keeps `count_` between 1 and `most_` and redraws number
 * and buttons. `confirm` reads `count_`, turns away or questions the use of a shield, then closes
 * the window and runs the callback.
 */
#include "game/items/BabItemInfoView.h"

#include "core/Consts.h"
#include "core/localization.h"
#include "data/tables.h"
#include "doors/items.h"
#include "kit/icons.h"
#include "kit/msgBox.h"
#include "state/PlayerMode.h"
#include "state/format.h"

// The clamp runs before the cast, so a very large stock can't overflow the int: 250 pieces give
// 99, and 0 gives 1.
BabItemInfoView::BabItemInfoView(const PlayerItem& item, Use use)
    : itemId_(item.item_id), most_(static_cast<int>(std::clamp(item.num, 1LL, 99LL))), use_(std::move(use)) {
    loadUI("Useprops_Panel02");
    const DropItemView* icon = showIcon(ui("Panel_icon"), {Consts::DropType::Props, itemId_, 1},
                                        {.fits = false, .count = false, .tip = false});
    setText("Text_name", icon->getName());
    setText("Text_desc", icon->getDesc());
    closeOn("btn_close");
    actOn("btn_use", [this] { confirm(); });

    const data::Item* row = g_data->item.find(itemId_);
    // Such an item starts at 1 with its controls hidden; other items start at the whole stock, up
    // to the cap.
    const bool single = row && row->item_use_num == 1;
    ui("Panel_count").setVisible(!single);
    controls_.bind(ui("Panel_count"), [this](int wanted) { choose(wanted); });
    choose(single ? 1 : most_);
}

void BabItemInfoView::choose(int count) {
    count_ = std::clamp(count, 1, most_);
    controls_.show(count_, most_);
    ui<Slider>("Slider_1").setEnabled(most_ > 1);
    ui<Button>("btn_minus").setEnabled(count_ > 1);
    setText("Text_count", gameTools::groupedCount(count_) + "/" + gameTools::groupedCount(most_));
}

void BabItemInfoView::confirm() {
    if (BagActions::refuseShield(itemId_)) return;
    const auto use = [this] {
        // `close` may drop the last owner of the window, but the next line still reads its
        // members.
        const NodePtr alive = shared_from_this();
        close();
        use_(itemId_, count_);
    };
    if (!BagActions::isShield(itemId_) || !g_PlayerMode->hasAvoid()) return use();
    g_msgBox->confirm(g_tr("protectedUsed"), bound([use] { use(); }));
}

void askHowMany(const PlayerItem& item, std::function<void(int itemId, int count)> use) {
    openWindow<BabItemInfoView>(item, std::move(use));
}

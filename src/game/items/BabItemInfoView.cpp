#include "game/items/BabItemInfoView.h"

#include "core/Consts.h"
#include "core/localization.h"
#include "core/musicManager.h"
#include "data/tables.h"
#include "doors/items.h"
#include "kit/icons.h"
#include "kit/msgBox.h"
#include "state/PlayerMode.h"

BabItemInfoView::BabItemInfoView(const PlayerItem& item, Use use)
    : itemId_(item.item_id),
      most_(static_cast<int>(std::clamp(item.num, 1LL, 99LL))),
      count_(most_),
      use_(std::move(use)) {
    loadUI("Useprops_Panel02");
    Node& place = ui("Panel_icon");
    auto* icon = placeIcon(place, Consts::DropType::Props, itemId_, item.num);
    icon->setCountEnabled(false);
    setText("Text_name", icon->getName());
    setText("Text_desc", icon->getDesc());
    closeOn("btn_close");
    actOn("btn_use", [this] { confirm(); });

    const data::Item* row = g_data->item.find(itemId_);
    const bool single = row && row->item_use_num == 1;
    ui("Panel_count").setVisible(!single);
    auto& slider = ui<Slider>("Slider_1");
    slider.setEnabled(most_ > 1);
    slider.changed.on(life(), [this, &slider] {
        const int count = static_cast<int>(slider.percent() * most_ / 100 + 1e-6);
        count < 1 ? setCount(1) : showCount(count);
    });
    actOn("btn_plus", [this] { setCount(std::min(count_ + 1, most_)); });
    ui<Button>("btn_minus").onClick([this](Button&) {
        if (count_ <= 1) return;
        g_musicManager->playEffect(g_SOUNDS_SURE_PATH());
        setCount(count_ - 1);
    });
    setCount(single ? 1 : most_);
}

void BabItemInfoView::setCount(int count) {
    ui<Slider>("Slider_1").setPercent(100.0 * count / most_);
    showCount(count);
}

void BabItemInfoView::showCount(int count) {
    count_ = count;
    setText("Text_count", std::to_string(count) + "/" + std::to_string(most_));
}

void BabItemInfoView::confirm() {
    if (BagActions::refuseShield(itemId_)) return;
    const auto use = [this] {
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

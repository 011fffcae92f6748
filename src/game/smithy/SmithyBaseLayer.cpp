/*
 * Runs the forge window, which holds one page at a time under four tabs, and offers the helpers
 * its pages share. Switching tabs or calling `showView` throws the old page away and builds a new
 * one, so a page keeps no state between visits. Pages reach the window through `setBackView` and
 * `setDataIsDurty`, which do nothing if it isn't open; both leave a note that is read when the
 * player closes the window.
 */
#include "doors/smithy.h"

#include "core/Consts.h"
#include "doors/guide.h"
#include "game/smithy/forgePages.h"
#include "kit/EquipmentIcon.h"
#include "kit/Tabs.h"
#include "kit/cellRows.h"
#include "kit/gameTools.h"
#include "kit/icons.h"
#include "state/PlayerMode.h"
#include "state/format.h"

namespace {

using SmithyBaseLayer::Page, SmithyBaseLayer::Para;

class SmithyWindow : public BaseLayer {
public:
    explicit SmithyWindow(std::function<void()> onPreExit) : onPreExit_(std::move(onPreExit)) {
        loadUI("Smithrecast_Panel");
        tabs_.wire(*this, {"Button_01", "Button_02", "Button_03", "Button_04"},
                   [this](int tab) { showView(Page(tab + 1), {}); });
        closeOn("btn_close", [this] { leave(); });
        ui<Image>("silver").setPath(gameTools::getCurrencyIcon(Consts::AllCurrencyType::Silver));
        ui<Image>("gems").setPath(gameTools::getCurrencyIcon(Consts::AllCurrencyType::Gem));
        g_PlayerMode->changed.on(life(), [this](auto&, auto&) { updatePlayerResource(); });
        updatePlayerResource();
        g_guideManager->registGameFeature(*this, gameFeatures::SMITHY);
    }

    void showView(Page page, const Para& para) {
        // In the order of `Page`, which starts at 1 while the tabs start at 0: `Recast` is 2,
        // marks tab 1 and takes `pages[1]`. Other numbers are ignored.
        constexpr NodePtr (*pages[])(const Para&) = {forge::advancePage, forge::recastPage, forge::decomposePage,
                                                     forge::composePage};
        if (page < 1 || page > std::ssize(pages)) return;
        tabs_.mark(page - 1);
        ui("container").removeChildren();
        ui("container").add(pages[page - 1](para));
    }

    std::optional<Para> backView;
    bool dataIsDurty = false;

private:
    void updatePlayerResource() {
        const auto player = g_PlayerMode->GetData();
        Node& bar = ui("resources");
        // Until there is a player, silver shows as 0.
        bar.get<Label>("Text_1").setText(gameTools::groupedCount(player ? player->silver : 0));
        bar.get<Label>("Text_2").setText(gameTools::groupedCount(g_PlayerMode->getDiamonds()));
    }

    void leave() {
        // The note is used up by the first close, wherever that happens. On another page it leads
        // back to advancing and the window stays open, so a second close is needed to leave; on
        // the advancing page itself it is dropped and the window closes at once.
        if (const auto back = std::exchange(backView, {}); back && tabs_.current() + 1 != Page::Advance)
            return showView(Page::Advance, *back);
        close();
        if (onPreExit_ && dataIsDurty) onPreExit_();
    }

    Tabs tabs_;
    std::function<void()> onPreExit_;
};

}  // namespace

void SmithyBaseLayer::open(Page page, Para para) { openOnly<SmithyWindow>(para.onPreExit)->showView(page, para); }

bool SmithyBaseLayer::showView(Page page, Para para) {
    SmithyWindow* window = theOpen<SmithyWindow>();
    if (window) window->showView(page, para);
    return window != nullptr;
}

void forge::setBackView(Para para) {
    if (SmithyWindow* window = theOpen<SmithyWindow>()) window->backView = std::move(para);
}

void forge::setDataIsDurty() {
    if (SmithyWindow* window = theOpen<SmithyWindow>()) window->dataIsDurty = true;
}

// Keeps at most one icon in a place, under the name "piece", by which other code finds it again.
// An id of 0 or less just clears the place and gives null. The icon is scaled to the width of the
// place.
EquipmentIcon* forge::showPiece(Node& place, int equipId) {
    if (Node* former = place.child("piece")) former->remove();
    if (equipId <= 0) return nullptr;
    auto* icon = place.make<EquipmentIcon>(equipId);
    icon->setName("piece");
    icon->setNameVisible(false);
    icon->setScale(place.width() / icon->width());
    icon->setPosition(place.width() / 2, place.height() / 2);
    return icon;
}

void forge::showYields(ListView& list, std::span<const data::DropTriple> yields) {
    constexpr double side = 94;
    list.clear();
    for (const data::DropTriple& yield : yields) {
        const auto cell = std::make_shared<Node>();
        cell->setSize({side, list.width() / 3});
        if (yield.type == Consts::DropType::Equipment)
            showPiece(*cell, yield.id)->setCount(yield.num);
        else
            showIcon(*cell, yield);
        addToRows(list, cell, 3);
    }
}

/*
 * Runs the observatory's window, which holds one page at a time in "container". A tapped tab
 * passes through mayOpen(), which can refuse it, and then show(), which swaps the page and the
 * strip of resources at the top. Both changing tabs and closing ask the current page whether an
 * animation is running. The dots on the tabs come from hasTip() and are refreshed at the start, on
 * DrawCardUpdateTip and when a tab is tapped.
 */
#include "doors/observatory.h"

#include "core/Consts.h"
#include "core/localization.h"
#include "game/observatory/observatoryPages.h"
#include "kit/Tabs.h"
#include "kit/airBox.h"
#include "kit/resourcesInterface.h"
#include "state/BagMode.h"
#include "state/PlayerBuildMode.h"
#include "state/PlayerInfoData.h"

namespace {

using namespace observatory;

using enum CornucopiaView::Tab;

bool maySacrifice() {
    return g_PlayerBuildMode->getMainCityBuilding_lv() >= wholeSetting(data::Setting::starup_open_lv);
}

bool hasTip(int tab) {
    const auto info = g_playerInfoData->held();
    switch (tab) {
        case astrology:
            return isPauseOver(DrawResult::astrology) || isHeld(astrologyTicket);
        case meteors:
            return isPauseOver(DrawResult::meteor) || isHeld(meteorTicket);
        case combine:
            // One piece of each of the six kinds is needed; several of the same kind don't light
            // the dot.
            return std::ranges::all_of(armourPieces, isHeld);
        case sacrifice:
            return maySacrifice() && ((info && info->sacrifice_free_flag == 1) || isHeld(offering));
        default:
            return false;
    }
}

class Observatory : public BaseLayer {
public:
    Observatory(CornucopiaView::Tab tab, std::function<void()> closed) {
        Node& layout = loadUI("TheObservatory_Panel");
        resources_ = g_resourcesInterface->installResources(layout);
        ore_ = TopTitleRes::install(layout, {Consts::AllCurrencyType::XuanTie, Consts::AllCurrencyType::Gem});
        g_playerInfoData->GetData();

        tabs_.wire(*this, {"tab_1", "tab_2", "tab_3", "tab_4", "tab_5"}, [this](int chosen) { show(chosen); });
        tabs_.mayOpen = [this](int wanted) { return mayOpen(wanted); };
        closeOn("btn_close", [this, closed = std::move(closed)] {
            // `closed` runs before the window goes, and neither happens during a page's animation.
            if (page_->getInAni()) return;
            if (closed) closed();
            close(true);
        });
        listen(Consts::CustomEvent::DrawCardUpdateTip, [this](auto&&...) {
            updateTopRes();
            updateTip();
        });
        updateTip();
        // show() uses resources_ and ore_, so the first tab is selected after both are installed.
        tabs_.select(tab);
    }

private:
    void updateTopRes() { ore_->update(); }

    void updateTip() {
        for (int tab = 0; tab < tabs_.count(); ++tab) showDot(tab, hasTip(tab));
    }

    void showDot(int tab, bool shown) { tabs_.button(tab).get("dot").setVisible(shown); }

    bool mayOpen(int tab) {
        if (page_->getInAni()) return false;
        updateTip();
        // Must follow updateTip(), which would show this dot again while all six pieces are held.
        if (tab == combine) showDot(combine, false);
        if (tab != sacrifice || maySacrifice()) return true;
        toast("leffOfficeLevel", {{"level", wholeSetting(data::Setting::starup_open_lv)}});
        return false;
    }

    std::shared_ptr<Page> pageOf(int tab) {
        switch (tab) {
            case meteors:
                return drawPage(DrawResult::meteor);
            case combine:
                return combinePage(bound([this] { close(); }));
            case sacrifice:
                return sacrificePage();
            case decompose:
                return decomposePage([this] { updateTopRes(); });
            default:
                return drawPage(DrawResult::astrology);
        }
    }

    void show(int tab) {
        ui("container").removeChildren();
        // page_ is a bare pointer to the container's child, so it has to be replaced together with
        // that child.
        page_ = ui("container").add(pageOf(tab));
        // The two strips exclude each other: melting shows XuanTie and gems, the other tabs the
        // general resources.
        resources_->setVisible(tab != decompose);
        ore_->setVisible(tab == decompose);
        updateTopRes();
    }

    Tabs tabs_;
    Page* page_ = nullptr;
    ResourceStrip* resources_;
    TopTitleRes* ore_;
};

}  // namespace

void CornucopiaView::open(Tab tab, std::function<void()> closed) { openWindow<Observatory>(tab, std::move(closed)); }

/*
 * Opens a window that offers research or VIP as ways to more armies, where either button closes
 * the window, runs the caller's callback and then opens the chosen screen.
 */
#include "game/army/noArmyConfirm.h"

#include "core/localization.h"
#include "core/sceneManager.h"
#include "doors/lord.h"
#include "doors/research.h"
#include "kit/BaseLayer.h"
#include "state/Science.h"

namespace {

class NoArmyConfirmWindow : public BaseLayer {
public:
    explicit NoArmyConfirmWindow(std::function<void()> leaving) : leaving_(std::move(leaving)) {
        loadUI("battle_select_confirm");
        closeOn("btn_close");
        actOn("btn_research", [this] { leaveTo([] { ScienceLayer::open(); }); });
        actOn("btn_vip", [this] { leaveTo([] { VIPMainLayer::open(); }); });
        // With that research finished its button would lead nowhere useful, so only the VIP way
        // stays.
        if (Science::instance().getStateByType(moreArmies) == Science::atTop) offerVipAlone();
    }

private:
    static constexpr int moreArmies = 1;  // kind of research that allows more armies

    void offerVipAlone() {
        setText("text", g_tr("battleOutAndResearched"));
        ui("btn_research").setVisible(false);
        ui<Panel>("ways").arrange();
    }
    void leaveTo(void (*open)()) {
        // Copied first because close() may destroy this window and leaving_ with it; nothing after
        // close() touches a member.
        const auto leaving = leaving_;
        close();
        if (leaving) leaving();
        open();
    }

    std::function<void()> leaving_;
};

}  // namespace

void noArmyConfirm(std::function<void()> leaving) { openWindow<NoArmyConfirmWindow>(std::move(leaving)); }

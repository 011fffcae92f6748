/*
 * Shows the privileges of the player's VIP level in a window with a button that leads to the
 * activation goods. checkVIPState() decides when it opens: while time is left it schedules itself
 * for the end, and otherwise it opens the window unless this is the first check or the activation
 * has no end.
 */
#include "game/lord/VIPInActivePop.h"

#include "core/autoCallback.h"
#include "core/localization.h"
#include "data/tasks.h"
#include "doors/lord.h"
#include "game/lord/vipPrivilegeCell.h"
#include "state/BuffMode.h"
#include "state/PlayerMode.h"
#include "state/VIPMode.h"

namespace {

class VIPInActivePopWindow : public BaseLayer {
public:
    VIPInActivePopWindow() {
        loadUI("vip_activation");
        closeOn("btn_close");
        actOn("btn_active", [this] {
            // close() may drop the last owner of the window while this callback, which belongs to
            // one of its buttons, is still running.
            const NodePtr alive = shared_from_this();
            close();
            VIPActiveExpUp::showActivePop();
        });
        const auto player = g_PlayerMode->GetData();
        if (!player) return;
        setText("title", "VIP" + std::to_string(player->vip_level));
        const auto privileges = data::vipPrivileges(player->vip_level);
        auto& list = ui<ListView>("ListView_1");
        // Two privileges share a row. With five of them the last pass asks for index 5 and gets
        // null for the right half.
        for (std::size_t i = 0; i < privileges.size(); i += 2) {
            const auto cell = [&](std::size_t at) {
                return at < privileges.size() ? std::make_shared<VipPrivilegeCell>(*privileges[at]) : nullptr;
            };
            list.append(vipPrivilegeRow(list.width(), cell(i), cell(i + 1)));
        }
    }
};

}  // namespace

void VIPInActivePop::showPop() { openWindow<VIPInActivePopWindow>(); }

void VIPInActivePop::checkVIPState(bool isFirstEntry) {
    const auto buffs = g_BuffMode->held();
    if (!buffs) return;
    const auto active = buffs->find("vip_active");
    // A positive value without any timed entry means an activation that doesn't end, so no window
    // may announce its end.
    const bool forever = active != buffs->end() && active->second.v > 0 && active->second.tmp.empty();
    const long long left = VIPMode::getVipLeftTime();
    // The later check passes false, so an end reached during play does open the window. If the
    // activation was extended meanwhile, that check finds time left and schedules another one.
    if (left > 0)
        g_autoCallback->addVelaList([] { checkVIPState(false); }, static_cast<double>(left));
    else if (!isFirstEntry && !forever)
        showPop();
}

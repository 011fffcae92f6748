/*
 * Orders a change of the lord through player/alterPlayer and remembers in doubts_ whether the last
 * reply failed, so that knowsPrice() fetches the three models anew before the next order.
 */
#include "game/lord/AlterLordDialog.h"

#include "core/localization.h"
#include "data/prices.h"
#include "kit/airBox.h"
#include "state/BagMode.h"
#include "state/PlayerInfoData.h"
#include "state/PlayerMode.h"

AlterLordDialog::AlterLordDialog(int cost, std::function<void()> changed)
    : price_(static_cast<int>(data::priceOfRow(cost).num)), changed_(std::move(changed)) {}

bool AlterLordDialog::knowsPrice() {
    // Keeps the dialog alive until the return, since its members are read after the requests.
    const NodePtr alive = shared_from_this();
    if (doubts_)
        doubts_ = !(g_PlayerMode->RequestData() && g_playerInfoData->RequestData() && g_BagMode->RequestData());
    return !doubts_ && running();
}

void AlterLordDialog::alter(Json fields) {
    const auto answered = [this](const Reply& reply) {
        doubts_ = !reply;
        if (!reply) return;
        toast("changeSuccess", Ctp::good);
        changed_();
        close();
    };
    post("player/alterPlayer", std::move(fields), answered, Busy::yes);
}

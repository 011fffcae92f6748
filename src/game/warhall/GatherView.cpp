/*
 * Shows the alliance's rallies and turns what the player does into requests. The handlers that
 * actions() builds go to the rows and to the windows opened from them; replies come back through
 * update, which redraws the list, so the window follows the server's list instead of changing its
 * own. A failed reply leaves the old list, while a reply without data closes the window.
 */
#include "game/warhall/GatherView.h"

#include "core/sceneManager.h"
#include "doors/alliance.h"
#include "doors/frame.h"
#include "doors/warhall.h"
#include "game/warhall/BattleHallInfoView.h"
#include "game/warhall/BattleHallItemView.h"

void GatherView::open() {
    const Reply reply = BattleHallMode::warArmyInfo();
    // The fetched reply fills the new window at once, without a second request.
    if (reply && reply.data) openWindow<GatherView>("alliance_WarRecord")->update(reply);
}

GatherView::GatherView(std::string_view layout) {
    loadUI(layout);
    closeOn("btn_close");
    // An army that has set out has joined, even when the answer was lost.
    whenCaughtUp([this] { update(BattleHallMode::warArmyInfo()); });
}

// Apart from showInfo, inviteInfo and gotoPos the handlers are bound to this window, since the
// windows opened from it may call them later.
RallyActions GatherView::actions() {
    return {
        .showInfo = [this](const Rally& rally) { BattleHallInfoView::open(rally, actions()); },
        .inviteInfo = [](const Rally& rally) { BattleInviteView::open(rally.front()); },
        // The battle log above this window may still lead to places when this window has closed.
        .gotoPos =
            [this, open = life()](int x, int y) {
                changeMapScene::gotoWorld_BigTileIndex(x, y);
                allianceMainView::close();
                if (!open.expired()) close();
            },
        .enterCallback = bound([this](long long time, const Rally& rally, long long armyId, bool isUseMove) {
            joinRally(time, rally, armyId, isUseMove, bound([this](const Reply& list) { update(list); }));
        }),
        .cancelGather = bound([this](long long queueId) { update(BattleHallMode::cancelGather(queueId)); }),
        .callbackStayQueue = bound([this](long long queueId) { update(BattleHallMode::callbackStayQueue(queueId)); }),
        .updateList = bound([this] { update(BattleHallMode::warArmyInfo()); }),
        .closeWin = bound([this] { close(); }),
    };
}

void GatherView::update(const Reply& reply) {
    if (!reply) return;
    if (reply.data)
        show(reply.data.as<WarArmyInfo>());
    else
        close();
}

// Existing rows are refilled, so that the list keeps its place.
void GatherView::show(const WarArmyInfo& wars) {
    const std::vector<Rally>& rallies = wars.gatherArmy;
    // Rounds up: 5 rallies make 3 rows, and the last one gets null for its right side.
    const int rows = static_cast<int>(rallies.size() + 1) / 2;
    if (rows == 0) mainSurfaceMenu::closeGatherIcon();
    ui("empty").setVisible(rows == 0);

    auto& view = ui<ListView>("ListView_1");
    while (view.count() > rows) view.removeRow(view.count() - 1);
    while (view.count() < rows) view.append(std::make_shared<BattleHallItemView>(actions()));
    for (int i = 0; i < rows; ++i) {
        const std::size_t left = 2 * i, right = left + 1;
        // The cast holds because this method appends no other kind of row; a derived class has to
        // take its own rows out before calling it.
        auto& row = static_cast<BattleHallItemView&>(*view.row(i));
        row.show(&rallies[left], right < rallies.size() ? &rallies[right] : nullptr);
    }
}

void rallyList::open() { GatherView::open(); }

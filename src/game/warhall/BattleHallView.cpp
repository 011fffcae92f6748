/*
 * Runs the war hall window, which puts the alliance's marches under the list of rallies that
 * GatherView draws. Its data comes from g_battleHallData: open creates the window first, so that
 * it is already listening, then shows the busy tip and asks for the data. Each change redraws both
 * parts, and a march that arrives while shown asks for fresh data a second later.
 */
#include "doors/warhall.h"

#include "core/clock.h"
#include "core/localization.h"
#include "game/mail/MailHelper.h"
#include "game/mail/battleReport.h"
#include "game/warhall/GatherView.h"
#include "kit/airBox.h"
#include "state/format.h"

namespace {

// A march between the alliance and an enemy.
class BattlePlayerItemVIew : public BaseWidget {
public:
    BattlePlayerItemVIew(const WarAttackEntry& march, const GotoPos& gotoPos) {
        LoadUI("alliance_atk");
        ui("attacks").setVisible(march.isAttacker);
        ui("defends").setVisible(!march.isAttacker);
        const auto showSide = [&](Node& side, const std::string& guild, const std::string& nick, int avatar, int x,
                                  int y) {
            side.get<Label>("guild").setText(guild.empty() ? "" : "(" + guild + ")");
            side.get<Label>("nick").setText(nick);
            side.get<Label>("place").setText(tileText(x, y));
            loadPlayerIcon(side.get("head"), avatar);
            // Copies gotoPos, because the reference passed to the constructor may be to a
            // temporary.
            regBtnCallback(&side.get("place"), [gotoPos, x, y](Node&) { gotoPos(x, y); });
        };
        showSide(ui("attacker"), march.attackerGuild, march.attackerNick, march.attackerAvatar, march.attackerX,
                 march.attackerY);
        showSide(ui("defender"), march.defenderGuild, march.defenderNick, march.defenderAvatar, march.defenderX,
                 march.defenderY);
        // Has to follow showSide, which has just loaded the player icon for avatar 0 into the same
        // node.
        if (march.defenderAvatar == 0 && march.type == "base")
            MailHelper::loadElementIcon(ui("defender").get("head"), battleReport::fortressElement);

        const auto show = [this, whole = std::max(1LL, march.end_time - march.create_time)](std::int64_t left) {
            setText("time",
                    g_tr("battleStateGo") + gameTools::convertSecondToString(left, gameTools::ClockType::NODAY));
            ui<LoadingBar>("bar").setPercent(100.0 * left / whole);
        };
        // The server sends no push when the march arrives.
        const bool marches = march.end_time > g_clock->getCurServerTime();
        countDown(march.end_time, show, [this, marches] {
            if (marches) later(1, [] { g_battleHallData->RequestData(); });
        });
    }
};

// The list of rallies, followed by the marches, and a button to the battle log.
class WarHall : public GatherView {
public:
    WarHall() : GatherView("alliance_WarHall") {
        actOn("btn_record", [this] { BattleRecordView::open({}, actions().gotoPos); });
        g_battleHallData->changed.on(life(), [this](const WarArmyInfo& wars, const WarArmyInfo&) { show(wars); });
        // Closes the window only if it has no list yet. After a failed refresh the old list stays.
        g_battleHallData->failed.on(life(), [this] {
            if (!filled_) close();
        });
    }

private:
    void show(const WarArmyInfo& wars) override {
        filled_ = true;
        auto& list = ui<ListView>("ListView_1");
        // The distance from the top, kept because the rows below are removed and added again; it
        // is applied once the list is complete.
        const Vec2 scrolled = list.place() - list.topPlace();
        // GatherView::show takes the rows it finds for BattleHallItemView, so the march rows at
        // the end have to go first.
        for (; attackRows_ > 0; --attackRows_) list.removeRow(list.count() - 1);
        GatherView::show(wars);
        // Two marches share a row: 5 marches make 3 rows, the last with one march. attackRows_
        // remembers how many to remove next time.
        for (std::size_t i = 0; i < wars.attackArmy.size(); i += 2, ++attackRows_) {
            const auto row = std::make_shared<Node>();
            for (std::size_t k = i; k < std::min(i + 2, wars.attackArmy.size()); ++k) {
                Node& march = *row->make<BattlePlayerItemVIew>(wars.attackArmy[k], actions().gotoPos);
                row->setSize({list.width(), march.height()});
                stage::putCorner(march, {k == i ? 0 : list.width() - march.width(), 0});
            }
            list.append(row);
        }
        // Replaces the answer of GatherView::show, which looks at the rallies alone.
        ui("empty").setVisible(list.count() == 0);
        list.setPlace(list.topPlace() + scrolled);
    }

    bool filled_ = false;
    int attackRows_ = 0;
};

}  // namespace

void BattleHallView::open() {
    openWindow<WarHall>();
    g_busyTip->show_1();
    g_battleHallData->RequestData([] { g_busyTip->hide_1(); });
}

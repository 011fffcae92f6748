/*
 * Builds two windows about a rally that is still gathering: one lists its armies and offers what
 * the player may do there, the other picks alliance members to invite. Both work on their own copy
 * of the data, taken when they open. Kicking and inviting call BattleHallMode directly, while
 * joining, leaving and dissolving go through the RallyActions of the opener. Joining and
 * dissolving can finish after the window is gone, so they hold its life() and test it before they
 * touch the window.
 */
#include "game/warhall/BattleHallInfoView.h"

#include "core/clock.h"
#include "core/localization.h"
#include "core/timeManager.h"
#include "data/tables.h"
#include "doors/mapwindows.h"
#include "kit/BaseLayer.h"
#include "kit/airBox.h"
#include "kit/cellRows.h"
#include "kit/elementLook.h"
#include "kit/playerIcon.h"
#include "state/AllianceMode.h"
#include "state/PlayerMode.h"
#include "state/format.h"

#include <set>

namespace {

class RallyDetail : public BaseLayer {
public:
    RallyDetail(Rally rally, RallyActions actions) : rally_(std::move(rally)), actions_(std::move(actions)) {
        loadUI("alliance_WarDetails1");
        closeOn("btn_close");
        if (const auto player = g_PlayerMode->GetData()) me_ = player->id;
        showTarget();
        setText("leader", "(" + leader().guild_name + ")" + leader().player_nick);
        setText("count", std::to_string(rally_.size()));

        auto& list = ui<ListView>("ListView_1");
        for (const RallyEntry& army : rally_) list.append(memberRow(army));
        // Without an own army in the rally the action button is hidden and free places are
        // offered. With one, the button dissolves the rally for the leader and leaves it for
        // others.
        const auto own = std::ranges::find(rally_, me_, &RallyEntry::player_id);
        ui("btn_action").setVisible(own != rally_.end());
        if (own == rally_.end()) {
            // A rally for 5 with 3 armies gets 2 free rows; max turns a negative remainder into
            // none.
            list.fill(std::max(0, leader().maxGatherNum - list.count()), [this](int) { return freePlace(); });
        } else {
            ui<Button>("btn_action").setCaption(g_tr(leads() ? "collectionDissolution" : "collectQuit"));
            actOn("btn_action", [this, own] { leads() ? dissolve() : leave(*own); });
        }

        // At least 1, since show divides by it. For a rally of 300 seconds with 75 left the bar
        // stands at 25 percent.
        const long long whole = std::max(1LL, leader().end_time - leader().create_time);
        const auto show = [this, whole](std::int64_t left) {
            setText("time", gameTools::convertSecondToString(left, gameTools::ClockType::NODAY));
            ui<LoadingBar>("bar").setPercent(100.0 * left / whole);
        };
        // Taken once, at opening: a rally that was already past its end then doesn't close the
        // window when the countdown reports the end.
        const bool gathers = leader().end_time > g_clock->getCurServerTime();
        countDown(leader().end_time, show, [this, gathers] {
            if (gathers) setOff();
        });
    }

private:
    // The first entry is the leader's. Its id, times, target and maxGatherNum stand for the whole
    // rally, and front() needs a rally with at least one entry, which open checks.
    const RallyEntry& leader() const { return rally_.front(); }
    bool leads() const { return leader().player_id == me_; }

    void showTarget() {
        const RallyTarget& target = leader().target_info;
        showElementLook(ui("look"), target.element_id);
        const data::Map_Element* element = isElement(target) ? g_data->map_element.find(target.element_id) : nullptr;
        setText("target_name", element ? g_tr(element->name) : target.to_player_nick);
        setText("place", tileText(target.to_x, target.to_y));
        regBtnCallback("target", [this, &target] {
            actions_.gotoPos(target.to_x, target.to_y);
            close();
        });
    }

    NodePtr memberRow(const RallyEntry& army) {
        const NodePtr row = stage::loadLayout("alliance_WarDetails2");
        loadPlayerIcon(row->get("head"), army.player_avatar);
        row->get<Label>("guild").setText(army.guild_name);
        row->get<Label>("nick").setText(army.player_nick);
        row->get<Label>("state").setText(
            g_tr(army.arrived == Arrived::waits ? "collectHasCollect" : "collectArmyMove"));
        regBtnCallback(&row->get("head"), [id = army.id](Node&) { fightingInfoLayer::createLayer(id); });
        row->get("btn_kick").setVisible(leads() && army.player_id != me_);
        // The entry lies in rally_, which doesn't change, so a reference to it will do. The row
        // can go while the question is open, so the answer is bound to the row.
        actOn(row->get("btn_kick"), [this, &army, &row = *row] {
            g_msgBox->confirm(g_tr("kitCollectMember", {{"player_name", army.player_nick}}),
                              row.bound([this, &army, &row] { sendAway(army, row); }));
        });
        return row;
    }

    NodePtr freePlace() {
        const NodePtr row = stage::loadLayout("alliance_WarDetails3");
        actOn(row->get("btn_free"), [this] {
            // The copy has no closeWin and its own enterCallback, while actions_ keeps the
            // opener's. The replacement passes the choice on to the opener's callback and then
            // closes this window.
            RallyActions joining = actions_;
            joining.closeWin = {};
            joining.enterCallback = [this, open = life()](long long time, const Rally& rally, long long army,
                                                          bool useMove) {
                if (open.expired()) return toast("battleArmyGo");  // the rally set off while the player was choosing
                actions_.enterCallback(time, rally, army, useMove);
                close();
            };
            chooseArmyForRally(rally_, joining);
        });
        return row;
    }

    void sendAway(const RallyEntry& army, Node& row) {
        if (army.arrived == Arrived::onTheWay) return toast("cannotArrvite");
        const Reply reply = BattleHallMode::kickGather(army.player_id, leader().id);
        // If the answer was lost, the army may have gone. The window below then fetches the rallies again.
        if (!reply) return reply.refused ? void() : close();
        // Only the leader sees the kick button, and the leader's own army is in the rally, so this
        // list holds no free places and its row count is the number of armies left. rally_ still
        // contains the kicked one.
        auto& list = ui<ListView>("ListView_1");
        list.removeRow(list.indexOf(&row));
        setText("count", std::to_string(list.count()));
        actions_.updateList();
    }

    // A rally that has set off can't be changed any more.
    void setOff() {
        close();
        toast("battleArmyGo");
    }

    // The rally may set off while the leader is being asked.
    void dissolve() {
        const auto agreed = [this, open = life()] {
            if (open.expired()) return toast("battleArmyGo");
            actions_.cancelGather(leader().id);
            close();
        };
        g_msgBox->confirm(g_tr("cancelBattle"), agreed, Ctp::warning);
    }

    void leave(const RallyEntry& own) {
        // Leaving needs an army that has arrived and still waits, by the state it had when the
        // window opened.
        if (own.arrived != Arrived::waits) return toast("cannotArrvite");
        actions_.callbackStayQueue(own.id);
        close();
    }

    // Const because the rows' handlers and the action button keep references and an iterator into
    // it; a change in size would leave them dangling.
    const Rally rally_;
    RallyActions actions_;
    long long me_ = 0;
};

class Invitation : public BaseLayer {
public:
    explicit Invitation(RallyEntry leader) : leader_(std::move(leader)) {
        loadUI("alliance_Members01_01");
        closeOn("btn_close");
        // Turns the tick over and applies the new state to each invitee by index, including those
        // whose cells don't exist yet.
        actOn("btn_all", [this] {
            const bool all = !ui<CheckBox>("all").checked();
            ui<CheckBox>("all").setChecked(all);
            for (std::size_t i = 0; i < leader_.invite.size(); ++i) select(i, all);
        });
        actOn("btn_send", [this] { send(); });
        const bool seesOnline = g_AllianceMode->isAllianceManager();
        fillGrid(ui<ListView>("ListView_1"), static_cast<int>(leader_.invite.size()), 2,
                 [this, seesOnline](int i) { return cell(i, seesOnline); });
    }

private:
    NodePtr cell(std::size_t index, bool seesOnline) {
        const RallyInvitee& member = leader_.invite[index];
        const NodePtr cell = stage::loadLayout("alliance_Members01_02");
        loadPlayerIcon(cell->get("head"), member.avatar_id);
        cell->get<Label>("nick").setText(member.nick);
        cell->get<Label>("power").setText(gameTools::groupedCount(member.power));
        const bool isOnline = online::operateIsOnline(g_clock->getCurServerTime(), member.last_online_time);
        cell->get("online").setVisible(seesOnline && isOnline);
        cell->get("offline").setVisible(seesOnline && !isOnline);
        // The place in ticks_ has to equal the invitee's index, which needs the cells to be made
        // in order, from 0 on. A late cell takes its tick from chosen_.
        ticks_.push_back(&cell->get<CheckBox>("tick"));
        ticks_.back()->setChecked(chosen_.contains(index));
        actOn(cell->get("btn_member"), [this, index] { select(index, !chosen_.contains(index)); });
        return cell;
    }

    // Dropping one member also clears the tick for all; choosing the last one by hand doesn't set
    // it.
    void select(std::size_t index, bool on) {
        if (on) {
            chosen_.insert(index);
        } else {
            chosen_.erase(index);
            ui<CheckBox>("all").setChecked(false);
        }
        if (index < ticks_.size()) ticks_[index]->setChecked(on);
    }

    void send() {
        std::vector<long long> players;
        for (const std::size_t index : chosen_) players.push_back(leader_.invite[index].player_id);
        // With nobody chosen, or when the request isn't carried out, the window stays open with
        // the choice intact.
        if (players.empty()) return toast("collectInviteErro");
        if (!carriedOut(BattleHallMode::sendGatherMail(players, leader_.id))) return;
        toast("collectInviteSuc");
        close();
    }

    const RallyEntry leader_;
    std::set<std::size_t> chosen_;
    std::vector<CheckBox*> ticks_;  // ticks of the cells that exist so far
};

}  // namespace

void BattleHallInfoView::open(const Rally& rally, const RallyActions& actions) {
    if (!rally.empty()) openWindow<RallyDetail>(rally, actions);
}

void BattleInviteView::open(const RallyEntry& leader) { openWindow<Invitation>(leader); }

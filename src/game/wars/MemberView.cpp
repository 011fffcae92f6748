/*
 * Shows the alliance's members for the guild war and lets a manager mark those who fight. The
 * window works on a copy of the list: a tap changes only the mark on a cell and the count. Sending
 * first fetches the info again and compares it with what the cells were built from, so that one
 * manager doesn't overwrite another's choice. If nothing differs, the marked ids are posted, and
 * the list in the reply replaces the one in g_activityData, which informs the other views.
 */
#include "game/wars/MemberView.h"

#include "core/clock.h"
#include "core/localization.h"
#include "core/timeManager.h"
#include "data/wars.h"
#include "game/alliance/allianceParts.h"
#include "kit/BaseLayer.h"
#include "kit/airBox.h"
#include "kit/cellRows.h"
#include "kit/playerIcon.h"
#include "state/ActivityData.h"
#include "state/AllianceMode.h"
#include "state/format.h"

namespace {

int mostFighters() {
    constexpr int team_join_num = 35;
    return static_cast<int>(data::warfareSetting(team_join_num));
}

class MemberItemView : public BaseWidget {
public:
    MemberItemView(const CrossBattleMember& member, bool forManager) : member(member) {
        LoadUI("activity3_Members01_02");
        setName("member_" + std::to_string(member.player_id));
        loadPlayerIcon(ui("head"), member.avatar_id);
        setText("nick", member.nick);
        setText("power", g_tr("prePlayerPower") + gameTools::groupedCount(member.power));
        ui("applied").setVisible(member.application_flag == 1);
        setSel(member.read2join_flag == 1);
        // The rest, whether the member is online or when he last was, is meant for managers.
        if (!forManager) return;
        const bool present = online::operateIsOnline(g_clock->getCurServerTime(), member.last_online_time);
        setText(present ? "online" : "away",
                present ? g_tr("online") : alliance::lastOnlineText(member.last_online_time));
    }

    // Keeps the member as received. The current mark lives in the node "chosen", so isOutdated can
    // still compare with the server's earlier state after taps.
    const CrossBattleMember member;

    bool getSel() const { return ui("chosen").visible(); }
    void setSel(bool chosen) { ui("chosen").setVisible(chosen); }
};

class Members : public BaseLayer {
public:
    explicit Members(const CrossBasicInfo& info) : count_(info.joined_number) {
        loadUI("activity3_Members01_01");
        closeOn("btn_close");
        const bool manager = g_AllianceMode->isAllianceManager();
        setText("title", g_tr("collectMember"));
        setText("Text_info", manager ? "" : g_tr("managerInfo"));
        ui<Button>("btn_send").setCaption(g_tr("collectSend"));
        ui("btn_send").setVisible(manager);
        actOn("btn_send", [this] { send(); });
        showCount();

        std::vector<CrossBattleMember> members = info.members;
        // Chosen members come first, then applicants, then the rest. A member who is both chosen
        // and an applicant gets 0 and so stands with the chosen ones. The stable sort keeps the
        // received order within each group.
        std::ranges::stable_sort(members, {}, [](const CrossBattleMember& member) {
            return member.read2join_flag == 1 ? 0 : member.application_flag == 1 ? 1 : 2;
        });
        for (const CrossBattleMember& member : members) {
            const auto cell = std::make_shared<MemberItemView>(member, manager);
            addToRows(ui<ListView>("ListView_1"), cell, 2);
            // cells_ holds plain pointers and doesn't own the cells, so a cell must not leave the
            // list while this window uses them.
            cells_.push_back(cell.get());
            if (manager) actOn(*cell, [this, cell = cell.get()] { toggle(*cell); });
        }
    }

private:
    void showCount() {
        setText("Text_count", g_tr("guildMemberCleanCntTip", {{"cnt", count_}, {"max_cnt", mostFighters()}}));
    }

    void toggle(MemberItemView& cell) {
        // The limit blocks only new marks. With a limit of 30 and a count of 30, a tap on a marked
        // cell still brings the count to 29.
        if (!cell.getSel() && count_ >= mostFighters()) return;
        cell.setSel(!cell.getSel());
        count_ += cell.getSel() ? 1 : -1;
        showCount();
    }

    // Whether another manager has changed the list since this window was opened.
    bool isOutdated(const CrossBasicInfo& fresh) const {
        // Compares with the state at opening, not with the manager's own taps. A member who is
        // missing from the fresh list doesn't count as a change.
        return std::ranges::any_of(cells_, [&](const MemberItemView* cell) {
            const auto now = std::ranges::find(fresh.members, cell->member.player_id, &CrossBattleMember::player_id);
            return now != fresh.members.end() && now->read2join_flag != cell->member.read2join_flag;
        });
    }

    void send() {
        const auto compare = [this](const Reply& reply) {
            const auto fresh = g_activityData->crossBasicInfo.held();
            if (reply && fresh) isOutdated(*fresh) ? toast("reGetMembers") : commit();
        };
        g_activityData->crossBasicInfo.request(bound(compare), Busy::yes);
    }

    void commit() {
        std::vector<long long> chosen;
        // Checks the limit again, because count_ starts from joined_number and not from the number
        // of marked cells. Marks beyond the limit are dropped in the order of display.
        for (const MemberItemView* cell : cells_)
            if (cell->getSel() && std::ssize(chosen) < mostFighters()) chosen.push_back(cell->member.player_id);
        const auto committed = [this](const Reply& reply) {
            if (!reply) return;
            toast("commitMember");
            keep(reply.data);
            close();
        };
        post("cross/commitBattleMemberList", {{"List", chosen}}, committed, Busy::yes);
    }

    static void keep(const Value& committed) {
        Model<CrossBasicInfo>& model = g_activityData->crossBasicInfo;
        if (!model.held()) return;
        // The change is made on a copy, which then replaces the held info as a whole. The
        // notification must come after the store, so that listeners find the new list.
        auto info = std::make_shared<CrossBasicInfo>(*model.held());
        info->members = committed["members"].as<std::vector<CrossBattleMember>>();
        // The previous number is handed over as the fallback for a reply without a count.
        info->joined_number = static_cast<int>(committed["joinedNumber"].integer(info->joined_number));
        model.store(std::move(info));
        model.NotificationUpdateShow();
    }

    int count_;
    std::vector<MemberItemView*> cells_;
};

}  // namespace

void MemberView::open(const CrossBasicInfo& info) { openWindow<Members>(info); }

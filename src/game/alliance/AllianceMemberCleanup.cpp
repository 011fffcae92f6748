/*
 * Lists the idle members with a tick box each and expels the ticked ones in one request. The ticks
 * live in listed_; the boxes, the count and the box for all only display them. After an expulsion
 * the alliance's data is fetched again and updateView rebuilds the list, keeping the ticks of
 * those who remain.
 */
#include "game/alliance/AllianceMemberCleanup.h"

#include "game/alliance/allianceParts.h"
#include "kit/playerIcon.h"

namespace {

using namespace alliance;

class Cleanup : public Window {
public:
    Cleanup() : Window("alliance_member_cleanup", Closing::silent) {
        // The button turns the state of the box for all around: when everybody is ticked it clears
        // the list, otherwise it ticks the rest.
        regBtnCallback("select_all", [this] { selectAll(!ui<CheckBox>("check_all").checked()); });
        regBtnCallback("btn_expel", [this] { askToExpel(); });
        updateView();
        // updateView leaves newly listed members unticked, so the first full selection has to
        // follow it.
        selectAll(true);
        // Members may have been expelled, though the answer was lost.
        whenCaughtUp([this] {
            const auto refreshed = [this](const Reply& reply) { reply ? updateView() : close(); };
            g_AllianceMode->request(bound(refreshed), Busy::yes);
        });
    }

private:
    // Rows hold references to these entries, so listed_ may only change after the rows have been
    // cleared.
    struct Listed {
        GuildMember member;
        bool ticked = false;
        CheckBox* box = nullptr;  // null until the row is made
    };

    // Members who are still listed keep their ticks.
    void updateView() {
        ListView& list = ui<ListView>("ListView_1");
        list.clear();
        // Must be read before listed_ is cleared, as the ticks are stored nowhere else.
        const std::vector<long long> before = ticked();
        listed_.clear();
        for (GuildMember& member : idleMembers()) {
            const bool again = std::ranges::count(before, member.player_id) > 0;
            listed_.push_back({std::move(member), again});
        }
        // Highest rank first, then the highest building level: (2, 5), (3, 1), (2, 9) become (3,
        // 1), (2, 9), (2, 5). It must come before the rows are made, because sorting moves entries
        // that rows would point to.
        std::ranges::stable_sort(listed_, std::greater(), [](const Listed& one) {
            return std::pair(one.member.rank, one.member.Player.fuya_build_level);
        });
        setText("tip", g_tr("guildMemberCleanTip", {{"cnt", listed_.size()}}));
        list.fill(static_cast<int>(listed_.size()), [this](int i) { return rowOf(listed_[i]); });
        showCount();
    }

    NodePtr rowOf(Listed& one) {
        const auto row = std::make_shared<BaseWidget>();
        const GuildMemberInfo& who = one.member.Player;
        row->LoadUI("alliance_member_cleanup_list1");
        loadPlayerIcon(row->ui("avatar"), who.avatar_id);
        row->setText("level", "Lv." + std::to_string(who.level));
        row->setText("name", g_tr("prePlayerName") + who.nick);
        row->setText("power", g_tr("prePlayerPower") + gameTools::groupedCount(who.power));
        row->setText("job", g_tr("preAlliancePlayerJob") + g_AllianceMode->getRankNameByRank(one.member.rank));
        row->setText("office", g_tr("prePlayerFuYaLv") + std::to_string(who.fuya_build_level));
        row->setText("state", lastOnlineText(who.last_online_time));
        one.box = &row->ui<CheckBox>("check");
        one.box->setChecked(one.ticked);
        // Connected after setChecked, so setting up the row can't set off the listener.
        one.box->changed.on([this, &one](bool ticked) {
            one.ticked = ticked;
            showCount();
        });
        return row;
    }

    void selectAll(bool ticked) {
        for (Listed& one : listed_) {
            one.ticked = ticked;
            // A row not made yet takes its tick from the entry in rowOf.
            if (one.box) one.box->setChecked(ticked);
        }
        showCount();
    }

    std::vector<long long> ticked() const {
        std::vector<long long> players;
        for (const Listed& one : listed_)
            if (one.ticked) players.push_back(one.member.player_id);
        return players;
    }

    void showCount() {
        const std::size_t count = ticked().size();
        // The box for all is on at 3 of 3, off at 2 of 3, and off for an empty list.
        ui<CheckBox>("check_all").setChecked(count > 0 && count == listed_.size());
        setText("count", g_tr("guildMemberCleanCntTip", {{"cnt", count}, {"max_cnt", listed_.size()}}));
    }

    void askToExpel() {
        // Taken before the question, so the number asked about and the players sent are the same.
        const std::vector<long long> players = ticked();
        if (players.empty()) return toast("guildMemberSelectTip");
        // The toast appears even if the refresh fails and closes the window, because the expulsion
        // itself went through by then.
        const auto refreshed = bound([this](const Reply& reply) {
            reply ? updateView() : close();
            toast("guildMemberFireSuccessTip");
        });
        // A failed expulsion changes nothing here: the window stays with its ticks.
        const auto expelled = [refreshed](const Reply& reply) {
            if (reply) g_AllianceMode->request(refreshed, Busy::yes);
        };
        g_msgBox->confirm(
            g_tr("guildMemberDoFireTip", {{"cnt", players.size()}}), bound([=] {
                g_vhHttp->post("guild/expelPlayerBat", {{"targetPlayerId", players}}, expelled, Busy::yes);
            }),
            Ctp::error);
    }

    std::vector<Listed> listed_;
};

}  // namespace

void AllianceMemberCleanup::open(std::function<void()> closed) {
    Cleanup* window = openWindow<Cleanup>();
    // An empty function is never attached, as calling one would throw.
    if (closed) window->exited.on(std::move(closed));
}

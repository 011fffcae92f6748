/*
 * Shows the alliance's members in pages by rank, with a page of applicants for officers, and lets
 * the player act on a member or, in pick mode, choose one for a callback. A page change starts a
 * fresh list, renews the held members if reload_ is set or they look old, and lets render() build
 * the rows. Outside pick mode, a tap on a member opens a single panel of actions below the row. A
 * rank change or an expulsion takes the row away and sets reload_, so that the next page change
 * fetches again. The invitation to move a castle is the pick mode with a tile.
 */
#include "game/alliance/AlliancePlayerManageLayer.h"

#include <cmath>

#include "core/clock.h"
#include "doors/alliance.h"
#include "doors/arena.h"
#include "doors/frame.h"
#include "doors/mail.h"
#include "game/alliance/allianceParts.h"
#include "kit/MessageLayer.h"
#include "kit/playerIcon.h"
#include "state/PlayerMode.h"
#include "state/format.h"

namespace {

using namespace alliance;
using Picked = std::function<void(const GuildMember&)>;

constexpr int applicantPage = 5;  // follows the pages of the ranks 5 to 1

// With a last_online_time of 1000 a member is online up to the server time 1059 and offline from
// 1060 on.
bool isOnline(const GuildMember& member) { return g_clock->getCurServerTime() < member.Player.last_online_time + 60; }

// Numbers of the action panel's buttons and of their texts.
enum Action { mail = 2, assist, expel, promote, demote, transfer, quit, duel };

// Gives the buttons that a player of rank `own` gets for a member of rank `theirs`. The leader's
// own row is caught first, so he is never offered to quit. A promotion has to leave the member
// below the player: a rank 4 can raise a rank 2 to 3, but not a rank 3, who would become an equal.
std::vector<Action> actionsOn(int own, int theirs, bool self) {
    constexpr int sergeant = 3;
    if (own == leader && theirs == leader) return {};
    if (self) return {quit};
    const bool commands = own >= sergeant && own > theirs;
    std::vector<Action> actions{mail, assist};
    if (own >= officer && own > theirs) actions.push_back(expel);
    if (commands && theirs < own - 1) actions.push_back(promote);
    if (commands && theirs > lowest) actions.push_back(demote);
    if (own == leader) actions.push_back(transfer);
    actions.push_back(duel);
    return actions;
}

class Members : public MenuWindow {
public:
    explicit Members(Picked picked = {}, std::optional<Tile> tile = {})
        : MenuWindow("allianceMembers", [this](int page) { changePage(page); }),
          picked_(std::move(picked)),
          tile_(tile) {
        if (const auto lord = g_PlayerMode->GetData()) self_ = lord->id;
        for (int rank = leader; rank >= lowest; --rank) addEntry(g_AllianceMode->getRankNameByRank(rank));
        if (manages() && !picked_) {
            // This entry has to come after those of the ranks, because applicantPage is its index
            // in the menu.
            addEntry(g_tr("applyList"));
            showApplicantCount();
            g_AllianceMode->changed.on(life(), [this](auto&, auto&) { showApplicantCount(); });
        }
        menu_.select(0);
        // A member may have left or have another rank, though the answer was lost.
        whenCaughtUp([this] {
            // Must be set before the page is selected again, since changePage() reads it to decide
            // whether to fetch.
            reload_ = true;
            menu_.select(menu_.current());
        });
    }

private:
    bool manages() const { return rank() >= officer; }
    bool onApplicants() const { return menu_.current() == applicantPage; }

    void rankChanged() override {
        // Without the rank of an officer the player may neither pick nor see applicants. A count
        // above applicantPage tells that the menu has the applicants' entry. In the other cases
        // drawing the page again is enough to give the rows the actions of the new rank.
        if (!manages() && (picked_ || menu_.count() > applicantPage)) return close();
        menu_.select(menu_.current());
    }

    // Fetches the alliance again, so that the next window doesn't show the old members.
    void closedByPlayer() override {
        if (reload_) g_AllianceMode->reqAllAllianceDataAsync();
    }

    // ---- pages

    void changePage(int page) {
        list_ = &freshList();
        // Both point to rows of the list that was just replaced.
        openRow_ = panel_ = nullptr;
        // When the request fails, reload_ stays set and the next page change tries again. Until
        // then the pages show the members already held.
        if (reload_ || isOld()) reload_ = !g_AllianceMode->reqGuildPlayers();
        if (page != applicantPage) {
            std::vector<GuildMember> members = *g_AllianceMode->getGuildPlayers();
            // This thins out a copy, so the held list keeps all ranks for the other pages. Page 0
            // keeps rank 5 and page 4 keeps rank 1.
            std::erase_if(members, [&](const GuildMember& member) { return member.rank != leader - page; });
            return render(std::move(members));
        }
        g_busyTip->show_1();
        // Bound to this page's list and not just to the window, because after a page change list_
        // is another list and the applicants would be drawn into it. The busy tip is hidden
        // outside the bound part, so that it goes away in that case too.
        g_AllianceMode->reqApplyedMembersAsync([fetched = list_->bound([this] {
            updateTipCnt(static_cast<int>(g_AllianceMode->getApplyedMembers()->size()));
            render(*g_AllianceMode->getApplyedMembers());
        })](const Reply&) mutable {
            g_busyTip->hide_1();
            fetched();
        });
    }

    // The player is online. If the list says otherwise, it is out of date.
    static bool isOld() {
        // If the player isn't in the list, there is nothing to judge by and it counts as current.
        const auto self = g_AllianceMode->getSelfGuildPlayerInfo();
        return self && !isOnline(*self);
    }

    void render(std::vector<GuildMember> members) {
        if (members.empty()) {
            container()
                .make<MessageLayer>(g_tr("allianceNobody"))
                ->setPosition(list_->width() / 2, list_->height() / 2);
            return;
        }
        // The tuples are compared from left to right with the greater one first: the player
        // himself, then for officers whoever is online, then the higher power. Equal members keep
        // their order.
        std::ranges::stable_sort(members, std::greater(), [this](const GuildMember& member) {
            return std::tuple(member.player_id == self_, manages() && isOnline(member), member.Player.power);
        });
        // Counted before the call, because the capture moves the vector away and the order in
        // which arguments are evaluated isn't fixed. The lambda owns the members, so it can still
        // build rows after render() has returned.
        const int count = static_cast<int>(members.size());
        list_->fill(count, [this, members = std::move(members)](int i) { return updateMemberItem(members[i]); });
    }

    NodePtr updateMemberItem(const GuildMember& member) {
        const NodePtr row = stage::loadLayout("alliance_manage_members_list1");
        const GuildMemberInfo& who = member.Player;
        row->setName("member_" + std::to_string(member.player_id));
        loadPlayerIcon(row->get("avatar"), who.avatar_id);
        row->get<Label>("level").setText("Lv." + std::to_string(who.level));
        row->get<Label>("name").setText(g_tr("playerName", {{"name", who.nick}}) + " " +
                                        g_tr("allianceMemberFuyaLevel", {{"level", who.fuya_build_level}}));
        row->get<Label>("power").setText(g_tr("prePlayerPower") + gameTools::groupedCount(who.power));
        if (manages()) showState(row->get<Label>("state"), member);

        Button &yes = row->get<Button>("btn_agree"), &no = row->get<Button>("btn_refuse");
        yes.setVisible(onApplicants());
        // This button has two uses: it refuses an applicant, and in pick mode it chooses the
        // member under another caption.
        no.setVisible(onApplicants() || picked_);
        row->get("more").setVisible(!no.visible() &&
                                    !actionsOn(rank(), member.rank, member.player_id == self_).empty());
        if (picked_) {
            no.setCaption(g_tr(tile_ ? "allianceInviteMoveBuild" : "guildGiftRewardBtn1"));
            // The player can't invite himself to move, but he can give himself a gift.
            no.setEnabled(!tile_ || member.player_id != self_);
            actOn(no, [this, member] { pick(member); });
        } else if (onApplicants()) {
            // Agreeing adds a member whom the held list lacks, so it has to be fetched again;
            // refusing leaves that list right. The |= keeps a reload that is already due when
            // answer() returns false.
            actOn(yes, [this, &row = *row, id = member.player_id] { reload_ |= answer("guild/agree", row, id); });
            actOn(no, [this, &row = *row, id = member.player_id] { answer("guild/refuse", row, id); });
        } else {
            actOn(*row, [this, &row = *row, member] { toggle(row, member); });
        }
        return row;
    }

    void showState(Label& state, const GuildMember& member) const {
        if (tile_) {
            // The cast cuts the fraction off: offsets of 3 and 4 give 5, offsets of 1 and 1 give
            // 1.
            const int distance = static_cast<int>(std::hypot(member.Player.x - tile_->x, member.Player.y - tile_->y));
            state.setText(g_tr("allianceInviteDistance") + gameTools::groupedCount(distance) + g_tr("worldmap_KM"));
        } else if (!picked_) {
            if (isOnline(member)) state.setStyle("good");
            state.setText(isOnline(member) ? g_tr("online") : lastOnlineText(member.Player.last_online_time));
        }
    }

    void removeRow(const Node* row) {
        // Null and a row that isn't in the list are ignored, so callers can pass on a pointer
        // without checking it.
        const int index = row ? list_->indexOf(row) : -1;
        if (index < 0) return;
        list_->removeRow(index);
        if (list_->count() == 0) render({});
    }

    void pick(const GuildMember& member) {
        const char* question = tile_ ? "allianceMakeSureInviteMoveBuild" : "guildGiftRewardTip";
        g_msgBox->confirm(g_tr(question, {{"name", member.Player.nick}}), bound([this, member] {
                              // Called before close(), because picked_ belongs to the window that
                              // is about to end.
                              picked_(member);
                              close();
                          }));
    }

    // ---- applicants

    bool answer(const char* method, Node& row, long long applicant) {
        if (!g_vhHttp->ask(method, {{"apply_player_id", applicant}})) {
            changePage(applicantPage);  // another officer may have been faster
            return false;
        }
        removeRow(&row);
        // The count is lowered here instead of being fetched again.
        updateTipCnt(g_AllianceMode->getRequestNum() - 1);
        return true;
    }

    static void updateTipCnt(int count) {
        // The applicants go together with the count, so none are held when it says zero. A count
        // of -1 can arrive here, when answer() subtracts from a count that was already 0; it is
        // stored as 0.
        if (count <= 0) g_AllianceMode->clearAllApplyedMembers();
        g_AllianceMode->setRequestNum(std::max(count, 0));
    }

    void showApplicantCount() {
        const int count = g_AllianceMode->getRequestNum();
        setBadge(applicantPage, count > 0 ? std::to_string(count) : "");
    }

    // ---- the action panel

    void toggle(Node& row, const GuildMember& member) {
        // The old panel goes first, whichever row was tapped, so the index for the new one is
        // worked out without it. If the tapped row is the one that was open, the tap only closes
        // it.
        removeRow(std::exchange(panel_, nullptr));
        if (std::exchange(openRow_, nullptr) == &row) return;
        const auto actions = actionsOn(rank(), member.rank, member.player_id == self_);
        if (actions.empty()) return;
        openRow_ = &row;
        panel_ = list_->insert(list_->indexOf(&row) + 1, createManageItem(member, actions));
        // A panel below the last visible row would open out of sight.
        if (!list_->contains(panel_->toWorld({1, 1}))) list_->scrollTo(list_->place() + Vec2{0, 2 * panel_->height()});
    }

    NodePtr createManageItem(const GuildMember& member, const std::vector<Action>& actions) {
        const NodePtr panel = stage::loadLayout("alliance_manage_members_list2");
        for (const Action action : actions) {
            // The name is made from the enum's number, so expel shows btn_4. Changing the order of
            // Action would tie the buttons to other actions.
            Node& button = panel->get("btn_" + std::to_string(action));
            button.setVisible(true);
            actOn(button, [this, action, member] { act(action, member); });
        }
        panel->get<Panel>("buttons").arrange();
        return panel;
    }

    void act(Action action, const GuildMember& member) {
        // The question closes with its panel, because the member may have another rank by the time of the answer.
        const auto ask = [this](const char* question, std::function<void()> work) {
            g_msgBox->confirm(g_tr(question), panel_->bound(std::move(work)));
        };
        const long long id = member.player_id;
        const auto rankTo = [this, id](int rank) {
            return [=, this] { move("guild/changePlayerRank", {{"targetPlayerId", id}, {"targetRank", rank}}); };
        };
        switch (action) {
            case mail:
                return MailContentWritePop::open(member.Player.nick);
            case assist:
                return ask("allianceMakeSureHelpPlayer", [this, who = member.Player] { goTo(who); });
            case expel:
                return ask("makeSureRemoveMember", [=, this] { move("guild/expelPlayer", {{"targetPlayerId", id}}); });
            case promote:
                return ask("makeSureUpgradeMemberRank", rankTo(member.rank + 1));
            case demote:
                return ask("makeSureDemotionMemberRank", rankTo(member.rank - 1));
            case transfer:
                // The player's own rank changes as well, so all the alliance's data is fetched
                // instead of taking one row away.
                return ask("makeSureTransferLeader", [id] {
                    if (g_vhHttp->ask("guild/transferLeader", {{"targetPlayerId", id}}))
                        g_AllianceMode->reqAllAllianceData();
                });
            case quit:
                return leave(*this, [this] { close(); });
            case duel:
                return arena::spar(id);
        }
    }

    // Removes the member of the open row from this page.
    void move(const char* method, Json fields) {
        if (!g_vhHttp->ask(method, std::move(fields))) return;
        // Both an expulsion and a new rank take the member off this rank's page, so the page is
        // right without a fetch. After a failed request the panel stays open.
        removeRow(std::exchange(panel_, nullptr));
        removeRow(std::exchange(openRow_, nullptr));
        // The held list still has the member at the old rank, and other pages are built from it.
        reload_ = true;
    }

    void goTo(const GuildMemberInfo& who) {
        changeMapScene::gotoWorldAndOpenInterface_BigTileIndex(who.x, who.y);
        allianceMainView::close();
        close();
    }

    Picked picked_;
    // Set when a member is picked to move his castle. It then decides the texts and makes the rows
    // show the distance to it.
    std::optional<Tile> tile_;
    long long self_ = 0;
    ListView* list_ = nullptr;
    // Set and cleared as a pair: both are null unless a panel is open.
    Node *openRow_ = nullptr, *panel_ = nullptr;
    bool reload_ = false;  // whether the held list of members is out of date
};

}  // namespace

void AlliancePlayerManageLayer::open() { openWindow<Members>(); }

void AlliancePlayerManageLayer::pick(Picked inviteCallback, std::optional<Tile> tile) {
    openWindow<Members>(std::move(inviteCallback), tile);
}

void AllianceMoveInvite::open(Tile tile) {
    // Runs once the player has confirmed his choice. By then open() has returned, so the tile is
    // held by value.
    const auto invite = [tile](const GuildMember& member) {
        const Json fields = {{"target_player_id", member.player_id}, {"x", tile.x}, {"y", tile.y}};
        if (g_vhHttp->ask("Guild/inviteChangeCastleLocation", fields)) toast("allianceInviteMoveBuildSuccess");
    };
    AlliancePlayerManageLayer::pick(invite, tile);
}

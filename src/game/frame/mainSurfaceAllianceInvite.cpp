/*
 * Gathers the invitations that arrive as events and lets the player accept or refuse them. The
 * unanswered ones are kept in `m_invites`, apart from the view, which shows nothing, a short
 * notice or a list with one row per invitation. The notice's button fills the list from the store,
 * and the back key folds it again. Changes to the rows end in `resize`, which also refreshes the
 * main menu, because the two share a place on the screen.
 */
#include "core/Consts.h"
#include "core/localization.h"
#include "doors/alliance.h"
#include "doors/guide.h"
#include "game/frame/overlay.h"
#include "kit/OverlayPart.h"
#include "kit/itemTips.h"
#include "kit/richText.h"
#include "state/format.h"
#include "state/perPlayer.h"

namespace {

constinit PerPlayer<std::vector<Value>> m_invites;  // unanswered invitations, the oldest first

long long guildOf(const Value& invite) { return invite["guild"]["id"].integer(); }

// The camp's short name is added only for a positive camp id: camp 2 appends the text of
// "city_battle_short_camp2".
std::string displayName(const Value& invite) {
    const long long camp = invite["camp_id"].integer();
    return invite["guild"]["name"].text() + (camp > 0 ? g_tr("city_battle_short_camp" + std::to_string(camp)) : "");
}

std::string details(const Value& guild) {
    constexpr char value[] = "|<#253,208,110#>", newLine[] = "|<#\n#>|";
    // The leader's nick is free text put into a markup string, so it goes through `literal` first.
    return g_tr("allianceLeader") + value + gameTools::literal(guild["leader_player_nick"].text()) + newLine +
           g_tr("allianceMenberCount") + value + guild["num"].text() + "/" + guild["max_num"].text() + newLine +
           g_tr("alliancePower") + "：" + value + gameTools::groupedCount(guild["guild_power"].integer());
}

// The invitation of one alliance.
class InviteRow : public BaseWidget {
public:
    InviteRow(const Value& invite, std::function<void(InviteRow&)> accept, std::function<void(InviteRow&)> refuse)
        : guildId(guildOf(invite)) {
        LoadUI("ItemName_union2");
        ui<Label>("Text_1").setText(g_tr("allianceTitle") + ":");
        ui<Label>("Text_2").setText(displayName(invite));
        // Takes its width from the measured text, so it has to come after `setText`.
        ui("Panel_1").setSize({ui<Label>("Text_2").textSize().width, 1});
        const auto answer = [this](std::string_view button, std::function<void(InviteRow&)> act) {
            actOn(
                button, [this, act = std::move(act)] { act(*this); }, Taps::silent);
        };
        answer("Button_1", std::move(accept));
        answer("Button_2", std::move(refuse));
        g_itemTips->tipStr(ui("Panel_2"), displayName(invite), details(invite["guild"]));
    }

    // The key by which `takeOut` finds the invitation in the store again.
    const long long guildId;
};

// Invitations to alliances: first only a short notice, whose button opens the list.
class Invites : public OverlayPart<Invites> {
public:
    Invites()
        : OverlayPart("ItemName_union3", gameTools::Place::rightBottom),
          tip_(ui("Panel_1")),
          list_(ui<ListView>("ListView_1")) {
        constexpr double aboveMenu = 120;
        layout().setPosition(layout().position() + Vec2{0, aboveMenu});
        hideUnderWindows(*this);
        const auto open = [this] {
            // The notice is shown only while the list is empty, so filling the list from the whole
            // store adds no row twice.
            tip_.setVisible(false);
            updateInviteList(*m_invites);
        };
        actOn(tip_.get("Button_1"), open, Taps::silent);
        onBackKey([this] { return shrink(); });
        listen(Consts::CustomEvent::GuildInvite, [this](const Value& invite) { onInvite(invite); });
    }

    void viewChangeShow() override {}  // it looks the same on every map

    bool isViewShowing() const { return tip_.visible() || list_.count() > 0; }

    // Empties only the view; the stored invitations remain.
    void clear() {
        tip_.setVisible(false);
        list_.clear();
        resize();
    }

private:
    void onInvite(const Value& invite) {
        constexpr std::size_t most = 50;
        // With 50 unanswered invitations, further ones are dropped until some have been dealt
        // with.
        if (m_invites->size() >= most) return;
        m_invites->push_back(invite);
        // Three cases: during a guide step the view stays empty; with the list closed, only the
        // notice appears; an open list gets just the new row, as the older ones are already in it.
        if (g_guideManager->getLastShowStep())
            clear();  // the list shows all of them again when the next invitation comes
        else if (list_.count() == 0)
            tip_.setVisible(true);
        else
            updateInviteList({invite});
        mainSurfaceMenu::hideJoinGuildTip();
    }

    // Leads from the list back to the short notice.
    bool shrink() {
        // False means that there was no open list to fold.
        if (list_.count() == 0) return false;
        tip_.setVisible(true);
        list_.clear();
        resize();
        return true;
    }

    // Appends without clearing, so callers must pass only invitations that have no row yet.
    void updateInviteList(const std::vector<Value>& invites) {
        for (const Value& invite : invites)
            list_.append(std::make_shared<InviteRow>(
                invite, [this](InviteRow& row) { accept(row); }, [this](InviteRow& row) { takeOut(row); }));
        resize();
    }

    // Makes the list as high as its rows, at most three, and scrolls to the newest.
    void resize() {
        constexpr int most = 3;
        // Row 0 exists only in a filled list; an empty one gets height 0. With rows 60 high, two
        // rows make 120 and five make 180, the rest being reached by scrolling.
        const double rowHeight = list_.count() > 0 ? list_.row(0)->height() : 0;
        list_.setSize({list_.width(), rowHeight * std::min(most, list_.count())});
        list_.setPlace(list_.bottomPlace());
        mainSurfaceMenu::viewChangeShow();  // it shows the task in the same place while there are no invitations
    }

    void accept(InviteRow& row) {
        // The row is held weakly, because it may have left the list before the answer comes.
        post(
            "guild/agreeRandInvite", {{"guild_id", row.guildId}},
            [this, row = std::weak_ptr<Node>(row.shared_from_this())](const Reply& reply) {
                // Joining one alliance settles the matter, so the other invitations go too. A
                // refusal by the server takes out just this row, and any other failure leaves it
                // there to be tried again.
                if (reply) {
                    AllianceMainLayer::open();
                    mainSurfaceAllianceInvite::clearAllInvites();
                } else if (const auto refused = reply.refused ? row.lock() : nullptr) {
                    takeOut(static_cast<InviteRow&>(*refused));
                }
            },
            Busy::yes);
    }

    void takeOut(InviteRow& row) {
        // Erases the oldest entry with this id. If an alliance has invited twice, the second entry
        // and its row remain.
        const auto invite = std::ranges::find(*m_invites, row.guildId, guildOf);
        if (invite != m_invites->end()) m_invites->erase(invite);
        // The list may hold the last reference to the row, so `row` must not be used after its
        // removal.
        if (const int index = list_.indexOf(&row); index >= 0) list_.removeRow(index);
        resize();
    }

    Node& tip_;
    ListView& list_;
};

}  // namespace

NodePtr mainSurfaceAllianceInvite::create() { return Invites::create(); }
void mainSurfaceAllianceInvite::viewChangeShow() { Invites::reshow(); }

bool mainSurfaceAllianceInvite::isViewShowing() {
    const Invites* invites = Invites::built();
    return invites && invites->isViewShowing();
}

// The store is emptied even when no view has been built.
void mainSurfaceAllianceInvite::clearAllInvites() {
    m_invites->clear();
    if (Invites* invites = Invites::built()) invites->clear();
}

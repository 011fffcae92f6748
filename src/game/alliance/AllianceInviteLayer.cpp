/*
 * Searches players by nick and invites the chosen one to the player's alliance. The search button
 * hands the keyword to paging_, which asks the server and passes the players it found to show.
 * Each cell there asks for confirmation before invite sends the request.
 */
#include "game/alliance/AllianceInviteLayer.h"

#include "game/alliance/allianceParts.h"
#include "game/alliance/allianceReplies.h"
#include "kit/cellRows.h"
#include "kit/playerIcon.h"
#include "kit/resourcesInterface.h"

namespace {

using namespace alliance;

class Invite : public Window {
public:
    Invite()
        : Window("alliance_invite_player"),
          paging_(*this, {"player/searchPlayer", "palyerSearchResultIsEmpty", 6,
                          [](const std::string& nick) -> Json {
                              return {{"type", 1}, {"nick", nick}};
                          },
                          [this](const Value& found) { show(found.as<std::vector<FoundPlayer>>()); }}) {
        g_resourcesInterface->installResources(*children().front());
        actOn("btn_search", [this] {
            const std::string keyword = typedIn(*this, "edit_search");
            if (!keyword.empty()) return paging_.doSearch(keyword);
            // An empty keyword starts no search; it only rewinds the paging and tells the player
            // why.
            paging_.rewind();
            toast("searchKeywordEmptyTip");
        });
    }

private:
    void rankChanged() override {}  // every member may invite

    void show(const std::vector<FoundPlayer>& found) {
        // The pager is only ever switched on here, so it stays after a later search without
        // results. The hint, in contrast, follows each result.
        if (!found.empty()) ui("pages").setVisible(true);
        ui("how").setVisible(found.empty());
        // The list is captured by value, so cells can still be made from it after the caller's
        // vector is gone.
        fillGrid(ui<ListView>("ListView_1"), static_cast<int>(found.size()), 2,
                 [this, found](int i) { return cellOf(found[i]); });
    }

    NodePtr cellOf(const FoundPlayer& player) {
        const NodePtr cell = stage::loadLayout("alliance_invite_list");
        loadPlayerIcon(cell->get("avatar"), player.avatar_id);
        cell->get<Label>("name").setText(g_tr("prePlayerName") + campTag(player.camp_id) + player.nick);
        cell->get<Label>("power").setText(g_tr("prePlayerPower") + gameTools::groupedCount(player.power));
        // Only the id is copied into the handler, as the reference to the player need not outlive
        // this call.
        actOn(cell->get("player"),
              [this, id = player.id] { g_msgBox->confirm(g_tr("makeSureInvite"), bound([id] { invite(id); })); });
        return cell;
    }

    static void invite(long long player) {
        // The guild id is read when the invitation is confirmed, not when the cell is made. A
        // failed request shows no toast from here.
        const Json fields = {{"invite_player_id", player}, {"guild_id", g_AllianceMode->getGuildId()}};
        if (g_vhHttp->ask("guild/inviteGuild", fields)) toast("invitedPlayer");
    }

    Paging paging_;
};

}  // namespace

void AllianceInviteLayer::open() { openWindow<Invite>(); }

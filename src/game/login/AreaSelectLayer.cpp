/*
 * Offers the game servers in tabs and reports the id of the chosen one. The tabs are the player's
 * roles, the recommended server and then the servers in groups; each has a function at its own
 * index in `fills_` that fills the right-hand list when the tab is shown. A tapped server is
 * probed before it is picked, while a tapped role picks its server directly. If the last server
 * isn't known yet, the history is requested and the roles are shown again once it arrives.
 */
#include "game/login/AreaSelectLayer.h"

#include "core/localization.h"
#include "core/saveCache.h"
#include "game/login/MaintainAlertLayer.h"
#include "kit/msgBox.h"
#include "kit/playerIcon.h"

namespace {

constexpr std::size_t groupSize = 5;
// The index of the tab for roles, which the constructor must therefore add first.
constexpr int rolesTab = 0;

// Hidden servers appear only for test users.
bool isShown(const ServerListEntry& server) {
    return server.status != ServerListEntry::hidden || g_Account->isTestUser;
}

std::shared_ptr<BaseWidget> rowOf(std::string_view layout, std::function<void()> onTap) {
    auto row = std::make_shared<BaseWidget>();
    row->LoadUI(layout);
    Bound::actOn(*row, std::move(onTap));
    return row;
}

// The id of the server that the account played on last; 0 while it isn't known.
int lastPlayed() {
    const auto& history = g_Account->getHistoryServerList();
    return history ? history->last.last_server_id : 0;
}

}  // namespace

AreaSelectLayer::AreaSelectLayer(OnPick onPick, Servers servers)
    : onPick_(std::move(onPick)), servers_(std::move(servers)) {
    loadUI("login_select_area");
    closeOn("mask");
    closeOn("btn_close");
    tabs_.wire(*this, {}, [this](int tab) { showTab(tab); });
    addTab(g_tr("accountHistoryPlayer"), [this] { showRoles(); });
    addTab(g_tr("accountAreaRecommend"), [this] {
        // Takes the first server whose `default_enter` is 1; without one the tab stays empty.
        const auto found = std::ranges::find(servers_, 1, &ServerListEntry::default_enter);
        if (found != servers_.end()) showServers({*found});
    });
    addGroups();
    showLast();

    // Comes after the tabs are added, since `showTab` looks up the filling function by index.
    tabs_.select(rolesTab);
    if (lastPlayed()) return;
    g_Account->requestPlayerServerList(bound([this](bool answered) {
        // Without an answer the tab keeps its text that the roles are unread.
        if (!answered) return;
        showLast();
        tabs_.select(rolesTab);
    }));
}

void AreaSelectLayer::addGroups() {
    for (std::size_t begin = 0; begin < servers_.size(); begin += groupSize) {
        // Groups are cut by position before hidden servers are dropped, so hiding one never moves
        // another to a different tab. Twelve servers give groups of 5, 5 and 2.
        Servers group(servers_.begin() + begin, servers_.begin() + std::min(begin + groupSize, servers_.size()));
        std::erase_if(group, [](auto& server) { return !isShown(server); });
        if (group.empty()) continue;
        // The label comes from the servers that remain: with ids 1 to 5 and 5 hidden it starts
        // with "1-4". A single server gives just its id, and an empty group gets no tab.
        std::string text = std::to_string(group.front().id);
        if (group.size() > 1) text += "-" + std::to_string(group.back().id);
        addTab(text + g_tr("accountAreaMonad"), [this, group] { showServers(group); });
    }
}

// `tabs_` and `fills_` must grow together, because the index of a tab selects its function.
void AreaSelectLayer::addTab(const std::string& text, std::function<void()> fill) {
    auto& tab =
        ui<ListView>("ListView_left").append(stage::loadLayout("login_select_area_left_item"))->get<Button>("tab");
    tab.setCaption(text);
    tabs_.add(tab);
    fills_.push_back(std::move(fill));
}

void AreaSelectLayer::showTab(int tab) {
    ui<ListView>("ListView_right").clear();
    // Hidden for every tab; only `showRoles` turns it on again.
    ui("no_roles").setVisible(false);
    fills_[tab]();
}

void AreaSelectLayer::showLast() {
    // Falls back to the server saved on the device, and to at least 1, so a saved 0 becomes server
    // 1. An id that isn't in `servers_` shows the text for no last server.
    const int id = lastPlayed() ? lastPlayed() : std::max(g_Account->getUserConfig().lastServerId, 1);
    const ServerListEntry* server = find(id);
    setText("Text_area", server ? server->areaName : "");
    setText("Text_server", server ? server->name : g_tr("accountNoLastServer"));
}

void AreaSelectLayer::showRoles() {
    const auto& history = g_Account->getHistoryServerList();
    // Tells a history that hasn't been read from one that has no roles; the text shows in both
    // cases, but only the second goes on to the loop.
    setText("no_roles", g_tr(history ? "accountNoRoles" : "accountRolesUnread"));
    ui("no_roles").setVisible(!history || history->list.empty());
    if (!history) return;
    for (const PlayerServerHistory::Role& role : history->list) {
        auto row = rowOf("login_select_area_right_item1", [this, id = role.server_id] { pick(id); });
        loadPlayerIcon(row->ui("Image_2"), role.avatar_id);
        const ServerListEntry* server = find(role.server_id);
        row->setText("Text_lv", "Lv." + std::to_string(role.level) + "  " + role.nick);
        // A role whose server isn't in the list still gets its row, with this text left empty.
        row->setText("Text_name1", server ? server->areaName + "  " + server->name : "");
        ui<ListView>("ListView_right").append(row);
    }
}

NodePtr AreaSelectLayer::serverRow(const ServerListEntry& server, std::function<void()> onTap) {
    auto row = rowOf("login_select_area_right_item", std::move(onTap));
    row->setText("Text_new", server.isNew > 0 ? g_tr("serverNew") : "");
    row->setText("Text_area", server.areaName);
    row->setText("Text_server", server.name);
    row->setText("Text_state_1", server.status > 0 ? g_tr("serverMaintain") : "");
    return row;
}

void AreaSelectLayer::showServers(const Servers& servers) {
    for (const ServerListEntry& server : servers)
        ui<ListView>("ListView_right").append(serverRow(server, [this, server] { tryServer(server); }));
}

// The probe decides, not the listed status: a server marked as under maintenance is picked if it
// answers. If it doesn't, the maintenance notice appears, unless the server is listed as open.
void AreaSelectLayer::tryServer(const ServerListEntry& server) {
    g_Account->probe(server, bound([this, server](bool answers) {
                         if (answers) return pick(server.id);
                         if (server.status == ServerListEntry::open) return;
                         g_msgBox->show(MaintainAlertLayer::textOf(server));
                         MaintainAlertLayer::show(server);
                     }));
}

void AreaSelectLayer::pick(int id) {
    // The choice is stored before the callback runs, so the callback can already read it. The
    // window closes only a moment later.
    g_saveCache->set(g_Account->getTargetAreaTag(), id);
    if (onPick_) onPick_(id);
    constexpr double lingers = 0.15;
    later(lingers, [this] { close(); });
}

// The pointer leads into `servers_`, which doesn't change after the constructor. The result is
// null for an unknown id.
const ServerListEntry* AreaSelectLayer::find(int id) const {
    const auto found = std::ranges::find(servers_, id, &ServerListEntry::id);
    return found == servers_.end() ? nullptr : &*found;
}

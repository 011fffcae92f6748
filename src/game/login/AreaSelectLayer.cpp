#include "game/login/AreaSelectLayer.h"

#include "core/localization.h"
#include "core/musicManager.h"
#include "core/saveCache.h"
#include "game/login/MaintainAlertLayer.h"
#include "kit/msgBox.h"
#include "kit/playerIcon.h"

namespace {

constexpr std::size_t groupSize = 5;

bool isShown(const ServerListEntry& server) {
    return server.status != ServerListEntry::hidden || g_Account->isTestUser;
}

std::shared_ptr<BaseWidget> rowOf(std::string_view layout, std::function<void()> onTap) {
    auto row = std::make_shared<BaseWidget>();
    row->LoadUI(layout);
    Bound::actOn(*row, std::move(onTap));
    return row;
}

// Where the login server saw the account last; 0 while that isn't known.
int lastPlayed() {
    const auto& history = g_Account->getHistoryServerList();
    return history ? history->last.last_server_id : 0;
}

void setText(BaseWidget& row, std::string_view label, std::string_view text) { row.ui<Label>(label).setText(text); }

}  // namespace

AreaSelectLayer::AreaSelectLayer(OnPick onPick, Servers servers)
    : onPick_(std::move(onPick)), servers_(std::move(servers)) {
    loadUI("login_select_area");
    closeOn("mask");
    closeOn("btn_close");
    addTab(g_tr("accountHistoryPlayer"), [this] { showRoles(); });
    addTab(g_tr("accountAreaRecommend"), [this] {
        const auto found = std::ranges::find(servers_, 1, &ServerListEntry::default_enter);
        if (found != servers_.end()) showServers({*found});
    });
    addGroups();
    showLast();

    const auto showRolesTab = [this] { chooseTab(*ui<ListView>("ListView_left").row(0), [this] { showRoles(); }); };
    showRolesTab();
    if (lastPlayed()) return;
    g_Account->requestPlayerServerList(bound([this, showRolesTab](bool answered) {
        if (!answered) return;
        showLast();
        showRolesTab();
    }));
}

void AreaSelectLayer::addGroups() {
    for (std::size_t begin = 0; begin < servers_.size(); begin += groupSize) {
        Servers group(servers_.begin() + begin, servers_.begin() + std::min(begin + groupSize, servers_.size()));
        std::erase_if(group, [](auto& server) { return !isShown(server); });
        if (group.empty()) continue;
        std::string text = std::to_string(group.front().id);
        if (group.size() > 1) text += "-" + std::to_string(group.back().id);
        addTab(text + g_tr("accountAreaMonad"), [this, group] { showServers(group); });
    }
}

void AreaSelectLayer::addTab(const std::string& text, std::function<void()> fill) {
    auto tab = std::make_shared<BaseWidget>();
    tab->LoadUI("login_select_area_left_item");
    ::setText(*tab, "Text_1", text);
    ui<ListView>("ListView_left").append(tab);
    stage::onTap(*tab, [this, fill = std::move(fill)](Node& tab) {
        g_musicManager->playEffect(g_SOUNDS_SURE_PATH());
        chooseTab(tab, fill);
    });
}

void AreaSelectLayer::chooseTab(Node& tab, const std::function<void()>& fill) {
    for (const NodePtr& other : ui<ListView>("ListView_left").rows())
        other->get<Node>("Image_6").setVisible(other.get() == &tab);
    ui<ListView>("ListView_right").clear();
    ui("no_roles").setVisible(false);
    fill();
}

void AreaSelectLayer::showLast() {
    const int id = lastPlayed() ? lastPlayed() : std::max(g_Account->getUserConfig().lastServerId, 1);
    const ServerListEntry* server = find(id);
    setText("Text_area", server ? server->areaName : "");
    setText("Text_server", server ? server->name : "");
}

void AreaSelectLayer::showRoles() {
    const auto& history = g_Account->getHistoryServerList();
    ui("no_roles").setVisible(!history || history->list.empty());
    if (!history) return;
    for (const PlayerServerHistory::Role& role : history->list) {
        auto row = rowOf("login_select_area_right_item1", [this, id = role.server_id] { pick(id); });
        loadPlayerIcon(row->ui("Image_2"), role.avatar_id);
        const ServerListEntry* server = find(role.server_id);
        ::setText(*row, "Text_lv", "Lv." + std::to_string(role.level) + "  " + role.nick);
        ::setText(*row, "Text_name1", server ? server->areaName + "  " + server->name : "");
        ui<ListView>("ListView_right").append(row);
    }
}

NodePtr AreaSelectLayer::serverRow(const ServerListEntry& server, std::function<void()> onTap) {
    auto row = rowOf("login_select_area_right_item", std::move(onTap));
    ::setText(*row, "Text_new", server.isNew > 0 ? g_tr("serverNew") : "");
    ::setText(*row, "Text_area", server.areaName);
    ::setText(*row, "Text_server", server.name);
    ::setText(*row, "Text_state_1", server.status > 0 ? g_tr("serverMaintain") : "");
    return row;
}

void AreaSelectLayer::showServers(const Servers& servers) {
    for (const ServerListEntry& server : servers)
        ui<ListView>("ListView_right").append(serverRow(server, [this, server] { tryServer(server); }));
}

void AreaSelectLayer::tryServer(const ServerListEntry& server) {
    g_Account->probe(server, bound([this, server](bool answers) {
                         if (answers) return pick(server.id);
                         if (server.status == ServerListEntry::open) return;
                         g_msgBox->show(MaintainAlertLayer::textOf(server));
                         MaintainAlertLayer::show(server);
                     }));
}

void AreaSelectLayer::pick(int id) {
    g_saveCache->set(g_Account->getTargetAreaTag(), id);
    if (onPick_) onPick_(id);
    constexpr double lingers = 0.15;
    later(lingers, [this] { close(); });
}

const ServerListEntry* AreaSelectLayer::find(int id) const {
    const auto found = std::ranges::find(servers_, id, &ServerListEntry::id);
    return found == servers_.end() ? nullptr : &*found;
}

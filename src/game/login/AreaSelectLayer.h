#pragma once
#include <functional>

#include "kit/BaseLayer.h"
#include "kit/Tabs.h"
#include "state/Account.h"

// The choice of a game server. It is saved for the next login, and `onPick` gets the server's id.
class AreaSelectLayer : public BaseLayer {
public:
    using OnPick = std::function<void(int id)>;
    using Servers = Account::Servers;
    explicit AreaSelectLayer(OnPick onPick = {}, Servers servers = g_Account->gameServerList);

    // A row with the server's name and its marks.
    static NodePtr serverRow(const ServerListEntry& server, std::function<void()> onTap);

private:
    void addTab(const std::string& text, std::function<void()> fill);
    void addGroups();
    void showTab(int tab);
    void showLast();
    void showRoles();
    void showServers(const Servers& servers);
    void tryServer(const ServerListEntry& server);
    void pick(int id);
    const ServerListEntry* find(int id) const;

    OnPick onPick_;
    Servers servers_;
    Tabs tabs_;
    std::vector<std::function<void()>> fills_;  // fills the list of each tab
};

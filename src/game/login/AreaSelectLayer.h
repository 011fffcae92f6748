#pragma once
#include <functional>
#include <vector>

#include "kit/BaseLayer.h"
#include "state/Account.h"

// The choice of a game server. What is picked stands for the next login, and `onPick` hears its id.
class AreaSelectLayer : public BaseLayer {
public:
    using OnPick = std::function<void(int id)>;
    explicit AreaSelectLayer(OnPick onPick = {}, std::vector<ServerListEntry> servers = g_Account->gameServerList);

private:
    void showCurrent();
    void addTab(const std::string& text, std::function<void()> fill);
    void chooseTab(std::size_t index);
    void addServer(const ServerListEntry& server);
    void addRole(const PlayerServerHistory::Role& role);
    void tryServer(const ServerListEntry& server);
    void pick(int id);
    bool shown(const ServerListEntry& server) const;
    const ServerListEntry* find(int id) const;

    struct Tab {
        Node* row;
        std::function<void()> fill;
    };
    OnPick onPick_;
    std::vector<ServerListEntry> servers_;
    std::vector<Tab> tabs_;
};

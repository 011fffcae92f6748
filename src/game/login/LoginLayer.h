#pragma once
#include <functional>
#include <optional>

#include "kit/BaseLayer.h"
#include "stage/armature.h"
#include "state/Account.h"

// The window of the login scene: shows the chosen server, leads to the accounts, and enters the game.
class LoginLayer : public BaseLayer {
public:
    static NodePtr create();
    static LoginLayer* current();  // the one on the screen, or nothing

    LoginLayer();

    void updateView();                   // chooses the server anew and shows it
    void changeBtnStatus(bool isLogin);  // offers to enter, or to sign in
    void doEnterGameHandler();           // enters the shown server
    void doVerfityUid(const std::string& channel);
    void onClickAccountManagerHandler();

    const ServerListEntry* getCurrentSelectedAreaInfo() const { return area_ ? &*area_ : nullptr; }
    void setCurrentSelectedAreaInfo(const ServerListEntry& area) { area_ = area; }

protected:
    void onEnter() override;
    void onExit() override;

private:
    void requestServerList();
    void signOut();
    void onChannelLogin();
    void useDefaultAreaId();
    void chooseServer();
    void openAccounts();
    void goOn();
    void verify(const std::string& channel, std::function<void()> then);
    void enterGame();
    void checkPlayer(const std::string& validCode);
    void onPlayerChecked(const Value& data);
    void checkNeedShowMaintainNotice();

    std::optional<ServerListEntry> area_;
    int areaId_;
    stage::Armature* title_ = nullptr;
};

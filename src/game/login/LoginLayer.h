#pragma once
#include <functional>
#include <optional>

#include "kit/BaseLayer.h"
#include "stage/armature.h"
#include "state/Account.h"

// The window of the login scene. It shows the chosen server, opens the accounts and enters the game.
class LoginLayer : public BaseLayer {
public:
    static NodePtr create();
    static LoginLayer* current();  // null while the login screen isn't shown

    LoginLayer();

    void updateView();                   // chooses the server again and shows it
    void changeBtnStatus(bool isLogin);  // shows the button to enter, or the one to sign in
    void doEnterGameHandler();           // enters the chosen server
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

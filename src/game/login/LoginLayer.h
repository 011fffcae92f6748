#pragma once
#include <functional>

#include "kit/BaseLayer.h"
#include "state/Account.h"

// The window of the login scene: shows the chosen server and enters it.
class LoginLayer : public BaseLayer {
public:
    static NodePtr create();
    static LoginLayer* current();  // the one on the screen, or nothing

    LoginLayer();
    ~LoginLayer() override;

    void requestServerList(std::function<void()> then = {});
    void updateView();  // chooses the server anew and shows it
    void changeBtnStatus(bool isLogin);
    void doEnterGameHandler();  // enters the shown server
    void doVerfityUid(const std::string& channel);
    void onClickAccountManagerHandler();

    const ServerListEntry* getCurrentSelectedAreaInfo() const { return area_ ? &*area_ : nullptr; }
    void setCurrentSelectedAreaInfo(const ServerListEntry& area) { area_ = area; }

private:
    void enterGame();
    void probe();
    void checkPlayer(const std::string& validCode);
    void onPlayerChecked(const Value& data);
    void onServerList(const Value& reply);
    void onAccountButton();
    void chooseServer();
    void useDefaultAreaId();
    void checkNeedShowMaintainNotice();
    void showMaintainNoticeAfterLogin();
    void playTitleAnimation();
    void showHealthAdvice(std::function<void()> then);

    std::optional<ServerListEntry> area_;
    int areaId_;
    Node* title_ = nullptr;
};

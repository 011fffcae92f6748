#pragma once
#include <optional>

#include "kit/BaseLayer.h"
#include "state/Account.h"

// The accounts saved on this device: one of them signs in again, with its saved password. Opening it signs out.
class AccountManagerLayer : public BaseLayer {
public:
    AccountManagerLayer();
    static std::string convertUserName(const std::string& name);  // short enough to be shown

private:
    void updateView();
    void rebuildAccountListView();
    void select(const SavedAccount& account);
    void askToDelete(const SavedAccount& account);
    void deleteAccount(const SavedAccount& account);
    void leaveWithoutAccounts();
    void login();
    void regist();
    void bindSuccessHandler();
    void loginOtherwise();
    void installChannels();
    void doVerfityUid(const char* channel);

    std::optional<SavedAccount> selected_;
};

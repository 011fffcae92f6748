#pragma once
#include <optional>

#include "kit/BaseLayer.h"
#include "state/Account.h"

// The list of the accounts that are saved on this device. A tap signs one in with its saved password. Opening the
// window signs out.
class AccountManagerLayer : public BaseLayer {
public:
    AccountManagerLayer();
    static std::string convertUserName(const std::string& name);  // shortens a long name for display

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

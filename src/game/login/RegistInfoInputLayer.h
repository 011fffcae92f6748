#pragma once
#include <functional>
#include <optional>

#include "kit/BaseLayer.h"
#include "kit/Tabs.h"
#include "state/Account.h"

// Registers an account with a phone number or an e-mail address. It can also add one of these to an account that the
// platform made up.
class RegistInfoInputLayer : public BaseLayer {
public:
    explicit RegistInfoInputLayer(std::function<void()> successCallBack = {},
                                  std::optional<SavedAccount> quickAccount = {});

private:
    enum Tab { phoneTab, emailTab };
    using Next = std::function<void(const Value& data)>;
    struct Check {
        bool passed;
        const char *label, *key;  // the label and the text key of the message when the check fails
    };

    void forgetTipsWhileTyping();
    void installPhoneCodes();
    void tabMenu(Tab tab);
    void clearTip();
    void updatePasscodeStatus();
    void showPasscodeStatus();
    void requestCode();
    void mobileUserRegist();
    void bindPhone();
    void emailUserRegist();
    Account::Done then(Next next);
    void finish(const char* said);
    std::string input(const char* row, const char* field) const;
    bool passes(std::initializer_list<Check> checks);

    std::function<void()> successCallBack_;
    std::optional<SavedAccount> bindAccount_;
    Tabs tabs_;
    int phoneCode_;
    int countdown_ = 0;
};

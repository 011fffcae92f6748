#pragma once
#include "state/Account.h"

// Callbacks for g_Account that go on when the other side agrees and otherwise tell the player why not. Of a lost answer
// he has been told already.

Account::Done unlessRefused(std::function<void(const Value& data)> next);  // by the account platform: a toast
Account::Done unlessChannelRefuses(std::function<void()> next);            // a token: a dialog

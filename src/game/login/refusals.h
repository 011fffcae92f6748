#pragma once
#include "state/Account.h"

// Callbacks for g_Account. They call `next` when the request was accepted, and otherwise tell the player the reason.
// When the answer was lost, g_Account itself has told the player.

Account::Done unlessRefused(std::function<void(const Value& data)> next);  // for the account platform; shows a toast
Account::Done unlessChannelRefuses(std::function<void()> next);            // for the token of a channel; shows a dialog

#pragma once
#include <string>

#include "doors/login.h"

// The channel through which the client was downloaded, with its own login, and the services of a phone's package.
namespace sdkManager {

constexpr const char* aggregator = "aggregator";  // the download channel of packages that bundle stores' logins

void init();  // at the start of a run

bool isChannelVaild(const std::string& loginChannel);  // whether this device offers that way to log in
bool logout();  // has the channel ask for the next login; false where it has none

enum RoleReport { roleCreated = 1, roleEntered = 2, levelChanged = 3 };
void updateRoleInfo(int report);

void exitGame();  // the back key: the channel asks whether to leave; without one, a second press leaves

void alertExitGame();  // the same for a package that bundles stores but has no dialog

void trackLoginEvent();
void trackTutorialCompletionEvent();
std::string getPellorUID();  // where the player came from, for the game server; "null" when unknown
std::string getPellorConversionData();

void updateQuenTaClientId();
std::string getQuenTaClientId();  // of the push service; empty without one

}  // namespace sdkManager

// A phone's channel reports what the player did in its own windows.
void onBrenloSdkLogin(int retCode, const std::string& id, const std::string& name, const std::string& token);
void onBrenloSdkLogout();
void onBrenloSdkSwitchAccount(const std::string& id, const std::string& name, const std::string& token);
bool isSwitchingAccount();  // from the report of a switch to the next login or logout

#pragma once
#include <string>

#include "doors/login.h"

// The channel (store) that the client was downloaded from, with its own login, and other services of a phone's package.
namespace sdkManager {

// The download channel of packages that bundle the logins of many stores.
constexpr const char* aggregator = "aggregator";

void init();  // at the start of a run

bool isChannelVaild(const std::string& loginChannel);  // whether this device supports a login through that channel
bool logout();  // the channel then asks for the next login; false when there is no such channel

enum RoleReport { roleCreated = 1, roleEntered = 2, levelChanged = 3 };
void updateRoleInfo(int report);

void exitGame();  // for the back key: the channel asks whether to leave; without a channel, a second press leaves

void alertExitGame();  // the same for packages that bundle stores but have no dialog for it

void trackLoginEvent();
void trackTutorialCompletionEvent();
std::string getPellorUID();  // the advertisement that the player came from, for the game server; "null" when unknown
std::string getPellorConversionData();

void updateQuenTaClientId();
std::string getQuenTaClientId();  // id of this device at the push service; empty without one

}  // namespace sdkManager

// The channel calls these after the player has used its own windows.
void onBrenloSdkLogin(int retCode, const std::string& id, const std::string& name, const std::string& token);
void onBrenloSdkLogout();
void onBrenloSdkSwitchAccount(const std::string& id, const std::string& name, const std::string& token);
bool isSwitchingAccount();  // true after the channel has reported a switch, until the next login or logout

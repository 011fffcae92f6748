#pragma once
#include "stage/node.h"

// The way into the game: accounts, choice of the server, announcements, and the loading screen.
//
// - `g_Account` (state/Account.h) knows the player: the accounts saved on this device, the account platform and the
//   login server.
// - `host::channel` stands for the services of a phone's package, such as a store's login or a push service. It is
//   empty on a desktop; tests fill it in (tests/play/package.h).
// - Back at the login nothing of the player before is left. The models are forgotten, and private state that belongs
//   to a player is kept in a `PerPlayer<State>`.
// - The loading screen fetches the player's data and reads files in advance (game/login/readAhead.h).

// The settings of this device: sound, power saving and voice. It also leads to notifications, servers and gift codes.
namespace settingLayer {
stage::NodePtr create();
}

// The channel (store) that the client was downloaded from.
namespace sdkManager {
enum Report { enterGame = 1, leaveGame = 4 };
void addPlayerInfo(int report);  // tells the channel about the player
}  // namespace sdkManager

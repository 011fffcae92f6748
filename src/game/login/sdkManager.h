#pragma once

// The channel through which the client was downloaded.
namespace sdkManager {

enum Report { enterGame = 1, levelUp = 3, leaveGame = 4 };
void addPlayerInfo(int report);  // tells it who plays

void exitGame();  // the back key: the channel asks whether to leave

}  // namespace sdkManager

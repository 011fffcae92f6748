#pragma once

// Tells the player that the VIP activation has run out, and lists the privileges that are missing now.
namespace VIPInActivePop {

void showPop();
// Opens the window when the activation ends. With `isFirstEntry`, just after the login, it doesn't open for an
// activation that had ended before.
void checkVIPState(bool isFirstEntry);

}  // namespace VIPInActivePop

#pragma once
#include <functional>

// Lets the player pick two armies before entering the battlefield of the guild war.
namespace PreCrossView {

void open(std::function<void()> closeWin = {});  // `closeWin` runs when the player enters

}

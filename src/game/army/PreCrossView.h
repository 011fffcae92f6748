#pragma once
#include <functional>

// Lets the player pick two of his armies before he enters the guild war's battlefield.
namespace PreCrossView {

void open(std::function<void()> closeWin = {});  // `closeWin` runs when he enters

}

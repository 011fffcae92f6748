#pragma once
#include <functional>

// Asks how long a rally shall wait for its members: 1 to 4, the shortest to the longest.
namespace BattleCollectTimeView {
void open(std::function<void(int waitType)> chosen);
}

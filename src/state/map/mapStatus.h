#pragma once

namespace m_MapEnum {
enum { home = 1, world, guildwar, citybattle };
}

namespace changeMapScene {
int getCurrentMapStatus();          // of m_MapEnum: the map that shows, or to which the game is on its way
void setCurrentMapStatus(int map);  // for whoever leads there
}  // namespace changeMapScene

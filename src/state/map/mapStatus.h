#pragma once

namespace m_MapEnum {
enum { home = 1, world, guildwar, citybattle };
}

namespace changeMapScene {
int getCurrentMapStatus();          // of m_MapEnum: the map that shows or is being opened
void setCurrentMapStatus(int map);  // only for the code that opens a map
}  // namespace changeMapScene

#pragma once

namespace m_MapEnum {
enum { home = 1, world, guildwar, citybattle };
}

namespace changeMapScene {
int getCurrentMapStatus();          // the map that is shown or is being opened, of m_MapEnum
void setCurrentMapStatus(int map);  // only for the code that opens a map
}  // namespace changeMapScene

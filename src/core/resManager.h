#pragma once
#include <string>

namespace resManager {

// The picture path of a sprite id. An unknown id is logged and gives a path that shows as a plain seal.
std::string getResPath(int id);

}  // namespace resManager

#pragma once
#include <string>

namespace resManager {

// The picture path of a sprite id. An unknown id gives a path that shows as a plain seal, and is logged.
std::string getResPath(int id);

}  // namespace resManager

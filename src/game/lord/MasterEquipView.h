#pragma once
#include <functional>
#include <optional>

#include "state/MasterMode.h"

// Shows the treasure in one place of the lord, and all treasures that could replace it.
namespace MasterEquipView {
void open(std::optional<PlayerEquipMaster> worn, int place, std::function<void()> changed);
}

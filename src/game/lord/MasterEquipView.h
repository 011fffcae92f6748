#pragma once
#include <functional>
#include <optional>

#include "state/MasterMode.h"

// The treasure that the lord wears in one place, and all that he could wear there instead.
namespace MasterEquipView {
void open(std::optional<PlayerEquipMaster> worn, int place, std::function<void()> changed);
}

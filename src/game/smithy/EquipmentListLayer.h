#pragma once
#include <functional>

#include "state/SmithyData.h"

// A window in which the player chooses pieces of idle equipment.
namespace EquipmentListLayer {

enum listSelectType { Single, Mulitiple };
using Chosen = std::function<void(const SmithyData::Entries& chosen)>;

// `_selNum` of the entries is chosen at first. `most` limits general equipment only. `chosen` runs on confirmation
// only.
void open(listSelectType mode, SmithyData::Entries entries, Chosen chosen, int most = 1);

}  // namespace EquipmentListLayer

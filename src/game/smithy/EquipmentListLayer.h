#pragma once
#include <functional>

#include "state/SmithyData.h"

// Lets the player tick pieces of idle equipment.
namespace EquipmentListLayer {

enum listSelectType { Single, Mulitiple };
using Chosen = std::function<void(const SmithyData::Entries& chosen)>;

// `entries` bring their ticks along; `most` binds general equipment only. Only the confirm button calls back.
void open(listSelectType mode, SmithyData::Entries entries, Chosen chosen, int most = 1);

}  // namespace EquipmentListLayer

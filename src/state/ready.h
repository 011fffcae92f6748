#pragma once
#include "state/model.h"

void fetchAside(BlockModel& model);

// Whether a model holds its block. Screens that look again by themselves ask this before they read: they never wait. A
// missing block is asked for aside, and when that fails not again for a minute.
template <class Model>
bool ready(Model& model) {
    if (!model.held()) fetchAside(model);
    return model.held() != nullptr;
}

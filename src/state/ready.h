#pragma once
#include "state/model.h"

void fetchAside(BlockModel& model);

// Whether a model holds its block. Screens that refresh by themselves check this before they read, so that they never
// wait. A missing block is requested in the background; after a failure it isn't requested again for a minute.
template <class Model>
bool ready(Model& model) {
    if (!model.held()) fetchAside(model);
    return model.held() != nullptr;
}

#pragma once
#include "core/json.h"

namespace data {
struct GuideSteps;
}

// The tutorial.
class GuideManager {
public:
    const data::GuideSteps* getLastShowStep() const;  // the step on the screen, or nothing: then notices may come

    // The server's account of what was learnt: `step`, the last of the ordered ones, and `step_set`, the others.
    void takeProgress(const Value& steps);
};

inline GuideManager* g_guideManager = nullptr;

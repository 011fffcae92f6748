#pragma once
#include <functional>

#include "core/json.h"

// The observatory's draws, and the sacrifice to heaven.
class CorData {
public:
    using Done = std::function<void(const Value& reply)>;  // only on success

    struct Draw {
        bool ten = false, free = false, useItem = false;
    };
    void TreasureBowl(int kind, Draw draw, const Done& done = {});            // 1 stars, 2 meteors; waits
    void sacrificeToHeaven(int campId, Draw draw, const Done& done = {});     // waits
    void CombineGodArmor(std::function<void(const Value* reply)> done = {});  // null when it failed

    bool ShowPop();  // a free draw waits: the observatory's bubble

    std::function<Json()> tutorialSteps = [] { return Json(); };  // progress to save with a draw; filled by wiring
};

inline CorData* g_corData = nullptr;

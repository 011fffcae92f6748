#pragma once
#include <functional>

#include "core/json.h"

// Requests of the observatory: its draws, and the sacrifice to heaven.
class CorData {
public:
    using Done = std::function<void(const Value& reply)>;  // called only after a success

    struct Draw {
        bool ten = false, free = false, useItem = false;
    };
    void TreasureBowl(int kind, Draw draw, const Done& done = {});            // kind: 1 stars, 2 meteors; waits
    void sacrificeToHeaven(int campId, Draw draw, const Done& done = {});     // waits
    void CombineGodArmor(std::function<void(const Value* reply)> done = {});  // `reply` is null after a failure

    bool ShowPop();  // whether a free draw is available; shows the observatory's bubble

    // Tutorial progress that is saved with a draw; filled by app/wiring.cpp.
    std::function<Json()> tutorialSteps = [] { return Json(); };
};

inline CorData* g_corData = nullptr;

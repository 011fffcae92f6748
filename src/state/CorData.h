#pragma once
#include <functional>

#include "core/json.h"

// Requests of the observatory: its draws, and the sacrifice to heaven.
class CorData {
public:
    using Done = std::function<void(const Value& reply)>;  // called only on success

    struct Draw {
        bool ten = false, free = false, useItem = false;
    };
    void TreasureBowl(int kind, Draw draw, const Done& done = {});            // 1 stars, 2 meteors; waits
    void sacrificeToHeaven(int campId, Draw draw, const Done& done = {});     // waits
    void CombineGodArmor(std::function<void(const Value* reply)> done = {});  // null on failure

    bool ShowPop();  // whether a free draw waits, for the observatory's bubble

    std::function<Json()> tutorialSteps = [] {
        return Json();
    };  // progress of the tutorial, saved with a draw; filled in by wiring
};

inline CorData* g_corData = nullptr;

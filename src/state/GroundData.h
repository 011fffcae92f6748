#pragma once
#include <functional>
#include <string>
#include <vector>

#include "core/vhHttpEx.h"
#include "host/signal.h"

// Fetches what the drill screens and march windows show: the armies at home, in the guild war and in the city battle.
// The blocks go into their models.
class GroundData {
public:
    using Done = std::function<void(bool ok)>;  // after the signals, whatever came

    void RequestSycData(Done done = {}, Busy busy = Busy::no);
    void RequestSycCrossData(Done done = {}, Busy busy = Busy::yes);       // all of the guild war
    void RequestSycCrossBattleData(Done done = {});                        // its armies and soldiers
    void RequestSycCityBattleData(Done done = {}, Busy busy = Busy::yes);  // all of the city battle
    void RequestSycCityBattleBattleData(Done done = {});

    host::Signal<> changed;  // the open drill screen redraws
    host::Signal<> failed;   // it closes

private:
    void request(const std::vector<std::string>& blocks, Busy busy, Done done);
};

inline GroundData* g_groundData = nullptr;

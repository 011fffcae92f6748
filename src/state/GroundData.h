#pragma once
#include <functional>
#include <string>
#include <vector>

#include "core/vhHttpEx.h"
#include "host/signal.h"

// Fetches the data of the drill screens and march windows: the armies at home, in the guild war and in the city battle.
// The blocks are stored in their models.
class GroundData {
public:
    using Done = std::function<void(bool ok)>;  // runs after the signals, also after a failure

    void RequestSycData(Done done = {}, Busy busy = Busy::no);
    void RequestSycCrossData(Done done = {}, Busy busy = Busy::yes);       // everything for the guild war
    void RequestSycCrossBattleData(Done done = {});                        // armies and soldiers for the guild war
    void RequestSycCityBattleData(Done done = {}, Busy busy = Busy::yes);  // everything for the city battle
    void RequestSycCityBattleBattleData(Done done = {});

    host::Signal<> changed;  // an open drill screen redraws
    host::Signal<> failed;   // an open drill screen closes

private:
    void request(const std::vector<std::string>& blocks, Busy busy, Done done);
};

inline GroundData* g_groundData = nullptr;

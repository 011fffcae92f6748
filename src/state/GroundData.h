#pragma once
#include <functional>
#include <string>
#include <vector>

#include "core/vhHttpEx.h"
#include "host/signal.h"

// Fetches the armies for the drill ground and the windows that send armies: at home, in the guild war and in the city
// battle. The answers go into the models.
class GroundData {
public:
    using Done = std::function<void(bool ok)>;  // runs after the signals below, also after a failure

    void RequestSycData(Done done = {}, Busy busy = Busy::no);
    void RequestSycCrossData(Done done = {}, Busy busy = Busy::yes);       // all of the guild war
    void RequestSycCrossBattleData(Done done = {});                        // its armies and soldiers
    void RequestSycCityBattleData(Done done = {}, Busy busy = Busy::yes);  // all of the city battle
    void RequestSycCityBattleBattleData(Done done = {});

    host::Signal<> changed;  // the armies of a war were fetched
    host::Signal<> failed;   // they couldn't be fetched

private:
    void request(const std::vector<std::string>& blocks, Busy busy, Done done);
};

inline GroundData* g_groundData = nullptr;

#pragma once
#include <string>
#include <vector>

#include "core/json.h"

// The one place where the player's state enters the models. Blocks are stored and their followers told one after the
// other in a fixed order, so that by the time a caller has its reply everything it reads is fresh.
class RequestManager {
public:
    // Block name to block: the `basic` of a reply, or the data of a data/index reply.
    void onRequestAutoUpdate(const Value& blocks);

    // Several blocks in one request; waits. False when it failed.
    bool RequestDataIndex(const std::vector<std::string>& names);

    // All that a player owns; waits. False when it failed.
    bool RequestPlayer();
    // The same aside, under the spinner. After an answer was lost nobody knows what the server did: the player should
    // see it before he taps again.
    void RequestPlayer_Async();

    struct Part {
        std::string url;
        Json field = Json::object();
    };
    // Several methods in one request; waits. False when it failed.
    bool RequestCombo(const std::vector<Part>& parts);

    // Empties every model: another player logs in.
    void forgetPlayer();
};

inline RequestManager* g_requestManager = nullptr;

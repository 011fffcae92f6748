#pragma once
#include <memory>
#include <string>
#include <vector>

#include "core/json.h"
#include "host/signal.h"

struct Reply;

// The one place where the player's state enters the models. Blocks are stored and their followers told one after the
// other in a fixed order, so that by the time a caller has its reply everything it reads is fresh.
class RequestManager {
public:
    // Block name to block: the `basic` of a reply, or the data of a data/index reply.
    void onRequestAutoUpdate(const Value& blocks);

    // Several blocks in one request; waits. False when it failed.
    bool RequestDataIndex(const std::vector<std::string>& names);

    // All that a player owns; waits. False when it failed, or brought no lord.
    bool RequestPlayer();

    // After an answer was lost nobody knows what the server did. The true state is then fetched quietly, with growing
    // pauses, until it has come.
    void doubtState();
    // A tap that asks the server meanwhile fetches it, and is void: it may repeat what was paid for, or cost more than
    // the player has read.
    enum class Doubt { none, serverAway, overtaken };
    Doubt settleDoubt();
    // Raised when the true state has come, outside any tap. A page that keeps something to itself asks for it anew.
    host::Signal<> caughtUp;

    struct Part {
        std::string url;
        Json field = Json::object();
    };
    // Several methods in one request; waits. False when it failed.
    bool RequestCombo(const std::vector<Part>& parts);

    // Empties every model: another player logs in.
    void forgetPlayer();

private:
    bool takePlayer(const Reply& reply);
    bool takeTrueState(const Reply& reply);

    std::shared_ptr<const void> doubt_;  // lives as long as the state is in doubt
    bool hasAsked_ = false;              // by a tap, since the pages last caught up
};

inline RequestManager* g_requestManager = nullptr;

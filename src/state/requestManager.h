#pragma once
#include <memory>
#include <string>
#include <vector>

#include "core/json.h"
#include "host/signal.h"

struct Reply;

// Stores the blocks that come with any reply in the models. (A model that has sent a request of its own stores the
// answer itself.) Blocks are stored in a fixed order, and the followers of each are told before the next is stored. So
// everything is up to date when the caller gets its reply.
class RequestManager {
public:
    // `blocks` maps names to blocks: the `basic` of a reply, or the data of a data/index reply.
    void onRequestAutoUpdate(const Value& blocks);

    // Fetches several blocks with one request; waits. False after a failure.
    bool RequestDataIndex(const std::vector<std::string>& names);

    // Fetches everything that a player owns; waits. False after a failure, or if the reply has no lord.
    bool RequestPlayer();

    // Call this when an answer was lost, because the client can't know what the server did. The true state is then
    // fetched quietly, with growing pauses, until it has come.
    void doubtState();
    // While the state is in doubt, a tap that asks the server fetches the true state first and isn't carried out. It
    // might repeat something that was already paid for, or cost more than the price that the player has read.
    enum class Doubt { none, serverAway, overtaken };
    Doubt settleDoubt();
    // Whether the state is in doubt. The next tap's request then isn't sent.
    bool inDoubt() const { return doubt_ != nullptr; }
    // Raised when the true state has come, outside any tap. A page that keeps data of its own fetches it again.
    host::Signal<> caughtUp;

    struct Part {
        std::string url;
        Json field = Json::object();
    };
    // Calls several methods with one request; waits. False after a failure.
    bool RequestCombo(const std::vector<Part>& parts);

    // Empties all models when another player logs in.
    void forgetPlayer();

private:
    bool takePlayer(const Reply& reply);
    bool takeTrueState(const Reply& reply);

    std::shared_ptr<const void> doubt_;  // exists while the state is in doubt
    bool hasAsked_ = false;              // a tap has asked the server since the pages were last updated
};

inline RequestManager* g_requestManager = nullptr;

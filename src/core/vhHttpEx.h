#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "core/json.h"
#include "host/http.h"

enum class sceneMode;

// An answer of the game server. When it isn't ok the request has failed, and the player has been told if need be.
struct Reply {
    bool ok = false;
    Value data;  // the method's own result
    // The server answered with an error code. Otherwise a failed request may have lost its answer on the way, and the
    // server may well have done what it was asked.
    bool refused = false;
    explicit operator bool() const { return ok; }
};

using Answered = std::function<void(const Reply&)>;

// How much the player notices of a request.
enum class Busy {
    no,     // a dialog tells when the answer is lost
    yes,    // the same, and the busy spinner covers the screen until the answer has come
    quiet,  // nothing; for requests that the game repeats by itself
    view    // like `no`, for requests that only fetch what is on the screen: losing the answer can't hide a change
};

// Sends all requests to the game server. `ask` waits for the answer, `post` doesn't. Windows use their own `post`,
// whose callback ends with the window. When a caller gets its reply, the models already hold the blocks that came with
// it, and their screens show them.
//
// When an answer is lost, the client can't know what the server did. RequestManager::doubtState then fetches the
// player's true state.
class VhHttpEx {
public:
    // Waits for the answer, at most 12 seconds. Frames are still drawn meanwhile, but no timer, handler or touch of the
    // game runs.
    Reply ask(std::string_view method, Json fields = Json::object());

    // Returns at once. `done` runs between two later frames, but never when the game is about to restart.
    void post(std::string_view method, Json fields = Json::object(), Answered done = {}, Busy busy = Busy::no);

    struct Uuid {
        std::string text, digest;
    };
    Uuid getUUID() const;

    // Call this when the player has closed a dialog about a lost answer. No other such dialog opens before the next
    // tap.
    void playerKnows();

    // Functions of higher floors. Filled by app/wiring.cpp.
    struct Hooks {
        std::function<bool()> restartPending = [] { return false; };  // a dialog is open that ends in a restart
        std::function<void(const host::http::Answer&)> netError = [](auto&) {};
        std::function<void()> dataError = [] {};
        std::function<void()> inDoubt = [] {};  // an answer was lost: the server may have done what it was asked
        std::function<void()> kickedOff = [] {}, wrongVersion = [] {}, banned = [] {};  // these drop all other requests
        std::function<void(const std::string& code)> unknownError = [](auto&) {};
        std::function<void(int code)> refused = [](int) {};
        std::function<void(const Value& steps)> tutorialProgress = [](auto&) {};
        std::function<void(const Value& blocks)> playerState = [](auto&) {};
        std::function<void(const Value& extra)> convertedItems = [](auto&) {};
        std::function<bool()> maySend = [] { return true; };  // when not, the request fails without being sent
        std::function<void(bool shown)> spinner = [](bool) {};
    } hooks;

private:
    host::http::Post envelope(std::string_view method, Json fields) const;
    struct Asked {
        Busy busy;
        long long turn;
    };
    // Acts on an answer. False when the caller must not be called back, since the game is about to restart.
    bool handle(std::string_view method, const host::http::Answer& answer, Reply& reply, Asked asked);
    bool actOnCode(std::string_view method, int code);
    void lost(Busy busy, const std::function<void()>& tell);

    // Set when the player was told that an answer was lost.
    struct {
        bool down = false;      // no answer has come since
        std::uint32_t act = 0;  // number of the player's latest act
        sceneMode scene{};      // the scene that the dialog belonged to
    } known_;
    std::weak_ptr<int> covering_;  // number of requests that cover the screen; expired when all were dropped
};

inline VhHttpEx* g_vhHttp = nullptr;

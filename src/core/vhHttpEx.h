#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "core/json.h"
#include "host/http.h"

// What the game server answered. Not ok: the request failed, and the player has been told where there is something to
// tell.
struct Reply {
    bool ok = false;
    Value data;  // the method's own result
    // The server answered with an error code. Otherwise a failed request may have lost its answer on the way, and the
    // server may well have done what it was asked.
    bool refused = false;
    explicit operator bool() const { return ok; }
};

using Answered = std::function<void(const Reply&)>;

// Whether the screen is covered by the busy spinner until the answer has come. A quiet request has none, and the player
// isn't told when its answer is lost: for what the game repeats by itself.
enum class Busy { no, yes, quiet };

// Every request to the game server goes through here. By the time a caller has its reply, the player's state that came
// with it stands in the models and their screens are fresh.
class VhHttpEx {
public:
    // Waits for the answer; at most 12 seconds. The frame loop stands still meanwhile.
    Reply ask(std::string_view method, Json fields = Json::object());

    // Returns at once. `done` runs between two later frames, unless the game has to restart before.
    void post(std::string_view method, Json fields = Json::object(), Answered done = {}, Busy busy = Busy::no);

    struct Uuid {
        std::string text, digest;
    };
    Uuid getUUID() const;

    // What the pipeline needs of the floors above. Wiring fills them in.
    struct Hooks {
        std::function<bool()> restartPending = [] { return false; };  // a dialog is open that ends in a restart
        std::function<void(const host::http::Answer&)> netError = [](auto&) {};
        std::function<void()> dataError = [] {};
        std::function<void()> inDoubt = [] {};  // nobody knows what the server has done
        std::function<void()> kickedOff = [] {}, wrongVersion = [] {}, banned = [] {};  // these drop what is pending
        std::function<void(const std::string& code)> unknownError = [](auto&) {};
        std::function<void(int code)> refused = [](int) {};
        std::function<void(const Value& steps)> tutorialProgress = [](auto&) {};
        std::function<void(const Value& blocks)> playerState = [](auto&) {};
        std::function<void(const Value& extra)> convertedItems = [](auto&) {};
        std::function<bool()> maySend = [] { return true; };  // no: the request fails here and now
        std::function<void(bool shown)> spinner = [](bool) {};
    } hooks;

private:
    host::http::Post envelope(std::string_view method, Json fields) const;
    struct Asked {
        bool byPlayer, quiet;
        long long turn;
    };
    // Acts on an answer. False where the caller must not be called back: the game is about to restart.
    bool handle(std::string_view method, const host::http::Answer& answer, Reply& reply, Asked asked);
    bool actOnCode(std::string_view method, int code);
    // The player hears of every lost answer that his finger asked for; of what the game asks by itself he hears once,
    // until an answer has come again.
    void lost(Asked asked, const std::function<void()>& tell);

    bool toldOfLine_ = false;
    std::weak_ptr<int> covering_;  // how many requests have the screen covered; nothing where all were dropped
};

inline VhHttpEx* g_vhHttp = nullptr;

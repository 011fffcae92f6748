#pragma once
#include <functional>

#include "host/signal.h"

// Asking again without hammering: one request under way, a pause that doubles after each try, and an end.
//
//     if (ended && retry_.begin()) post("Science/finish", fields, [this](const Reply&) { retry_.done(); });
//     if (!ended) retry_.reset();
class Retry {
public:
    struct Pace {
        double first, longest;  // pauses, in seconds
        int tries;              // 0: without end
    };
    static constexpr Pace usual{1, 30, 8};
    explicit Retry(Pace pace = usual) : pace_(pace) {}

    bool begin();                           // whether a try may begin now; if so, it is under way
    void done();                            // it was answered: the next may come after a longer pause
    void reset() { *this = Retry(pace_); }  // the matter is settled, and the next one begins afresh
    bool ended() const { return !underWay_ && pace_.tries > 0 && tries_ >= pace_.tries; }
    double pause() const;  // after the tries so far

    // Runs `attempt` at once, and again after each pause until it reports that the matter is settled or `life` ends.
    using Attempt = std::function<void(std::function<void(bool settled)> done)>;
    static void until(host::Life life, Attempt attempt, std::function<void()> gaveUp = {}, Pace pace = usual);

private:
    Pace pace_;
    int tries_ = 0;
    bool underWay_ = false;
    double notBefore_ = 0;
};

#pragma once
#include <functional>

#include "host/signal.h"

// Repeats a request without flooding the server: one request at a time, a pause that doubles after each try, and a
// limit on the number of tries.
//
//     if (ended && retry_.begin()) post("Science/finish", fields, [this](const Reply&) { retry_.done(); });
//     if (!ended) retry_.reset();
class Retry {
public:
    struct Pace {
        double first, longest;  // pauses, in seconds
        int tries;              // limit; 0 for none
    };
    static constexpr Pace usual{1, 30, 8};
    explicit Retry(Pace pace = usual) : pace_(pace) {}

    bool begin();                           // true when a try may begin now; it then counts as under way
    void done();                            // the answer has come: the next try may follow after a longer pause
    void reset() { *this = Retry(pace_); }  // the matter is settled: the next one begins with the first pause
    bool ended() const { return !underWay_ && pace_.tries > 0 && tries_ >= pace_.tries; }
    double pause() const;  // seconds until the next try

    // Runs `attempt` at once, and again after each pause, until it reports that the matter is settled or `life` ends.
    using Attempt = std::function<void(std::function<void(bool settled)> done)>;
    static void until(host::Life life, Attempt attempt, std::function<void()> gaveUp = {}, Pace pace = usual);

private:
    Pace pace_;
    int tries_ = 0;
    bool underWay_ = false;
    double notBefore_ = 0;
};

/*
 * Spaces out and limits the tries of a request. `until` runs the whole cycle through a shared
 * object: next() starts a try, and its answer ends the matter, schedules the next try or calls
 * gaveUp. The callbacks that wait for an answer or a pause own that object, so nobody else has to
 * keep it.
 */
#include "core/Retry.h"

#include "core/autoCallback.h"
#include "host/clock.h"

namespace {

struct Matter : std::enable_shared_from_this<Matter> {
    Matter(host::Life life, Retry::Attempt attempt, std::function<void()> gaveUp, Retry::Pace pace)
        : life(std::move(life)), attempt(std::move(attempt)), gaveUp(std::move(gaveUp)), retry(pace) {}

    void next() {
        if (life.expired()) return;
        if (!retry.begin()) return again(0.05);  // not due yet: the two clocks may differ by a frame
        attempt([self = shared_from_this()](bool settled) {
            self->retry.done();
            if (settled || self->life.expired()) return;
            if (!self->retry.ended()) return self->again(self->retry.pause());
            if (self->gaveUp) self->gaveUp();
        });
    }
    void again(double seconds) {
        g_autoCallback->addVelaList([self = shared_from_this()] { self->next(); }, seconds);
    }

    host::Life life;
    Retry::Attempt attempt;
    std::function<void()> gaveUp;
    Retry retry;
};

}  // namespace

bool Retry::begin() {
    if (underWay_ || ended() || host::clock::steady() < notBefore_) return false;
    ++tries_;
    return underWay_ = true;
}

void Retry::done() {
    // Without a try under way this changes nothing, so a second call doesn't move the next try
    // further away.
    if (std::exchange(underWay_, false)) notBefore_ = host::clock::steady() + pause();
}

// With `usual` the pauses are 1, 2, 4, 8, 16 and then 30 seconds. The exponent stops at 30,
// because tries_ has no bound when the limit is 0.
double Retry::pause() const { return std::min(std::ldexp(pace_.first, std::min(tries_ - 1, 30)), pace_.longest); }

void Retry::until(host::Life life, Attempt attempt, std::function<void()> gaveUp, Pace pace) {
    std::make_shared<Matter>(std::move(life), std::move(attempt), std::move(gaveUp), pace)->next();
}

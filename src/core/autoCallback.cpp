/*
 * Keeps delayed functions in two queues, one counted down by the frame time and one by the
 * device's clock. Each update gathers the due functions of both in due_, those of the engine queue
 * first, and then calls them in that order.
 */
#include "core/autoCallback.h"

#include <algorithm>

#include "host/clock.h"
#include "host/signal.h"

AutoCallback::AutoCallback() : lastReal_(host::clock::wall()) {}

int AutoCallback::addVelaList(Callback callback, double waitTime) {
    if (!callback) return 0;
    engine_.push_back({++lastId_, waitTime, std::move(callback)});
    return lastId_;
}

void AutoCallback::removeVelaList(int id) {
    // Ids start at 1, so the 0 that stands for an empty callback matches no entry.
    std::erase_if(engine_, [id](const Entry& entry) { return entry.id == id; });
}

void AutoCallback::addRealList(Callback callback, double waitTime) {
    if (callback) real_.push_back({++lastId_, waitTime, std::move(callback)});
}

void AutoCallback::countDown(std::vector<Entry>& queue, double delta) {
    for (Entry& entry : queue) entry.left -= delta;
    const auto isDue = [](const Entry& entry) { return entry.left <= 0; };
    for (Entry& entry : queue)
        if (isDue(entry)) due_.push_back(std::move(entry.callback));
    std::erase_if(queue, isDue);
}

void AutoCallback::updateForMainLoop(double delta) {
    const double now = host::clock::wall();
    // All callbacks that are due leave their queue before the first one is called. So callbacks can add and remove
    // others.
    countDown(engine_, delta);
    // If the device's clock was set back, the step counts as 0. A negative one would lengthen the
    // waits.
    countDown(real_, std::max(0.0, now - std::exchange(lastReal_, now)));
    for (std::size_t i = 0; i < due_.size(); ++i) {  // a callback may call clear()
        // The function is moved out first, because clear() would otherwise destroy it while it
        // runs.
        const Callback callback = std::move(due_[i]);
        host::guarded("delayed callback", callback);
    }
    due_.clear();
}

void AutoCallback::clear() {
    engine_.clear();
    real_.clear();
    due_.clear();
}

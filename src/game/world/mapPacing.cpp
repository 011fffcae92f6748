/*
 * Compares the steady clock with stored moments to tell whether a request is due. CheckNeedRequest
 * changes nothing, so a due request stays due until Reset restarts the intervals or a block
 * begins.
 */
#include "game/world/mapPacing.h"

#include <limits>

#include "host/clock.h"

namespace {

constexpr double never = std::numeric_limits<double>::infinity();

// A regular request: due so many seconds after the last request, unless a block holds its level back.
struct Poll {
    int lv;
    double interval;
};
// While a block on level two holds back the 8-second poll, the 17-second one still gets through.
constexpr Poll polls[] = {{MapPacing::one, 17}, {MapPacing::three, 8}};

}  // namespace

void MapPacing::Reset() {
    lastRequest_ = host::clock::steady();
    wishes_.fill(never);
    blocks_.fill({});
}

void MapPacing::RequestSecondsAfter(double sec, int lv) { wishes_.at(lv) = host::clock::steady() + sec; }

void MapPacing::CanNotRequestSecondsWithin(double sec, int lv_up, double weight) {
    // With 10 seconds and a weight of 0.618, less urgent levels wait 10 seconds, this one 6.18.
    blocks_.at(lv_up) = {host::clock::steady() + sec, host::clock::steady() + sec * weight};
}

bool MapPacing::allowed(double now, int lv) const {
    if (now <= blocks_[lv].same) return false;
    for (int above = one; above < lv; ++above)
        if (now <= blocks_[above].below) return false;
    return true;
}

bool MapPacing::CheckNeedRequest() const {
    const double t = host::clock::steady();
    for (const Poll& poll : polls)
        if (t - poll.interval >= lastRequest_ && allowed(t, poll.lv)) return true;
    for (int lv = one; lv <= five; ++lv)
        if (t >= wishes_[lv] && allowed(t, lv)) return true;
    return false;
}

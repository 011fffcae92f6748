/*
 * Keeps the highest order seen for each block, so that an answer that arrives late can't replace
 * newer data. The orders are forgotten when the player leaves.
 */
#include "state/newest.h"

#include <map>
#include <string>

#include "state/perPlayer.h"

namespace {
constinit PerPlayer<std::map<std::string, long long, std::less<>>> brought;  // the order of each block's last answer
}

bool isNewest(std::string_view block, long long order) {
    // A first answer inserts its own order and so passes. After 5 and 7, a 6 is refused, but
    // another 7 passes.
    long long& last = brought->try_emplace(std::string(block), order).first->second;
    if (order < last) return false;
    last = order;
    return true;
}

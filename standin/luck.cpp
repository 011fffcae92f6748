/*
 * Draws numbers from a generator seeded with the account's id and its stored count of rolls, so
 * `sides` must be above 0.
 */
#include "standin/luck.h"

#include <random>

#include "standin/records.h"

namespace standin {

int roll(Call& call, std::size_t sides) {
    const long long rolls = numberIn(call.player.hidden, "rolls") + 1;
    call.player.hidden["rolls"] = rolls;
    return static_cast<int>(std::mt19937_64(static_cast<std::uint64_t>(call.player.id * 7919 + rolls))() % sides);
}

}  // namespace standin

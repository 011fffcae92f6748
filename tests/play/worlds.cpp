/*
 * Makes functions that later put one account, under the name used before login, into whichever
 * world they are given. The clock is read when such a function runs, not when it is made.
 */
#include "tests/play/worlds.h"

#include "host/clock.h"

namespace {

// The account that a client uses before any login.
constexpr const char* nobody = "_qirv";

}  // namespace

PreparedWorld aNewPlayer() {
    return [](standin::World& world) { world.playerOf(nobody, static_cast<std::int64_t>(host::clock::wall())); };
}

PreparedWorld aGrownPlayer(std::function<void(standin::Player&)> change) {
    return [change = std::move(change)](standin::World& world) {
        const auto now = static_cast<std::int64_t>(host::clock::wall());
        standin::Player& player = world.playerOf(nobody, now);
        standin::makeGrownPlayer(player, now);
        // The default `change` is an empty std::function, and calling an empty one throws.
        if (change) change(player);
    };
}

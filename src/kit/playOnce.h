#pragma once
#include "kit/playOn.h"

// Plays a clip on the middle of a node and takes it away at its end.
inline void playOnce(Node& place, std::string_view animation, std::string_view clip, std::function<void()> done = {}) {
    stage::Armature& effect = playOn(place, animation, clip);
    effect.onMovement([&effect, done = std::move(done)](stage::Movement movement, const std::string&) {
        if (movement == stage::Movement::start) return;
        const auto then = done;  // this handler ends with the effect
        effect.remove();
        if (then) then();
    });
}

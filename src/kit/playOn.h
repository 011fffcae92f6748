#pragma once
#include "kit/gameTools.h"

// Plays an animation on the middle of a node.
inline stage::Armature& playOn(Node& place, std::string_view animation, std::string_view clip = "Animation1") {
    stage::Armature* effect = place.add(gameTools::LoadVelaAni(animation));
    effect->setPosition(place.width() / 2, place.height() / 2);
    effect->play(clip);
    return *effect;
}

// Plays a clip and removes the animation at its end.
inline void playAndGo(stage::Armature& effect, std::string_view clip, std::function<void()> done = {}) {
    effect.onMovement([&effect, done = std::move(done)](stage::Movement movement, const std::string&) {
        if (movement == stage::Movement::start) return;
        const auto then = done;  // a copy, because this handler ends with the effect
        effect.remove();
        if (then) then();
    });
    effect.play(clip, stage::Armature::once);
}

// Does the same in the middle of a node.
inline void playOnce(Node& place, std::string_view animation, std::string_view clip, std::function<void()> done = {}) {
    stage::Armature& effect = *place.add(gameTools::LoadVelaAni(animation));
    effect.setName(animation);
    effect.setPosition(place.width() / 2, place.height() / 2);
    playAndGo(effect, clip, std::move(done));
}

#pragma once
#include "kit/gameTools.h"

// Plays an animation on the middle of a node.
inline stage::Armature& playOn(Node& place, std::string_view animation, std::string_view clip = "Animation1") {
    stage::Armature* effect = place.add(gameTools::LoadVelaAni(animation));
    effect->setPosition(place.width() / 2, place.height() / 2);
    effect->play(clip);
    return *effect;
}

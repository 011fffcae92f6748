/*
 * Plays the light animations over a research node: two that loop and one that ends by itself. The
 * public functions differ only in the clip and the loop flag they hand to shine.
 */
#include "game/research/researchLight.h"

#include "kit/gameTools.h"

namespace {

void shine(Node& place, const char* animation, double scale, bool looped) {
    const auto light = gameTools::LoadVelaAni(animation);
    light->setScale(scale);
    // The raw pointer keeps the light from owning itself through its own callback.
    light->onMovement([looped, light = light.get()](stage::Movement movement, const std::string&) {
        if (!looped && movement != stage::Movement::start) light->remove();
    });
    place.add(light);
    light->play("Animation1", looped ? stage::Armature::looped : stage::Armature::once);
}

}  // namespace

void researchLight::playHighlightAnim(Node& place, double scale) {
    shine(place, "Effect_XinShouYuanKuangXunHuan", scale, true);
}
void researchLight::playLearningAnim(Node& place, double scale) {
    shine(place, "YanJiouSuo_KeJiShengJiZhong", scale, true);
}
void researchLight::playLearnCompleteAnim(Node& place, double scale) {
    shine(place, "YanJiouSuo_KeJiKaiQi", scale, false);
}

/*
 * Puts an animated light on a place: looped ones run on as children of the place, the one for
 * completion removes itself after a single run.
 */
#include "kit/researchLight.h"

#include "kit/playOn.h"

namespace {

// The light gets no position, so it sits at the origin of the place.
void shine(Node& place, const char* animation, double scale, bool looped) {
    const auto light = gameTools::LoadVelaAni(animation);
    light->setScale(scale);
    place.add(light);
    if (looped)
        light->play("Animation1", stage::Armature::looped);
    else
        playAndGo(*light, "Animation1");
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

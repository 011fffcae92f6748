#include "kit/changeCloudEffect.h"

#include "core/display.h"
#include "kit/gameTools.h"
#include "stage/director.h"

NodePtr changeCloudEffect::create(std::function<void(m_EnevtEnum)> callback) {
    static constexpr const char *closing = "ZhenChaGuoChangDongHuaKai", *opening = "ZhenChaGuoChangDongHuaGuan";
    static constexpr double covered = 0.5;

    auto layer = std::make_shared<Node>();
    layer->setPosition(g_display->center);
    layer->onTouch({.begin = [](const stage::Touch&) { return stage::Answer::swallow; }});
    layer->entered.on([layer = layer.get()] { stage::director().cancelTouches(layer); });

    const auto clouds = gameTools::LoadVelaAni("ZhenChaGuoChangDongHuaHeJi");
    clouds->onMovement([callback = std::move(callback), layer = layer.get(), clouds = clouds.get()](
                           stage::Movement movement, const std::string& clip) {
        const bool closes = clip == closing, starts = movement == stage::Movement::start;
        if (callback)
            callback(closes ? (starts ? close_start : close_complete) : (starts ? open_start : open_complete));
        if (starts) return;
        if (closes)
            layer->later(covered, [clouds] { clouds->play(opening); });
        else
            layer->remove();
    });
    layer->add(clouds);
    clouds->play(closing, stage::Armature::once);
    stage::director().countNoTimeForNextStep();
    return layer;
}

/*
 * Plays the closing clip, holds the cover for a moment, then waits until the new map is seen
 * before it plays the opening clip and removes the layer. The callback hears of the start and the
 * end of both clips. The new map must be in place before the hold ends, since isNewMapSeen looks
 * at the last map of the scene at that time.
 */
#include "kit/changeCloudEffect.h"

#include "core/display.h"
#include "core/sceneManager.h"
#include "kit/gameTools.h"
#include "stage/director.h"

namespace {

constexpr const char *closing = "ZhenChaGuoChangDongHuaKai", *opening = "ZhenChaGuoChangDongHuaGuan";
constexpr double covered = 0.5;

void openOnNewMap(Node& layer, stage::Armature& clouds) {
    if (changeCloudEffect::isNewMapSeen()) return clouds.play(opening);
    // Asks again later instead of looping here, since the map can only be drawn once this step
    // returns.
    layer.later(0, [&layer, &clouds] { openOnNewMap(layer, clouds); });
}

}  // namespace

bool changeCloudEffect::isNewMapSeen() {
    const auto& maps = g_sceneManager->root(SceneManager::map)->children();
    // Without a map or a watched director there is no picture to wait for, so the clouds open at
    // once.
    return maps.empty() || !stage::director().watched() || stage::director().stood(*maps.back());
}

NodePtr changeCloudEffect::create(std::function<void(m_EnevtEnum)> callback) {
    auto layer = std::make_shared<Node>();
    layer->setPosition(g_display->center);
    layer->onTouch({.begin = [](const stage::Touch&) { return stage::Answer::swallow; }});
    // The handler above swallows new touches; a finger that is already down has to be cancelled
    // separately.
    layer->entered.on([layer = layer.get()] { stage::director().cancelTouches(layer); });

    const auto clouds = gameTools::LoadVelaAni("ZhenChaGuoChangDongHuaHeJi");
    // Plain pointers, because a shared one to the clouds inside their own handler would keep them
    // alive forever.
    clouds->onMovement([callback = std::move(callback), layer = layer.get(), clouds = clouds.get()](
                           stage::Movement movement, const std::string& clip) {
        const bool closes = clip == closing, starts = movement == stage::Movement::start;
        if (callback)
            callback(closes ? (starts ? close_start : close_complete) : (starts ? open_start : open_complete));
        if (starts) return;
        if (closes)
            layer->later(covered, [layer, clouds] { openOnNewMap(*layer, *clouds); });
        else
            layer->remove();
    });
    layer->add(clouds);
    // The clouds move on however long the new map takes, so the picture never stands still.
    constexpr double drifting = 10, nearer = 2.4;
    layer->run(stage::scaleTo(drifting, nearer));
    clouds->play(closing, stage::Armature::once);
    stage::director().countNoTimeForNextStep();
    return layer;
}

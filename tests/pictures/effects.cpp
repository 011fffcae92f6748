/*
 * Puts visual effects on the scene manager's layers and stops at a chosen moment of each. Many
 * screens lay the hills on the map layer first, so that the effect has something behind it.
 * Effects with a timeline of their own are moved straight to a frame through stand, while the
 * others run for the length of the wait, which therefore picks the phase that is seen.
 */
#include "core/Consts.h"
#include "core/display.h"
#include "core/sceneManager.h"
#include "game/city/spriteWave.h"
#include "game/frame/harvestEffect_Fly.h"
#include "game/items/ItemPathView.h"
#include "kit/changeCloudEffect.h"
#include "kit/fireworks.h"
#include "kit/gameTools.h"
#include "kit/kingTime.h"
#include "kit/renderTextureToScreen_Blur.h"
#include "kit/screenFire.h"
#include "stage/window.h"
#include "tests/pictures/gallery.h"
#include "tests/play/frame_watch.h"
#include "tests/play/sampler.h"

namespace effects_pictures {

// Hills and a few controls, as a background for effects.
NodePtr ground() {
    auto land = std::make_shared<Image>("screen/hills.png");
    land->setFit(Image::Fit::stretch);
    land->setSize(stage::designSize);
    return land;
}

// Jumps to a moment of the clip instead of waiting for it. Seconds become frames at 60 a second
// and any fraction is cut off: 2.4 gives frame 144. The frame is set after play, so that it
// applies to the clip just chosen.
void stand(const char* animation, const char* clip, Vec2 place, double seconds) {
    const auto shown = gameTools::LoadVelaAni(animation);
    shown->setPosition(place);
    g_sceneManager->addNodeForSceneEffect(shown);
    shown->play(clip);
    shown->showFrame(static_cast<int>(seconds * 60));
}

SCREEN(title_page) {
    stand("Effect_RenWuLoading", "Animation1", g_display->center, 5);
    stand("Effect_RenWuLoading", "Animation2", g_display->center, 2.4);
}

SCREEN(clouds) {
    g_sceneManager->addNodeForMap(ground());
    g_sceneManager->addNodeForTopEffect(changeCloudEffect::create());
    play.wait(0.45);
}

SCREEN(clouds_closed) {
    g_sceneManager->addNodeForMap(ground());
    g_sceneManager->addNodeForTopEffect(changeCloudEffect::create());
    // The same effect as in the clouds screen, seen later: 1.1 after its start instead of 0.45.
    play.wait(1.1);
}

SCREEN(fireworks) {
    g_sceneManager->addNodeForMap(ground());
    fireworks::show();
    play.wait(2.2);
}

SCREEN(harvest) {
    g_sceneManager->addNodeForMap(ground());
    int i = 0;
    for (const char* resource : {"Food", "Gold", "Iron", "Wood", "Stone"}) {
        const auto picture = std::string("homeImage_harvest_") + resource + ".png";
        // The counter moves on inside the call, which spaces the pictures 180 apart: Food is given
        // x 200, Gold 380 and Stone, the last, 920. They share the second point.
        g_sceneManager->addNodeForSceneEffect(
            harvestEffect_Fly::create_basic(picture, {200.0 + 180 * i++, 220}, {1000, 690}, 10, {}));
    }
    play.wait(1.3);
}

SCREEN(king_countdown) {
    g_sceneManager->addNodeForMap(ground());
    kingTime::show(5);
    play.wait(2.5);
}

SCREEN(edge_fire) {
    g_sceneManager->addNodeForMap(ground());
    g_sceneManager->addNodeForSceneEffect(screenFire::create());
    screenFire::show();
    play.wait(2);
}

SCREEN(weather_rain) {
    g_sceneManager->addNodeForMap(ground());
    stand("Effect_ZhuChengRain", "Animation1", g_display->top_center, 1);
}

SCREEN(weather_sun) {
    g_sceneManager->addNodeForMap(ground());
    stand("Effect_ZhuChengSunShanGuang", "Action0", g_display->right_top, 3.5);
}

SCREEN(blurred_snapshot) {
    const auto snapshot = stage::RenderTexture::create(stage::designSize);
    // Lives until the end of the function, so it spans the drawing into the texture below as well
    // as the blur's setup.
    const FrameWatch::Aside drawing;
    // The sampler goes into the texture and is not added to the scene, so it is seen through the
    // blur node alone.
    snapshot->draw(*sampler(), {0, 0, 0});
    const auto blur = renderTextureToScreen_Blur::create(snapshot);
    blur->setClippingCenterAndRadius(g_display->center, 220);
    blur->setBlurStepAndAlpha(2, 0.35);
    g_sceneManager->addNodeForMap(blur);
}

SCREEN(water) {
    g_sceneManager->addNodeForMap(ground());
    const NodePtr wave = spriteWave::create();
    // With the anchor in the middle, the position set next places the wave's centre, not a corner,
    // on the centre of the display.
    wave->setAnchor(0.5, 0.5);
    wave->setPosition(g_display->center);
    g_sceneManager->addNodeForMap(wave);
    play.wait(3);
}

SCREEN(item_sources) {
    g_sceneManager->addNodeForUI(std::make_shared<ItemPathView>(itemPath::Props, 40111));
    play.wait(0.2);
}

SCREEN(item_sources_many) {
    g_sceneManager->addNodeForUI(std::make_shared<ItemPathView>(itemPath::Props, 30102));
    play.wait(0.2);
}

}  // namespace effects_pictures

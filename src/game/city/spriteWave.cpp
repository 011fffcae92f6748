/*
 * Draws an image through a shader that gets a looping clock, two mask pictures and a light colour
 * on each draw. The hidden first mask also stores that colour: when flow sees that the weather
 * differs from the remembered one, it runs a tint on the mask, and draw reads the current colour
 * back through light(). The callback that drives this is started in onEnter and stopped in onExit.
 */
#include "game/city/spriteWave.h"

#include <cmath>

#include "game/city/homeScreenEffect.h"
#include "stage/canvas.h"

namespace {

constexpr double course = 100;  // seconds; then the movement repeats
constexpr int tint = 55412128;

Color lightOf(std::string_view weather) { return weather == "sunshine" ? Color{213, 199, 148} : Color{157, 208, 157}; }

}  // namespace

WaveSprite::WaveSprite() : Image("freeImage/wave.png"), weather_(homeScreenEffect::getCurrentWeather()) {
    setShader("shader_Wave");
    for (int i = 0; i < 2; ++i) {
        masks_[i] = make<Image>("freeImage/mask_" + std::to_string(i + 1) + ".png");
        masks_[i]->setVisible(false);
    }
    masks_[0]->setColor(lightOf(weather_));
}

void WaveSprite::onEnter() {
    flow_ = eachFrame([this](double seconds) { flow(seconds); });
}

void WaveSprite::flow(double seconds) {
    // The wrap keeps the value small for the float that the shader gets: 99.9 + 0.2 becomes 0.1.
    time_ = std::fmod(time_ + seconds, course);
    const std::string_view weather = homeScreenEffect::getCurrentWeather();
    if (weather == weather_) return;
    weather_ = weather;
    // Ends a tint that is still under way, so that two of them don't pull the colour in different
    // directions.
    masks_[0]->stopTagged(tint);
    masks_[0]->run(stage::tintTo(1, lightOf(weather)), tint);
}

void WaveSprite::draw(stage::Canvas& canvas) {
    const auto part = [](std::uint8_t byte) { return static_cast<float>(byte) / 255; };
    const Color color = light();
    const float lightColor[] = {part(color.r), part(color.g), part(color.b)}, time[] = {static_cast<float>(time_)};
    canvas.sampler("u_texture1", masks_[0]->picture());
    canvas.sampler("u_texture2", masks_[1]->picture());
    canvas.uniform("u_time", time);
    canvas.uniform("u_lightColor", lightColor);
    Image::draw(canvas);
}

NodePtr spriteWave::create() { return std::make_shared<WaveSprite>(); }

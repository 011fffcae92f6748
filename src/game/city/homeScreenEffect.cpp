/*
 * Lays sun glints or rain over the city and draws the weather anew from time to time. The choice
 * lives in sky, outside the node, and the free functions reach the node through sky->shown, which
 * is null while there is none.
 */
#include "game/city/homeScreenEffect.h"

#include "core/display.h"
#include "core/saveCache.h"
#include "host/clock.h"
#include "host/fresh.h"
#include "host/random.h"
#include "kit/gameTools.h"

namespace {

constexpr std::string_view sunshine = "sunshine", rain = "rain";

std::string_view drawWeather() { return host::random(1, 3) < 3 ? sunshine : rain; }

class Weather;

// Kept here, so that the weather is the same when the player comes back to the city.
struct Sky {
    std::string_view weather = drawWeather();
    std::int64_t drawnAt = host::clock::seconds();
    Weather* shown = nullptr;
};
constinit host::Fresh<Sky> sky;

class Weather : public Node {
public:
    Weather() {
        setSize(g_display->size);
        setTouchable(false);
        // The end of the single run started by glint leads to pause, which hides the sun and
        // schedules the next glint.
        sun_ = gameTools::LoadVelaAni("Effect_ZhuChengSunShanGuang", [this](stage::Movement movement, auto&) {
            if (movement != stage::Movement::start) pause();
        });
        sun_->setPosition(g_display->right_top);
        sun_->setVisible(false);
        add(sun_);
        later(host::random(10, 15), [this] { glint(); });

        rain_ = gameTools::LoadVelaAni("Effect_ZhuChengRain");
        rain_->setPosition(g_display->top_center);
        rain_->play("Animation1");
        add(rain_);
        showRain();
        setVisible(g_saveCache->number("power_save") == 0);
        sky->shown = this;
    }
    ~Weather() override { forget(); }

    // The angle is 30 at way 0, 2.5 at 0.5 and -25 at 1.
    void tilt(double way) { sun_->setRotation(std::lerp(30, -25, way)); }

private:
    void onEnter() override {
        update_weather();
        every(6, [this] { update_weather(); });
    }
    void onCleanup() override { forget(); }
    void forget() {
        // A newer node may already be registered, and an old one must not clear its pointer.
        if (sky->shown == this) sky->shown = nullptr;
    }

    void update_weather() {
        constexpr int atLeast = 60;
        const auto now = host::clock::seconds();
        // The time of the last draw outlasts the node, so coming back within a minute keeps the
        // weather.
        if (now - sky->drawnAt <= atLeast) return;
        sky->drawnAt = now;
        sky->weather = drawWeather();
        showRain();
    }
    void showRain() { rain_->setVisible(sky->weather == rain); }

    // The sun's animation goes on unseen while it rains.
    void glint() {
        sun_->setVisible(sky->weather == sunshine);
        // Played even while hidden, because its end schedules the next glint.
        sun_->play("Action0", stage::Armature::once);
    }
    void pause() {
        sun_->setVisible(false);
        later(host::random(25, 50), [this] { glint(); });
    }

    std::shared_ptr<stage::Armature> sun_, rain_;
};

}  // namespace

stage::NodePtr homeScreenEffect::create() { return std::make_shared<Weather>(); }

std::string_view homeScreenEffect::getCurrentWeather() { return sky->weather; }

void homeScreenEffect::updateForScrollViewTrans(stage::Size view, stage::Size content, stage::Vec2 offset) {
    // Content no wider than the view would make the divisor zero or negative. An offset of -300
    // with widths 1600 and 1000 gives 0.5.
    if (sky->shown && content.width > view.width) sky->shown->tilt(-offset.x / (content.width - view.width));
}

void homeScreenEffect::onPowerSaveOpen() {
    if (sky->shown) sky->shown->setVisible(false);
}
void homeScreenEffect::onPowerSaveClose() {
    if (sky->shown) sky->shown->setVisible(true);
}

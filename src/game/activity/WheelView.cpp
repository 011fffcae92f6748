/*
 * Runs the page of the big wheel. fetch() loads the settings and the progress, and fills the
 * prizes once but the chests and prices each time. A turn goes from play() through spin() to
 * endSpin(): the server's result is known before the selector moves, so the animation only acts it
 * out. inAction_ blocks further turns from the request to the end of the animation, and won_ keeps
 * the prizes until they have been shown.
 */
#include "game/activity/WheelView.h"

#include "core/localization.h"
#include "data/activities.h"
#include "doors/frame.h"
#include "doors/observatory.h"
#include "game/activity/ActivityMode.h"
#include "kit/TaskAwardAlertLayer.h"
#include "kit/icons.h"
#include "kit/playOn.h"
#include "state/format.h"

namespace {

constexpr int slots = 10, chestPlaces = 3;
// Ten turns end at the last fast step; a single turn goes on to step 20 to 29, depending on its
// slot. firstStopTick must be a multiple of `slots`, because spin() derives the final angle from
// tick % slots.
constexpr int lastFastTick = 18, firstStopTick = 20;

// Seconds before the n-th step of the selector, which speeds up, runs evenly and slows down.
double pauseBefore(int tick) {
    // Steps 1 to 3 wait 0.4, 0.3 and 0.2 seconds, steps 4 to 18 wait 0.1, step 19 waits 0.2 and
    // each later one 0.3. Reaching step 20 thus takes 2.9 seconds.
    if (tick <= 3) return (5 - tick) / 10.0;
    if (tick <= lastFastTick) return 0.1;
    return tick < firstStopTick ? 0.2 : 0.3;
}

class WheelHelpView : public BaseLayer {
public:
    explicit WheelHelpView(const std::string& text) {
        loadUI("LargeTurntable_main2");
        closeOn("mask");
        // Must come before the heights are compared, as the label's height depends on its text.
        setText("Text_help", text);
        auto& list = ui<ListView>("ListView_1");
        auto& help = ui<Label>("Text_help");
        if (help.height() < list.height()) help.setSize(list.size());  // a short text stands in the middle
        list.arrange();
    }
};

}  // namespace

WheelView::WheelView() : ActivityPage("LargeTurntable_main1", data::ActivityId::bigWheel) {
    lights_ = &playOn(ui("Panel_lights"), "Effect_NewDaZhuanPan_XuanZhuan", "Man");
    playOn(ui("Panel_hub"), "Effect_NewDaZhuanPanXunHuan");
    actOn("btn_one", [this] { play(1); });
    actOn("btn_ten", [this] { play(10); });
    actOn("btn_help", [this] { openWindow<WheelHelpView>(settings_ ? settings_->memo : ""); });
    whenCaughtUp([this] { fetch(); });
    fetch();
}

void WheelView::fetch() {
    // This request waits, so the callback has run before fetch() returns and may use `this`
    // unbound.
    ActivityMode::wheel([this](const Value& reply) {
        const Value record = reply["activity"];
        if (!record.isObject()) return;
        // Read before settings_ is filled. Only the first answer draws the prizes and starts the
        // countdown.
        const bool first = !settings_;
        settings_ = ActivityMode::settingsOf(record).as<activity::Wheel>();
        if (first) showWheel(record["end_time"].integer());
        showProgress(reply["charge"].as<activity::Progress>());
    });
}

void WheelView::showWheel(std::int64_t end) {
    setText("Text_memo", settings_->memo);
    countDownTo(end, g_tr("actOver"));
    for (std::size_t slot = 0; slot < slots && slot < settings_->wheel.size(); ++slot)
        if (const activity::Drops& prize = settings_->wheel[slot]; !prize.empty())
            showIcon(ui("Panel_slot" + std::to_string(slot)), prize.front());
}

void WheelView::showProgress(const activity::Progress& progress) {
    int place = 0, last = 0;
    // `last` ends up as the threshold of the last chest shown, which stands for the full bar: a
    // counter of 50 with a last threshold of 200 gives 25 percent. Without rewards it stays 0, and
    // the check below avoids a division by zero.
    for (const auto& prize : settings_->reward)
        if (place < chestPlaces) showChest(ui("Panel_chest" + std::to_string(++place)), last = prize.first, progress);
    ui<LoadingBar>("LoadingBar_1").setPercent(last > 0 ? static_cast<double>(progress.counter * 100 / last) : 0);

    const DrawPrice one = priceOfAgain({.times = 1, .tab = DrawResult::wheel, .gem = settings_->gem});
    setText("Text_onePrice", one.text);
    setPicture("Image_onePrice", one.icon);
    setText("Text_tenPrice", gameTools::groupedCount(settings_->gem * 10LL));
}

void WheelView::showChest(Node& chest, int threshold, const activity::Progress& progress) {
    // A chest is in one of three states: below the threshold it offers the preview, once reached
    // it can be opened, and after the claim it shows the opened picture without a button.
    const bool reached = progress.counter >= threshold, opened = reached && progress.claimed(threshold);
    chest.setVisible(true);
    chest.get<Label>("Text_count")
        .setText(gameTools::groupedCount(progress.counter) + "/" + gameTools::groupedCount(threshold));
    chest.get("Image_opened").setVisible(opened);

    auto &canOpen = chest.get<Button>("btn_open"), &grey = chest.get<Button>("btn_preview");
    canOpen.setVisible(reached && !opened);
    grey.setVisible(!reached);
    // showChest() runs after every fetch, so the glow is added only when it isn't there yet.
    if (Node& glow = canOpen.get("Panel_glow"); glow.children().empty())
        playOn(glow, "Effect_ChengZhangJiJingBaoXiang");
    actOn(canOpen, [this, threshold] { claim(threshold); });
    // Copies the rewards, because the next fetch() replaces settings_.
    actOn(grey, [rewards = settings_->reward.at(threshold).drop] { openWindow<TaskAwardAlertLayer>(rewards); });
}

void WheelView::claim(int threshold) {
    ActivityMode::wheelReward(threshold, [this](const Value& reply) {
        openWindow<TaskAwardAlertLayer>(reply["drop"].as<activity::Drops>());
        // The new progress turns the claimed chest into an opened one.
        fetch();
    });
}

void WheelView::play(int times) {
    // Sets the flag and tells whether it was set already, so taps during a request or a spin do
    // nothing.
    if (std::exchange(inAction_, true)) return;
    ActivityMode::wheelPlay(times, [this, times](const Value& result) {
        // On failure the value is empty, which clears the flag and lets the player try again.
        inAction_ = result.isObject();
        if (inAction_) spin(times, result);
    });
}

void WheelView::spin(int times, const Value& result) {
    won_.clear();
    // Keeps the first drop of each turn. won_ is filled before the animation starts, so that
    // onExit() can report the prizes at any moment of the spin.
    for (const activity::Drops& turn : result["drop"].as<std::vector<activity::Drops>>())
        if (!turn.empty()) won_.push_back(turn.front());
    // The server has given the prize already. If the wheel doesn't show it, the selector stops at the last slot.
    const std::int64_t key = result["key"].at(0).integer(-1);
    const int slot = key >= 0 && key < slots ? static_cast<int>(key) : slots - 1;
    // For slot 3 the selector makes 23 steps and stops at 23 % 10 * 36 = 108 degrees. Ten turns
    // have no single slot to stop at, so they end after 18 steps.
    const int ticks = times == 1 ? firstStopTick + slot : lastFastTick;

    std::vector<stage::Action> steps;
    for (int tick = 1; tick <= ticks; ++tick) {
        steps.push_back(stage::delay(pauseBefore(tick)));
        steps.push_back(stage::call([this, tick] {
            ui("Image_selector").setRotation(tick % slots * 360 / slots);
            // Only a single turn gets this far.
            if (tick == firstStopTick) lights_->play("HuoJian");
        }));
    }
    // Leaves the selector on the winning slot for a second before the result covers it.
    if (times == 1) steps.push_back(stage::delay(1));
    steps.push_back(stage::call([this, times] { endSpin(times); }));
    run(stage::sequence(std::move(steps)));

    lights_->play("Kuai");
    // Set after run(), which is in time because the sequence begins with a pause and endSpin()
    // comes last.
    mask_ = &playOn(ui("Panel_lights"), "Effect_NewDaZhuanPan_Mask");
    fetch();
}

void WheelView::endSpin(int times) {
    // Cleared before the result is shown, or play() would ignore the buttons that turn the wheel
    // again.
    inAction_ = false;
    lights_->play("Man");
    std::exchange(mask_, nullptr)->remove();
    ui("Image_selector").setRotation(0);
    // Serves both buttons of the result, which repeat the same number of turns.
    const std::function<void()> again = bound([this, times] { play(times); });
    // Emptying won_ here keeps onExit() from announcing the same prizes a second time.
    showDraw({.data = std::exchange(won_, {}),
              .times = times,
              .tab = DrawResult::wheel,
              .nextTen = again,
              .nextOne = again,
              .gem = settings_ ? settings_->gem : 0});
}

// Tells a player who leaves during a spin what it has won.
void WheelView::onExit() {
    if (!won_.empty()) AwardsToast::show(std::exchange(won_, {}));
}

/*
 * Shows the two building queues at the left edge of the home map and sells time in the second,
 * hired one. A repeating timer and two events of g_PlayerBuildMode lead to updateQueue, which
 * redraws the icon, the remaining time and the lights of both queues. Whether the second queue is
 * held isn't stored here: the free functions derive it on each call from a buff's end and the
 * server clock. A purchase passes through showBuyInterface_with_needCount, which asks the server,
 * fetches the buffs again and then runs the caller's callback.
 */
#include <algorithm>

#include "core/Consts.h"
#include "core/clock.h"
#include "core/localization.h"
#include "core/resManager.h"
#include "data/tables.h"
#include "doors/city.h"
#include "doors/frame.h"
#include "game/frame/overlay.h"
#include "kit/OverlayPart.h"
#include "kit/airBox.h"
#include "kit/msgBox.h"
#include "state/BuffMode.h"
#include "state/PlayerBuildMode.h"
#include "state/TaskMode.h"
#include "state/format.h"

namespace {

using Build = PlayerBuildMode::Build;

// The second queue is hired in units of two days.
constexpr long long unitSeconds = 172800, unitDays = 2, unitGems = 2000;

class Queues : public OverlayPart<Queues> {
public:
    Queues() : OverlayPart("cuizi", gameTools::Place::leftCenter) {
        Node& tip = ui("Image_3");
        tip.setVisible(false);
        tip.setOpacity(0);
        // Hangs on the hired queue's slot, as does that queue's `finish` light from the loop
        // below. They are separate nodes because one depends on the hire and the other on the
        // building.
        notHired_ = effect("Image_2", "Effect_AnNiuXunHuanOne", "Animation1", 0.8);
        for (Queue& queue : queues_) {
            queue.idle = effect(queue.slot, "Effect_JianZhuKongXian", "Animation2", 1);
            queue.finish = effect(queue.slot, "Effect_AnNiuXunHuanOne", "Animation1", 0.8);
        }
        regBtnCallback(queues_[own].slot, [] { goTo(g_PlayerBuildMode->FindBuild_InFree()); });
        regBtnCallback(queues_[hired].slot, [] {
            // Without a hire the tap offers one unit, and the remaining time is shown once the
            // purchase has succeeded.
            if (!mainSurfaceQueue::haveChargeQueue())
                return mainSurfaceQueue::showBuyInterface_with_needCount(1, mainSurfaceQueue::showChargeQueueTips);
            mainSurfaceQueue::showChargeQueueTips();
            goTo(g_PlayerBuildMode->FindBuild_InCharge());
        });
        // Must come after the loop, because it switches the lights that the loop creates.
        updateQueue();
    }

    void viewChangeShow() override { setVisible(mapIs({m_MapEnum::home})); }

    void showChargeQueueTips() {
        using namespace stage;
        Node& tip = ui("Image_3");
        tip.get<Label>("Text_2_0")
            .setText(gameTools::convertSecondToString(mainSurfaceQueue::chargeQueueResidualTime()));
        // Drops a sequence that still runs. Otherwise its hide() would cut the new display short.
        tip.stopAll();
        tip.run(sequence({show(), fadeIn(0.4), delay(2.2), fadeOut(0.4), hide()}));
    }

private:
    enum { own, hired };
    struct Queue {
        const char *slot, *image, *time, *free;
        int idleSprite;
        std::optional<Build> drawn{};  // the building that the icon shows; empty before the first update
        Node *idle = nullptr, *finish = nullptr;
    };

    void onEnter() override {
        every(1, [this] { updateQueue(); });
        g_PlayerBuildMode->changed.on(life(), [this](auto&, auto&) { updateQueue(); });
        g_PlayerBuildMode->placeChanged.on(life(), [this](int) { updateQueue(); });
    }

    Node* effect(std::string_view slot, std::string_view animation, std::string_view clip, double scale) {
        Node* light = lightUp(ui(slot), animation, clip);
        light->setScale(scale);
        return light;
    }

    // Moves to the building that is under construction, and offers to finish it when that is free. Without one it leads
    // to the next building that a task asks for.
    static void goTo(const Build& build) {
        if (!build) {
            toast("queue_idle");  // the building of the task may be under construction in the other queue
            return g_TaskMode->guideToBuildMainTask();
        }
        homeMapLayer::moveToCenterForGuide(build->position);
        if (g_PlayerBuildMode->CheckFreeBuildEnd_ID(build->id)) homeBuilding::offerToFinish(*build);
    }

    void updateQueue() {
        // Reshowing the part only changes its visibility, so the next tick of the timer brings it
        // up to date.
        if (!visible()) return;
        const bool held = mainSurfaceQueue::haveChargeQueue();
        notHired_->setVisible(!held);
        update(queues_[own], g_PlayerBuildMode->FindBuild_InFree(), true);
        // `held` governs the idle light alone. A building found in this queue keeps its icon and
        // time even without a hire.
        update(queues_[hired], g_PlayerBuildMode->FindBuild_InCharge(), held);
    }

    void update(Queue& queue, const Build& build, bool held) {
        // The empty optional differs even from a null build, so the first update sets the idle
        // picture too.
        if (queue.drawn != build) {
            queue.drawn = build;
            const data::Build* row = build ? g_data->build.find(build->build_id) : nullptr;
            ui<Image>(queue.image).setPath(resManager::getResPath(row ? row->hammer_img : queue.idleSprite));
        }
        // A finish time of 1000 at server time 940 gives 60 seconds. Without a building 0 is
        // passed, which hides the time.
        showTime(queue, build ? build->build_finish_time - g_clock->getCurServerTime() : 0);
        // goTo makes the same check, so a tap offers to finish just when this light shows.
        const bool free = build && g_PlayerBuildMode->CheckFreeBuildEnd_ID(build->id);
        queue.idle->setVisible(held && !build);
        queue.finish->setVisible(free);
        ui(queue.free).setVisible(free);
    }

    void showTime(const Queue& queue, long long left) {
        auto& time = ui<Label>(queue.time);
        time.setText(left > 0 ? gameTools::convertSecondToString(left) : "");
        time.parent()->setVisible(left > 0);
    }

    // The order must match the enum: `own` is index 0, `hired` is index 1.
    Queue queues_[2] = {{"Image_2_0", "Image_1_0", "Text_1_0", "Text_m1", 1004001},
                        {"Image_2", "Image_1", "Text_1", "Text_m2", 1004002}};
    Node* notHired_ = nullptr;
};

}  // namespace

NodePtr mainSurfaceQueue::create() { return Queues::create(); }
void mainSurfaceQueue::viewChangeShow() { Queues::reshow(); }
void mainSurfaceQueue::showChargeQueueTips() {
    if (Queues* queues = Queues::built()) queues->showChargeQueueTips();
}

// Reads the end from the first `tmp` entry of the buff, which counts only while `v` is 1. The
// result may already lie in the past; chargeQueueResidualTime turns that into 0.
long long mainSurfaceQueue::chargeQueueEndTime() {
    const auto buffs = g_BuffMode->GetData();
    if (!buffs) return 0;
    const auto buff = buffs->find("build_queue");
    if (buff == buffs->end() || buff->second.v != 1 || buff->second.tmp.empty()) return 0;
    return buff->second.tmp.front().expire_time;
}
long long mainSurfaceQueue::chargeQueueResidualTime() {
    return std::max(0LL, chargeQueueEndTime() - static_cast<long long>(g_clock->getCurServerTime()));
}
bool mainSurfaceQueue::haveChargeQueue() { return chargeQueueResidualTime() > 0; }

bool mainSurfaceQueue::checkAndTipsChargeQueue(long long needTime, std::function<void()> buySucceedCallback) {
    // When this returns true the callback doesn't run, so the caller goes on by itself. Equal
    // times aren't enough: 3600 seconds left for 3600 seconds of work leads to the offer.
    if (chargeQueueResidualTime() > needTime) return true;
    showBuyInterface_with_needTime(needTime, std::move(buySucceedCallback));
    return false;
}

void mainSurfaceQueue::showBuyInterface_with_needTime(long long needTime, std::function<void()> buySucceedCallback) {
    // The queue must last longer than the work, so one unit is offered even when nothing is missing.
    const long long missing = std::max(1LL, needTime - chargeQueueResidualTime());
    // Rounds up to whole units: 172800 missing seconds give 1 unit, 172801 give 2.
    showBuyInterface_with_needCount((missing + unitSeconds - 1) / unitSeconds, std::move(buySucceedCallback));
}

void mainSurfaceQueue::showBuyInterface_with_needCount(long long count, std::function<void()> buySucceedCallback) {
    // Three units cost 6000 gems and last 6 days.
    const long long gems = unitGems * count;
    g_msgBox->showConsume(
        gems, g_tr("queue_msg", {{"price", gameTools::groupedCount(gems)}, {"time", unitDays * count}}),
        [count, done = std::move(buySucceedCallback)](long long) {
            // After a failed request neither the buffs are fetched nor the callback run.
            if (!g_vhHttp->ask("player/buyExtraBuildQueue", {{"itemNum", count}})) return;
            g_BuffMode->RequestData();  // fetches the queue's new end
            if (done) done();
        },
        "", g_tr("queue_buy"));
}

/*
 * Runs the steps of loadingFunc one per frame and moves the bar after each success. When all are
 * done, a reader node warms up files for half a second and the game scene follows. A step that
 * fails twice in a row leads back to the login scene instead.
 */
#include "core/autoCallback.h"
#include "core/localization.h"
#include "core/sceneManager.h"
#include "data/tables.h"
#include "doors/entry.h"
#include "game/login/loadingFunc.h"
#include "game/login/readAhead.h"
#include "game/login/screens.h"
#include "host/clock.h"
#include "host/memory.h"
#include "host/random.h"
#include "kit/BaseLayer.h"
#include "kit/airBox.h"
#include "kit/msgBox.h"
#include "stage/picture.h"

namespace {

std::string tip() {
    const auto& tips = g_data->loading_desc;
    // Rows are looked up by keys from 1 to the table's size. The max keeps the range valid for an
    // empty table, and a key without a row gives an empty tip.
    const auto* row = tips.find(host::random(1, std::max<int>(1, static_cast<int>(tips.size()))));
    return row ? g_tr(row->tips) : "";
}

// The loading screen. It does one step in each frame, so that the bar moves between them. It stays while a dialog tells
// the player why the game has to restart.
class Loading : public BaseLayer {
public:
    Loading() {
        loadUI("schedule_update");
        setText("Text_1", tip());
    }

private:
    static constexpr double beforeRetry = 2, beforeGame = 0.5, beforeClearing = 1;

    void onEnterTransitionFinish() override {
        readAhead::sounds();
        steps_ = eachFrame([this](double) { step(); });
        later(0.1, stage::dropUnusedPictures);  // drops the pictures of the login screen
    }

    void step() {
        const auto steps = loadingFunc::steps();
        if (done_ < steps.size()) {
            const auto work = steps[done_].work;
            if (!work()) {
                host::clock::sleep(beforeRetry);
                if (!work()) return fail();
            }
            ++done_;
            // With 15 steps, the third success gives 100 * 3 / 15 = 20 percent.
            ui<LoadingBar>("LoadingBar_1").setPercent(100.0 * static_cast<double>(done_) / steps.size());
            return;
        }
        stop(steps_);
        // The reader does one portion per frame. Its twelve portions need about 0.2 seconds at 60
        // frames per second, which fits into the wait before the game.
        add(readAhead::create());
        later(beforeGame, [] {
            if (g_msgBox->isRestartPending()) return;
            g_gameStateManager->setFirstInGameFlag(true);
            g_sceneManager->setScene(sceneMode::game);
            g_autoCallback->addVelaList(stage::dropUnusedPictures, beforeClearing);
            g_autoCallback->addVelaList(host::doWithoutHugePages, beforeClearing);
        });
    }

    void fail() {
        stop(steps_);
        if (g_msgBox->isRestartPending()) return;
        g_sceneManager->setScene(sceneMode::login);
        toast("loadingGameFail");
    }

    std::size_t done_ = 0;
    int steps_ = 0;
};

}  // namespace

NodePtr loading::create() { return std::make_shared<Loading>(); }

/*
 * Shows the common message boxes, toasts and network tips one at a time, with callbacks left empty
 * because no button is pressed. The wait after each call lets it appear before the picture is
 * taken.
 */
#include "core/clock.h"
#include "core/sceneManager.h"
#include "kit/airBox.h"
#include "kit/msgBox.h"
#include "tests/pictures/gallery.h"
#include "tests/play/sampler.h"

namespace dialogs_pictures {

SCREEN(sampler) {
    g_sceneManager->addNodeForUI(sampler());
    play.wait(1);
}

SCREEN(toasts) {
    g_airBox->show("粮草已入仓");
    play.wait(0.3);
    g_airBox->show("城墙升级完成", Ctp::good);
    play.wait(0.3);
    g_airBox->show("木材不足，无法建造", Ctp::error);
    play.wait(0.3);
}

SCREEN(dialog) {
    g_msgBox->show("确定要解散这支军队吗？士兵将返回军营，武将将恢复待命。", {.cancellable = true});
    play.wait(0.5);
}

SCREEN(dialog_consume) {
    g_msgBox->showConsume(120, "立即完成兵营升级？", {});
    play.wait(0.5);
}

SCREEN(dialog_consume_short) {
    // The price is passed twice, as a number and as ready text inside the message, so both must be
    // changed together.
    g_msgBox->showConsume(1'000'000, g_tr("queue_msg", {{"price", "1,000,000"}, {"time", 10}}), {}, "",
                          g_tr("queue_buy"));
    play.wait(0.5);
}

SCREEN(dialog_speed_up) {
    // The end time is counted from the server's clock, so the remaining span starts at 7325 on any
    // day; in seconds that is 2:02:05.
    g_msgBox->showSpeedUp(g_clock->getCurServerTime() + 7325, "官府正在升级，可用元宝立即完成。", {});
    play.wait(0.5);
}

SCREEN(dialog_network) {
    g_msgBox->showNetError();
    play.wait(0.5);
}

SCREEN(spinner) {
    g_busyTip->show_1();
    play.wait(0.2);
}

SCREEN(poor_network) {
    g_poorNetworkTip->show();
    play.wait(0.8);
}

}  // namespace dialogs_pictures

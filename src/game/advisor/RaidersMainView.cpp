/*
 * Decides from the player's saved status what opening the adviser shows: the choice screen, the
 * report, or nothing. ChoiceScreen leads either to a mode, which is confirmed and sent to the
 * server before the report opens, or to TurnOffDialog, which sends the status off.
 */
#include "doors/advisor.h"

#include "core/localization.h"
#include "doors/frame.h"
#include "game/advisor/RaidersView.h"
#include "kit/msgBox.h"
#include "kit/richText.h"
#include "state/PlayerInfoData.h"

namespace {

enum Status { undecided = 0, off = 3 };  // the values 1 and 2 are the modes of RaidersView

bool changeStatus(int status) {
    // True when the request succeeded. Callers switch windows only after that, so the screen
    // doesn't run ahead of the server.
    return static_cast<bool>(g_vhHttp->ask("player_info/changeSecretaryStatus", {{"status", status}}));
}

class TurnOffDialog : public BaseLayer {
public:
    explicit TurnOffDialog(std::function<void()> turnedOff) {
        loadUI("Raiders_integral_main");
        gameTools::createRichText(ui<Label>("Text_warning"), g_tr("raiders_close_str2"));
        closeOn("mask");
        actOn("btn_cancel", [this] { close(); });
        actOn("btn_ok", [this, turnedOff = std::move(turnedOff)] {
            // If the request fails, just this dialog closes. The choice screen beneath stays, and
            // the player can choose again.
            if (changeStatus(off)) {
                turnedOff();
                mainSurfaceChat::viewChangeShow();
            }
            close();
        });
    }
};

// Asks a player who hasn't decided yet whether they want the adviser's help, and of which kind.
class ChoiceScreen : public BaseLayer {
public:
    ChoiceScreen() {
        loadUI("Raiders_main");
        setPicture("Image_adviser", RaidersView::adviser);
        // Nothing is sent yet: this only swaps the question whether for the question which.
        actOn("btn_help", [this] {
            ui("Panel_whether").setVisible(false);
            ui("Panel_which").setVisible(true);
            setText("Text_title", g_tr("raiders_title_str2"));
        });
        actOn("btn_noHelp", [this] { openWindow<TurnOffDialog>(bound([this] { close(); })); });
        actOn("btn_military", [this] { offer(RaidersView::military, "raiders_jsqr_str"); });
        actOn("btn_internal", [this] { offer(RaidersView::internal, "raiders_nzqr_str"); });
    }

private:
    void offer(int mode, const char* question) {
        g_msgBox->confirm(g_tr(question), bound([this, mode] {
                              // On failure the choice screen stays open and no report appears.
                              if (!changeStatus(mode)) return;
                              openWindow<RaidersView>(mode);
                              close();
                          }));
    }
};

}  // namespace

void RaidersMainView::open() {
    const auto info = g_playerInfoData->GetData();
    // Missing player data counts as off, and off matches neither test below, so no window opens.
    const int status = info ? info->secretary_status : off;
    if (status == undecided) openWindow<ChoiceScreen>();
    if (status == RaidersView::military || status == RaidersView::internal) openWindow<RaidersView>(status);
}

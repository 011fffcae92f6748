/*
 * Gives a player whose castle is off the map a new place, through one server request. During the
 * tutorial the move is made at once and a notice follows; otherwise a prompt opens, and its button
 * makes the move. Both ways share the flags in `m`, which keep a changed player record from
 * starting a second move or prompt.
 */
#include "doors/items.h"

#include "core/localization.h"
#include "core/sceneManager.h"
#include "core/vhHttpEx.h"
#include "doors/frame.h"
#include "doors/guide.h"
#include "doors/world.h"
#include "host/fresh.h"
#include "kit/BaseLayer.h"
#include "kit/airBox.h"
#include "state/PlayerMode.h"

namespace {

struct State {
    bool asking = false;  // the question is on the screen
    bool moving = false;  // a move was asked for; its answer holds a new record of the player, which must not ask again
};
constinit host::Fresh<State> m;

bool isOffMap() {
    const auto player = g_PlayerMode->GetData();
    return player && player->is_in_map == 0;
}

bool moveSomewhere() {
    if (m->moving) return false;
    constexpr int anywhere = 2;
    m->moving = true;
    const Reply reply = g_vhHttp->ask("map/changeCastleLocation", {{"type", anywhere}, {"x", 0}, {"y", 0}});
    m->moving = false;
    return reply.ok;
}

void moveAtOnce() {
    if (moveSomewhere()) toast("msgBox_escape_auto", Ctp::warning);
}

class Prompt : public BaseLayer {
public:
    Prompt() {
        m->asking = true;
        cleaned.on([] { m->asking = false; });
        loadUI("system_tips_Recast");
        actOn("btn_ok", [this] { rebuild(); });
    }

private:
    void rebuild() {
        // The castle may have got a place since the prompt opened; then no move is asked for.
        if (!isOffMap()) return close();
        // A failed move leaves the prompt open, so the player can press again.
        if (!moveSomewhere()) return;
        close();
        changeMapScene::changeToWorld(false, [] { worldMap().playRebuild(); });
    }
};

void ask() {
    if (!m->asking) g_sceneManager->addNodeForMsgBox(std::make_shared<Prompt>());
}

}  // namespace

void recastView::checkShowForInGame_haveGuide() {
    if (isOffMap()) moveAtOnce();
}

void recastView::checkShowForInGame_notGuide() {
    if (isOffMap()) ask();
}

void recastView::checkShowForPlayerDataChange() {
    if (!g_sceneManager->inGame() || m->moving || m->asking || !isOffMap()) return;
    if (g_guideManager->getLastShowStep()) return moveAtOnce();
    // The prompt is handed over as the step that follows the change to the home scene.
    changeMapScene::changeToHome(false, ask);
}

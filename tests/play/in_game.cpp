/*
 * Time and player data are requested before the scene is set, so the scene starts with both.
 */
#include "tests/play/in_game.h"

#include "core/clock.h"
#include "doors/frame.h"
#include "standin/rules.h"
#include "state/requestManager.h"

InCity::InCity(PreparedWorld world) : Play(std::move(world)) {
    g_clock->ntpServerTime();
    g_requestManager->RequestPlayer();
    g_sceneManager->setScene(sceneMode::game);
    wait(0.5);
}

std::string InCity::text(std::string_view label) const {
    // The cast gives null both for a missing node and for one that isn't a Label, so both read as
    // "(not shown)".
    const auto* found = dynamic_cast<Label*>(find(label));
    return found ? found->text() : "(not shown)";
}

void InCity::refuse(const std::string& method) {
    server.answers[method] = [](standin::Call&) { throw standin::Refused{standin::targetGone}; };
}

OnMap::OnMap(PreparedWorld world) : InCity(std::move(world)) {
    changeMapScene::changeToWorld(true);
    wait(1.2);
}

#include "app/client.h"

#include "app/registry.h"
#include "app/wiring.h"
#include "core/localization.h"
#include "core/settings.h"
#include "core/versionConfig.h"
#include "data/tables.h"
#include "host/clock.h"
#include "host/files.h"
#include "host/fresh.h"
#include "host/http.h"
#include "host/log.h"
#include "stage/director.h"
#include "stage/layout.h"
#include "stage/sound.h"
#include "stage/window.h"

namespace {

// Draws frames while the client waits for an answer. Animations move, but input is ignored and no game code runs.
void liveOn() {
    constexpr double frame = 1.0 / 60, longestStep = 0.1;
    stage::Window* window = stage::Window::current();
    if (!window) return;
    if (!window->dropInput() && g_gameManager) g_gameManager->exitGame();

    const double passed = host::clock::steady() - window->shownAt();
    if (passed < frame || stage::director().paused() || !stage::director().watched()) return;
    stage::director().live(std::min(passed, longestStep));
    window->setScene([](stage::Canvas& canvas) {
        stage::director().drawAsItStood(canvas);
        if (g_busyTip) g_busyTip->drawOver(canvas, stage::director().waited());
    });
    window->draw();
    window->setScene({});
}

}  // namespace

void prepareProcess(std::initializer_list<std::string> folders) {
    for (const std::string& folder : folders) host::files::appendSearchPath(folder);
    if (versionConfig().debug) host::setLogLevel(host::Level::debug);
    stage::setTextLookup([](std::string_view key) { return g_tr(key); });
    host::http::setWaiting(liveOn);
}

Client::Client() {
    // The order matters: tables add texts of their own, and modules read the tables.
    localization::init();
    data::loadTables();
    registry_ = std::make_unique<Registry>();
    wire();
    initSettingForMain();
    g_sceneManager->setScene(sceneMode::login);
}

Client::~Client() {
    g_gameManager->exitGame();  // no further requests are sent
    g_gameCommon->vhNetDeinit();
    // The scene still uses the modules, so it is removed first. Then pending callbacks are dropped, and last the
    // modules.
    stage::director().resume();
    stage::director().replaceScene(nullptr);
    stage::director().step(0);
    host::http::discardAll();
    g_autoCallback->clear();
    stage::sound::stopMusic();
    stage::sound::resumeMusic();  // a voice message may have paused it
    stage::sound::stopAllEffects();
    if (stage::Window* window = stage::Window::current()) window->onBackground = window->onForeground = {};
    registry_.reset();
    host::FreshBase::endAll();
}

bool Client::frame(double seconds) {
    if (!stage::director().paused()) {
        host::http::deliver();
        g_gameManager->onMainLoop(seconds);
        stage::director().step(seconds);
    }
    return g_gameManager->wish() == GameManager::Wish::none;
}

double Client::frameInterval() const { return g_gameManager->frameInterval; }

bool Client::wantsRestart() const { return g_gameManager->wish() == GameManager::Wish::restart; }

#include "app/client.h"

#include "app/registry.h"
#include "app/wiring.h"
#include "core/localization.h"
#include "data/tables.h"
#include "host/files.h"
#include "host/fresh.h"
#include "host/http.h"
#include "stage/director.h"
#include "stage/layout.h"
#include "stage/window.h"

void prepareProcess(std::initializer_list<const char*> folders) {
    for (const char* folder : folders) host::files::appendSearchPath(folder);
    stage::setTextLookup([](std::string_view key) { return g_tr(key); });
    // While an answer is awaited the window stays alive, but nobody may act.
    host::http::setWaiting([] {
        stage::Window* window = stage::Window::current();
        if (!window) return;
        stage::director().setDeaf(true);
        window->handleEvents();
        stage::director().setDeaf(false);
    });
}

Client::Client() {
    // Texts before tables, which bring texts of their own; tables before the modules that read them.
    localization::init();
    data::loadTables();
    registry_ = std::make_unique<Registry>();
    wire();
    g_sceneManager->setScene(sceneMode::login);
}

Client::~Client() {
    // First what could still call back, then the scene while every module lives, then the modules.
    host::http::discardAll();
    g_gameCommon->vhNetDeinit();
    g_autoCallback->clear();
    stage::director().replaceScene(nullptr);
    stage::director().step(0);
    registry_.reset();
    host::FreshBase::endAll();
}

bool Client::frame(double seconds) {
    host::http::deliver();
    if (!stage::director().paused()) {
        g_gameManager->onMainLoop(seconds);
        stage::director().step(seconds);
    }
    return g_gameManager->wish() == GameManager::Wish::none;
}

bool Client::wantsRestart() const { return g_gameManager->wish() == GameManager::Wish::restart; }

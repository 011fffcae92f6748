#pragma once
#include "core/sceneManager.h"
#include "stage/widgets.h"
#include "state/Account.h"
#include "tests/play/play.h"

// Steps through the login screen that several tests share.

inline bool isIn(sceneMode mode) { return g_sceneManager->getCurrentSceneMode() == mode; }

// Opens the login screen and closes the announcement if it shows.
inline void openLogin(Play& play) {
    g_sceneManager->setScene(sceneMode::login);
    play.wait(1);
    if (play.shows("btn_confirm")) play.tap("btn_confirm");
}

inline void saveAnAccount(Play& play, const std::string& name = "lord@example.org") {
    g_Account->userPlatformRegist(name, "secret1", [](bool, const Value&) {});
    play.wait(0.1);
    ASSERT_FALSE(g_Account->getUserPlatformUid().empty());
}

// Signs in with the first account that is saved on this device.
inline void signInAgain(Play& play) { play.tap("btn_1").wait(0.2).tap("btn_2").wait(0.3); }

inline void signIn(Play& play) {
    saveAnAccount(play);
    openLogin(play);
    signInAgain(play);
}

inline void tapRow(Play& play, const char* list, int index) {
    const stage::Node* row = dynamic_cast<stage::ListView&>(*play.find(list)).row(index);
    play.tapAt(row->toWorld({row->width() / 2, row->height() / 2})).wait(0.3);
}

#pragma once
#include <functional>
#include <string>
#include <vector>

#include "tests/play/play.h"

// Screens to look at. `./check pictures` opens each in a client of its own, whose player
// has played for some weeks, and saves it at 1280 x 720 and at 4:3. `./check` opens each as well.
//
//     SCREEN(toast) {
//         g_airBox->show("粮草已到");
//         play.wait(0.3);
//     }
struct Screen {
    std::string name;
    void (*show)(Play&);
};
inline std::vector<Screen>& screens() {
    static std::vector<Screen> all;
    return all;
}

#define SCREEN(name)                                                                     \
    static void show_##name(Play& play);                                                 \
    static const bool listed_##name = (screens().push_back({#name, show_##name}), true); \
    static void show_##name([[maybe_unused]] Play& play)

#pragma once
#include <string_view>

#include "tests/play/play.h"

// Two taps before the game has drawn another picture.
inline void tapTwice(Play& play, std::string_view name) {
    const stage::Node* node = play.find(name);
    ASSERT_TRUE(node) << name;
    const stage::Vec2 place = node->toWorld({node->width() / 2, node->height() / 2});
    for (int i = 0; i < 2; ++i) {
        stage::director().touchBegin(0, place);
        stage::director().touchEnd(0, place);
    }
    play.wait(0.1);
}

#include "tests/pictures/gallery.h"
#include "tests/play/worlds.h"
#include "tests/stage/shot.h"

namespace {

class EveryScreen : public testing::TestWithParam<std::size_t> {};

TEST_P(EveryScreen, OpensAndLacksNothing) {
    stage::Window& window = shot::window();
    Play play(aGrownPlayer());
    screens()[GetParam()].show(play);
    window.draw();
}

INSTANTIATE_TEST_SUITE_P(, EveryScreen, testing::Range<std::size_t>(0, screens().size()),
                         [](const auto& info) { return screens()[info.param].name; });

}  // namespace

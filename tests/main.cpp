#include <gtest/gtest.h>

#include "stage/window.h"

namespace {

// The window outlives a test, and its shape decides where things stand on the screen.
class KeepTheWindowsSize : public testing::EmptyTestEventListener {
    void OnTestEnd(const testing::TestInfo&) override {
        stage::Window* window = stage::Window::current();
        if (window && window->pixels() != stage::designSize) window->resize(stage::designSize);
    }
};

}  // namespace

int main(int argc, char** argv) {
    testing::InitGoogleTest(&argc, argv);
    testing::UnitTest::GetInstance()->listeners().Append(new KeepTheWindowsSize);
    return RUN_ALL_TESTS();
}

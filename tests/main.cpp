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

// A newer graphics driver never gives back a little of what it keeps for each thread.
extern "C" const char* __lsan_default_suppressions() { return "leak:libgallium"; }

int main(int argc, char** argv) {
    testing::InitGoogleTest(&argc, argv);
    testing::UnitTest::GetInstance()->listeners().Append(new KeepTheWindowsSize);
    return RUN_ALL_TESTS();
}

#include "host/signal.h"

#include <gtest/gtest.h>

#include "host/fresh.h"

namespace signal_test {

TEST(Signal, CallsInOrderWhileSubscribersComeAndGo) {
    std::string story;
    host::Signal<const char*> signal;
    int second = 0;
    const int first = signal.on([&](const char* word) {
        story += std::string("1") + word;
        signal.off(second);
        signal.on([&](const char*) { story += "new"; });
    });
    second = signal.on([&](const char*) { story += "2"; });
    signal.on([&](const char*) { throw std::runtime_error("a subscriber failed"); });
    signal.on([&](const char*) { story += "3"; });
    signal("a ");
    EXPECT_EQ(std::exchange(story, ""), "1a 3");
    signal.off(first);
    signal("b ");
    EXPECT_EQ(story, "3new");
}

TEST(Signal, MayEndWhileItIsCalled) {
    int calls = 0;
    auto signal = std::make_unique<host::Signal<>>();
    signal->on([&] { ++calls, signal.reset(); });
    signal->on([&] { ++calls; });
    (*signal)();
    EXPECT_EQ(calls, 2);
}

std::string order;
struct Low {
    int value = 1;
    ~Low() { order += "low "; }
};
constinit host::Fresh<Low> low;
struct High {
    int value = low->value + 1;
    ~High() { order += "high "; }
};
constinit host::Fresh<High> high;

TEST(Fresh, BeginsAnewNewestEndedFirst) {
    EXPECT_EQ(high->value, 2);
    high->value = low->value = 9;
    host::FreshBase::endAll();
    EXPECT_EQ(order, "high low ");
    EXPECT_EQ(high->value, 2);
    host::FreshBase::endAll();
}

}  // namespace signal_test

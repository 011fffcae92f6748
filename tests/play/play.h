#pragma once
#include <gtest/gtest.h>

#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "app/client.h"
#include "core/sceneManager.h"
#include "stage/director.h"
#include "standin/server.h"
#include "tests/play/person.h"

// Plays the client as a person does, against a stand-in server in the same process and on a clock of its own: an hour
// passes in milliseconds, and a failing run repeats exactly.
//
//     Play play;
//     play.tap("btn_ok").wait(0.5);
//     EXPECT_TRUE(play.sees("00:05:00"));
class Play : public Person {
public:
    // `prepare` may change the stand-in's world before the client starts.
    explicit Play(std::function<void(standin::World&)> prepare = {});
    ~Play() override;

    Client& client() { return *client_; }
    void restart();                       // as after a kick-off
    Play& wait(double seconds) override;  // in frames of 1/60 s

    standin::World server;

private:
    std::unique_ptr<Client> client_;
};

// Puts a window on the screen as a feature does; it lives until it is closed.
template <class Window, class... Args>
Window* open(Args&&... args) {
    auto window = std::make_shared<Window>(std::forward<Args>(args)...);
    g_sceneManager->addNodeForUI(window);
    return window.get();
}

#pragma once
#include <gtest/gtest.h>

#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "app/client.h"
#include "stage/director.h"
#include "standin/server.h"

// Plays the client as a person does, against a stand-in server in the same process and on a clock of its own: an hour
// passes in milliseconds, and a failing run repeats exactly.
//
//     Play play;
//     play.tap("btn_ok").wait(0.5);
//     EXPECT_TRUE(play.sees("00:05:00"));
class Play {
public:
    // `prepare` may change the stand-in's world before the client starts.
    explicit Play(std::function<void(standin::World&)> prepare = {});
    ~Play();

    // Puts a finger on the topmost control of that name that it would reach, and lifts it. A failed look-up fails the
    // test.
    Play& tap(std::string_view name);
    Play& tapAt(stage::Vec2 place);
    Play& type(std::string_view editBox, std::string_view text);
    Play& wait(double seconds);  // in frames of 1/60 s

    bool sees(std::string_view text) const;   // a visible label holds it
    bool shows(std::string_view name) const;  // a visible node bears that name
    stage::Node* find(std::string_view name) const;

    Client& client() { return *client_; }
    void restart();  // as after a kick-off

    standin::World server;

private:
    std::unique_ptr<Client> client_;
};

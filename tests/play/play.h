#pragma once
#include <gtest/gtest.h>

#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "app/client.h"
#include "core/sceneManager.h"
#include "kit/BaseLayer.h"
#include "stage/director.h"
#include "standin/server.h"
#include "tests/play/complaints.h"
#include "tests/play/person.h"

// Plays the client as a person does, against a stand-in server in the same process and on a clock of its own. An hour
// passes in milliseconds, and a failing run repeats exactly.
//
//     Play play;
//     play.tap("btn_ok").wait(0.5);
//     EXPECT_TRUE(play.sees("00:05:00"));
class Play : public Person {
public:
    // `prepare` may change the world of the stand-in before the client starts.
    explicit Play(std::function<void(standin::World&)> prepare = {});
    ~Play() override;

    Client& client() { return *client_; }
    void restart();                       // restarts the client, as after a kick-off
    Play& wait(double seconds) override;  // in frames of 1/60 s
    // Moves both clocks forward; the stand-in works through the time, and a few frames follow.
    Play& skip(double seconds);

    standin::World server;
    standin::Player& player();  // the player's account in the stand-in
    // Problems that the game has logged. They fail the test at its end, unless the test has taken them.
    Complaints complaints;

private:
    void tickServer();

    std::int64_t ticked_ = 0;
    std::unique_ptr<Client> client_;
};

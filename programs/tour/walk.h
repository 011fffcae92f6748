#pragma once
#include <filesystem>
#include <functional>
#include <memory>
#include <string>

#include "app/client.h"
#include "app/launch.h"
#include "tests/play/person.h"

// Plays the client by itself, in real time and over real sockets, with a server beside it.
class Walk : public Person {
public:
    explicit Walk(std::filesystem::path folder);  // `folder` gets the pictures
    ~Walk() override;

    Walk& wait(double seconds) override;  // in the stage's time, which a slow machine stretches
    // Plays on until `reached` is true. If that takes too long, throws `awaited`, which says what was missing.
    void until(const std::string& awaited, const std::function<bool()>& reached, double patience = 40);
    Walk& await(std::string_view name);  // plays on until a node of that name shows
    // Waits until the control shows, stands still and can be touched, and taps it. Windows that have opened over it by
    // themselves are closed.
    Walk& tap(std::string_view name);
    Walk& tap(std::string_view name, std::string_view within);
    // Plays on until no answer is awaited and the last one has been laid out.
    Walk& settle();
    void drag(stage::Vec2 from, stage::Vec2 to);  // a quick sweep of the finger
    void closeAndStart();                         // closes the game and starts it as on another day
    bool updating() const { return game_->updating(); }

    void picture(const std::string& name);
    // The longest time between two frames of the game since the last call.
    double takeLongestWait() { return std::exchange(longestWait_, 0); }

private:
    void frame();
    void noteShown();
    void tapWhenReady(const std::string& name, const std::function<stage::Node*()>& control);
    void sendAway(stage::Node& cover);

    std::filesystem::path folder_;
    int pictures_ = 0;
    double begun_ = 0;   // time at which the last frame began
    double played_ = 0;  // seconds of all frames so far
    double shownAt_ = 0, longestWait_ = 0;
    std::unique_ptr<Launch> game_;
};

// A stretch of the tour. It throws if it doesn't reach its end.
struct Step {
    const char* name;
    void (*go)(Walk& walk);
};

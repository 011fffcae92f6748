#pragma once
#include <filesystem>
#include <functional>
#include <memory>
#include <string>

#include "app/client.h"
#include "app/launch.h"
#include "tests/play/person.h"

// The client on a walk by itself: real time, real sockets, a server beside it.
class Walk : public Person {
public:
    explicit Walk(std::filesystem::path folder);  // where the pictures go
    ~Walk() override;

    Walk& wait(double seconds) override;  // of the stage's time, which a slow machine stretches
    // Goes on until it is so; throws what was awaited when that takes too long.
    void until(const std::string& awaited, const std::function<bool()>& reached, double patience = 40);
    Walk& await(std::string_view name);  // until a node of that name shows
    // Waits until the control shows, stands still and lies open to a finger; what came uninvited over it is sent away.
    Walk& tap(std::string_view name);
    Walk& tap(std::string_view name, std::string_view within);
    Walk& settle();  // until no answer is awaited, and what came with the last one has been laid out
    void drag(stage::Vec2 from, stage::Vec2 to);  // a finger's quick sweep
    void closeAndStart();                         // the game, another day
    bool updating() const { return game_->updating(); }

    void picture(const std::string& name);
    // The longest time between two pictures of the game itself, since the last call.
    double takeLongestWait() { return std::exchange(longestWait_, 0); }

private:
    void frame();
    void noteShown();
    void tapWhenReady(const std::string& name, const std::function<stage::Node*()>& control);
    void sendAway(stage::Node& cover);

    std::filesystem::path folder_;
    int pictures_ = 0;
    double begun_ = 0;   // when the last frame did
    double played_ = 0;  // all frames so far
    double shownAt_ = 0, longestWait_ = 0;
    std::unique_ptr<Launch> game_;
};

// A stretch of the road. It throws, or a person's look-up fails, when it doesn't reach its end.
struct Step {
    const char* name;
    void (*go)(Walk& walk);
};

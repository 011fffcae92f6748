#pragma once
#include <functional>
#include <string>

// HTTP posts. All answers arrive on the main thread: a blocking post returns its answer, an asynchronous one hands it over
// between two frames (deliver()), and never while a blocking one waits.
namespace host::http {

struct Answer {
    bool ok = false;  // a whole answer came with status 200
    std::string text;
    int status = 0;      // HTTP status, 0 when none came
    std::string failure;  // in words, for the log: "connect timed out"
};

struct Post {
    std::string address;
    std::string body;
    double connectSeconds = 12, totalSeconds = 12;
    std::size_t mostBytes = 4u << 20;  // a longer answer is a failure; the largest accounts get some 90 KB
    std::string type = "application/x-www-form-urlencoded";
    bool get = false;  // a plain GET without body
};

// Waits. While it lasts, the hook below is called about every 10 ms so that the window stays alive.
Answer ask(const Post& post);
// Returns at once; `done` is called by a later deliver().
void post(const Post& post, std::function<void(const Answer&)> done);
// Hands over the answers that have come. Called between frames.
void deliver();
// Forgets everything that was posted: no callback comes.
void discardAll();
int pending();
void setWaiting(std::function<void()> whileWaiting);

// Tests and the stand-in inside one process answer here instead of the network. A later call of deliver() hands over what
// asynchronous posts got, once host::clock says that `seconds` have passed.
struct Played {
    Answer answer;
    double seconds = 0;
};
void playNetwork(std::function<Played(const Post&)> peer);  // nothing: the real network again

}  // namespace host::http

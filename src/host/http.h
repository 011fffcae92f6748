#pragma once
#include <functional>
#include <string>

// HTTP requests. All answers arrive on the main thread: a blocking request returns its answer. That of an asynchronous
// one is handed over between two frames by deliver(), never while a blocking request waits.
namespace host::http {

struct Answer {
    bool ok = false;  // a whole answer came with status 200
    std::string text;
    int status = 0;       // HTTP status, 0 when none came
    std::string failure;  // in words, for the log: "connect timed out"
};

struct Post {
    std::string address;
    std::string body;
    double connectSeconds = 12, totalSeconds = 12;
    std::size_t mostBytes = 4u << 20;  // a longer answer is a failure; the largest accounts get some 90 KB
    std::string type = "application/x-www-form-urlencoded";
    bool get = false;     // a plain GET without body
    bool packed = false;  // the body travels compressed, and so does the answer; `mostBytes` holds for its text
};

// Waits for the answer. Meanwhile the hook of setWaiting() is called about every 10 ms, so that the window stays alive.
Answer ask(const Post& post);
// Returns at once. `done` is called by a later deliver().
void post(const Post& post, std::function<void(const Answer&)> done);
// Hands over the answers that have come. To be called between frames.
void deliver();
// Drops all asynchronous requests: none of their callbacks will be called.
void discardAll();
int pending();  // number of asynchronous requests without an answer
void setWaiting(std::function<void()> whileWaiting);

// The answer of a test, or of the stand-in in the same process. It arrives after so many seconds of host::clock.
struct Played {
    Answer answer;
    double seconds = 0;
};
// From now on `peer` answers all requests in place of the network. An empty function brings the network back.
void playNetwork(std::function<Played(const Post&)> peer);

}  // namespace host::http

#pragma once
#include <initializer_list>
#include <memory>

struct Registry;

// The client from its start to a restart or its end. What belongs to the process (window, pictures, tables) outlives
// it.
class Client {
public:
    Client();  // starts and opens the first scene
    ~Client();

    // One frame: answers, the frame loop's own work, the stage. False when the client has ended.
    bool frame(double seconds);
    bool wantsRestart() const;
    double frameInterval() const;  // seconds from one frame to the next, as the player's settings want it

private:
    std::unique_ptr<Registry> registry_;
};

// What the whole process needs once, before the first client. `folders` are the resources', the first found wins.
void prepareProcess(std::initializer_list<std::string> folders);

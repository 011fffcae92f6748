#pragma once
#include <initializer_list>
#include <memory>

struct Registry;

// One run of the client, from its start to a restart or its end. The window, pictures and tables belong to the process
// and stay for the next run.
class Client {
public:
    Client();  // opens the first scene
    ~Client();

    // Runs one frame: answers of the server, the core's own work, the stage. Returns false when the client has ended.
    bool frame(double seconds);
    bool wantsRestart() const;
    double frameInterval() const;  // seconds between frames, from the player's settings

private:
    std::unique_ptr<Registry> registry_;
};

// Prepares the process, once before the first client. `folders` hold the resources; earlier folders come first.
void prepareProcess(std::initializer_list<std::string> folders);

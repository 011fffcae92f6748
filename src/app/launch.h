#pragma once
#include <filesystem>
#include <memory>

class Client;
namespace update {
class Updater;
}

// The game from the start of the process to its end: the update, then a client; both again at every restart.
class Launch {
public:
    Launch();
    ~Launch();

    bool frame(double seconds);  // returns false when the player has left the game
    double frameInterval() const;
    bool updating() const { return updater_ != nullptr; }

private:
    void update();

    std::unique_ptr<update::Updater> updater_;
    std::unique_ptr<Client> client_;
};

// Drops all resources that the process has loaded, except tables, texts and shaders: each client checks itself whether
// those files have changed. Call it only between two clients.
void forgetContent();

// Files in this folder replace those of the package from now on; empty for none. Call it only between two clients.
void useContent(const std::filesystem::path& updated);

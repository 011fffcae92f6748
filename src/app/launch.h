#pragma once
#include <filesystem>
#include <memory>

class Client;
namespace update {
class Updater;
}

// The game from the process's start to its end: the update, then a client, and both again at every restart.
class Launch {
public:
    Launch();
    ~Launch();

    bool frame(double seconds);  // false when the player has left
    double frameInterval() const;
    bool updating() const { return updater_ != nullptr; }

private:
    void update();

    std::unique_ptr<update::Updater> updater_;
    std::unique_ptr<Client> client_;
};

// Lets go of all that the process keeps of the resources. Only between two clients. Tables, texts and shaders aren't
// among it: each client looks whether their files are still the same.
void forgetContent();

// From now on this folder, if any, is read before the package. Only between two clients, too.
void useContent(const std::filesystem::path& updated);

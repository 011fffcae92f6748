#pragma once
#include <filesystem>
#include <memory>
#include <string>

#include "update/UpdateRules.h"

namespace update {

class UpdateMgr;

const UpdateRules& rulesOfThisBuild();

// Runs the update before the game, with its scene. It uses none of the client's modules and no updated content except
// its own layout, so that an update can repair what an earlier one has broken.
class Updater {
public:
    // `updateHost` replaces the address in the packaged list, unless it is empty.
    explicit Updater(std::string updateHost, const UpdateRules& rules = rulesOfThisBuild());
    ~Updater();

    bool frame(double seconds);             // false when the update has ended
    bool entersGame() const;                // false when the player wants to leave
    std::filesystem::path content() const;  // the folder to read before the package; empty for none

private:
    void open();

    const std::string updateHost_;
    const UpdateRules rules_;
    std::unique_ptr<UpdateMgr> manager_;
};

}  // namespace update

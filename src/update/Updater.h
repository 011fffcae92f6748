#pragma once
#include <filesystem>
#include <memory>
#include <string>

#include "update/UpdateRules.h"

namespace update {

class UpdateMgr;

const UpdateRules& rulesOfThisBuild();

// The update before the game, from its scene's opening to its end. It needs none of the client's modules, and nothing
// that an earlier update has brought but its own layout: what one has spoilt, the next one can mend.
class Updater {
public:
    // `updateHost` takes the place of the packaged list's address where there is one.
    explicit Updater(std::string updateHost, const UpdateRules& rules = rulesOfThisBuild());
    ~Updater();

    bool frame(double seconds);             // false when it has ended
    bool entersGame() const;                // else the player has left
    std::filesystem::path content() const;  // the folder that the game then finds before the package, or nothing

private:
    void open();

    const std::string updateHost_;
    const UpdateRules rules_;
    std::unique_ptr<UpdateMgr> manager_;
};

}  // namespace update

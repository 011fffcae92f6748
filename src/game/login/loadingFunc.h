#pragma once
#include <span>
#include <string_view>

// What has to be done between the login and the game. Each step waits until its work is over, leans on no other, and
// may be done again after a failure.
namespace loadingFunc {

struct Step {
    std::string_view name;
    bool (*work)();  // false when it failed
};

std::span<const Step> steps();

}  // namespace loadingFunc

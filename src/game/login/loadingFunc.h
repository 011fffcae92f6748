#pragma once
#include <span>
#include <string_view>

// The steps between the login and the game. Each step blocks until its work is done, depends on no other step, and can
// be repeated after a failure.
namespace loadingFunc {

struct Step {
    std::string_view name;
    bool (*work)();  // returns false when it failed
};

std::span<const Step> steps();

}  // namespace loadingFunc

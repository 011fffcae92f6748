#pragma once

// Whether the button that finishes a job for gems is on. It is off in the last seconds, when waiting is as good.
constexpr bool isWorthGems(double secondsLeft) {
    constexpr double moment = 10;
    return secondsLeft > moment;
}

#pragma once

// Whether gems are offered for the end of a job: not where a moment's patience brings it for nothing.
constexpr bool isWorthGems(double secondsLeft) {
    constexpr double moment = 10;
    return secondsLeft > moment;
}

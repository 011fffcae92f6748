/*
 * Picks the duel animation for a direction by cutting the circle into eight sectors of 45 degrees.
 */
#include "data/presentation.h"

#include <cmath>
#include <numbers>

namespace data {

DuelAction duelAction(double dx, double dy) {
    static constexpr DuelAction actions[] = {{"chemian", false},   {"beiche", false},  {"beimian", false},
                                             {"beiche", true},     {"chemian", true},  {"zhengche", true},
                                             {"zhengmian", false}, {"zhengche", false}};
    // Adding 360 makes the angle positive, and the 22.5 below centres the sectors: (0, 1) gives
    // 450, then 472.5 / 45 = 10, and 10 % 8 is entry 2.
    const double angle = std::atan2(dy, dx) * 180 / std::numbers::pi + 360;
    return actions[static_cast<int>((angle + 22.5) / 45) % 8];
}

}  // namespace data

#include <cmath>
#include <numbers>

#include "stage/action.h"

// Each function maps 0 to 0 and 1 to 1. Values between may leave that range.
namespace stage {
namespace {
constexpr double overshoot = 1.70158;  // goes a tenth beyond the end
constexpr double period = 0.3;         // length of an elastic swing
constexpr double pi = std::numbers::pi;

template <Ease in>
double mirrored(double t) {
    return 1 - in(1 - t);
}

// Eases in during the first half and out during the second.
template <Ease in>
double both(double t) {
    return t < 0.5 ? in(2 * t) / 2 : 1 - in(2 - 2 * t) / 2;
}

double wideBackIn(double t) {
    constexpr double wide = overshoot * 1.525;
    return t * t * ((wide + 1) * t - wide);
}
}  // namespace

double backIn(double t) { return t * t * ((overshoot + 1) * t - overshoot); }
double backOut(double t) { return mirrored<backIn>(t); }
double backInOut(double t) { return both<wideBackIn>(t); }

double bounceOut(double t) {
    constexpr double steep = 7.5625;  // 2.75 squared
    if (t < 1 / 2.75) return steep * t * t;
    if (t < 2 / 2.75) return t -= 1.5 / 2.75, steep * t * t + 0.75;
    if (t < 2.5 / 2.75) return t -= 2.25 / 2.75, steep * t * t + 0.9375;
    return t -= 2.625 / 2.75, steep * t * t + 0.984375;
}
double bounceIn(double t) { return mirrored<bounceOut>(t); }

double elasticOut(double t) {
    if (t <= 0 || t >= 1) return t;
    return std::pow(2, -10 * t) * std::sin((t - period / 4) * 2 * pi / period) + 1;
}
double elasticIn(double t) { return mirrored<elasticOut>(t); }

double exponentialIn(double t) { return t <= 0 ? 0 : std::pow(2, 10 * (t - 1)); }
double exponentialOut(double t) { return mirrored<exponentialIn>(t); }
double exponentialInOut(double t) { return both<exponentialIn>(t); }

double sineIn(double t) { return 1 - std::cos(t * pi / 2); }
double sineOut(double t) { return std::sin(t * pi / 2); }
double sineInOut(double t) { return (1 - std::cos(t * pi)) / 2; }

}  // namespace stage

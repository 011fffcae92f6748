/*
 * Aligns the value by its right edge, which ends 6 before the addition or, without one, at the
 * addition's right end.
 */
#include "kit/figureLine.h"

void showFigure(Node& line, const std::string& value, const std::string& more) {
    constexpr double gap = 6;
    auto &figure = line.get<Label>("value"), &added = line.get<Label>("more");
    figure.setText(value);
    added.setText(more);
    const double left = added.position().x - added.anchor().x * added.width();
    const double end = more.empty() ? left + added.width() : left - gap;
    // Turns the right edge into a position: end 200, width 40 and anchor 0.5 give 180.
    figure.setPosition(end - (1 - figure.anchor().x) * figure.width(), figure.position().y);
}

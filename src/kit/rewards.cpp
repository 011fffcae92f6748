/*
 * Lays out reward icons in one row, scaled to fit the place, after removing the icons of an
 * earlier call; other children stay.
 */
#include "kit/rewards.h"

namespace {

DropItemView* addIcon(Node& place, const data::DropTriple& reward, double side, double x) {
    auto* icon = place.make<DropItemView>(reward);
    icon->enableTip();
    if (icon->width() > 0) icon->setScale(side / icon->width());
    icon->setPosition(x, place.height() / 2);
    return icon;
}

void clear(Node& place) {
    // Goes over a copy, because remove() changes the list of children.
    for (const NodePtr& child : std::vector(place.children()))
        if (dynamic_cast<DropItemView*>(child.get())) child->remove();
}

}  // namespace

std::vector<DropItemView*> showRewards(Node& place, std::span<const data::DropTriple> rewards, RowAlign align) {
    constexpr double gap = 0.12;  // fraction of an icon's width
    clear(place);
    // Width of the row in icons: three take 3.24. In a place 324 wide and 120 high the side is
    // 100, with centres at 50, 162 and 274. Without rewards this is negative, which the maximum
    // below catches.
    const double sides = static_cast<double>(rewards.size()) * (1 + gap) - gap;
    const double side = std::min(place.height(), place.width() / std::max(sides, 1.0));
    double x = side / 2 + (align == RowAlign::center ? (place.width() - sides * side) / 2 : 0);
    std::vector<DropItemView*> icons;
    for (const data::DropTriple& reward : rewards) {
        icons.push_back(addIcon(place, reward, side, x));
        x += side * (1 + gap);
    }
    return icons;
}

/*
 * Puts a new icon into a place after taking out the former one, so that a cell can be filled
 * repeatedly.
 */
#include "kit/icons.h"

DropItemView* showIcon(Node& place, const data::DropTriple& thing, IconLook look) {
    // Walks a copy, because remove() changes the list of children.
    for (const NodePtr& child : std::vector(place.children()))
        if (dynamic_cast<DropItemView*>(child.get())) child->remove();
    auto* icon = place.make<DropItemView>(thing);
    if (!look.count) icon->setCountEnabled(false);
    if (look.tip) icon->enableTip();
    if (look.fits && icon->width() > 0) icon->setScale(std::min(place.width(), place.height()) / icon->width());
    icon->setPosition(place.width() / 2, place.height() / 2);
    return icon;
}

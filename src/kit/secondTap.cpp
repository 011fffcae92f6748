/*
 * Adds a blocking panel of the node's own size and removes it after 0.35 seconds.
 */
#include "kit/secondTap.h"

#include "stage/widgets/panel.h"

void swallowSecondTap(stage::Node& around) {
    constexpr double seconds = 0.35;
    auto* cover = around.make<stage::Panel>(around.size());
    cover->setBlocking(true);
    cover->later(seconds, [cover] { cover->remove(); });
}

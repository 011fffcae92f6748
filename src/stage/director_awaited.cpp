#include "stage/director.h"

// Takes the place of the director until it is there.
namespace stage {
#define AWAITED __attribute__((weak))
AWAITED Director& director() {
    static Director one;
    return one;
}
AWAITED void Director::draw(Canvas&) {}
AWAITED void Director::touchBegin(int, Vec2) {}
AWAITED void Director::touchMove(int, Vec2) {}
AWAITED void Director::touchEnd(int, Vec2) {}
AWAITED void Director::backKey() {}
AWAITED void drawTree(Node&, Canvas&, const Transform&) {}
}  // namespace stage

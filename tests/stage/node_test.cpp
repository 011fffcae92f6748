#include "stage/node.h"

#include "stage/director.h"

using namespace stage;
TEST(Node, Lives) {
    auto scene = std::make_shared<Node>();
    director().replaceScene(scene);
    auto* a = scene->make<Node>();
    a->run(moveBy(1, {10, 0}));
    director().step(0.5);
    EXPECT_EQ(a->position(), (Vec2{5, 0}));
    director().replaceScene(nullptr);
    director().step(0);
}

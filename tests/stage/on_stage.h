#pragma once
#include <gtest/gtest.h>

#include "stage/director.h"

// An empty scene, taken down with everything on it when the test ends.
class OnStage : public testing::Test {
protected:
    OnStage() {
        steps(1, 1);  // otherwise the first tap could be the second half of another test's double tap
        stage::director().replaceScene(std::make_shared<stage::Node>());
    }
    ~OnStage() override {
        stage::director().setDeaf(false);
        stage::director().resume();
        stage::director().replaceScene(nullptr);
        stage::director().step(0);
        EXPECT_LE(stage::Node::alive(), before_) << "nodes outlive their scene";
    }

    stage::Node& scene() { return *stage::director().scene(); }
    static void steps(int count, double seconds) {
        for (int i = 0; i < count; ++i) stage::director().step(seconds);
    }
    std::string heard() { return std::exchange(story, ""); }

    std::string story;  // log of nodes and callbacks

private:
    const int before_ = stage::Node::alive();
};

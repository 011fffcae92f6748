#pragma once
#include <functional>

#include "stage/node.h"

namespace stage {
class Armature;
}

// A spare: a general's entrance over the whole screen, after which the tutorial goes on. No step shows it.
class GuideAnimaLayer : public stage::Node {
public:
    explicit GuideAnimaLayer(std::function<void()> done);
    void play();

private:
    void end();

    stage::Armature* animation_;
    std::function<void()> done_;
};

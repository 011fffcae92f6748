#pragma once
#include <functional>

#include "stage/node.h"

namespace stage {
class Armature;
}

// A general's entrance over the whole screen, after which the tutorial continues. No step uses it at present.
class GuideAnimaLayer : public stage::Node {
public:
    explicit GuideAnimaLayer(std::function<void()> done);
    void play();

private:
    void end();

    stage::Armature* animation_;
    std::function<void()> done_;
};

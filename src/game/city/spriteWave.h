#pragma once
#include "kit/ui.h"

// The water of the home city, which moves and takes the colour of the weather's light.
class WaveSprite : public Image {
public:
    WaveSprite();
    Color light() const { return masks_[0]->color(); }
    double time() const { return time_; }

protected:
    void draw(stage::Canvas& canvas) override;
    void onEnter() override;
    void onExit() override { stop(flow_); }

private:
    void flow(double seconds);

    Image* masks_[2];  // hidden; the colour of the first one is the light
    std::string weather_;
    double time_ = 0;
    int flow_ = 0;
};

namespace spriteWave {
NodePtr create();
}

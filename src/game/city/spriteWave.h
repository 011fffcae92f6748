#pragma once
#include "kit/ui.h"

// The water of the home city: it moves, and glitters in the light of the weather.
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

    Image* masks_[2];  // hidden; the first one's colour is that of the light
    std::string weather_;
    double time_ = 0;
    int flow_ = 0;
};

namespace spriteWave {
NodePtr create();
}

#pragma once
#include <functional>
#include <memory>

#include "kit/renderTextureToScreen_Blur.h"

// Shows the home city blurred, except for a clear disc around the chosen building. Each frame it draws the city into a
// picture, which covers the whole screen wherever this node hangs in the tree.
class HomeBlur : public BlurredSnapshot {
public:
    struct City {
        std::function<void(stage::Canvas&)> draw;  // draws the city into the picture
        std::function<void(bool drawn)> show;      // turns the city's ordinary drawing on or off
    };
    HomeBlur(std::shared_ptr<stage::RenderTexture> picture, City city);

    void open_blur_for_smallMenu();
    void close_blur_for_smallMenu();
    // The disc lies `offset_y` design points above the middle of the screen; `scale` is the city's zoom at the end.
    void open_blur_for_buildInterface(double dt, double offset_y, double scale);
    void close_blur_for_buildInterface(double dt);

    // Moves the disc to that menu. Does nothing unless the blur was opened for a menu.
    void update_blur_position(const Node* smallMenu, double scale);

    stage::Transform transform() const override;

protected:
    void draw(stage::Canvas& canvas) override;

private:
    enum class Mode { off, smallMenu, buildInterface };
    void open(Mode mode);
    void close(double dt);

    std::shared_ptr<stage::RenderTexture> picture_;  // null without a screen: then the blur never opens
    City city_;
    Mode mode_ = Mode::off;
};

namespace homeBlurLayer {
std::shared_ptr<HomeBlur> create(HomeBlur::City city);
}

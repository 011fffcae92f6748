#pragma once
#include <functional>
#include <memory>

#include "kit/renderTextureToScreen_Blur.h"

// The home city blurred, but for a clear disc around the building that matters. It draws the city into a picture in
// each frame, and shows that over the whole screen wherever it hangs in the tree.
class HomeBlur : public BlurredSnapshot {
public:
    struct City {
        std::function<void(stage::Canvas&)> draw;  // into the picture
        std::function<void(bool drawn)> show;      // whether it is drawn by itself
    };
    HomeBlur(std::shared_ptr<stage::RenderTexture> picture, City city);

    void open_blur_for_smallMenu();
    void close_blur_for_smallMenu();
    // The disc lies `offset_y` design points above the middle of the screen; `scale` is the zoom of the city then.
    void open_blur_for_buildInterface(double dt, double offset_y, double scale);
    void close_blur_for_buildInterface(double dt);

    // The disc follows that menu; nothing happens unless the blur was opened for one.
    void update_blur_position(const Node* smallMenu, double scale);

    stage::Transform transform() const override;

protected:
    void draw(stage::Canvas& canvas) override;

private:
    enum class Mode { off, smallMenu, buildInterface };
    void open(Mode mode);
    void close(double dt);

    std::shared_ptr<stage::RenderTexture> picture_;  // nothing without a screen: then it never opens
    City city_;
    Mode mode_ = Mode::off;
};

namespace homeBlurLayer {
std::shared_ptr<HomeBlur> create(HomeBlur::City city);
}

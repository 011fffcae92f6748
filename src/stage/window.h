#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "stage/canvas.h"
#include "stage/geometry.h"
#include "stage/node.h"

// The window, its graphics context and its input. One for the whole process; it outlives every restart of the client.
namespace stage {

constexpr Size designSize{1280, 720};

class Window {
public:
    // Opens at the first call, at `pixels` large. SDL_VIDEODRIVER=offscreen gives a real context without a display.
    static Window& open(Size pixels = designSize, const std::string& title = "");
    static Window* current();  // nothing while none was opened: then nothing is drawn
    virtual ~Window() = default;

    virtual Size pixels() const = 0;
    Size picturePixels() const;  // the part of the window between the bars, always in the shape of the design surface
    virtual void resize(Size pixels) = 0;
    // Hands what the system sent (touches, keys, text, resizes) to the stage. False once the player closed the window.
    virtual bool handleEvents() = 0;
    // Draws the running scene, whole in the design surface with bars where the shape differs, and shows it.
    virtual void draw() = 0;
    // From now on draw() shows what this draws, in place of the running scene; nothing: the scene again.
    virtual void setScene(std::function<void(Canvas&)> scene) = 0;
    virtual bool savePicture(const std::string& path) = 0;  // what draw() shows, as PNG
    // A place in the system's window, in its own points from the upper left, on the design surface.
    virtual Vec2 toDesign(Vec2 place) const = 0;
    virtual Vec2 fromDesign(Vec2 place) const = 0;
    virtual Canvas& canvas() = 0;
    virtual int drawCalls() const = 0;  // of the last frame

    // handleEvents() while the game waits for something: what the player does is lost, all else stays for later.
    virtual bool dropInput() = 0;
    // draw() for somebody who watches: where a frame has too much to make for the first time, the scene shows as it
    // stood until the rest is ready.
    virtual void drawSmoothly() = 0;

    std::function<void()> onBackground, onForeground;

    double shownAt() const { return shownAt_; }  // the last picture, by the steady clock
    host::Signal<> shown;                        // a picture has come up

protected:
    double shownAt_ = 0;
};

// A picture that nodes are drawn into: a snapshot of a screen, a blurred city.
class RenderTexture {
public:
    static std::shared_ptr<RenderTexture> create(Size size);  // nothing without a window
    virtual ~RenderTexture() = default;
    virtual void draw(Node& node, Color clear = {0, 0, 0, 0}) = 0;  // clears first; the node's own position counts
    virtual void draw(const std::function<void(Canvas&)>& work, Color clear = {0, 0, 0, 0}) = 0;
    virtual PicturePtr picture() const = 0;
};

}  // namespace stage

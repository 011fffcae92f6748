#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "stage/canvas.h"
#include "stage/geometry.h"
#include "stage/node.h"

// The window with its graphics context and its input. There is one for the whole process, and it outlives every restart
// of the client.
namespace stage {

constexpr Size designSize{1280, 720};

class Window {
public:
    // Opens the window at the first call, with a size of `pixels`. SDL_VIDEODRIVER=offscreen gives a real context
    // without a display.
    static Window& open(Size pixels = designSize, const std::string& title = "");
    static Window* current();  // null before the first call of open; then nothing is drawn
    virtual ~Window() = default;

    virtual Size pixels() const = 0;
    Size picturePixels() const;  // size of the part between the bars, which always has the shape of the design surface
    virtual void resize(Size pixels) = 0;
    // Passes events of the system (touches, keys, text, resizes) to the stage. Returns false when the player has closed
    // the window.
    virtual bool handleEvents() = 0;
    // Draws the running scene and shows it. When the window has another shape than the design surface, there are bars
    // at the sides.
    virtual void draw() = 0;
    // Lets draw() show the drawing of this function instead of the running scene. An empty function restores the scene.
    virtual void setScene(std::function<void(Canvas&)> scene) = 0;
    virtual bool savePicture(const std::string& path) = 0;  // saves the picture of draw() as PNG
    // Maps a place in the system's window, in points from the upper left, to the design surface.
    virtual Vec2 toDesign(Vec2 place) const = 0;
    virtual Vec2 fromDesign(Vec2 place) const = 0;
    virtual Canvas& canvas() = 0;
    virtual int drawCalls() const = 0;  // number in the last frame

    // Replaces handleEvents() while the game waits for something: actions of the player are dropped, all other events
    // are kept.
    virtual bool dropInput() = 0;
    // Replaces draw() for a player. When a frame has too much to load, the window shows the former picture of the scene
    // until the rest is ready.
    virtual void drawSmoothly() = 0;

    std::function<void()> onBackground, onForeground;

    double shownAt() const { return shownAt_; }  // time of the last picture, by the steady clock
    host::Signal<> shown;                        // raised when a picture is on the screen

protected:
    double shownAt_ = 0;
};

// A picture that nodes are drawn into, such as a snapshot of a screen or a blurred city.
class RenderTexture {
public:
    static std::shared_ptr<RenderTexture> create(Size size);  // null without a window
    virtual ~RenderTexture() = default;
    // Clears the picture first; the position of the node counts.
    virtual void draw(Node& node, Color clear = {0, 0, 0, 0}) = 0;
    virtual void draw(const std::function<void(Canvas&)>& work, Color clear = {0, 0, 0, 0}) = 0;
    virtual PicturePtr picture() const = 0;
};

}  // namespace stage

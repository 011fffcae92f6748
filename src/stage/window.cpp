#include "stage/window.h"

#include <SDL2/SDL.h>
#include <SDL2/SDL_image.h>

#include <cmath>

#include "host/clock.h"
#include "host/log.h"
#include "host/signal.h"
#include "stage/director.h"
#include "stage/gl_canvas.h"
#include "stage/input.h"

namespace stage {
namespace {

class SdlWindow final : public Window {
public:
    SdlWindow(Size pixels, const std::string& title);

    Size pixels() const override;
    void resize(Size pixels) override;
    bool handleEvents() override;
    bool dropInput() override;
    void drawSmoothly() override;
    void draw() override;
    void setScene(std::function<void(Canvas&)> scene) override { scene_ = std::move(scene); }
    bool savePicture(const std::string& path) override;
    Canvas& canvas() override { return *canvas_; }
    GlCanvas& glCanvas() { return *canvas_; }
    int drawCalls() const override { return canvas_->drawCalls(); }
    Vec2 toDesign(Vec2 place) const override;
    Vec2 fromDesign(Vec2 place) const override;

private:
    Target target() const;
    Transform surface() const;
    void paint(const std::function<void(Canvas&)>& scene);  // draws up to the end() of the canvas
    void paint();
    void waitForPictureBefore();
    void show();

    SDL_Window* window_ = nullptr;
    SDL_GLContext context_ = nullptr;
    GLsync drawing_ = nullptr;  // signals when the graphics card has drawn the last picture
    std::unique_ptr<GlCanvas> canvas_;
    std::function<void(Canvas&)> scene_;
    std::optional<double> lacksSince_;  // time since which every frame has lacked something
    Input input_;
};

SdlWindow* theWindow = nullptr;

void drawScene(Canvas& canvas) { director().draw(canvas); }
void drawAsItStood(Canvas& canvas) { director().drawAsItStood(canvas); }

SdlWindow::SdlWindow(Size pixels, const std::string& title) : input_(*this) {
    // A finger is reported as a finger and the mouse as a mouse, never as both.
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");  // the click that activates the window is a tap, too
    SDL_SetHint(SDL_HINT_ANDROID_TRAP_BACK_BUTTON, "1");
    SDL_SetHint(SDL_HINT_IME_SHOW_UI, "1");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO)) throw std::runtime_error(std::string("no screen: ") + SDL_GetError());
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    window_ = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                               static_cast<int>(pixels.width), static_cast<int>(pixels.height),
                               SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (window_) context_ = SDL_GL_CreateContext(window_);
    if (!context_) throw std::runtime_error(std::string("no OpenGL ES 3: ") + SDL_GetError());
    SDL_GL_SetSwapInterval(1);
    SDL_StopTextInput();
    gl::setAlive(true);
    canvas_ = std::make_unique<GlCanvas>();
}

Size SdlWindow::pixels() const {
    int width = 0, height = 0;
    SDL_GL_GetDrawableSize(window_, &width, &height);
    return {static_cast<double>(width), static_cast<double>(height)};
}

void SdlWindow::resize(Size pixels) {
    SDL_SetWindowSize(window_, static_cast<int>(pixels.width), static_cast<int>(pixels.height));
}

// The largest rectangle of the design surface's shape, in the middle of the window.
Target SdlWindow::target() const {
    const Size all = pixels(), picture = picturePixels();
    const int width = std::max(1, static_cast<int>(std::lround(picture.width)));
    const int height = std::max(1, static_cast<int>(std::lround(picture.height)));
    return {0,
            (static_cast<int>(all.width) - width) / 2,
            (static_cast<int>(all.height) - height) / 2,
            width,
            height,
            designSize};
}

// Maps from the points of the system's window, y down, to the design surface.
Transform SdlWindow::surface() const {
    int width = 1, height = 1;
    SDL_GetWindowSize(window_, &width, &height);
    const Size all = pixels();
    const Target inside = target();
    const double x = designSize.width / inside.width, y = designSize.height / inside.height;
    return {x * all.width / width, 0, -inside.x * x, 0, -y * all.height / height, (all.height - inside.y) * y};
}

Vec2 SdlWindow::toDesign(Vec2 place) const { return surface()(place); }
Vec2 SdlWindow::fromDesign(Vec2 place) const { return surface().inverse()(place); }

void SdlWindow::paint(const std::function<void(Canvas&)>& scene) {
    canvas_->countAnew();
    canvas_->begin(target(), {0, 0, 0, 255});
    host::guarded("drawing", [&] { scene(*canvas_); });
}

void SdlWindow::paint() {
    paint(scene_ ? scene_ : drawScene);
    canvas_->end();
}

// One picture is drawn while the next one is prepared. When more pile up, a new letter or texture has to wait for all
// of them.
void SdlWindow::waitForPictureBefore() {
    constexpr GLuint64 second = 1'000'000'000;
    const GLsync before = std::exchange(drawing_, glFenceSync(GL_SYNC_GPU_COMMANDS_COMPLETE, 0));
    if (!before) return;
    glClientWaitSync(before, GL_SYNC_FLUSH_COMMANDS_BIT, second);
    glDeleteSync(before);
}

void SdlWindow::show() {
    SDL_GL_SwapWindow(window_);
    waitForPictureBefore();
    shownAt_ = host::clock::steady();
    shown();
}

void SdlWindow::draw() {
    paint();
    show();
}

void SdlWindow::drawSmoothly() {
    constexpr double making = 0.02, patience = 0.5;
    const auto lacked = [this] { return lacksSince_ ? host::clock::steady() - *lacksSince_ : 0; };
    Making& made = canvas_->making();
    const bool patient = lacked() < patience;  // after this time, pictures appear one after the other
    // The time limit grows. A picture for which the shared pages have no room gets a separate texture only when a
    // single frame fills a whole page.
    made.limit(std::max(making, lacked() / 10), patient ? Making::Words::limited : Making::Words::all);
    paint(drawScene);
    made.unlimit();

    if (!made.lacks())
        lacksSince_.reset();
    else if (!lacksSince_)
        lacksSince_ = host::clock::steady();
    const bool holds = lacksSince_ && patient;
    if (holds) {
        canvas_->leave();
        paint(drawAsItStood);
    }
    canvas_->end();
    if (!holds) director().settle();
    show();
}

bool SdlWindow::savePicture(const std::string& path) {
    // Some systems can't read back a shown picture, so it is drawn once more.
    paint();
    const Size all = pixels();
    const int width = static_cast<int>(all.width), height = static_cast<int>(all.height);
    std::vector<std::uint32_t> rows(static_cast<std::size_t>(width) * height), flipped(rows.size());
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, rows.data());
    for (int y = 0; y < height; ++y)
        std::copy_n(rows.begin() + static_cast<std::ptrdiff_t>(height - 1 - y) * width, width,
                    flipped.begin() + static_cast<std::ptrdiff_t>(y) * width);
    for (auto& pixel : flipped) pixel |= 0xff000000u;
    SDL_Surface* surface =
        SDL_CreateRGBSurfaceWithFormatFrom(flipped.data(), width, height, 32, width * 4, SDL_PIXELFORMAT_RGBA32);
    const bool saved = surface && IMG_SavePNG(surface, path.c_str()) == 0;
    if (!saved) host::error(path, ": ", SDL_GetError());
    SDL_FreeSurface(surface);
    return saved;
}

bool SdlWindow::handleEvents() {
    SDL_Event event;
    bool open = true;
    while (SDL_PollEvent(&event)) open = input_.take(event) && open;
    return open;
}

bool SdlWindow::dropInput() {
    SDL_PumpEvents();
    SDL_FlushEvents(SDL_KEYDOWN, SDL_MOUSEMOTION - 1);
    SDL_FlushEvent(SDL_MOUSEWHEEL);
    // The state of the fingers must be known when the wait is over.
    director().setDeaf(true);
    SDL_Event event;
    while (SDL_PeepEvents(&event, 1, SDL_GETEVENT, SDL_MOUSEMOTION, SDL_FINGERMOTION) > 0) input_.take(event);
    director().setDeaf(false);
    return !SDL_HasEvent(SDL_QUIT);
}

}  // namespace

Window& Window::open(Size pixels, const std::string& title) {
    // Never closed, because the driver needs its context until the process ends.
    if (!theWindow) theWindow = new SdlWindow(pixels, title);
    return *theWindow;
}

Window* Window::current() { return theWindow; }

Size Window::picturePixels() const {
    const Size all = pixels();
    const double scale = std::min(all.width / designSize.width, all.height / designSize.height);
    return {designSize.width * scale, designSize.height * scale};
}

GlCanvas* windowCanvas() { return theWindow ? &theWindow->glCanvas() : nullptr; }

}  // namespace stage

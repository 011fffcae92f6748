/*
 * Draws a node tree or canvas work into an off-screen framebuffer whose colour texture is handed
 * out as a picture. The object starts with a one-pixel transparent texture, and the first draw()
 * swaps in the full-size one with its depth and stencil buffer. The picture is made from the same
 * shared Pixels that later receive the new texture, so it can be fetched before anything was
 * drawn.
 */
#include "host/log.h"
#include "host/signal.h"
#include "stage/director.h"
#include "stage/gl_canvas.h"
#include "stage/window.h"

namespace stage {
namespace {

class GlRenderTexture final : public RenderTexture {
public:
    GlRenderTexture(Size size, double scale) : size_(size), pixels_(std::make_shared<Pixels>()) {
        // The texture is counted in device pixels, the picture in design units: 100 by 50 at scale
        // 1.5 gives a texture of 150 by 75. An empty size still becomes 1 by 1.
        width_ = std::max(1, static_cast<int>(size.width * scale));
        height_ = std::max(1, static_cast<int>(size.height * scale));
        pixels_->kind = Pixels::drawn;
        pixels_->width = std::max(1, static_cast<int>(size.width));
        pixels_->height = std::max(1, static_cast<int>(size.height));
        const std::uint32_t nothing = 0;
        pixels_->texture = gl::makeTexture(1, 1, &nothing);
        picture_ = wholePicture("", pixels_);
    }
    ~GlRenderTexture() override {
        // OpenGL ignores the name 0, so an object that never drew needs no check.
        glDeleteFramebuffers(1, &frame_);
        glDeleteRenderbuffers(1, &depth_);
    }

    void draw(Node& node, Color clear) override {
        draw([&](Canvas& canvas) { drawTree(node, canvas); }, clear);
    }
    void draw(const std::function<void(Canvas&)>& work, Color clear) override {
        if (!frame_) takeRoom();
        GlCanvas& canvas = *windowCanvas();
        canvas.begin({frame_, 0, 0, width_, height_, size_, true}, clear);
        host::guarded("drawing into a texture", [&] { work(canvas); });
        canvas.end();
    }
    PicturePtr picture() const override { return picture_; }

private:
    // Like every picture, it takes memory on the graphics card only when it is drawn.
    void takeRoom() {
        // Restored at the end, so that a caller who is drawing to another target goes on there.
        GLint before = 0;
        glGetIntegerv(GL_FRAMEBUFFER_BINDING, &before);
        glDeleteTextures(1, &pixels_->texture);
        pixels_->texture = gl::makeTexture(width_, height_);
        glGenRenderbuffers(1, &depth_);
        glBindRenderbuffer(GL_RENDERBUFFER, depth_);
        glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8, width_, height_);
        glGenFramebuffers(1, &frame_);
        glBindFramebuffer(GL_FRAMEBUFFER, frame_);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, pixels_->texture, 0);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, depth_);
        glBindFramebuffer(GL_FRAMEBUFFER, static_cast<GLuint>(before));
    }

    Size size_;
    int width_, height_;
    std::shared_ptr<Pixels> pixels_;
    PicturePtr picture_;
    GLuint frame_ = 0, depth_ = 0;
};

}  // namespace

std::shared_ptr<RenderTexture> RenderTexture::create(Size size) {
    if (!Window::current()) return nullptr;
    return std::make_shared<GlRenderTexture>(size, Window::current()->picturePixels().width / designSize.width);
}

}  // namespace stage

#pragma once
#include <memory>

#include "stage/batch.h"
#include "stage/canvas.h"
#include "stage/letters.h"
#include "stage/making.h"
#include "stage/pixels.h"

// The canvas on the graphics card.
namespace stage {

class GlCanvas final : public Canvas {
public:
    GlCanvas();

    // Everything up to the matching end() goes to that target. Targets may be nested: a node can fill a texture while
    // the window is being drawn.
    void begin(const Target& target, Color clear);
    void end();
    void leave();  // the same, but nothing is sent
    Making& making() { return making_; }
    void reserve() { atlas_.growWhole(); }
    void giveTexture(Pixels& pixels) {  // of its own
        if (!pixels.texture) upload(pixels, true);
    }
    int drawCalls() const { return drawCalls_; }
    void countAnew() {  // a new picture of the whole window begins
        drawCalls_ = 0;
        mayEmpty_ = atlas_.age() == ageBefore_ && !making_.lacks() ? Atlas::mostPages : 1;
        ageBefore_ = atlas_.age();
    }

    void enter(const Transform& toScreen, Color tint, std::string_view program) override;
    bool offScreen(const Transform& toScreen, Size size) const override;
    void picture(const PicturePtr& picture, const Rect& place, bool flipX, bool flipY) override;
    void part(const PicturePtr& picture, const Rect& pixels, const Rect& place) override;
    void nine(const PicturePtr& picture, const Rect& place, const Insets& fixed) override;
    void box(const Box& box, const Rect& place) override;
    void text(const TextBlock& block, const TextStyle& style, Vec2 lowerLeft) override;
    void triangles(const PicturePtr& picture, std::span<const Vertex2> corners) override;
    void clip(const Rect& inside) override;
    void unclip() override;
    void uniform(std::string_view name, std::span<const float> values) override;
    void sampler(std::string_view name, const PicturePtr& picture) override;
    bool load(std::string_view program) override { return programs_.load(program); }

private:
    struct Point {
        float x, y, w;
    };
    // A piece of a texture. v grows downwards.
    struct Piece {
        GLuint texture;  // 0 for the shared pages
        float left, top, right, bottom, page;
    };
    struct Values {
        std::vector<std::pair<std::string, std::vector<float>>> numbers;
        std::vector<std::pair<std::string, PicturePtr>> pictures;
    };
    struct Screen {  // one target in work
        explicit Screen(const Target& target) : batcher(target) {}
        Batcher batcher;
        std::vector<Bounds> clips{};  // each within the one before
        Transform transform{};
        Color tint{};
        std::uint32_t white{};  // the tint, packed
        bool light = false;
        int program = 0;
        int values = -1;
        bool valuesUsed = false;
    };

    Point place(double x, double y) const;
    static Bounds around(const Point* four);
    // Whether anything of it is seen; if an edge of the clip goes through it, the look is cut there.
    bool seen(const Bounds& bounds, Look& look);
    // The look of what is drawn there with the current program, or nothing when it is out of sight.
    std::optional<Look> lookAt(const Bounds& bounds, GLuint texture);
    std::uint32_t ink(Color color) const;    // with the current tint; light has no alpha
    bool onPixels(const Rect& place) const;  // upright, with all edges between two pixels
    Values& freshValues();

    // Empty when the picture isn't loaded yet (see Making).
    std::optional<Piece> locate(const PictureData& data);
    Piece onPage(const Spot& spot, float left, float top, float right, float bottom) const;  // parts of the spot
    bool sharesPages(const PictureData& frame) const;
    bool copyFrame(const PictureData& frame);  // these two: whether it is there now
    Piece whitePiece() const;
    bool upload(Pixels& pixels, bool whole);
    void paint(Pixels& seal, bool whole);
    void quad(const Piece& piece, const Rect& place, std::uint32_t below, std::uint32_t above);
    void glyphs(const TextBlock& block, Vec2 from, double size, double outline, Color color);
    void underline(const TextBlock& block, const TextStyle& style, Vec2 from);

    void makeRoom();  // sends all that reads the atlas, which may change then
    void send(Screen& screen);
    void sendBatch(const Batcher::Batch& batch, const Target& target);
    void sendValues(Program& program, const Values& values);

    Programs programs_;
    Making making_;
    Atlas atlas_;
    Letters letters_;
    GLuint corners_ = 0, layout_ = 0, numbers_ = 0, boxes_ = 0;
    std::vector<std::unique_ptr<Screen>> screens_, spare_;
    Screen* screen_ = nullptr;  // the innermost
    std::vector<Values> values_;
    std::vector<const Letters::Drawn*> found_;
    int drawCalls_ = 0;
    unsigned ageBefore_ = 0;  // of the atlas, when the window's picture began
    unsigned mayEmpty_ = 1;   // how many pages may be emptied in it before pictures get textures of their own
};

// The window's canvas, or nothing while there is none.
GlCanvas* windowCanvas();

}  // namespace stage

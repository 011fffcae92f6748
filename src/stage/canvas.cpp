/*
 * Turns drawing calls into quads for the batcher of the current screen. A picture call finds its
 * piece of a texture with locate(), maps its corners through the node's transform with place(),
 * takes their bounds with around() and asks lookAt() whether they are visible and which state they
 * need; then it fills the corners that the batcher hands out. Boxes go the same way, but send a
 * shape instead of a piece. enter() has to come first, because it sets the transform, tint and
 * program that the others read. A picture that cannot be loaded yet is left out.
 */
#include <cmath>
#include <cstddef>

#include "stage/gl_canvas.h"
#include "stage/seal.h"

namespace stage {
namespace {

constexpr int biggestShared = 640;     // larger pictures have a separate texture
constexpr int biggestFrame = 160;      // smaller frames of such pictures go into the shared pages, too
constexpr float largePicture = 40000;  // in square points of the target

}  // namespace

// ---- places

GlCanvas::Point GlCanvas::place(double x, double y) const {
    // x and y are not yet divided by w. around() divides them for its bounds, while the corners
    // carry w on to the program.
    const Transform& t = screen_->transform;
    return {static_cast<float>(t.a * x + t.c * y + t.tx), static_cast<float>(t.b * x + t.d * y + t.ty),
            static_cast<float>(t.px * x + t.py * y + t.pw)};
}

Bounds GlCanvas::around(const Point* four) {
    // Starts inside out, so that the first point sets all four sides.
    Bounds all{1e30f, 1e30f, -1e30f, -1e30f};
    for (int i = 0; i < 4; ++i) {
        if (four[i].w <= 0) return {-1e30f, -1e30f, 1e30f, 1e30f};  // behind the eye: it may reach anywhere
        const float x = four[i].w == 1 ? four[i].x : four[i].x / four[i].w;
        const float y = four[i].w == 1 ? four[i].y : four[i].y / four[i].w;
        all = {std::min(all.left, x), std::min(all.bottom, y), std::max(all.right, x), std::max(all.top, y)};
    }
    return all;
}

// Returns false when nothing would show. Sets look.cut only for a quad that crosses the edge of
// the clip: one that lies wholly inside keeps the empty cut and can share a batch with unclipped
// quads.
bool GlCanvas::seen(const Bounds& b, Look& look) {
    const Target& target = screen_->batcher.target();
    if (b.right <= 0 || b.top <= 0 || b.left >= target.size.width || b.bottom >= target.size.height) return false;
    if (screen_->clips.empty()) return true;
    const Bounds& clip = screen_->clips.back();
    if (b.right <= clip.left || b.top <= clip.bottom || b.left >= clip.right || b.bottom >= clip.top) return false;
    if (b.left >= clip.left && b.bottom >= clip.bottom && b.right <= clip.right && b.top <= clip.top) return true;
    const double wide = target.width / target.size.width, high = target.height / target.size.height;
    const auto pixel = [](double at, int whole) { return std::clamp(static_cast<int>(std::lround(at)), 0, whole); };
    const int left = pixel(clip.left * wide, target.width), right = pixel(clip.right * wide, target.width);
    const int low = pixel(clip.bottom * high, target.height), top = pixel(clip.top * high, target.height);
    // The cut counts from the first row of the target. With fromTop, a clip from 20 to 50 in a
    // target 100 pixels high starts at row 100 - 50 = 50 and is 30 high.
    look.cut = {left, target.fromTop ? target.height - top : low, right - left, top - low};
    // A clip thinner than a pixel can round to a width of 0, which a Look takes for no clipping at
    // all, so such a quad has to be dropped here.
    return look.cut.width > 0 && look.cut.height > 0;
}

bool GlCanvas::offScreen(const Transform& toScreen, Size size) const {
    // A node without a size is never reported as off screen.
    if (size.width <= 0 || size.height <= 0) return false;
    constexpr double spread = 40;  // points by which shadows and outlines reach beyond a node
    Point four[4];
    int i = 0;
    for (const Vec2 corner : {Vec2{0, 0}, Vec2{size.width, 0}, Vec2{size.width, size.height}, Vec2{0, size.height}}) {
        const double w = toScreen.px * corner.x + toScreen.py * corner.y + toScreen.pw;
        const Vec2 at = toScreen(corner);
        // The point counts as a finished place on the screen, so around() gets just the sign of w:
        // 1 keeps the point as it is, and -1 makes the bounds endless, so that a node reaching
        // behind the eye is not left out.
        four[i++] = {static_cast<float>(at.x), static_cast<float>(at.y), w > 0 ? 1.0f : -1.0f};
    }
    const Bounds b = around(four);
    const Size view = screen_->batcher.target().size;
    return b.right < -spread || b.top < -spread || b.left > view.width + spread || b.bottom > view.height + spread;
}

// Pushes the overlap with the clip around it, so seen() needs to look at the last entry alone. A
// turned rectangle clips to its upright bounds. Clips that do not meet give a right side left of
// the left one; no quad fits inside that, and the cut comes out with a negative size, so seen()
// refuses everything.
void GlCanvas::clip(const Rect& inside) {
    const Point four[4] = {place(inside.x, inside.y), place(inside.right(), inside.y),
                           place(inside.right(), inside.top()), place(inside.x, inside.top())};
    Bounds b = around(four);
    if (!screen_->clips.empty()) {
        const Bounds& outer = screen_->clips.back();
        b = {std::max(b.left, outer.left), std::max(b.bottom, outer.bottom), std::min(b.right, outer.right),
             std::min(b.top, outer.top)};
    }
    screen_->clips.push_back(b);
}

void GlCanvas::unclip() {
    if (!screen_->clips.empty()) screen_->clips.pop_back();
}

// ---- state

void GlCanvas::enter(const Transform& toScreen, Color tint, std::string_view program) {
    screen_->transform = toScreen;
    screen_->tint = tint;
    screen_->light = program == lightProgram;
    // ink() reads tint and light, so both have to be set before this.
    screen_->white = ink({});
    screen_->program = screen_->light ? 0 : programs_.named(program);
    // Uniforms of the node before do not carry over.
    screen_->values = -1;
}

// A colour without alpha covers nothing and is added.
std::uint32_t GlCanvas::ink(Color color) const {
    // Sending blends with source + target * (1 - alpha). With the top byte cleared, as from
    // 0xff204060 to 0x00204060, the target stays whole and the colour is added to it.
    const std::uint32_t packed = gl::pack(color * screen_->tint);
    return screen_->light ? packed & 0x00ffffffu : packed;
}

std::optional<Look> GlCanvas::lookAt(const Bounds& bounds, GLuint texture) {
    Look look{screen_->program, texture, screen_->values, {}};
    if (!seen(bounds, look)) return std::nullopt;
    // From here on a batch may hold this index, so freshValues() must no longer change the set. A
    // quad that is not seen leaves the set open.
    screen_->valuesUsed = true;
    return look;
}

// Gives a set of values that no quad uses yet. Once a quad has used the current one, it is copied
// and the copy is extended: uniform a, a quad, uniform b leave set 0 with a and set 1 with a and
// b. A name that is set twice stands in the list twice, and the later entry wins because
// sendValues() goes through it in order. The reference holds until the next set is added.
GlCanvas::Values& GlCanvas::freshValues() {
    if (screen_->values < 0 || screen_->valuesUsed) {
        values_.push_back(screen_->values < 0 ? Values{} : Values(values_[static_cast<std::size_t>(screen_->values)]));
        screen_->values = static_cast<int>(values_.size()) - 1;
        screen_->valuesUsed = false;
    }
    return values_[static_cast<std::size_t>(screen_->values)];
}

void GlCanvas::uniform(std::string_view name, std::span<const float> values) {
    freshValues().numbers.emplace_back(name, std::vector(values.begin(), values.end()));
}

void GlCanvas::sampler(std::string_view name, const PicturePtr& picture) {
    // Further pictures are bound as plain textures when the batch is sent, so this one needs a
    // texture of its own, not a spot on the shared pages.
    giveTexture(*picture->data->pixels);
    freshValues().pictures.emplace_back(name, picture);
}

// ---- pictures

std::optional<GlCanvas::Piece> GlCanvas::locate(const PictureData& data) {
    Pixels& pixels = *data.pixels;
    if (sharesPages(data)) {
        // A spot may be out of date, because its page can have been emptied since; holds() tells,
        // and the frame is then copied again.
        const bool there = data.spot && atlas_.holds(*data.spot);
        if (!there && !copyFrame(data)) return std::nullopt;
        // The spot holds this frame alone, not its sheet, so the piece is the whole spot.
        return onPage(*data.spot, 0, 0, 1, 1);
    }
    const bool whole = pixels.kind == Pixels::drawn || pixels.width > biggestShared || pixels.height > biggestShared ||
                       pixels.alone || programs_.wantsWhole(screen_->program);
    const bool there = whole ? pixels.texture != 0 : pixels.spot && atlas_.holds(*pixels.spot);
    if (!there && !upload(pixels, whole)) return std::nullopt;
    const auto x = static_cast<float>(data.x), y = static_cast<float>(data.y);
    const auto right = static_cast<float>(data.x + data.width), bottom = static_cast<float>(data.y + data.height);
    const auto width = static_cast<float>(pixels.width), height = static_cast<float>(pixels.height);
    pixels.wanted = true;
    // upload() may have set alone during this very call, after whole was worked out; then there is
    // a texture but no spot.
    if (whole || pixels.alone) return Piece{pixels.texture, x / width, y / height, right / width, bottom / height, 0};
    return onPage(*pixels.spot, x / width, y / height, right / width, bottom / height);
}

// Turns parts of a spot into texture coordinates. The middle, 0.5, of a spot at x 100 with a width
// of 50 is pixel 125, which across() scales to the page. Texture 0 in the result stands for the
// shared pages.
GlCanvas::Piece GlCanvas::onPage(const Spot& spot, float left, float top, float right, float bottom) const {
    const auto across = [&](float part) {
        return (static_cast<float>(spot.x) + part * static_cast<float>(spot.width)) * atlas_.across();
    };
    const auto down = [&](float part) {
        return (static_cast<float>(spot.y) + part * static_cast<float>(spot.height)) * atlas_.down();
    };
    return {0, across(left), down(top), across(right), down(bottom), static_cast<float>(spot.page)};
}

// Figures from many sheets walk among each other. On the shared pages they are drawn together.
bool GlCanvas::sharesPages(const PictureData& frame) const {
    const Pixels& sheet = *frame.pixels;
    // A frame of 96 by 128 from a sheet of 1024 by 1024 qualifies; one of 200 by 100 does not, and
    // is drawn from the texture of its sheet.
    return (sheet.width > biggestShared || sheet.height > biggestShared) && frame.width <= biggestFrame &&
           frame.height <= biggestFrame && sheet.kind == Pixels::file && !gl::halvesPictures() &&
           !programs_.wantsWhole(screen_->program);
}

// Loads the sheet into a texture of its own first, then copies the frame from there to a page
// within the graphics card. Returns false when the sheet cannot be loaded yet.
bool GlCanvas::copyFrame(const PictureData& frame) {
    if (!frame.pixels->texture && !upload(*frame.pixels, true)) return false;
    frame.pixels->wanted = true;
    GLuint reader = 0;
    glGenFramebuffers(1, &reader);
    const auto copy = [&] {
        // Bound anew for each try, because makeRoom() sends the waiting quads and that binds the
        // frames of their targets.
        glBindFramebuffer(GL_READ_FRAMEBUFFER, reader);
        glFramebufferTexture2D(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, frame.pixels->texture, 0);
        return atlas_.copyFrom(frame.x, frame.y, frame.width, frame.height);
    };
    while (!(frame.spot = copy())) makeRoom();
    glDeleteFramebuffers(1, &reader);
    return true;
}

GlCanvas::Piece GlCanvas::whitePiece() const {
    const Spot& white = atlas_.white();
    // All four sides are the same point within the white spot, so a plain colour is drawn like a
    // picture from the pages and can share a batch with pictures.
    const float x = static_cast<float>(white.x + 2) * atlas_.across(),
                y = static_cast<float>(white.y + 2) * atlas_.down();
    return {0, x, y, x, y, static_cast<float>(white.page)};
}

bool GlCanvas::upload(Pixels& pixels, bool whole) {
    if (pixels.kind == Pixels::seal) {
        // Painting a seal counts as making, too. When it is not allowed now, the picture stays
        // missing and a later drawing asks again.
        if (!making_.allows()) return false;
        making_.whole([&] { paint(pixels, whole); });
        return true;
    }
    std::optional<Bitmap> image = making_.read(pixels, whole);
    if (!image) return false;
    while (!whole && !(pixels.spot = atlas_.put(image->width, image->height, image->pixels.data()))) {
        // A new scene may empty all pages. A frame that follows an emptying, or that stands in for an unfinished one,
        // may empty only one. Then the picture gets a texture of its own: otherwise a scene that needs a little more
        // than all pages would load for ever.
        if (atlas_.age() - ageBefore_ >= mayEmpty_) {
            whole = pixels.alone = true;
            // Only an image with a single level needs this before it becomes a texture of its own.
            if (image->levels == 1) addLevels(*image);
        } else {
            makeRoom();
        }
    }
    if (whole) pixels.texture = gl::makeTexture(image->width, image->height, image->pixels.data(), image->levels);
    return true;
}

void GlCanvas::paint(Pixels& seal, bool whole) {
    // Takes as many pixels as the node has on the screen, with an empty edge that keeps neighbours away.
    const Target& around = screens_.front()->batcher.target();
    // A window of 1600 pixels for 800 points gives 2, so a seal with a width of 100 is painted
    // with 200 pixels a side, in a texture of 202.
    const double scale = std::clamp(around.width / around.size.width, 1.0, 4.0);
    const int side = std::min(static_cast<int>(std::ceil(seal.width * scale)), biggestShared), edged = side + 2;
    const GLuint texture = gl::makeTexture(edged, edged);
    GLuint frame = 0;
    glGenFramebuffers(1, &frame);
    glBindFramebuffer(GL_FRAMEBUFFER, frame);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);

    // Opens a screen within the current one. The view starts at 1, 1 and spares the outermost
    // pixels, which the clearing leaves transparent. end() has to come before the copying below,
    // because until then the quads are merely collected.
    begin({frame, 1, 1, side, side, {sealSize, sealSize}, true}, {0, 0, 0, 0});
    enter({}, {}, "");
    paintSeal(*this, seal.path);
    end();

    glBindFramebuffer(GL_READ_FRAMEBUFFER, frame);
    if (whole) {
        seal.texture = gl::makeTexture(side, side);
        glCopyTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, 1, 1, side, side);
    } else {
        while (!(seal.spot = atlas_.copy(edged, edged))) {
            makeRoom();
            // makeRoom() has bound the frames of the open screens, and the copy reads from
            // whichever is bound.
            glBindFramebuffer(GL_READ_FRAMEBUFFER, frame);
        }
        // Moves the spot inside its empty edge: 202 pixels from x 10 become 200 from x 11.
        seal.spot->x += 1, seal.spot->y += 1;
        seal.spot->width = seal.spot->height = side;
    }
    glDeleteFramebuffers(1, &frame);
    glDeleteTextures(1, &texture);
}

void GlCanvas::quad(const Piece& piece, const Rect& at, std::uint32_t below, std::uint32_t above) {
    const Point four[4] = {place(at.x, at.y), place(at.right(), at.y), place(at.right(), at.top()),
                           place(at.x, at.top())};
    const Bounds bounds = around(four);
    auto look = lookAt(bounds, piece.texture);
    if (!look) return;
    // 250 by 200 points is large, 200 by 200 is not yet. A picture with its own texture is kept
    // apart from boxes by that texture already.
    look->large = !piece.texture && (bounds.right - bounds.left) * (bounds.top - bounds.bottom) > largePicture;
    Corner* to = screen_->batcher.room(*look, bounds, 1);
    to[0] = {four[0].x, four[0].y, four[0].w, piece.left, piece.bottom, piece.page, below};
    to[1] = {four[1].x, four[1].y, four[1].w, piece.right, piece.bottom, piece.page, below};
    to[2] = {four[2].x, four[2].y, four[2].w, piece.right, piece.top, piece.page, above};
    to[3] = {four[3].x, four[3].y, four[3].w, piece.left, piece.top, piece.page, above};
}

void GlCanvas::picture(const PicturePtr& picture, const Rect& place, bool flipX, bool flipY) {
    std::optional<Piece> piece = locate(*picture->data);
    if (!piece) return;
    if (flipX) std::swap(piece->left, piece->right);
    if (flipY) std::swap(piece->top, piece->bottom);
    quad(*piece, place, screen_->white, screen_->white);
}

// Maps points of the picture, counted from its lower left corner, onto the located piece. If the
// piece runs from 0.25 to 0.75 and the picture is 100 wide, x 50 gives 0.5. Vertically it starts
// from piece.bottom, because texture rows run downwards.
void GlCanvas::part(const PicturePtr& picture, const Rect& pixels, const Rect& place) {
    const std::optional<Piece> whole = locate(*picture->data);
    if (!whole) return;
    const auto across = [&](double x) {
        return whole->left + (whole->right - whole->left) * static_cast<float>(x / picture->size.width);
    };
    const auto up = [&](double y) {
        return whole->bottom + (whole->top - whole->bottom) * static_cast<float>(y / picture->size.height);
    };
    quad({whole->texture, across(pixels.x), up(pixels.top()), across(pixels.right()), up(pixels.y), whole->page}, place,
         screen_->white, screen_->white);
}

void GlCanvas::nine(const PicturePtr& picture, const Rect& place, const Insets& fixed) {
    // The fixed edges shrink when the place is too small for them.
    const double across = std::min(1.0, place.width / std::max(fixed.left + fixed.right, 1e-9));
    const double up = std::min(1.0, place.height / std::max(fixed.bottom + fixed.top, 1e-9));
    const Size size = picture->size;
    const double fromX[] = {0, fixed.left, size.width - fixed.right, size.width};
    const double fromY[] = {0, fixed.bottom, size.height - fixed.top, size.height};
    const double toX[] = {place.x, place.x + fixed.left * across, place.right() - fixed.right * across, place.right()};
    const double toY[] = {place.y, place.y + fixed.bottom * up, place.top() - fixed.top * up, place.top()};
    for (int y = 0; y < 3; ++y)
        for (int x = 0; x < 3; ++x) {
            const Rect to{toX[x], toY[y], toX[x + 1] - toX[x], toY[y + 1] - toY[y]};
            if (to.width <= 0 || to.height <= 0) continue;
            part(picture, {fromX[x], fromY[y], fromX[x + 1] - fromX[x], fromY[y + 1] - fromY[y]}, to);
        }
}

void GlCanvas::triangles(const PicturePtr& picture, std::span<const Vertex2> corners) {
    // One or two corners left over at the end are ignored.
    const std::size_t count = corners.size() / 3;
    const std::optional<Piece> piece = picture ? locate(*picture->data) : whitePiece();
    if (!piece) return;
    // A triangle is a quad with two equal corners.
    for (std::size_t i = 0; i < count; ++i) {
        const Vertex2* from = &corners[i * 3];
        Point four[4];
        // Takes corners 0, 1, 2, 2. The second half of the quad then has no area and draws
        // nothing.
        for (int k = 0; k < 4; ++k) four[k] = place(from[std::min(k, 2)].place.x, from[std::min(k, 2)].place.y);
        const Bounds bounds = around(four);
        const auto look = lookAt(bounds, piece->texture);
        if (!look) continue;
        Corner* to = screen_->batcher.room(*look, bounds, 1);
        for (int k = 0; k < 4; ++k) {
            const Vertex2& corner = from[std::min(k, 2)];
            to[k] = {four[k].x,
                     four[k].y,
                     four[k].w,
                     piece->left + (piece->right - piece->left) * static_cast<float>(corner.uv.x),
                     piece->bottom + (piece->top - piece->bottom) * static_cast<float>(corner.uv.y),
                     piece->page,
                     ink(corner.color)};
        }
    }
}

// ---- boxes

void GlCanvas::box(const Box& box, const Rect& at) {
    if (at.width <= 0 || at.height <= 0) return;
    // A plain box whose edges fall on whole pixels needs no soft edges, so it can go out as a
    // white piece without taking one of the batch's places for boxes.
    if (box.radius == 0 && box.border == 0 && box.inset == 0 && box.shadow == 0 && onPixels(at))
        return quad(whitePiece(), at, ink(box.bottom), ink(box.top));

    // The quad includes the shadow, and one more pixel for soft edges.
    const double scale = std::max(1e-3, std::hypot(screen_->transform.a, screen_->transform.b));
    const double pixel = 1 / scale, spread = box.shadow;
    // A shadow of 10 shifted right by 4 reaches 6 to the left and 14 to the right, each plus the
    // margin. A shift larger than the shadow leaves just the margin on the far side.
    const auto reach = [&](double away) { return pixel + (spread > 0 ? std::max(0.0, spread + away) : 0); };
    const Rect all{at.x - reach(-box.shadowOffset.x), at.y - reach(-box.shadowOffset.y),
                   at.width + reach(-box.shadowOffset.x) + reach(box.shadowOffset.x),
                   at.height + reach(-box.shadowOffset.y) + reach(box.shadowOffset.y)};
    const Vec2 corners[4] = {{all.x, all.y}, {all.right(), all.y}, {all.right(), all.top()}, {all.x, all.top()}};
    Point four[4];
    for (int i = 0; i < 4; ++i) four[i] = place(corners[i].x, corners[i].y);
    // The soft edge hides nothing, so things close beside the box may still be sent earlier.
    const auto fringe = static_cast<float>(spread > 0 ? 0 : 1);
    Bounds bounds = around(four);
    bounds = {bounds.left + fringe, bounds.bottom + fringe, bounds.right - fringe, bounds.top - fringe};
    const auto look = lookAt(bounds, 0);
    if (!look) return;

    // Packs without ink(), so a light keeps its alpha here; the light field of the shape tells the
    // program about it instead. Parts that are not used get 0.
    const auto color = [&](bool used, Color color) { return used ? gl::pack(color * screen_->tint) : 0; };
    // The radius stops at half the shorter side: 50 on a box of 100 by 20 becomes 10. The shadow
    // never goes below 0.001, even when there is none.
    const BoxShape shape{
        .halfX = static_cast<float>(at.width / 2),
        .halfY = static_cast<float>(at.height / 2),
        .radius = static_cast<float>(std::min(box.radius, std::min(at.width, at.height) / 2)),
        .border = static_cast<float>(box.border),
        .inset = static_cast<float>(box.inset),
        .shadow = static_cast<float>(std::max(spread, 1e-3)),
        .shiftX = static_cast<float>(box.shadowOffset.x),
        .shiftY = static_cast<float>(box.shadowOffset.y),
        .top = color(true, box.top),
        .bottom = color(true, box.bottom),
        .borderColor = color(box.border > 0, box.borderColor),
        .insetColor = color(box.inset > 0, box.insetColor),
        .shadowColor = color(spread > 0, box.shadowColor),
        .light = screen_->light,
    };
    const auto [to, page] = screen_->batcher.room(*look, bounds, shape);
    const Vec2 middle{at.x + at.width / 2, at.y + at.height / 2};
    // The corners carry their distance from the middle in place of texture coordinates, and no
    // tint, because the colours are in the shape.
    for (int i = 0; i < 4; ++i)
        to[i] = {four[i].x,
                 four[i].y,
                 four[i].w,
                 static_cast<float>(corners[i].x - middle.x),
                 static_cast<float>(corners[i].y - middle.y),
                 page,
                 0};
}

// Tells whether all four edges fall on whole pixels, within 0.02. With two pixels to a point, an
// edge at 10.5 lands on pixel 21 and passes, while 10.25 lands on 20.5 and fails. Turned, slanted
// or tilted planes fail at once.
bool GlCanvas::onPixels(const Rect& at) const {
    const Transform& t = screen_->transform;
    if (!t.flat() || t.b != 0 || t.c != 0) return false;
    const Target& target = screen_->batcher.target();
    const double wide = target.width / target.size.width, high = target.height / target.size.height;
    const auto whole = [](double pixels) { return std::abs(pixels - std::round(pixels)) < 0.02; };
    return whole((t.a * at.x + t.tx) * wide) && whole((t.a * at.right() + t.tx) * wide) &&
           whole((t.d * at.y + t.ty) * high) && whole((t.d * at.top() + t.ty) * high);
}

}  // namespace stage

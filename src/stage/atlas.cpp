/*
 * Packs small pictures and glyphs into the layers of one texture, with a skyline for each page
 * that tells where the next piece can go. put(), copy() and copyFrom() get their place through
 * find() and fit(), and return nothing when no page has room. resize() keeps stored pixels where
 * they are, while emptyNext() gives up a page and raises the age, by which holds() recognises lost
 * spots.
 */
#include "stage/atlas.h"

#include <cstring>

namespace stage {

Atlas::Atlas() {
    // The texture must exist before emptyNext(), which uploads the white pixels.
    resize(side / 4, 1);
    emptyNext();
}

void Atlas::emptyNext() {
    // Only this method raises the age, so it is still 1 when the atlas has reached four pages. The
    // turn then goes 1, 2, 3, 0.
    const std::size_t page = age_ % pages_.size();
    pages_[page].assign(1, {0, 0, side});
    emptied_[page] = ++age_;
    // The white spot must always be valid, so it is stored again when its own page was emptied.
    // That page has room now, so put() finds a place.
    if (holds(white_)) return;
    const std::vector<std::uint32_t> white(16, 0xffffffffu);
    white_ = *put(4, 4, white.data());
}

void Atlas::makeRoom() {
    const int pages = static_cast<int>(pages_.size());
    // A changed pixel format comes first, since find() refuses every piece until the texture is
    // rebuilt. After that the height goes 512, 1024, 2048, and then the pages 1, 2, 4.
    if (half_ != gl::halvesPictures()) return resize(height_, pages);
    if (height_ < side) return resize(height_ * 2, pages);
    if (pages < mostPages) return resize(height_, pages * 2);
    emptyNext();
}

void Atlas::growWhole() {
    if (height_ < side || pages_.size() < mostPages) resize(side, mostPages);
}

// Keeps the places of everything that the atlas holds.
void Atlas::resize(int height, int pages) {
    half_ = gl::halvesPictures();
    GLuint fresh = 0;
    glGenTextures(1, &fresh);
    glBindTexture(GL_TEXTURE_2D_ARRAY, fresh);
    glTexStorage3D(GL_TEXTURE_2D_ARRAY, 1, half_ ? GL_RGBA4 : GL_RGBA8, side, height, pages);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    if (texture_) {
        GLint before = 0;
        glGetIntegerv(GL_READ_FRAMEBUFFER_BINDING, &before);
        GLuint frame = 0;
        glGenFramebuffers(1, &frame);
        glBindFramebuffer(GL_READ_FRAMEBUFFER, frame);
        for (std::size_t page = 0; page < pages_.size(); ++page) {
            glFramebufferTextureLayer(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, texture_, 0, static_cast<GLint>(page));
            // height_ is still the old height here. Pixel positions stay the same, but down()
            // changes with the height, so texture coordinates must be worked out anew.
            glCopyTexSubImage3D(GL_TEXTURE_2D_ARRAY, 0, 0, 0, static_cast<GLint>(page), 0, 0, side, height_);
        }
        glBindFramebuffer(GL_READ_FRAMEBUFFER, static_cast<GLuint>(before));
        glDeleteFramebuffers(1, &frame);
        glDeleteTextures(1, &texture_);
    }
    texture_ = fresh;
    height_ = height;
    // Existing pages keep their skylines, and new ones begin as a single flat step.
    pages_.resize(static_cast<std::size_t>(pages), {{0, 0, side}});
}

// Finds the lowest free place for a piece.
std::optional<Spot> Atlas::fit(Skyline& skyline, int width, int height) const {
    // One more than the page's height, so that a piece ending exactly at the limit is still
    // accepted.
    int best = height_ + 1;
    std::size_t at = 0;
    for (std::size_t i = 0; i < skyline.size() && skyline[i].x + width <= side; ++i) {
        int top = 0, covered = 0;
        // The steps cover the full width without gaps, so k stays in range while the piece ends
        // within the side.
        for (std::size_t k = i; covered < width; ++k) {
            top = std::max(top, skyline[k].top);
            covered += skyline[k].width;
        }
        if (top + height < best) best = top + height, at = i;
    }
    if (best > height_) return std::nullopt;

    const Spot spot{0, skyline[at].x, best - height, width, height};
    const int right = spot.x + width;
    std::size_t end = at;
    while (end < skyline.size() && skyline[end].x + skyline[end].width <= right) ++end;
    // Cuts the step that the piece covers only partly. A 6 by 6 piece on an empty page turns {0,
    // 0, 2048} into {0, 6, 6} and {6, 0, 2042}.
    if (end < skyline.size() && skyline[end].x < right) {
        skyline[end].width -= right - skyline[end].x;
        skyline[end].x = right;
    }
    skyline.erase(skyline.begin() + static_cast<long>(at), skyline.begin() + static_cast<long>(end));
    skyline.insert(skyline.begin() + static_cast<long>(at), {spot.x, best, width});
    return spot;
}

std::optional<Spot> Atlas::find(int width, int height) {
    // Acts as if full, so that the caller's makeRoom() rebuilds the texture in the new format.
    if (half_ != gl::halvesPictures()) return std::nullopt;
    for (std::size_t page = 0; page < pages_.size(); ++page)
        if (auto spot = fit(pages_[page], width, height)) {
            spot->page = static_cast<int>(page);
            spot->age = age_;
            return spot;
        }
    return std::nullopt;
}

std::optional<Spot> Atlas::put(int width, int height, const void* pixels) {
    // Two more each way make room for the edge. The white 4 by 4 piece takes 6 by 6, and the
    // returned spot is the inner part.
    auto spot = find(width + 2, height + 2);
    if (!spot) return spot;
    const auto* from = static_cast<const std::uint32_t*>(pixels);
    std::vector<std::uint32_t> edged(static_cast<std::size_t>(spot->width * spot->height));
    for (int y = 0; y < spot->height; ++y) {
        const std::uint32_t* row = from + static_cast<std::ptrdiff_t>(std::clamp(y - 1, 0, height - 1)) * width;
        std::uint32_t* to = edged.data() + static_cast<std::ptrdiff_t>(y) * spot->width;
        to[0] = row[0];
        std::memcpy(to + 1, row, static_cast<std::size_t>(width) * 4);
        to[width + 1] = row[width - 1];
    }
    glBindTexture(GL_TEXTURE_2D_ARRAY, texture_);
    const auto send = [&](GLenum type, const void* rows) {
        glTexSubImage3D(GL_TEXTURE_2D_ARRAY, 0, spot->x, spot->y, spot->page, spot->width, spot->height, 1, GL_RGBA,
                        type, rows);
    };
    if (half_) {
        // Rows of 16-bit pixels with an odd width don't end on 4 bytes, so the default alignment
        // would misread them.
        glPixelStorei(GL_UNPACK_ALIGNMENT, 2);
        send(GL_UNSIGNED_SHORT_4_4_4_4, gl::halved(edged.data(), spot->width, spot->height, false).data());
        glPixelStorei(GL_UNPACK_ALIGNMENT, 4);
    } else {
        send(GL_UNSIGNED_BYTE, edged.data());
    }
    return Spot{spot->page, spot->x + 1, spot->y + 1, width, height, age_};
}

std::optional<Spot> Atlas::copy(int width, int height) {
    auto spot = find(width, height);
    if (!spot) return spot;
    glBindTexture(GL_TEXTURE_2D_ARRAY, texture_);
    glCopyTexSubImage3D(GL_TEXTURE_2D_ARRAY, 0, spot->x, spot->y, spot->page, 0, 0, width, height);
    return spot;
}

std::optional<Spot> Atlas::copyFrom(int x, int y, int width, int height) {
    // Storing zeros first leaves the edge transparent, and put() leaves the texture bound for the
    // copy.
    const std::vector<std::uint32_t> empty(static_cast<std::size_t>(width * height));
    const auto spot = put(width, height, empty.data());
    if (spot) glCopyTexSubImage3D(GL_TEXTURE_2D_ARRAY, 0, spot->x, spot->y, spot->page, x, y, width, height);
    return spot;
}

}  // namespace stage

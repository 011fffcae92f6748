/*
 * Turns pictures of 32 bits per pixel into 16 bits, with optional dithering. setPictureDepth()
 * sets two flags shared by the whole program: halvesPictures() reports the first, and halved()
 * reads only the second, so its caller decides whether to convert.
 */
#include "stage/picture_depth.h"

#include <algorithm>

#include "stage/gl.h"

namespace stage {
namespace {

bool isHalf = false, isDithered = false;

}  // namespace

void setPictureDepth(bool half, bool dithered) {
    isHalf = half;
    isDithered = dithered;
}

bool gl::halvesPictures() { return isHalf; }

std::vector<std::uint16_t> gl::halved(const std::uint32_t* pixels, int width, int height, bool opaque) {
    constexpr int withAlpha[] = {4, 4, 4, 4}, withoutAlpha[] = {5, 6, 5, 0};
    const auto& bits = opaque ? withoutAlpha : withAlpha;
    std::vector<std::uint16_t> result(static_cast<std::size_t>(width) * height);
    // Channels are packed from the top down: 5, 6, 5 bits put red at 11, green at 5 and blue at 0.
    int shift = 16;
    for (int part = 0; part < 4; ++part) {
        if (!bits[part]) continue;
        shift -= bits[part];
        const int most = (1 << bits[part]) - 1;
        // The error of each pixel is spread over the following pixels in sixteenths, so that an area keeps its colour.
        std::vector<int> here(static_cast<std::size_t>(width) + 2), below(here.size());
        for (std::size_t i = 0; i < result.size(); ++i) {
            const std::size_t x = i % static_cast<std::size_t>(width);
            if (x == 0) {
                here.swap(below);
                std::ranges::fill(below, 0);
            }
            // Entry x + 1 belongs to pixel x, so the neighbours at both edges need no test. Adding
            // 8 rounds the sixteenths.
            const int wanted = static_cast<int>(pixels[i] >> 8 * part & 0xff) + ((here[x + 1] + 8) >> 4);
            const int step = std::clamp((wanted * most + 127) / 255, 0, most);
            result[i] |= static_cast<std::uint16_t>(step << shift);
            if (!isDithered) continue;
            // With 4 bits, 100 becomes step 6, which shows as 102. The missing -2 sends -14
            // sixteenths to the right, so the next pixel aims 1 lower.
            const int missing = wanted - step * 255 / most;
            here[x + 2] += missing * 7;
            below[x] += missing * 3;
            below[x + 1] += missing * 5;
            below[x + 2] += missing;
        }
    }
    return result;
}

}  // namespace stage

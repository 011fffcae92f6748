/*
 * Paints a shaded tile and centres on it the first letter of the last part of the path, so
 * "ui/hero.png" shows "h", and a path with no name shows "?".
 */
#include "stage/seal.h"

#include "stage/canvas.h"

namespace stage {
namespace {

std::string initial(std::string_view path) {
    // Without a slash, npos + 1 wraps to 0 and the whole path is taken.
    const std::u32string name = decode(path.substr(path.rfind('/') + 1));
    if (name.empty()) return "?";
    const char32_t letter = name.front();
    return encode({&letter, 1});
}

}  // namespace

void paintSeal(Canvas& canvas, std::string_view path) {
    constexpr double side = sealSize;
    canvas.box({.top = {0x7a, 0x74, 0x69},
                .bottom = {0x5f, 0x5b, 0x52},
                .radius = 9,
                .inset = 6,
                .insetColor = {255, 255, 255, 120}},
               {0, 0, side, side});
    const TextStyle style{.font = "title", .size = 63, .color = {0xff, 0xf7, 0xe0}};
    const TextBlock letter = layOut(initial(path), style);
    canvas.text(letter, style, {(side - letter.size.width) / 2, (side - letter.size.height) / 2});
}

}  // namespace stage

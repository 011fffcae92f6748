#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "stage/geometry.h"

// What stands in for a picture that has no file: one or two brushed characters on a coloured tile, chosen by the
// picture's path in res/art/seals/*.json. Without a colour there is no tile: icons of things bring a ground of their
// own.
namespace stage {

class Canvas;

struct Seal {
    std::string text;
    std::optional<Color> color{};
    double size = 96;
};

Seal sealFor(std::string_view path);
void forgetSeals();  // the tables are read anew at the next use

// Paints it from the canvas's origin on, `size` points wide.
void paintSeal(Canvas& canvas, const Seal& seal);

}  // namespace stage

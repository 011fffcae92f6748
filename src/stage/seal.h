#pragma once
#include <string>
#include <string_view>

#include "stage/geometry.h"

// What stands in for a picture that has no file: a coloured tile with one or two brushed characters, chosen by the
// picture's path in res/art/seals/*.json.
namespace stage {

class Canvas;

struct Seal {
    std::string text;
    Color color;
    double size = 96;
};

Seal sealFor(std::string_view path);
void forgetSeals();  // the tables are read anew at the next use

// Paints it from the canvas's origin on, `size` points wide.
void paintSeal(Canvas& canvas, const Seal& seal);

}  // namespace stage

#pragma once
#include <string_view>

// What stands in for a picture that has no file: a plain tile with the first letter of its name.
namespace stage {

class Canvas;

constexpr int sealSize = 96;

// Paints it from the canvas's origin on.
void paintSeal(Canvas& canvas, std::string_view path);

}  // namespace stage

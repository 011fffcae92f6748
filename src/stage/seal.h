#pragma once
#include <string_view>

// Replaces a picture that has no file: a plain tile with the first letter of its name.
namespace stage {

class Canvas;

constexpr int sealSize = 96;

// Paints the seal at the canvas's origin.
void paintSeal(Canvas& canvas, std::string_view path);

}  // namespace stage

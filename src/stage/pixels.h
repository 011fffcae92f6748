#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "stage/atlas.h"
#include "stage/picture.h"

// The pixels of a picture, from one file, one seal or one drawing, and their place on the graphics card.
namespace stage {

struct Bitmap {
    int width{}, height{};
    std::vector<std::uint32_t> pixels;  // rows from the top, premultiplied, followed by the smaller mipmap levels
    int levels = 1;
};

struct Pixels {
    enum Kind { file, seal, drawn } kind = file;
    std::string path;  // path of the file on disk, or of the missing picture that a seal replaces
    int width{}, height{};
    std::optional<Spot> spot;  // place in the atlas
    // Separate texture for large and drawn pictures, and for those that a program reads whole.
    GLuint texture = 0;
    bool alone = false;   // whether the atlas had no room for it beside everything else on the screen
    bool wanted = false;  // whether its texture was read since the last releaseIdleTextures()

    Pixels() = default;
    Pixels(const Pixels&) = delete;
    ~Pixels();
};

// A frame is a part of a sheet's pixels.
struct PictureData {
    std::shared_ptr<Pixels> pixels;
    int x{}, y{}, width{}, height{};     // from the upper left corner
    mutable std::optional<Spot> spot{};  // place in the atlas of a small frame of a large sheet
};

// Reads the pixels of a file. An unreadable file is logged and gives a plain tile of that size.
Bitmap loadImage(const std::string& path, int width, int height);

// Adds ever smaller copies down to a single pixel, so that the picture also looks good when it is drawn much smaller.
// The graphics card could do this, but a software renderer needs longer than a frame.
void addLevels(Bitmap& image);

PicturePtr wholePicture(std::string path, std::shared_ptr<Pixels> pixels);

}  // namespace stage

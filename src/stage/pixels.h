#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "stage/atlas.h"
#include "stage/picture.h"

// What stands behind a picture: pixels that come from one file, one seal or one drawing, and where the card has them.
namespace stage {

struct Bitmap {
    int width{}, height{};
    std::vector<std::uint32_t> pixels;  // rows from the top, premultiplied; behind them those of the smaller levels
    int levels = 1;
};

struct Pixels {
    enum Kind { file, seal, drawn } kind = file;
    std::string path;  // of the file on disk, or of the missing picture that the seal stands for
    int width{}, height{};
    std::optional<Spot> spot;  // in the atlas
    GLuint texture = 0;        // of its own: for what is big, drawn, or read whole by a program
    bool alone = false;        // it found no room in the atlas beside all else on the screen
    bool wanted = false;       // its own texture was read since releaseIdleTextures() last looked

    Pixels() = default;
    Pixels(const Pixels&) = delete;
    ~Pixels();
};

// A frame is a part of a sheet's pixels.
struct PictureData {
    std::shared_ptr<Pixels> pixels;
    int x{}, y{}, width{}, height{};     // from the upper left corner
    mutable std::optional<Spot> spot{};  // of a small frame of a large sheet
};

// The pixels of a file; one that can't be read is named in the log and comes as a plain tile of that size.
Bitmap loadImage(const std::string& path, int width, int height);

// Adds ever smaller copies down to a single pixel, so that the picture also looks good when drawn much smaller. The
// card could do it, but a software renderer takes longer than a frame.
void addLevels(Bitmap& image);

PicturePtr wholePicture(std::string path, std::shared_ptr<Pixels> pixels);

}  // namespace stage

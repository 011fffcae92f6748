#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "stage/geometry.h"

// Pictures by their path under the search paths ("item/51001.png"). Their size is known at once. Their pixels go to the
// graphics card when they are first drawn, small ones into shared pages. A path without a file gives a seal.
namespace stage {

struct PictureData;  // the location of the pixels, known only to the canvas

struct Picture {
    std::string path;
    Size size;
    std::shared_ptr<PictureData> data;
};
using PicturePtr = std::shared_ptr<const Picture>;

// A node that shows one picture and can be given another one, as frame animations need.
class PictureHolder {
public:
    virtual const PicturePtr& picture() const = 0;
    virtual void setPicture(PicturePtr picture) = 0;

protected:
    ~PictureHolder() = default;
};

PicturePtr picture(std::string_view path);
bool pictureExists(std::string_view path);  // true for a file or a frame of a loaded sheet, false for a seal

// Loads a sheet: a PNG with a list of named frames beside it ("worldmap/map_build_1" with .json and .png). picture()
// then also finds its frames. Returns false when there is no such sheet.
bool loadSheet(std::string_view name);

// Releases pictures that no node holds. Files that changed on disk are read again after forgetPictures().
void dropUnusedPictures();
void forgetPictures();

// The paths that have fallen back to a seal so far, for the report of the picture check.
std::vector<std::string> sealedPictures();

}  // namespace stage

#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "stage/geometry.h"

// Pictures by their path under the search paths ("item/51001.png"). Their size is known at once; their pixels go to the
// graphics card when they are first drawn, small ones into shared pages. A path without a file gives its seal.
namespace stage {

struct PictureData;  // where the pixels are; only the canvas looks inside

struct Picture {
    std::string path;
    Size size;
    std::shared_ptr<PictureData> data;
};
using PicturePtr = std::shared_ptr<const Picture>;

// A node that shows one picture and can be given another: what frame animations need.
class PictureHolder {
public:
    virtual const PicturePtr& picture() const = 0;
    virtual void setPicture(PicturePtr picture) = 0;

protected:
    ~PictureHolder() = default;
};

PicturePtr picture(std::string_view path);
bool pictureExists(std::string_view path);  // as a file or as a frame of a loaded sheet: a seal is no file

// A sheet is a PNG with a list of named frames beside it ("worldmap/map_build_1" with .json and .png). Its frames are
// found by picture() from then on. False when there is none.
bool loadSheet(std::string_view name);

// Lets go what no node holds. Files that changed on disk are read anew after forgetPictures().
void dropUnusedPictures();
void forgetPictures();

// The paths that fell back to a seal so far, for the report of the picture check.
std::vector<std::string> sealedPictures();

}  // namespace stage

#pragma once
#include "stage/node.h"
#include "stage/picture.h"
#include "stage/widgets/skin.h"

namespace stage {

// A picture by its path.
class Image : public Node, public PictureHolder {
public:
    enum class Fit {
        own,      // the image takes the size of each new picture
        inside,   // the image keeps its size; the picture is centred in it, as large as it fits undistorted
        stretch,  // the image keeps its size and the picture fills it
    };

    explicit Image(std::string_view path = {}) { setPath(path); }

    const std::string& path() const { return look_.path; }
    void setPath(std::string_view path);  // empty: shows nothing
    void setPicture(PicturePtr picture) override;
    const PicturePtr& picture() const override { return look_.picture; }

    // Once a size was set from outside, the image keeps it and fits pictures into it.
    void setSize(Size size) override;
    void setFit(Fit fit);
    void setFixedEdges(const Insets& fixed);  // nine-slice: these edges of the picture keep their size
    void setFlip(bool x, bool y);
    void setGrey(bool grey) { setShader(grey ? greyShader : ""); }

protected:
    void draw(Canvas& canvas) override;
    NodePtr copy() const override;

private:
    struct Look {
        std::string path;
        PicturePtr picture;
        Insets fixed;
        Fit fit = Fit::own;
        bool flipX = false, flipY = false;
    } look_;
};

}  // namespace stage

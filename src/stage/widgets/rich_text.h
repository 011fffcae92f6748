#pragma once
#include "stage/canvas.h"
#include "stage/node.h"

namespace stage {

// A piece of a rich text: letters in one style, a picture among them, or the end of a line.
struct RichPart {
    enum class Kind { text, picture, newLine };
    Kind kind = Kind::text;
    std::string text{};  // or the path of the picture
    TextStyle style{};
    Size size{};  // of the picture; its own when 0
    int tag = 0;

    static RichPart newLine(int tag = 0) { return {.kind = Kind::newLine, .tag = tag}; }
    static RichPart picture(std::string path, Size size = {}, int tag = 0) {
        return {.kind = Kind::picture, .text = std::move(path), .size = size, .tag = tag};
    }
};

// Parts that run on in lines as wide as the node (width 0: no limit). The node keeps its size whatever the parts take.
class RichText : public Node {
public:
    void setParts(std::vector<RichPart> parts);
    void addPart(RichPart part);
    const std::vector<RichPart>& parts() const { return parts_; }

    void setSize(Size size) override;
    void setAlign(Vec2 align);  // of the lines: 0 left or bottom, 1 right or top; never above the node's top
    Size textSize() const;      // what the parts take, laid out now if need be

protected:
    void draw(Canvas& canvas) override;
    NodePtr copy() const override;

private:
    struct Run {  // what one part puts on one line
        std::size_t part;
        TextBlock block;
        Rect place;  // from the upper left corner, downwards negative
    };
    void layOutParts() const;

    std::vector<RichPart> parts_;
    Vec2 align_{0, 1};
    mutable std::vector<Run> runs_;
    mutable Size textSize_;
    mutable bool current_ = false;
};

}  // namespace stage

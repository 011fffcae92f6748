#pragma once
#include "stage/canvas.h"
#include "stage/node.h"

namespace stage {

// A piece of a rich text: letters in one style, a picture among them, or the end of a line.
struct RichPart {
    enum class Kind { text, picture, newLine };
    Kind kind = Kind::text;
    std::string text{};  // for a picture: its path
    TextStyle style{};
    Size size{};  // size of a picture; 0 for its own size
    int tag = 0;

    static RichPart newLine(int tag = 0) { return {.kind = Kind::newLine, .tag = tag}; }
    static RichPart picture(std::string path, Size size = {}, int tag = 0) {
        return {.kind = Kind::picture, .text = std::move(path), .size = size, .tag = tag};
    }
};

// Parts that flow in lines as wide as the node; a width of 0 means no limit. The node keeps its own size.
class RichText : public Node {
public:
    void setParts(std::vector<RichPart> parts);
    void addPart(RichPart part);
    const std::vector<RichPart>& parts() const { return parts_; }

    void setSize(Size size) override;
    // Alignment of the lines: 0 is left or bottom, 1 is right or top; they never rise above the top of the node.
    void setAlign(Vec2 align);
    Size textSize() const;  // size of the parts, which are arranged now if necessary

protected:
    void draw(Canvas& canvas) override;
    NodePtr copy() const override;

private:
    struct Run {  // the piece of a part that stands on one line
        std::size_t part;
        TextBlock block;
        Rect place;  // from the upper left corner; downwards is negative
    };
    void layOutParts() const;

    std::vector<RichPart> parts_;
    Vec2 align_{0, 1};
    mutable std::vector<Run> runs_;
    mutable Size textSize_;
    mutable bool current_ = false;
};

}  // namespace stage

#pragma once
#include "stage/canvas.h"
#include "stage/widgets/skin.h"
#include "stage/widgets/text_field.h"

namespace stage {

// A field of one line with a background of its own. The enter key ends the writing.
class EditBox : public TextField {
public:
    void setPassword(bool password);
    void setMaxLength(int letters) { look_.maxLength = letters; }  // 0: no limit
    void setSkin(Skin skin, Skin editing, double edge);            // edge: distance between the box and its text
    void setAlign(double part) { look_.align = part; }             // 0 left, 1 right

protected:
    void admit(std::u32string& typed) const override;
    void putCursorAt(Vec2 point) override;
    void update() override;
    void draw(Canvas& canvas) override;
    NodePtr copy() const override;

private:
    struct Look {
        Skin skin, editing;
        double edge = 10, align = 0;
        int maxLength = 0;
        bool password = false;
    };

    double xOf(std::size_t letter) const;  // left side of a letter in the shown text
    double textStart() const;

    Look look_;
    TextBlock block_;
};

}  // namespace stage

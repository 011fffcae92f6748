#pragma once
#include "stage/widgets/panel.h"

namespace stage {

// What darkens everything below a window. Of several in a picture only the topmost is drawn: all of them together would
// make the screen black.
class Veil : public Panel {
public:
    Veil();
    ~Veil() override;

protected:
    void draw(Canvas& canvas) override;
    NodePtr copy() const override;
};

}  // namespace stage

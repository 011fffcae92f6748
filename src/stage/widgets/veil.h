#pragma once
#include "stage/widgets/panel.h"

namespace stage {

// Darkens everything below a window. When there are several, only the topmost is drawn, because together they would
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

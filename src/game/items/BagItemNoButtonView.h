#pragma once
#include "data/values.h"
#include "kit/BaseLayer.h"

// What a thing is; a tap beside it closes the window.
class BagItemNoButtonView : public BaseLayer {
public:
    explicit BagItemNoButtonView(const data::DropTriple& thing);
};

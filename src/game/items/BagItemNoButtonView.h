#pragma once
#include "data/values.h"
#include "kit/BaseLayer.h"

// Explains a thing. A tap beside the window closes it.
class BagItemNoButtonView : public BaseLayer {
public:
    explicit BagItemNoButtonView(const data::DropTriple& thing);
};

#pragma once
#include <functional>

#include "kit/BaseLayer.h"
#include "kit/CountControls.h"
#include "state/BagMode.h"

// Asks how many pieces of an item are to be used.
class BabItemInfoView : public BaseLayer {
public:
    using Use = std::function<void(int itemId, int count)>;
    BabItemInfoView(const PlayerItem& item, Use use);

private:
    void choose(int count);
    void confirm();

    int itemId_, most_, count_ = 1;
    CountControls controls_;
    Use use_;
};

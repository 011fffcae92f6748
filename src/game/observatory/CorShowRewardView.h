#pragma once
#include "doors/observatory.h"
#include "kit/BaseLayer.h"

// Lists everything that a draw of the observatory can give.
class CorShowRewardView : public BaseLayer {
public:
    explicit CorShowRewardView(DrawResult::Tab kind);  // astrology or meteor
};

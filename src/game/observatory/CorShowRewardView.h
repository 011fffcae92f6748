#pragma once
#include "kit/BaseLayer.h"

// Everything that a draw of the observatory can give.
class CorShowRewardView : public BaseLayer {
public:
    explicit CorShowRewardView(int tab);  // 1 astrology, any other the meteors
};

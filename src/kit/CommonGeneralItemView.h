#pragma once
#include <functional>
#include <optional>

#include "kit/BaseLayer.h"
#include "state/GeneralMode.h"

// A place for a general: shows the general, or that the place is free. A tap asks for another one.
class CommonGeneralItemView : public BaseWidget {
public:
    using Clicked = std::function<void(const std::optional<PlayerGeneral>&)>;

    CommonGeneralItemView();
    void show(std::optional<PlayerGeneral> data, Clicked clickBack);

private:
    std::optional<PlayerGeneral> general_;
    Clicked clickBack_;
};

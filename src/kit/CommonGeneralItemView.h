#pragma once
#include <functional>
#include <optional>

#include "kit/BaseLayer.h"
#include "state/GeneralMode.h"

// A place that a general may take: shows who has it, or that it is free. A tap asks for somebody else.
class CommonGeneralItemView : public BaseWidget {
public:
    using Clicked = std::function<void(const std::optional<PlayerGeneral>&)>;

    CommonGeneralItemView();
    void show(std::optional<PlayerGeneral> data, Clicked clickBack);

private:
    std::optional<PlayerGeneral> general_;
    Clicked clickBack_;
};

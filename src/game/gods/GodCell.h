#pragma once
#include "kit/BaseLayer.h"
#include "state/GodGeneralMode.h"

// One god in a list of them: grey while the player lacks him, with a red point when something can be done.
class GodCell : public BaseWidget {
public:
    GodCell(const GodGeneralEntry& entry, std::string_view layout);
    void show(const GodGeneralEntry& entry, bool chosen);

private:
    class DropItemView* icon_;
    int stars_ = 0;
};

#pragma once
#include "kit/BaseLayer.h"
#include "state/GodGeneralMode.h"

// A god in a list. It is grey while the player doesn't own it, and has a red point when something can be done there.
class GodCell : public BaseWidget {
public:
    GodCell(const GodGeneralEntry& entry, std::string_view layout);
    void show(const GodGeneralEntry& entry, bool chosen);

private:
    class DropItemView* icon_;
    int stars_ = 0;
};

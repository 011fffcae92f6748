#pragma once
#include "game/warhall/rallies.h"
#include "kit/BaseLayer.h"

// The alliance's rallies, two in a row. The player can look at them, join them and invite others.
class GatherView : public BaseLayer {
public:
    static void open();  // fetches the list first, and opens nothing without one
    explicit GatherView(std::string_view layout);

protected:
    RallyActions actions();
    virtual void show(const WarArmyInfo& wars);

private:
    void update(const Reply& reply);
};

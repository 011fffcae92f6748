#pragma once
#include "game/warhall/rallies.h"
#include "kit/BaseLayer.h"

// The alliance's rallies, two to a row: to look at, to join, to invite others to.
class GatherView : public BaseLayer {
public:
    static void open();  // fetches the list first; without one nothing opens
    explicit GatherView(std::string_view layout);

protected:
    RallyActions actions();
    virtual void show(const WarArmyInfo& wars);

private:
    void update(const Reply& reply);
};

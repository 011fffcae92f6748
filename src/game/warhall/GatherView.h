#pragma once
#include "game/warhall/rallies.h"
#include "kit/BaseLayer.h"

// The alliance's rallies, two to a row: to look at, to join, to invite others to.
class GatherView : public BaseLayer {
public:
    static void open();  // fetches the list first; without one nothing opens

private:
    explicit GatherView(const Value& list);
    RallyActions actions();
    void update(const Reply& reply);
    void updateData(const Value& list);
};

// The forge, a window with four pages: advancing equipment, recasting a piece for gems, decomposing pieces, and
// composing materials.
//
// - The rules stand in state/SmithyData.h. game/smithy/forgePages.h lists the pages.
// - After an advance the page shows the new piece when the animation has ended, not when the answer comes.
#pragma once
#include <functional>

namespace SmithyBaseLayer {

enum Page { Advance = 1, Recast, Decompose, Compose };

// The choice with which a page opens.
struct Para {
    int id = 0;                         // an idle piece to advance, or a material to compose
    int generalId = 0, slot = 1;        // or a piece of a general's equipment
    std::function<void()> onPreExit{};  // runs after the window has closed, if something was composed
};
void open(Page page, Para para = {});
bool showView(Page page, Para para = {});  // turns the open window to that page; false without one

// Open the page on which equipment is advanced, with an idle piece or one that a general wears.
inline void advance(int equipId) { open(Advance, {.id = equipId}); }
inline void advanceWorn(int generalId, int equipType) { open(Advance, {.generalId = generalId, .slot = equipType}); }

}  // namespace SmithyBaseLayer

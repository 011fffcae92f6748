#pragma once
#include <functional>

// The forge.
namespace SmithyBaseLayer {

enum Page { Advance = 1, Recast, Decompose, Compose };

// What is chosen when a page opens.
struct Para {
    int id = 0;                         // an idle piece to advance, or a material to compose
    int generalId = 0, slot = 1;        // or the piece that a general wears
    std::function<void()> onPreExit{};  // after the window has closed, if something was composed
};
void open(Page page, Para para = {});
bool showView(Page page, Para para = {});  // turns the open window there; false when none is open

// Opens it where pieces are advanced, with an idle piece or with the one that a general wears.
inline void advance(int equipId) { open(Advance, {.id = equipId}); }
inline void advanceWorn(int generalId, int equipType) { open(Advance, {.generalId = generalId, .slot = equipType}); }

}  // namespace SmithyBaseLayer

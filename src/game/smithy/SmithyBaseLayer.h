#pragma once

// The forge.
namespace SmithyBaseLayer {

enum Page { Advance = 1, Recast, Decompose, Compose };
void open(Page page);

// Opens it where pieces are advanced, with an idle piece or with the one that a general wears.
void advance(int equipId);
void advanceWorn(int generalId, int equipType);

}  // namespace SmithyBaseLayer

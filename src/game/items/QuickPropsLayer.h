#pragma once

// Speeds up a building's upgrade with items, rather with a larger one than with many small ones.
namespace QuickPropsLayer {

void create(int place, bool isPD = false);  // `isPD`: nothing opens where no item fits

}  // namespace QuickPropsLayer

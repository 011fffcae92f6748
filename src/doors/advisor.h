#pragma once

// Where more power can come from.
namespace PowerView {
void open();
}

// The adviser, who says what to develop next.
namespace RaidersMainView {
void open();
}

// Answers to what players often ask.
namespace FaqView {
void open();
}

namespace advisor {
// Shows the player's best building of that kind, with what is done there marked, or an empty place for one.
void findBuild(int kind);
// The same for tables of ways.
template <int kind>
void findBuild() {
    findBuild(kind);
}
}  // namespace advisor

#pragma once

// A book of ways to more power.
namespace PowerView {
void open();
}

// The adviser, who names the next targets for the city and the army.
namespace RaidersMainView {
void open();
}

// A book of answers to frequent questions.
namespace FaqView {
void open();
}

namespace advisor {
// Shows the player's best building of that kind and marks the button for its work. Without such a building it shows a
// free place to build one.
void findBuild(int kind);
// The same as a function without parameters, for tables.
template <int kind>
void findBuild() {
    findBuild(kind);
}
}  // namespace advisor

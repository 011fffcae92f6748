#pragma once

// What the player's institute researches: a tree for the army and one for the country.
namespace ScienceLayer {

enum Tree { army = 1, country };

void open(Tree tree = army, int scienceId = 0);  // with that research pointed out

}  // namespace ScienceLayer

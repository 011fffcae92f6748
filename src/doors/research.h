// The research of the institute, in two trees: one for the army and one for the country.
//
// - `Science` (state/Science.h) holds the state of each kind of research and its rules. Both windows follow it.
// - Only one research runs at a time.
#pragma once

namespace ScienceLayer {

enum Tree { army = 1, country };

void open(Tree tree = army, int scienceId = 0);  // `scienceId`: a research to point out

}  // namespace ScienceLayer

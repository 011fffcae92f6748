#pragma once
#include "kit/ui.h"

// Lights on the icon of a research or a talent. `place` is a point in the middle of the icon.
namespace researchLight {

void playHighlightAnim(Node& place, double scale);
void playLearningAnim(Node& place, double scale);
void playLearnCompleteAnim(Node& place, double scale);  // also at the beginning; removes itself

}  // namespace researchLight

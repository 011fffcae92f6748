#pragma once
#include "kit/ui.h"

// What shines on the icon of a research or a talent. `place` is a point in the icon's middle.
namespace researchLight {

void playHighlightAnim(Node& place, double scale);
void playLearningAnim(Node& place, double scale);
void playLearnCompleteAnim(Node& place, double scale);  // also at the beginning; it goes by itself

}  // namespace researchLight

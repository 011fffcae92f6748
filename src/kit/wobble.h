#pragma once
#include "stage/action.h"

// An action that rests, then shakes for half a second to be noticed.
inline stage::Action wobble() {
    using namespace stage;
    return forEver(sequence({delay(3), rotateTo(0.045, -30), rotateTo(0.09, 30), rotateTo(0.045, -20),
                             rotateTo(0.09, 20), rotateTo(0.045, -10), rotateTo(0.09, 10), rotateTo(0.04, 0)}));
}

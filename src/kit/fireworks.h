#pragma once

// A burst of fireworks over the whole screen.
namespace fireworks {
void show();
}

#pragma once

// The workshop, which makes materials one after the other.
namespace MillLayer {
void open();
}

#pragma once

// The hunt for the jade.
namespace ActivityJadeMainLayer {
void open();
}

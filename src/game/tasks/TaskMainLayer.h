#pragma once

// The player's tasks.
namespace TaskMainLayer {
void open();
}

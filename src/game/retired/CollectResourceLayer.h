#pragma once

// Resources are dragged onto a building and line up in a queue, which nothing else reads.
namespace CollectResourceLayer {
void open();
}

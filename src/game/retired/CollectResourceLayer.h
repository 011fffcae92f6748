#pragma once

// A prototype: resources are dragged onto a building and form a queue. Nothing else reads the queue.
namespace CollectResourceLayer {
void open();
}

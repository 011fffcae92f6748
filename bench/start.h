#pragma once

// One bench calls this very program again, to measure how the client starts in a process of its own.
namespace bench {
bool isClient();
int startClient();
}  // namespace bench

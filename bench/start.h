#pragma once

// One bench starts this program again as a client, to measure the start of a process.
namespace bench {
bool isClient();
int startClient();
}  // namespace bench

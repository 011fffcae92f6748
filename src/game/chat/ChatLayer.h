#pragma once
#include <string>

// The chat window.
namespace ChatLayer {
void open();                              // on the channel that was read last
void openOn(const std::string& channel);  // of ChatType; that of a war which doesn't run gives the world's
}  // namespace ChatLayer

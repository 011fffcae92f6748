#pragma once

// The chat window.
namespace ChatLayer {
void open();  // on the channel that was read last
}

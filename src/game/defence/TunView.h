#pragma once

// Who of the alliance asks for help, and what the player himself has asked for.
namespace TunView {

void open();

}  // namespace TunView

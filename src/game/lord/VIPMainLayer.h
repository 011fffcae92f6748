#pragma once

// VIP levels and what each of them brings.
namespace VIPMainLayer {

void open();
void playLevelupTips();  // points at the button that raises the level, in the window that is open

}  // namespace VIPMainLayer

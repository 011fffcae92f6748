#pragma once

// The alliance's rallies.
namespace BattleHallView {
void open();
}

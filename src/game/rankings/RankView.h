#pragma once

// The rankings of players and alliances.
namespace RankView {
void open();
}

#pragma once

// The rankings of players and alliances.
namespace RankView {
void open();
}

// The players with most kills in the war between servers, and the results of its pairings.
namespace RankCrossView {
void open();
}

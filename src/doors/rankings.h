#pragma once

// The rankings of players and alliances.
namespace RankView {
void open();
}

// Who killed most in the war between servers, and how its pairings ended.
namespace RankCrossView {
void open();
}

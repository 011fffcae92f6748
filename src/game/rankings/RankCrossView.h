#pragma once

// Who killed most in the war between servers, and how its pairings ended.
namespace RankCrossView {
void open();
}

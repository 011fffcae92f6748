#pragma once

// The rankings of the war across servers.
namespace RankCrossView {
void open();
}

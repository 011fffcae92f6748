#pragma once

// The adviser, who says what to develop next.
namespace RaidersMainView {
void open();
}

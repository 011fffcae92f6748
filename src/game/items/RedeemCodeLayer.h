#pragma once

// Where a gift code is typed in.
namespace RedeemCodeLayer {
void open();
}

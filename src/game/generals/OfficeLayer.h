#pragma once

// The generals' office: each of them with what he wears, what he is worth and where he serves.
namespace OfficeLayer {
void open(int generalConfigId = 0);  // with that general chosen
}

#pragma once

// The tavern.
namespace PubLayer {
void openPubAndPositonGeneral(int generalConfigId);  // with that general chosen, when he is to be had
}

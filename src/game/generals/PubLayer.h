#pragma once

// The tavern, where generals are won over once their tokens are complete.
namespace PubLayer {
void open();
void openPubAndPositonGeneral(int generalConfigId);  // with that general chosen, when he is to be had
}  // namespace PubLayer

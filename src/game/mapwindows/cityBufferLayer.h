#pragma once
#include <functional>
#include <optional>

#include "doors/mapwindows.h"
#include "game/mapwindows/mapReplies.h"

namespace data {
struct Build_buff_type;
}

// The window that lists the buffs which items put on the player's castle, and the state of these buffs.
namespace cityBufferLayer {

// Asks the server for the running buffs. Empty if it doesn't answer.
std::optional<ItemBuffs> askItemBuffs();
void getSeverBuffInfoAsync(std::function<void(const std::optional<ItemBuffs>&)> done);

// The buff of one kind, which may have run out. If there are several, the one that ends last.
std::optional<ItemBuff> getSeverBuffInfo(const data::Build_buff_type& kind, const ItemBuffs& buffs);
bool isRunning(const std::optional<ItemBuff>& buff);
bool isShield(const data::Build_buff_type& kind);  // its begin is unknown, so it has no bar of progress

}  // namespace cityBufferLayer

// The window of one kind of buff, with the goods that grant it. `changed` gets the running buffs after each use.
namespace cityGainLayer {
void open(const data::Build_buff_type& kind, ItemBuffs buffs, std::function<void(const ItemBuffs&)> changed);
}

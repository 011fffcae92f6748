#pragma once
#include <functional>
#include <optional>

#include "doors/mapwindows.h"
#include "game/mapwindows/mapReplies.h"

namespace data {
struct Build_buff_type;
}

// What works on the player's castle for a while: a shield, more attack, faster gathering.
namespace cityBufferLayer {

// What the server knows of running buffs; nothing when it doesn't answer.
std::optional<ItemBuffs> askItemBuffs();
void getSeverBuffInfoAsync(std::function<void(const std::optional<ItemBuffs>&)> done);

// The state of one kind; of several buffs the one that lasts longest. It may have run out.
std::optional<ItemBuff> getSeverBuffInfo(const data::Build_buff_type& kind, const ItemBuffs& buffs);
bool isRunning(const std::optional<ItemBuff>& buff);
bool isShield(const data::Build_buff_type& kind);  // nobody knows since when it holds, so it has no bar

}  // namespace cityBufferLayer

// One kind, with the goods that grant it. `changed` hears of the buffs after each one that was used.
namespace cityGainLayer {
void open(const data::Build_buff_type& kind, ItemBuffs buffs, std::function<void(const ItemBuffs&)> changed);
}

#pragma once
#include "standin/server.h"

namespace data {
struct Science;
struct Talent;
}  // namespace data

// What research, talents and VIP give: lasting parts of the player's buffs, and power.
namespace standin {

void grant(Call& call, const data::Science& level);
void grant(Call& call, const data::Talent& level);
void revoke(Call& call, const data::Talent& reached);  // with all levels below

// The privileges follow the VIP level for as long as it is active.
void settleVip(Call& call);
int vipArmies(Player& player);

// The lord's power follows his soldiers as they are trained, wounded and healed.
void settleTroopPower(Call& call);
long long troopPower(const Player& player);

}  // namespace standin

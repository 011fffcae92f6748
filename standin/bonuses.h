#pragma once
#include "standin/server.h"

namespace data {
struct Equipment;
struct Science;
struct Talent;
}  // namespace data

// The sources of the player's buffs.
namespace standin {

void grant(Call& call, const data::Science& level);
void grant(Call& call, const data::Talent& level);
// Takes back the buffs of that talent and of all levels below it.
void revoke(Call& call, const data::Talent& reached);
// For an account that was made with research, talents and an active VIP: raises each buff to at least what these give
// together.
void grantWhatIsDue(Call& call);

// Grants a buff for some time. Granting it again makes it last longer, not stronger.
void grantFor(Call& call, const char* buff, int value, std::int64_t seconds);

// Brings those buffs up to date that the player has only for now: from an active VIP, the alliance's technologies, a
// post at the court, jade, and the treasures that the lord wears.
void settleBonuses(Call& call);
void settleLentBuffs(Call& call);  // all of these but the VIP's
int vipArmies(Player& player);

// Brings the lord's power up to date with soldiers, traps, and generals with their equipment.
void settlePower(Call& call);
long long troopPower(const Player& player);
long long forcesPower(const Player& player);  // the power of soldiers, traps and generals together

// Adds the armies that research and the VIP level grant. They are empty at first, so that the drill ground calls for
// generals.
void raiseArmies(Call& call);

// Runs `tallyArmies` for the armies at home, whose load depends on the player's buff.
void recountArmies(Call& call);

// The buffs that an alliance's technologies give, by name.
std::map<std::string, int> technologyBuffs(const Json& technologies);

std::vector<const data::Equipment*> wornBy(const Json& general);
// The buffs that a general's equipment gives to a type of soldiers or to a building (`equip_arm_type`), by name.
std::map<std::string, int> equipmentBuffs(const Json& general, int use);

}  // namespace standin

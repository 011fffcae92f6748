#pragma once
#include "standin/server.h"

namespace data {
struct Equipment;
struct Science;
struct Talent;
}  // namespace data

// Where the player's buffs come from.
namespace standin {

void grant(Call& call, const data::Science& level);
void grant(Call& call, const data::Talent& level);
void revoke(Call& call, const data::Talent& reached);  // with all levels below
// For an account that was made with research, talents and an active VIP: no buff stays below what they give together.
void grantWhatIsDue(Call& call);

// The same part again lasts longer, it doesn't grow stronger.
void grantFor(Call& call, const char* buff, int value, std::int64_t seconds);

// The buffs follow what he has only for now: an active VIP, his alliance's technologies, a post at the court, jade,
// and the treasures that he wears.
void settleBonuses(Call& call);
void settleLentBuffs(Call& call);  // all but the VIP's
int vipArmies(Player& player);

// The lord's power follows his soldiers, his traps, and his generals with all that they wear.
void settlePower(Call& call);
long long troopPower(const Player& player);
long long forcesPower(const Player& player);  // of all these together

// Each army that research and his VIP level grant stands there, empty at first, so that the drill ground calls for
// generals.
void raiseArmies(Call& call);

// `tallyArmies` for those at home, who carry more with his buff.
void recountArmies(Call& call);

// By buff: what an alliance's technologies give.
std::map<std::string, int> technologyBuffs(const Json& technologies);

std::vector<const data::Equipment*> wornBy(const Json& general);
// By buff: what his equipment does for a type of soldiers, or for a building (`equip_arm_type`).
std::map<std::string, int> equipmentBuffs(const Json& general, int use);

}  // namespace standin

#pragma once
#include <span>
#include <string>
#include <vector>

#include "data/values.h"

struct PlayerGeneral;
namespace data {
struct Equipment;
}

// The rules of the forge.
namespace SmithyData {

// The text of the skill that red equipment adds; empty for other equipment.
std::string getRedEquipNewSkillDesc(int equipId);
// Whether the next advance raises the quality of the piece, not its stars.
bool isEquipCanTupo(int equipId);
// Fetches the bonus that a general gives to a building. Call it after the general's equipment has changed.
void updateGenBuff(int generalId);

// Whether a general in an army lacks an armour or an accessory, and an idle one is there.
bool canEquipForArmyGen();

// ---- advancing
enum Consume { item = 1, equipment, silver };  // types in `consume`; for silver, `id` is the amount
long long getOwnMaterialCount(int kind, int id);
bool canEquipmentAdvanced(int equipId);                 // whether the materials are there, apart from silver
long long advanceSilver(const data::Equipment& piece);  // with the discounts of the player's buff and forge

// The id of the worn piece; 0 for an empty slot. Slots: 1 weapon, 2 armour, 3 accessory, 4 mount.
int wornIn(const PlayerGeneral& general, int slot);
bool isGod(int generalId);  // only gods have the fourth slot

struct Wearer {
    int general_id{}, star_lv{};
    bool _canAdvanced{}, _canTupo{};  // about the first worn piece that can advance
};
std::vector<Wearer> getGeneralWithEquip();  // first those with a piece that can advance; each group by falling quality

// ---- idle equipment. The lists are copies, in which the caller may mark entries.
struct Entry {
    int item_id{}, num{}, quality_id{}, equip_type{};
    int _selNum{};  // number chosen
    bool _canAdvanced{};
};
using Entries = std::vector<Entry>;

Entries getIdleEquip(bool disableSort = false);  // by rising id
Entries getEquipByType(Entries entries, int equipType);
Entries getEquipForAdvanced();
Entries getEquipForRecast();
Entries getEquipForDecompose();  // the least valuable first
void sortEquipByQualityAndId(Entries& entries);

// ---- the materials that come back
std::vector<data::DropTriple> getEquipRecastMat(int equipId);
std::vector<data::DropTriple> getMatAfterDecomposed(std::span<const Entry> chosen);

}  // namespace SmithyData

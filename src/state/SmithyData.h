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

// What red equipment adds to a skill of its wearer; "" for anything else.
std::string getRedEquipNewSkillDesc(int equipId);
// Whether the next step of this piece is one of quality, not of stars.
bool isEquipCanTupo(int equipId);
// Asks anew what a general adds to the building he is stationed in, after his equipment has changed.
void updateGenBuff(int generalId);

// A general in an army lacks an armour or an accessory that lies idle.
bool canEquipForArmyGen();

// ---- advancing
enum Consume { item = 1, equipment, silver };  // the kinds of a row of `consume`; silver has its amount in `id`
long long getOwnMaterialCount(int kind, int id);
bool canEquipmentAdvanced(int equipId);                 // its materials are there; silver isn't looked at
long long advanceSilver(const data::Equipment& piece);  // after the player's buff and his forge

int wornIn(const PlayerGeneral& general, int slot);  // 1 weapon, 2 armour, 3 accessory, 4 mount; 0: nothing
bool isGod(int generalId);                           // only he has the fourth slot

struct Wearer {
    int general_id{}, star_lv{};
    bool _canAdvanced{}, _canTupo{};  // of the first worn piece that can advance
};
std::vector<Wearer> getGeneralWithEquip();  // those who can advance first, then the best

// ---- idle equipment. The lists are the caller's own, to mark as he likes.
struct Entry {
    int item_id{}, num{}, quality_id{}, equip_type{};
    int _selNum{};  // chosen of them
    bool _canAdvanced{};
};
using Entries = std::vector<Entry>;

Entries getIdleEquip(bool disableSort = false);  // by rising id
Entries getEquipByType(Entries entries, int equipType);
Entries getEquipForAdvanced();
Entries getEquipForRecast();
Entries getEquipForDecompose();  // what is worth least comes first
void sortEquipByQualityAndId(Entries& entries);

// ---- what comes back
std::vector<data::DropTriple> getEquipRecastMat(int equipId);
std::vector<data::DropTriple> getMatAfterDecomposed(std::span<const Entry> chosen);

}  // namespace SmithyData

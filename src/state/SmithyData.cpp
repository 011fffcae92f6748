/*
 * Answers the forge's questions about equipment: what can be advanced, recast or taken apart, what
 * that costs or yields, and which generals wear something. It keeps no state of its own and reads
 * models and tables on each call. getIdleEquip makes the basic list, which the functions for
 * advancing, recasting and decomposing filter and order. canEquipmentAdvanced judges idle and worn
 * pieces alike. Costs and yields in silver combine a buff of the player with an output of the
 * forge.
 */
#include "state/SmithyData.h"

#include "core/localization.h"
#include "data/tables.h"
#include "data/troops.h"
#include "state/BagMode.h"
#include "state/BuffMode.h"
#include "state/EquipmentlMode.h"
#include "state/GeneralMode.h"
#include "state/PlayerBuildMode.h"
#include "state/PlayerMode.h"

namespace SmithyData {
namespace {

// Sorts each run of neighbours with the same `run` by rising `key`. Two groups of an earlier pass that meet with the
// same value are one run. The order of the lists depends on that.
template <class Run, class Key>
void sortRuns(Entries& entries, Run run, Key key) {
    // Only neighbours form a run: with the values 5, 5, 4, 5 the first two are sorted together and
    // the last 5 stays where it is.
    for (auto first = entries.begin(); first != entries.end();) {
        const auto differs = [&](const Entry& entry) { return entry.*run != (*first).*run; };
        const auto last = std::find_if(first, entries.end(), differs);
        std::ranges::stable_sort(first, last, {}, key);
        first = last;
    }
}

// Negated, so that a rising sort puts the highest quality first.
int bestFirst(const Entry& entry) { return -entry.quality_id; }

// The entry's id must be in the table. getIdleEquip ensures that for its lists, as it skips pieces
// without a row.
const data::Equipment& rowOf(const Entry& entry) { return *g_data->equipment.find(entry.item_id); }

// The sum of a player's buff and an output of the forge, as a fraction of 1.
std::pair<double, double> bonus(std::string_view buff, int outputType) {
    const auto forge = g_PlayerBuildMode->FindBuild_OriginID(m_BuildOriginType::smithy);
    const data::Build* row = forge ? g_data->build.find(forge->build_id) : nullptr;
    // Both numbers are in ten-thousandths: 1500 becomes 0.15. Without a forge the second part is
    // 0.
    return {g_BuffMode->valueOf(buff) / 10000.0, (row ? data::outputOf(*row, outputType) : 0) / 10000.0};
}

int qualityOf(int generalId) {
    // The row of level 1 is enough to read the quality. An unknown general gets 0 and sorts behind
    // the others.
    const data::General* row = GeneralMode::GetBasicInfo(generalId, 1);
    return row ? row->general_quality : 0;
}

}  // namespace

std::string getRedEquipNewSkillDesc(int equipId) {
    constexpr int red = 6;
    const data::Equipment* row = g_data->equipment.find(equipId);
    if (!row || row->quality_id < red) return {};
    constexpr int weapon = 1;
    const auto nameOf = [](const auto* skill) { return skill ? g_tr(skill->skill_name) : ""; };
    // Weapons carry a combat skill, the other types a battle skill. A skill that isn't found
    // leaves the name empty.
    const std::string name = row->equip_type == weapon ? nameOf(g_data->combat_skill.find(row->combat_skill_id))
                                                       : nameOf(g_data->battle_skill.find(row->battle_skill_id));
    return g_tr("skillLvIncrease", {{"name", name}, {"num", row->skill_level}});
}

bool isEquipCanTupo(int equipId) {
    const data::Equipment* row = g_data->equipment.find(equipId);
    // Materials aren't looked at here; getGeneralWithEquip asks canEquipmentAdvanced before it.
    return row && row->quality_id == 5 && row->star_level == 5 && row->target_equip > 0 && row->target_unlock > 0;
}

void updateGenBuff(int generalId) {
    const auto general = g_GeneralMode->getGeneralById(generalId);
    // The buffs are requested by the position of the general's building, so a general without one
    // has nothing to update.
    if (!general || general->build_id <= 0) return;
    if (const auto build = g_PlayerBuildMode->FindBuild_ID(general->build_id))
        g_BuffMode->RequestGeneralBuffAsync(build->position);
}

bool canEquipForArmyGen() {
    constexpr int armour = 2, accessory = 3;
    const auto generals = g_GeneralMode->GetData();
    return generals && std::ranges::any_of(*generals, [](const PlayerGeneral& general) {
               // A slot counts only if it is empty and an idle piece could fill it.
               const auto lacks = [&](int slot) { return !wornIn(general, slot) && g_EquipmentlMode->hasIdle(slot); };
               return general.army_id > 0 && (lacks(armour) || lacks(accessory));
           });
}

long long getOwnMaterialCount(int kind, int id) {
    if (kind == item) return g_BagMode->findItemNumberById(id);
    if (kind == equipment) {
        const auto idle = g_EquipmentlMode->getSameEquips(id);
        return idle ? idle->num : 0;
    }
    // The player is read for silver alone, so an unknown kind ends at 0.
    const auto player = kind == silver ? g_PlayerMode->GetData() : nullptr;
    return player ? player->silver : 0;
}

bool canEquipmentAdvanced(int equipId) {
    const data::Equipment* row = g_data->equipment.find(equipId);
    if (!row || row->target_unlock == 0 || row->target_equip <= 0) return false;
    // Only items and equipment are checked. Missing silver doesn't make the answer false, and a
    // piece that consumes nothing passes.
    return std::ranges::none_of(row->consume, [](const data::DropTriple& need) {
        return (need.type == item || need.type == equipment) && getOwnMaterialCount(need.type, need.id) < need.num;
    });
}

long long advanceSilver(const data::Equipment& piece) {
    constexpr int cheaperAdvance = 17;
    const auto [ofBuff, ofForge] = bonus("silver_reduce", cheaperAdvance);
    // The buff is held between 0 and 1, so it can't take off more than the whole or raise the
    // cost; the forge's part is passed on as it is.
    return data::silverToAdvance(piece, std::clamp(ofBuff, 0.0, 1.0), ofForge);
}

int wornIn(const PlayerGeneral& general, int slot) {
    // Slots count from 1: weapon, armor_id, horse_id, zuoji_id. Another number makes at() throw.
    return std::array{general.weapon_id, general.armor_id, general.horse_id, general.zuoji_id}.at(slot - 1);
}

bool isGod(int generalId) {
    constexpr int godQuality = 6;
    return qualityOf(generalId) >= godQuality;
}

std::vector<Wearer> getGeneralWithEquip() {
    std::vector<Wearer> wearers;
    const auto generals = g_GeneralMode->GetData();
    if (!generals) return wearers;
    for (const PlayerGeneral& general : *generals) {
        const std::array worn{general.weapon_id, general.armor_id, general.horse_id, general.zuoji_id};
        // Generals who wear nothing are left out.
        if (std::ranges::max(worn) <= 0) continue;
        // The first piece in slot order that can be advanced decides; the last flag of the wearer
        // speaks of that piece alone.
        const auto ripe = std::ranges::find_if(worn, canEquipmentAdvanced);
        const bool can = ripe != worn.end();
        wearers.push_back({general.general_id, general.star_lv, can, can && isEquipCanTupo(*ripe)});
    }
    std::ranges::stable_sort(wearers, {}, [](const Wearer& wearer) {
        // false sorts before true, so generals with a piece to advance come first, then those of
        // higher quality. Equal ones keep the model's order.
        return std::pair(!wearer._canAdvanced, -qualityOf(wearer.general_id));
    });
    return wearers;
}

Entries getIdleEquip(bool disableSort) {
    Entries entries;
    // Pieces without a row or with none left are skipped. Type 0 is counted by its full number,
    // the other types by what cells() gives.
    if (const auto idle = g_EquipmentlMode->GetData())
        for (const PlayerEquipment& piece : *idle)
            if (const data::Equipment* row = g_data->equipment.find(piece.item_id); row && piece.num > 0)
                entries.push_back({row->id, row->equip_type == 0 ? piece.num : static_cast<int>(piece.cells()),
                                   row->quality_id, row->equip_type});
    if (!disableSort) std::ranges::sort(entries, {}, &Entry::item_id);
    return entries;
}

Entries getEquipByType(Entries entries, int equipType) {
    // The list came by value, so the caller's own stays complete. The highest id comes first here,
    // unlike in getIdleEquip.
    std::erase_if(entries, [&](const Entry& entry) { return entry.equip_type != equipType; });
    std::ranges::sort(entries, std::greater(), &Entry::item_id);
    return entries;
}

void sortEquipByQualityAndId(Entries& entries) {
    std::ranges::sort(entries, {}, [](const Entry& entry) { return std::pair(bestFirst(entry), entry.item_id); });
}

Entries getEquipForAdvanced() {
    Entries entries = getIdleEquip(true);
    std::erase_if(entries, [](const Entry& entry) { return rowOf(entry).target_equip <= 0; });
    for (Entry& entry : entries) entry._canAdvanced = canEquipmentAdvanced(entry.item_id);
    // Pieces that can be advanced move to the front; the passes below then sort by quality and by
    // id.
    std::ranges::stable_partition(entries, &Entry::_canAdvanced);
    sortRuns(entries, &Entry::_canAdvanced, bestFirst);
    // If the front part ends with quality 4 and the rest begins with 4, these pieces are one run
    // and are mixed by id, whether they can be advanced or not.
    sortRuns(entries, &Entry::quality_id, &Entry::item_id);
    return entries;
}

Entries getEquipForRecast() {
    Entries entries = getIdleEquip();
    // Only pieces with a star and a quality of at most 5 can be recast. The order by id from
    // getIdleEquip stays.
    std::erase_if(entries, [](const Entry& entry) { return rowOf(entry).star_level <= 0 || entry.quality_id > 5; });
    return entries;
}

Entries getEquipForDecompose() {
    std::array<Entries, 4> groups;  // plain, plain universal, fine, fine universal
    for (const Entry& entry : getIdleEquip(true)) {
        const bool universal = entry.equip_type == 0;
        // Universal pieces are exempt from the limits on stars and quality.
        if (!universal && (rowOf(entry).star_level > 0 || entry.quality_id > 5)) continue;
        // A universal piece of quality 3 goes to group 2 + 1 = 3, a typed one of quality 2 to
        // group 0.
        groups[(entry.quality_id > 2 ? 2 : 0) + universal].push_back(entry);
    }
    Entries all;
    for (Entries& group : groups) {
        std::ranges::stable_sort(group, {}, &Entry::quality_id);
        sortRuns(group, &Entry::quality_id, &Entry::equip_type);
        // In a universal group all types are 0, so the whole group is one run and ends up ordered
        // by id alone.
        sortRuns(group, &Entry::equip_type, &Entry::item_id);
        all.insert(all.end(), group.begin(), group.end());
    }
    return all;
}

std::vector<data::DropTriple> getEquipRecastMat(int equipId) {
    const data::Equipment* row = g_data->equipment.find(equipId);
    return data::summedDrops({{row ? row->recast : 0, 1}});
}

std::vector<data::DropTriple> getMatAfterDecomposed(std::span<const Entry> chosen) {
    constexpr int silverItem = 10600, richerDecompose = 18;
    const auto [ofBuff, ofForge] = bonus("decomposition_equipment_silver_plus", richerDecompose);
    std::vector<data::DropTriple> sum;
    for (const Entry& entry : chosen) {
        // The yield is taken for the chosen number of pieces. Silver gets its bonus here, entry by
        // entry, before the sums are made.
        for (data::DropTriple yield : data::summedDrops({{rowOf(entry).decomposition, entry._selNum}})) {
            if (yield.id == silverItem)
                yield.num = data::silverFromDecomposing(yield.num, std::clamp(ofBuff, 0.0, 100.0), ofForge);
            // Yields of the same type and id become one line: 3 from one entry and 2 from another
            // give 5. The order is that of first appearance.
            const auto same =
                std::ranges::find_if(sum, [&](auto& had) { return had.type == yield.type && had.id == yield.id; });
            if (same == sum.end())
                sum.push_back(yield);
            else
                same->num += yield.num;
        }
    }
    return sum;
}

}  // namespace SmithyData

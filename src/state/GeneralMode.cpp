#include "state/GeneralMode.h"

#include "data/tables.h"
#include "state/BuffMode.h"
#include "state/EquipmentlMode.h"

namespace {

// Must keep the order of GeneralProperty, because the buffs are applied by index.
constexpr std::array buffKeys = {"general_force_inc", "general_intelligence_inc", "general_governing_inc",
                                 "general_charm_inc", "general_political_inc"};
// The values are the kinds that getIdleEquipsByType() takes. Weapon, kind 1, is left out because
// canEquipForGeneral() doesn't look for it.
enum EquipType { armour = 2, accessory, mount };

// An id without an Equipment row adds nothing, so the result can be shorter than four and its
// positions don't tell the kind.
std::vector<const data::Equipment*> equipmentOf(const PlayerGeneral& general) {
    std::vector<const data::Equipment*> worn;
    for (const int id : {general.weapon_id, general.horse_id, general.armor_id, general.zuoji_id})
        if (const data::Equipment* row = g_data->equipment.find(id)) worn.push_back(row);
    return worn;
}

// Level 1 makes the growth zero, and the zero equipment ids leave only the base attributes and the
// buffs.
PlayerGeneral notOwned(int generalId) { return {.general_id = generalId, .lv = 1, .star_lv = 1}; }

GeneralProperty sum(GeneralProperty a, const GeneralProperty& b) {
    for (std::size_t i = 0; i < a.size(); ++i) a[i] += b[i];
    return a;
}

}  // namespace

// The index points into `generals`, so it must be cleared and refilled whenever the list is
// replaced. For a repeated general_id the first entry stays in the index, while the idle count
// takes in each entry of the list.
void GeneralMode::rebuild(const std::vector<PlayerGeneral>& generals) {
    byId_.clear();
    idle_ = 0;
    for (const PlayerGeneral& general : generals) {
        byId_.try_emplace(general.general_id, &general);
        if (general.build_id == 0) ++idle_;
    }
}

// ---- rows of the table

const data::General* GeneralMode::getGeneralConfigByRootId(int rootId) { return data::commonGeneral(rootId); }
const data::General* GeneralMode::getGodGeneralConfigByRootId(int rootId) { return data::godGeneral(rootId); }
const data::General* GeneralMode::getGeneralByOriginalId(int generalId) { return data::generalByOriginalId(generalId); }

const data::General* GeneralMode::GetBasicInfo(int generalId, int level) {
    const int id = data::generalConfigId(generalId, level);
    const data::General* row = g_data->general.find(id);
    if (!row) host::warnOnce("no General " + std::to_string(id));
    return row;
}

// ---- owned generals

GeneralMode::General GeneralMode::getOwnedGeneralByOriginalId(int generalId) {
    const auto found = byId_.find(generalId);
    return found == byId_.end() ? nullptr : part(found->second);
}

GeneralMode::General GeneralMode::getGeneralById(int generalId) {
    // Called for its effect: the list has to be there before the index is read.
    GetData();
    return getOwnedGeneralByOriginalId(generalId);
}

std::map<int, GeneralMode::General> GeneralMode::getOwnedGenerals() {
    std::map<int, General> owned;
    for (const auto& [id, general] : byId_) owned.emplace(id, part(general));
    return owned;
}

// Walks the list instead of the index, which keeps just one general for an id.
std::vector<GeneralMode::General> GeneralMode::getSameGenerals(int generalId) {
    std::vector<General> same;
    if (const Ptr generals = GetData())
        for (const PlayerGeneral& general : *generals)
            if (general.general_id == generalId) same.push_back(part(&general));
    return same;
}

int GeneralMode::getIdleResidenceGenCount() {
    GetData();
    return idle_;
}

// ---- attributes

GeneralProperty GeneralMode::getGeneralPropertyByServerData(const PlayerGeneral& general, bool isIncludedBuff) {
    const data::General* row = data::generalByOriginalId(general.general_id);
    if (!row) {
        host::warnOnce("no general " + std::to_string(general.general_id));
        return {};
    }
    // The table row holds level 1, so growth counts the levels above it: base 80 with a rate of
    // 1.5 gives 95 at level 11.
    const int steps = general.lv - 1;
    GeneralProperty result = {
        row->general_force + general.force_rate * steps, row->general_intelligence + general.intelligence_rate * steps,
        row->general_governing + general.governing_rate * steps, row->general_charm + general.charm_rate * steps,
        row->general_political + general.political_rate * steps};
    if (isIncludedBuff)
        for (std::size_t i = 0; i < result.size(); ++i)
            result[i] = g_BuffMode->calculateFinalValueByBuffKeyName(result[i], buffKeys[i]);
    return result;
}

GeneralProperty GeneralMode::getGeneralPropertyByGeneralId(int generalId, bool isIncludedBuff) {
    const General owned = getGeneralById(generalId);
    return getGeneralPropertyByServerData(owned ? *owned : notOwned(generalId), isIncludedBuff);
}

GeneralProperty GeneralMode::getAllEquipmentProperty(const PlayerGeneral& general) {
    GeneralProperty result{};
    for (const data::Equipment* worn : equipmentOf(general))
        result = sum(result, {1.0 * worn->force, 1.0 * worn->intelligence, 1.0 * worn->governing, 1.0 * worn->charm,
                              1.0 * worn->political});
    return result;
}

GeneralProperty GeneralMode::getAllGeneralPropertyByServerData(const PlayerGeneral& general) {
    // Equipment is added after the buffs, so they don't raise its share.
    return sum(getGeneralPropertyByServerData(general), getAllEquipmentProperty(general));
}

GeneralProperty GeneralMode::getAllGeneralPropertyByGeneralId(int generalId) {
    const General owned = getGeneralById(generalId);
    return getAllGeneralPropertyByServerData(owned ? *owned : notOwned(generalId));
}

std::map<int, double> GeneralMode::getPlayerBuffValue(int buildId, const PlayerGeneral& general) {
    std::map<int, double> bonuses;
    const data::Build* build = g_data->build.find(buildId);
    if (!build || build->need_general_attribute < 1 || build->need_general_attribute > 5) return bonuses;
    // The build row counts attributes from 1 and the array from 0: attribute 3, governing, is read
    // at index 2. The test above keeps the index in range.
    const double attribute = getAllGeneralPropertyByServerData(general)[build->need_general_attribute - 1];
    data::Ints skills;
    for (const data::Equipment* worn : equipmentOf(general))
        skills.insert(skills.end(), worn->equip_skill_id.begin(), worn->equip_skill_id.end());
    // Outputs with a zero bonus get no entry, so a caller must treat a missing type as 0.
    for (const data::Pair& output : build->output)
        if (const double bonus = data::stationedBonus(*build, output, attribute, skills)) bonuses[output.type] = bonus;
    return bonuses;
}

// ---- equipment

std::optional<int> GeneralMode::canEquipForGeneral() {
    const Ptr generals = GetData();
    const auto idle = g_EquipmentlMode->GetData();
    if (!generals || !idle) return {};

    std::map<int, int> lacking;  // kind of equipment -> the last general found who lacks it
    for (const PlayerGeneral& general : *generals) {
        // Three entries mean that each kind has someone who lacks it, so the search can stop.
        // Until then a later general replaces an earlier one: if A and then B lack armour, B is
        // kept.
        if (lacking.size() == 3) break;
        const data::General* row = data::generalByOriginalId(general.general_id);
        if (!row) continue;
        if (general.armor_id == 0) lacking[armour] = row->id;
        if (general.horse_id == 0) lacking[accessory] = row->id;
        // Only generals of exactly the god quality are considered for a mount.
        if (general.zuoji_id == 0 && row->general_quality == data::godQuality) lacking[mount] = row->id;
    }
    // The map is ordered by kind, so idle armour is offered before an accessory, and that before a
    // mount.
    for (const auto& [type, general] : lacking)
        if (g_EquipmentlMode->hasIdle(type)) return general;
    return {};
}

int GeneralMode::getGenSkillLv(const PlayerGeneral& general) {
    const data::Equipment* weapon = g_data->equipment.find(general.weapon_id);
    // The weapon counts only if it has a combat skill: skill level 4 with a weapon of skill level
    // 2 gives 6.
    return general.skill_lv + (weapon && weapon->combat_skill_id > 0 ? weapon->skill_level : 0);
}

int GeneralMode::getGenBattleSkillLv(const PlayerGeneral& general, int place) {
    const std::array skills = {std::pair(general.cross_skill_id_1, general.cross_skill_lv_1),
                               std::pair(general.cross_skill_id_2, general.cross_skill_lv_2),
                               std::pair(general.cross_skill_id_3, general.cross_skill_lv_3)};
    // A `place` outside 1 to 3 makes at() throw.
    auto [skill, level] = skills.at(place - 1);
    for (const int id : {general.armor_id, general.horse_id, general.zuoji_id}) {
        const data::Equipment* worn = g_data->equipment.find(id);
        // The test for a positive id keeps an empty place, skill 0, from matching equipment
        // without a battle skill. A skill at level 3 with matching armour of 1 and a matching
        // mount of 2 gives 6.
        if (worn && worn->battle_skill_id > 0 && worn->battle_skill_id == skill) level += worn->skill_level;
    }
    return level;
}

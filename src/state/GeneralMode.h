#pragma once
#include <array>
#include <map>
#include <unordered_map>

#include "state/model.h"

namespace data {
struct General;
}

// A general that the player owns.
struct PlayerGeneral {
    long long id{};
    int general_id{};  // `general_original_id` of the general's rows
    long long exp{};
    int lv{}, star_lv{};
    int weapon_id{}, armor_id{}, horse_id{}, zuoji_id{};  // Equipment rows; horse is the accessory, zuoji the mount
    int skill_lv{};
    long long build_id{};  // server id of the building where the general is stationed, or 0
    long long army_id{};   // id of the general's army, or 0
    double force_rate{}, intelligence_rate{}, governing_rate{}, charm_rate{}, political_rate{};  // growth per level
    long long stay_start_time{};
    int cross_skill_id_1{}, cross_skill_id_2{}, cross_skill_id_3{};
    int cross_skill_lv_1{1}, cross_skill_lv_2{1}, cross_skill_lv_3{1};
    int status{};
};

// Force, intelligence, governing, charm, political: the order of need_general_attribute 1 to 5.
using GeneralProperty = std::array<double, 5>;

class GeneralMode : public Model<std::vector<PlayerGeneral>> {
public:
    using General = std::shared_ptr<const PlayerGeneral>;

    GeneralMode() : Model("PlayerGeneral") {}

    // ---- rows of the table; data/generals.h has more
    static const data::General* getGeneralConfigByRootId(int rootId);
    static const data::General* getGodGeneralConfigByRootId(int rootId);
    static const data::General* getGeneralByOriginalId(int generalId);
    static const data::General* GetBasicInfo(int generalId, int level);

    // ---- owned generals
    General getOwnedGeneralByOriginalId(int generalId);  // never fetches
    General getGeneralById(int generalId);
    std::map<int, General> getOwnedGenerals();  // by general id; never fetches
    std::vector<General> getSameGenerals(int generalId);
    int getIdleResidenceGenCount();  // number of generals who are stationed in no building

    // ---- attributes. A general who isn't owned counts as level 1 without equipment.
    GeneralProperty getGeneralPropertyByGeneralId(int generalId, bool isIncludedBuff = true);
    GeneralProperty getGeneralPropertyByServerData(const PlayerGeneral& general, bool isIncludedBuff = true);
    GeneralProperty getAllGeneralPropertyByGeneralId(int generalId);  // with buffs and equipment
    GeneralProperty getAllGeneralPropertyByServerData(const PlayerGeneral& general);
    static GeneralProperty getAllEquipmentProperty(const PlayerGeneral& general);

    // What the general adds to the output of a building, by output type.
    std::map<int, double> getPlayerBuffValue(int buildId, const PlayerGeneral& general);

    // The level-1 row id of a general who could wear an idle piece of equipment, or nothing.
    std::optional<int> canEquipForGeneral();

    static int getGenSkillLv(const PlayerGeneral& general);                   // includes the weapon's bonus
    static int getGenBattleSkillLv(const PlayerGeneral& general, int place);  // of place 1 to 3, with the equipment

private:
    void rebuild(const std::vector<PlayerGeneral>& generals) override;

    std::unordered_map<int, const PlayerGeneral*> byId_;
    int idle_ = 0;
};

inline GeneralMode* g_GeneralMode = nullptr;

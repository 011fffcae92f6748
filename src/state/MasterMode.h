#pragma once
#include <map>
#include <unordered_map>

#include "data/buffs.h"
#include "state/model.h"

// What the lord owns and has learnt: treasures, active skills, talents.

struct PlayerEquipMaster {
    long long id{};
    int equip_master_id{};
    int status{};                       // 1: the lord wears it
    int position{};                     // number of the place where it is worn
    std::map<int, double> equip_skill;  // Equip_skill row -> the bonus that was rolled
    int is_new{};
};

class MasterEquipMode : public Model<std::vector<PlayerEquipMaster>> {
public:
    MasterEquipMode() : Model("PlayerEquipMaster") {}

    std::shared_ptr<const PlayerEquipMaster> find(long long id);

    struct Skill {
        std::string text;   // the complete line of text
        int str{};          // its text key
        double value{};     // in percent for a rate
        std::string range;  // "(10%-25%)" or "(100-500)"
        int min{}, max{};   // whole percent for a rate
        data::BuffKind buff_type{};
    };
    std::vector<Skill> GetEquipSkillListById(long long id);  // none for an unknown treasure

private:
    void rebuild(const std::vector<PlayerEquipMaster>& treasures) override;

    std::unordered_map<long long, const PlayerEquipMaster*> byId_;
};

struct PlayerMasterSkill {
    int talent_id{};          // row of Master_skill
    int enable{};             // 1: learnt and usable
    long long effect_time{};  // time at which the running effect ends
    long long next_time{};    // time from which the skill can be used again
};

class MasterSkillMode : public Model<std::vector<PlayerMasterSkill>> {
public:
    MasterSkillMode() : Model("PlayerMasterSkill") {}

    // End of the effect of each lasting skill, by Master_skill id. 0 means that none runs.
    std::map<int, long long> GetSkillVec();
    void SetSkillOver(int skillId);  // notes that the end of this effect was handled
    void forget() override;

private:
    void rebuild(const std::vector<PlayerMasterSkill>& skills) override;

    std::map<int, long long> ends_;
};

struct PlayerTalent {
    int talent_id{};  // the Talent row of the level learnt
};

class MasterTalentMode : public Model<std::vector<PlayerTalent>> {
public:
    MasterTalentMode() : Model("PlayerTalent") {}

    std::shared_ptr<const PlayerTalent> GetTalentByOriginID(int kind);  // talent_type_id

private:
    void rebuild(const std::vector<PlayerTalent>& talents) override;

    std::unordered_map<int, const PlayerTalent*> byKind_;
};

inline MasterEquipMode* g_MasterEquipMode = nullptr;
inline MasterSkillMode* g_MasterSkillMode = nullptr;
inline MasterTalentMode* g_MasterTalentMode = nullptr;

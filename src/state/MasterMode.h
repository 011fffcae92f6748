#pragma once
#include <map>
#include <unordered_map>

#include "data/buffs.h"
#include "state/model.h"

// The lord's treasures, active skills and talents.

struct PlayerEquipMaster {
    long long id{};
    int equip_master_id{};
    int status{};                       // 1: the lord wears it
    int position{};                     // place where the lord wears it
    std::map<int, double> equip_skill;  // id of Equip_skill -> bonus that was drawn
    int is_new{};
};

class MasterEquipMode : public Model<std::vector<PlayerEquipMaster>> {
public:
    MasterEquipMode() : Model("PlayerEquipMaster") {}

    std::shared_ptr<const PlayerEquipMaster> find(long long id);

    struct Skill {
        std::string text;   // complete line
        int str{};          // key of its text
        double value{};     // in percent for a rate
        std::string range;  // "(10%-25%)" or "(100-500)"
        int min{}, max{};   // in whole percent for a rate
        data::BuffKind buff_type{};
    };
    std::vector<Skill> GetEquipSkillListById(long long id);  // empty for an unknown treasure

private:
    void rebuild(const std::vector<PlayerEquipMaster>& treasures) override;

    std::unordered_map<long long, const PlayerEquipMaster*> byId_;
};

struct PlayerMasterSkill {
    int talent_id{};          // id of Master_skill
    int enable{};             // 1: learnt and usable
    long long effect_time{};  // end of the running effect
    long long next_time{};    // time at which it can be used again
};

class MasterSkillMode : public Model<std::vector<PlayerMasterSkill>> {
public:
    MasterSkillMode() : Model("PlayerMasterSkill") {}

    // Ends of the effects of the lasting skills, by id of Master_skill; 0 while none runs.
    std::map<int, long long> GetSkillVec();
    void SetSkillOver(int skillId);  // called when the end of the effect was handled
    void forget() override;

private:
    void rebuild(const std::vector<PlayerMasterSkill>& skills) override;

    std::map<int, long long> ends_;
};

struct PlayerTalent {
    int talent_id{};  // id of Talent for the learnt level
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

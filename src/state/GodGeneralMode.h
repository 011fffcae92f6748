#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "data/values.h"

namespace data {
struct General;
struct Battle_skill;
}  // namespace data
struct PlayerGeneral;

// A general's row, and the player's record of it; null when the player doesn't own it.
struct GodGeneralEntry {
    const data::General* cdata = nullptr;
    std::shared_ptr<const PlayerGeneral> ndata;
};

// The rules of god generals, and the texts of their skills. Each function reads the models anew. Rules that need only
// the tables (levels, prices of stars, the two forms of a general) are in data/generals.h.
namespace GodGeneralMode {

inline constexpr int battleSlots = 3;

GodGeneralEntry entryOf(const data::General& cdata);
std::vector<const data::General*> getGodGeneralConfig();
std::vector<GodGeneralEntry> getGodGenListData();  // owned ones first, each group by falling id

struct Attribute {
    double sv = 0, av = 0;  // own value, bonus of the equipment
    double total() const { return sv + av; }
};
struct Attributes {
    Attribute force, intelligence, governing, charm, political;
};
Attributes initEquiptSx(int originalId);

// ---- turning god

// The third condition, beside the token and the common general.
struct Condition {
    bool isCom = false;
    std::string comStr, comDsc;  // progress such as "4/5", and the text of the condition
    int comPic = 0;
    int build = 0;               // kind of the building where it is worked on
    int hmenu1 = 0, hmenu2 = 0;  // button of its ring; the second counts during an upgrade
};
Condition getGodConditionInfo3(const data::General& god);
bool canToGod(const data::General& eitherForm);

// ---- growing

struct ExpItem {
    int id;
    long long exp;
};
const std::vector<ExpItem>& levelUpMats();  // by rising priority
// Experience that is missing for the next level; empty at the top level.
std::optional<long long> expToNextLevel(long long exp);

struct Price {
    data::DropTriple item;  // at the top level the price of the last step
    long long have = 0;
    bool top = false;
    bool affordable() const { return !top && have >= item.num; }
};
Price getNeedSkillUpItemCount(int skillLv);
Price getNeedBattleSkillUpItemCount(int skillLv);

struct Slot {
    bool open = false;
    int id = 0, level = 0;  // level without the bonus of equipment
};
Slot slotOf(const PlayerGeneral& general, int slot);  // 1 to 3

long long washPrice();                                   // in xuantie
std::optional<std::int64_t> nextFreeWash();              // empty while the next one is free
int washRefund(const PlayerGeneral& general, int slot);  // books returned when the skill in that slot is replaced
bool isStarUpOpen();
bool isWashOpen();

// ---- red points

bool canLevelup(const PlayerGeneral& general);
bool canStarup(const PlayerGeneral& general);
bool canXiLian(const PlayerGeneral& general);
bool isGodSkillNeedTip(const PlayerGeneral& general);
bool isBattleSkillNeedTip(const PlayerGeneral& general, int slot);
bool isBattleSkillNeedTip(const PlayerGeneral& general);  // in any slot
bool isShowRP(const GodGeneralEntry& entry);
bool isShowBubble();  // whether a general can turn god, or a god can grow

// ---- texts of skills, all with markup

struct GodSkill {
    std::string title;                  // of the march skill
    int level = 0;                      // including the weapon's bonus; 0 if not owned
    std::string rdsc1, rddsc1;          // effects of march and duel skill, with gains of the next level
    std::string rdsc1_org, rddsc1_org;  // the same without gains
    std::string rdsc2, rddsc2;          // effects at the next level
    std::string odesc, odesc1;          // effects while the skill has no level
    double v1 = 0;                      // duel skill: its value and its buff
    std::optional<double> v2;
};
GodSkill getLevelFormula(const data::General& cdata, const PlayerGeneral* ndata);

struct BattleSkill {
    std::string title, skill_desc, skill_desc_org;  // texts with gains of the next level, and without
    int level = 0;                                  // including the bonus of equipment
    double v1 = 0;                                  // its value and its buff
    std::optional<double> v2;
};
// Empty for an empty slot and for a common general.
std::optional<BattleSkill> getBattleSkillFormula(const data::General& cdata, const PlayerGeneral& ndata, int slot);
std::string describeFreshSkill(const data::Battle_skill& skill,
                               const PlayerGeneral& general);  // a skill at its first level

std::string getSkillBorderRes(int skillLv);  // "" above the top level

}  // namespace GodGeneralMode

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

// A general's row, and the player's record of the general if there is one.
struct GodGeneralEntry {
    const data::General* cdata = nullptr;
    std::shared_ptr<const PlayerGeneral> ndata;
};

// The rules of god generals, and the texts of their skills. Each answer is read from the models at the moment of the
// call. The rules that need only the tables (levels, star prices, the two forms of a general) are in data/generals.h.
namespace GodGeneralMode {

inline constexpr int battleSlots = 3;

GodGeneralEntry entryOf(const data::General& cdata);
std::vector<const data::General*> getGodGeneralConfig();
std::vector<GodGeneralEntry> getGodGenListData();  // owned generals first; each group by falling id

struct Attribute {
    double sv = 0, av = 0;  // the general's own value, and the equipment's bonus
    double total() const { return sv + av; }
};
struct Attributes {
    Attribute force, intelligence, governing, charm, political;
};
Attributes initEquiptSx(int originalId);

// ---- becoming a god

// The third condition, besides the token and the common general.
struct Condition {
    bool isCom = false;
    std::string comStr, comDsc;  // progress as "4/5", and the text of the condition
    int comPic = 0;
    int build = 0;  // kind of the building where the player can work on it
    // The button in that building's ring menu; `hmenu2` while the building is being upgraded.
    int hmenu1 = 0, hmenu2 = 0;
};
Condition getGodConditionInfo3(const data::General& god);
bool canToGod(const data::General& eitherForm);

// ---- raising a god general

struct ExpItem {
    int id;
    long long exp;
};
const std::vector<ExpItem>& levelUpMats();  // by rising priority
// Experience missing to the next level; empty at the top level.
std::optional<long long> expToNextLevel(long long exp);

struct Price {
    data::DropTriple item;  // price; at the top level that of the last step
    long long have = 0;
    bool top = false;
    bool affordable() const { return !top && have >= item.num; }
};
Price getNeedSkillUpItemCount(int skillLv);
Price getNeedBattleSkillUpItemCount(int skillLv);

struct Slot {
    bool open = false;
    int id = 0, level = 0;  // without the equipment's bonus
};
Slot slotOf(const PlayerGeneral& general, int slot);  // slots 1 to 3

long long washPrice();                       // in xuantie, an item
std::optional<std::int64_t> nextFreeWash();  // empty if the next one is free now
// Number of books that come back when the skill in that slot is replaced.
int washRefund(const PlayerGeneral& general, int slot);
bool isStarUpOpen();
bool isWashOpen();

// ---- red points

bool canLevelup(const PlayerGeneral& general);
bool canStarup(const PlayerGeneral& general);
bool canXiLian(const PlayerGeneral& general);
bool isGodSkillNeedTip(const PlayerGeneral& general);
bool isBattleSkillNeedTip(const PlayerGeneral& general, int slot);
bool isBattleSkillNeedTip(const PlayerGeneral& general);  // true if any slot needs a red point
bool isShowRP(const GodGeneralEntry& entry);
bool isShowBubble();  // whether a general can become a god, or a god general can be raised

// ---- texts of skills; all have markup

struct GodSkill {
    std::string title;  // name of the march skill
    int level = 0;      // includes the weapon's bonus; 0 for a general who isn't owned
    // Present effect of the march skill and the duel skill, with the gain of the next level.
    std::string rdsc1, rddsc1;
    std::string rdsc1_org, rddsc1_org;  // the same without the gain
    std::string rdsc2, rddsc2;          // effects at the next level
    std::string odesc, odesc1;          // texts for a skill without a level
    double v1 = 0;                      // the duel skill's value and buff
    std::optional<double> v2;
};
GodSkill getLevelFormula(const data::General& cdata, const PlayerGeneral* ndata);

struct BattleSkill {
    // `skill_desc` includes the next level's gain, `skill_desc_org` doesn't.
    std::string title, skill_desc, skill_desc_org;
    int level = 0;  // includes the equipment's bonus
    double v1 = 0;  // value and buff
    std::optional<double> v2;
};
// Empty for an empty slot and for a common general.
std::optional<BattleSkill> getBattleSkillFormula(const data::General& cdata, const PlayerGeneral& ndata, int slot);
// For a skill that was just drawn.
std::string describeFreshSkill(const data::Battle_skill& skill, const PlayerGeneral& general);

std::string getSkillBorderRes(int skillLv);  // empty above the top level

}  // namespace GodGeneralMode

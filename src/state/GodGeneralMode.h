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

// A general's row, and his record where the player owns him.
struct GodGeneralEntry {
    const data::General* cdata = nullptr;
    std::shared_ptr<const PlayerGeneral> ndata;
};

// The rules of god generals, and what their skills say. Every answer is read from the models when it is asked for.
// What the tables alone can tell (levels, star prices, the two forms of a general) stands in data/generals.h.
namespace GodGeneralMode {

inline constexpr int battleSlots = 3;

GodGeneralEntry entryOf(const data::General& cdata);
std::vector<const data::General*> getGodGeneralConfig();
std::vector<GodGeneralEntry> getGodGenListData();  // the owned ones first, each group by falling id

struct Attribute {
    double sv = 0, av = 0;  // his own, and what his equipment adds
    double total() const { return sv + av; }
};
struct Attributes {
    Attribute force, intelligence, governing, charm, political;
};
Attributes initEquiptSx(int originalId);

// ---- turning god

// The condition beside the token and the common general.
struct Condition {
    bool isCom = false;
    std::string comStr, comDsc;  // "4/5", and what it asks for
    int comPic = 0;
    int build = 0;               // the kind of building where it is worked on
    int hmenu1 = 0, hmenu2 = 0;  // the button of its ring; the second while it is being raised
};
Condition getGodConditionInfo3(const data::General& god);
bool canToGod(const data::General& eitherForm);

// ---- growing

struct ExpItem {
    int id;
    long long exp;
};
const std::vector<ExpItem>& levelUpMats();  // by rising priority
// What is lacking to the next level; nothing at the top.
std::optional<long long> expToNextLevel(long long exp);

struct Price {
    data::DropTriple item;  // at the top level that of the last step
    long long have = 0;
    bool top = false;
    bool affordable() const { return !top && have >= item.num; }
};
Price getNeedSkillUpItemCount(int skillLv);
Price getNeedBattleSkillUpItemCount(int skillLv);

struct Slot {
    bool open = false;
    int id = 0, level = 0;  // without what equipment adds
};
Slot slotOf(const PlayerGeneral& general, int slot);  // 1 to 3

long long washPrice();                                   // in xuantie
std::optional<std::int64_t> nextFreeWash();              // nothing while the next one is free
int washRefund(const PlayerGeneral& general, int slot);  // books that come back with the skill of that slot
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
bool isShowBubble();  // a general can turn god, or a god one can grow

// ---- what skills say; all texts have markup

struct GodSkill {
    std::string title;                  // of the march skill
    int level = 0;                      // with the weapon; 0 for a general who isn't owned
    std::string rdsc1, rddsc1;          // what march and duel skill do now, and what the next level adds
    std::string rdsc1_org, rddsc1_org;  // the same without the gains
    std::string rdsc2, rddsc2;          // what they do at the next level
    std::string odesc, odesc1;          // while the skill has no level
    double v1 = 0;                      // of the duel: its value and its buff
    std::optional<double> v2;
};
GodSkill getLevelFormula(const data::General& cdata, const PlayerGeneral* ndata);

struct BattleSkill {
    std::string title, skill_desc, skill_desc_org;  // with the next level's gains, and without
    int level = 0;                                  // with the equipment
    double v1 = 0;                                  // its value and its buff
    std::optional<double> v2;
};
// Nothing for an empty slot and for a common general.
std::optional<BattleSkill> getBattleSkillFormula(const data::General& cdata, const PlayerGeneral& ndata, int slot);
std::string describeFreshSkill(const data::Battle_skill& skill, const PlayerGeneral& general);  // as a wash gives it

std::string getSkillBorderRes(int skillLv);  // "" above the top level

}  // namespace GodGeneralMode

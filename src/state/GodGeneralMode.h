#pragma once
#include <optional>
#include <string>

namespace data {
struct General;
}
struct PlayerGeneral;

// The rules of god generals, and what their skills say.
namespace GodGeneralMode {

struct GodSkill {
    std::string title;                  // of the march skill
    int level = 0;                      // 0 for a general who isn't owned
    std::string rdsc1_org, rddsc1_org;  // what march and duel skill do now, with markup
    std::string odesc, odesc1;          // the same before he is owned
};
GodSkill getLevelFormula(const data::General& cdata, const PlayerGeneral* ndata);

struct BattleSkill {
    std::string title, skill_desc_org;  // with markup
};
std::optional<BattleSkill> getBattleSkillFormula(const data::General& cdata, const PlayerGeneral& ndata, int slot);

bool isShowBubble();  // a general can turn god, or a god one can grow

}  // namespace GodGeneralMode

#pragma once
#include <string>

#include "data/wars.h"

struct BattleMasterSkill;
namespace data {
struct Active_skill_target;
}

// The small windows over a battle map, each for both wars.

namespace GuildWarSettingsLayer {  // the way out of the map
void open(data::War war);
}

namespace GuildWarResurgenceLayer {  // offers one who is dead to come back at once
void open(data::War war, const std::string& message);
}

namespace GuildWarSpBuildList {  // the gates or engines of one kind in a zone, as the map last heard of them
void open(data::War war, int areaId, int orginal_id);
}

namespace GuildWarUseSkillLayer {  // `target` is of a skill that is aimed
void open(data::War war, const BattleMasterSkill& serverData, const data::Active_skill_target* target);
}

namespace battleSpyView {  // who holds that tile and with what; only during a fight
void open(data::War war, int x, int y);
}

// "(魏)name"; the name alone without such a camp.
std::string withCampName(int camp, const std::string& nick);

#pragma once
#include <string>

#include "data/wars.h"

struct BattleMasterSkill;
namespace data {
struct Active_skill_target;
}

// The small windows over a battle map. Each serves both wars.

namespace GuildWarSettingsLayer {  // leaves the map
void open(data::War war);
}

namespace GuildWarResurgenceLayer {  // offers a dead player an immediate revival
void open(data::War war, const std::string& message);
}

namespace GuildWarSpBuildList {  // the gates or engines of one kind in a zone
void open(data::War war, int areaId, int orginal_id);
}

namespace GuildWarUseSkillLayer {  // `target` is null for a skill without aim
void open(data::War war, const BattleMasterSkill& serverData, const data::Active_skill_target* target);
}

namespace battleSpyView {  // the owner and the troops on that tile; only during a fight
void open(data::War war, int x, int y);
}

// The name with its camp in front, as "(魏)name". Without such a camp, the name alone.
std::string withCampName(int camp, const std::string& nick);

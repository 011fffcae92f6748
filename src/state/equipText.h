#pragma once
#include <optional>
#include <string>

// The text of a skill on equipment, such as "步兵攻击 +25%". Without `value`, the value of the skill's row is used. A
// value below 0 isn't known yet and shows as "?". Empty for an unknown skill.
std::string equipSkillText(int skillId, std::optional<double> value = {});

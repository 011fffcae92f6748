#pragma once
#include <optional>
#include <string>

// The effect of an equipment's skill, such as "步兵攻击 +25%". Without `value` the row's own value is shown. A value
// below 0 isn't known yet and shows as "?". Returns "" for a skill that the tables lack.
std::string equipSkillText(int skillId, std::optional<double> value = {});

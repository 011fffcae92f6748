#pragma once
#include <optional>
#include <string>

// What a skill of something worn does: "步兵攻击 +25%". Without a value that of its row; one below 0 isn't known yet
// and shows as "?". "" for a skill that the tables lack.
std::string equipSkillText(int skillId, std::optional<double> value = {});

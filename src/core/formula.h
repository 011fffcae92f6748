#pragma once
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

// Evaluates the formulas in the configuration tables, such as "15 + v1.skill_lv * 5". They consist of numbers,
// variables and their fields, + - * / and parentheses, math.floor(x) and math.max(a, b, ...).
namespace formula {

// A variable is a number or a record of named numbers.
using Record = std::map<std::string, double, std::less<>>;
using Variables = std::vector<std::pair<std::string_view, std::variant<double, Record>>>;

// The formula's value: formula::value(row.client_formula, {{"lv", 3}, {"v1", hero}}). Empty if the text is empty. Also
// empty if it can't be parsed or names an unknown variable; that is logged.
std::optional<double> value(std::string_view text, const Variables& variables);

}  // namespace formula

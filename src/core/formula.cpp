/*
 * Evaluates table formulas with muParser. Each text is parsed once and its Formula is kept; every
 * evaluation then fills the formula's variables from the caller's list. Errors travel as
 * mu::ParserError to value(), which logs them and returns an empty result.
 */
#include "core/formula.h"

#include <muParser.h>

#include <algorithm>
#include <cmath>
#include <unordered_map>

#include "host/log.h"

namespace formula {
namespace {

// "lv" must be a plain number, while "v1.skill_lv" must be the field skill_lv of a record v1. A
// record without a field, or a field of a number, fails like an unknown name.
double lookUp(const std::string& name, const Variables& variables) {
    const std::size_t dot = std::min(name.find('.'), name.size());
    const auto found = std::ranges::find(variables, name.substr(0, dot), &Variables::value_type::first);
    if (found == variables.end()) throw mu::ParserError("there is no '" + name + "'");
    if (const double* number = std::get_if<double>(&found->second); number && dot == name.size()) return *number;
    if (const Record* record = std::get_if<Record>(&found->second); record && dot < name.size())
        if (const auto field = record->find(name.substr(dot + 1)); field != record->end()) return field->second;
    throw mu::ParserError("there is no '" + name + "'");
}

// Removes spaces, because the parser needs names in one piece and a function's parenthesis right after its name. The
// tables also have formulas like "math.max (v1 . charm, 50)".
std::string joined(std::string_view text) {
    std::string result;
    for (const char sign : text) {
        // A dot or parenthesis removes the spaces before it, and spaces after a dot are skipped
        // below. So "v1 . charm" becomes "v1.charm".
        if (sign == '.' || sign == '(')
            while (result.ends_with(' ')) result.pop_back();
        if (sign != ' ' || !result.ends_with('.')) result += sign;
    }
    return result;
}

class Formula {
public:
    explicit Formula(const std::string& text) {
        parser_.EnableOptimizer(false);  // the optimizer changes the order of the calculation, and so the rounding
        // The dot counts as part of a name, so "v1.skill_lv" and "math.floor" each reach the
        // parser as one name.
        parser_.DefineNameChars("0123456789_.abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ");
        parser_.DefineFun(
            "math.floor", +[](double number) { return std::floor(number); });
        parser_.DefineFun(
            "math.max", +[](const double* first, int count) { return *std::max_element(first, first + count); });
        // The parser keeps the address that is returned for each new name. A std::map doesn't move
        // its values when others are added, so these addresses stay valid.
        parser_.SetVarFactory([](const char* name, void* values) { return &(*static_cast<Values*>(values))[name]; },
                              &values_);
        parser_.SetExpr(joined(text));
        // The result is dropped, since the variables are still 0.
        parser_.Eval();  // parses the text and collects the names
    }
    // A copy's parser would still point into the values_ of the first object.
    Formula(const Formula&) = delete;

    double value(const Variables& variables) {
        for (auto& [name, value] : values_) value = lookUp(name, variables);
        return parser_.Eval();
    }

private:
    using Values = std::map<std::string, double>;

    Values values_;
    mu::Parser parser_;
};

}  // namespace

std::optional<double> value(std::string_view text, const Variables& variables) {
    if (text.find_first_not_of(' ') == text.npos) return {};
    static std::unordered_map<std::string, Formula> known;
    const std::string key(text);
    try {
        // If the constructor throws, nothing is stored, and the text is parsed again at the next
        // call.
        const double result = known.try_emplace(key, key).first->second.value(variables);
        // Dividing doubles by zero gives an infinity or NaN rather than an exception, so it is
        // caught here and logged like the other errors.
        if (std::isfinite(result)) return result;
        throw mu::ParserError("it divides by zero");
    } catch (const mu::ParserError& fault) {
        host::warnOnce("formula \"" + key + "\": " + fault.GetMsg());
        return {};
    }
}

}  // namespace formula

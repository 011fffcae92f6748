/*
 * Converts a `StepLog` to JSON text and back. Writing recurses through `member` and `write`, which
 * take the keys from the field names of the records. Reading goes through `take`, which parses
 * each record and then has `sound` check it recursively against finite numbers, distance limits
 * and the tables. `readStepLog` gives up at the first part that fails, so callers get a whole log
 * or none.
 */
#include "duel/stepLog.h"

#include <charconv>

#include "data/fields.h"
#include "data/tables.h"
#include "data/value.h"

namespace duel {
namespace {

template <class T>
concept Map = requires {
    typename T::mapped_type;
};
template <class T>
concept Optional = requires(T value) {
    value.has_value();
};

// ---- writing

void name(std::string& out, std::string_view key) {
    // Only the first key after an opening brace goes without a comma. The text must not be empty
    // here, which is why `textOf` starts it with a brace.
    if (out.back() != '{') out += ',';
    out.append("\"").append(key).append("\":");
}

// Declared ahead because `member` and `write` call each other for nested values.
template <class T>
void write(std::string& out, const T& value);

template <class T>
void member(std::string& out, std::string_view key, const T& value) {
    // An absent teacher or entry leaves out its key altogether, while other empty optionals are
    // written as {}.
    if constexpr (std::is_same_v<T, std::optional<Teacher>> || std::is_same_v<T, std::optional<Entry>>)
        if (!value) return;
    name(out, key);
    write(out, value);
}

template <class T>
void write(std::string& out, const T& value) {
    // Must come before the arithmetic case, which would take a bool as well.
    if constexpr (std::is_same_v<T, bool>) {
        out += value ? "true" : "false";
    } else if constexpr (std::is_arithmetic_v<T>) {
        char digits[32];
        // `to_chars` ignores the locale and writes the shortest digits that read back as the same
        // number.
        out.append(digits, std::to_chars(digits, std::end(digits), value).ptr);
    } else if constexpr (Optional<T>) {
        value ? write(out, *value) : void(out += "{}");
    } else {
        out += '{';
        if constexpr (Map<T>) {
            for (const auto& [id, entry] : value) member(out, std::to_string(id), entry);
        } else if constexpr (std::is_same_v<T, Season>) {
            // The side is stored as 1 for A and 2 for B; `take` reverses this.
            member(out, "first", value.first + 1);
            member(out, "outcome", value.outcome);
            member(out, "win", static_cast<int>(value.win));
            for (int number = 0; const Round& round : value.rounds)
                member(out, "round_" + std::to_string(++number), round);
        } else {
            const data::Fields fields = data::fieldsOf<T>();
            // Names are matched to fields by position, so both lists must keep the same order.
            boost::pfr::for_each_field(value,
                                       [&](const auto& field, std::size_t i) { member(out, fields[i].name, field); });
        }
        out += '}';
    }
}

// ---- checking

// Limits distances, so that each walk and each flight ends.
bool near(double distance) { return std::abs(distance) <= 10 * stageWidth; }

// Accepts types without a rule of their own. An overload for another type belongs above `sound`,
// where the lookup is sure to find it.
template <class T>
bool fits(const T&) {
    return true;
}
bool fits(const Point& point) { return near(point.x) && near(point.y); }
bool fits(const Teacher& teacher) { return g_data->general.find(teacher.hero_configId); }
bool fits(const Hero& hero) {
    // Each row that a fighter refers to has to exist, except that a skill of 0 means none.
    return g_data->general.find(hero.hero_configId) && g_data->generalanims.find(hero.model_res_id) &&
           g_data->duel_skill.find(hero.attack_configId) &&
           (hero.skill_configId == 0 || g_data->duel_skill.find(hero.skill_configId));
}
bool fits(const AtkPlay& play) {
    return near(play.attack_min_range) && near(play.attack_max_range) && near(play.skill_min_range) &&
           near(play.skill_max_range);
}
// These parts are optional in the type, yet a stored turn has to contain all three.
bool fits(const Turn& turn) { return turn.atk_play_data && turn.roundEnd_play_data && turn.results_heroPart; }

template <class T>
bool sound(const T& value) {
    if constexpr (std::is_floating_point_v<T>) {
        return std::isfinite(value);
    } else if constexpr (std::is_arithmetic_v<T>) {
        return true;
    } else if constexpr (Optional<T>) {
        return !value || sound(*value);
    } else if constexpr (Map<T>) {
        // The keys of a map have to be rows of duel_buff.
        return std::ranges::all_of(value, [](const auto& entry) { return g_data->duel_buff.find(entry.first); });
    } else {
        bool all = fits(value);
        // After the first failure the remaining fields are skipped, as `all` is tested first.
        boost::pfr::for_each_field(value, [&](const auto& field) { all = all && sound(field); });
        return all;
    }
}

template <class Record>
bool take(Record& record, const data::Value& from) {
    return from.isObject() && data::read(record, from.element()) && sound(record);
}

// Chosen over the template for seasons, whose rounds lie under numbered keys instead of in a list.
bool take(Season& season, const data::Value& from) {
    const auto first = from["first"].integer(), win = from["win"].integer();
    if (first < 1 || first > 2 || win < 0 || win > 2) return false;
    season = {first == 1 ? A : B, from["outcome"].truth(), static_cast<Win>(win), {}};
    int rounds = 0;
    // Rounds are counted first and then fetched by number, so the numbering can't have gaps:
    // round_1 and round_3 count as two, and round_2 is then asked for.
    from.each([&](std::string_view key, const data::Value&) { rounds += key.starts_with("round_"); });
    if (rounds > MAX_ROUND) return false;
    for (int number = 1; number <= rounds; ++number)
        if (!take(season.rounds.emplace_back(), from["round_" + std::to_string(number)])) return false;
    return true;
}

}  // namespace

int StepLog::wins(Side side) const { return static_cast<int>(std::ranges::count(seasons, winOf(side), &Season::win)); }

std::string textOf(const StepLog& log) {
    std::string out = "{";
    member(out, "A", log.corners[A]);
    member(out, "B", log.corners[B]);
    member(out, "map", StepLog::map);
    // Opened by hand because "step" isn't a record of its own; the two braces at the end close it
    // and the root.
    name(out, "step");
    out += '{';
    for (int bout = 1; bout <= bouts; ++bout) member(out, "season_" + std::to_string(bout), log.season(bout));
    return out + "}}";
}

std::optional<StepLog> readStepLog(std::string_view text) {
    const auto root = data::Value::parse(text);
    StepLog log;
    if (!root || !take(log.corners[A], (*root)["A"]) || !take(log.corners[B], (*root)["B"])) return {};
    // All three seasons must be there, even one without rounds, just as `textOf` writes them.
    for (int bout = 1; bout <= bouts; ++bout)
        if (!take(log.seasons[bout - 1], (*root)["step"]["season_" + std::to_string(bout)])) return {};
    // The first bout needs at least one round, and `testNextSeason` may hold for bout 2 only if it
    // holds for bout 1.
    if (log.season(1).rounds.empty() || (!log.testNextSeason(1) && log.testNextSeason(2))) return {};
    return log;
}

}  // namespace duel

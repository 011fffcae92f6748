/*
 * Loads the texts of one language into a single table and fills their placeholders on request.
 * init picks the language, lists its files with their change times and has read build a new table
 * if the region or the files differ from the current state. translate looks a key up in that table
 * and hands the text to Filler, which walks it once from left to right. The table lives in state()
 * and starts empty, so init must come before the first look-up.
 */
#include "core/localization.h"

#include <charconv>
#include <unordered_map>

#include "core/langConfig.h"
#include "data/value.h"
#include "host/files.h"
#include "host/log.h"

namespace localization {
namespace {
using host::files::Path;

// The files of a language, and the time of each file's last change.
using Sources = std::vector<std::pair<Path, std::filesystem::file_time_type>>;

// region and sources also serve as a fingerprint: init compares them to decide whether to read
// again.
struct Texts {
    std::string region, language;
    Sources sources;
    std::unordered_map<std::string, std::string> texts;
};
Texts& state() {
    static Texts texts;
    return texts;
}

// Fourteen digits hide the rounding of doubles: 0.1 + 0.2 gives 0.3, and 5.0 gives 5.
std::string plain(const Param::Value& value) {
    if (const auto* text = std::get_if<std::string>(&value)) return *text;
    if (const auto* whole = std::get_if<long long>(&value)) return std::to_string(*whole);
    char digits[32];
    return {digits, static_cast<std::size_t>(std::snprintf(digits, sizeof digits, "%.14g", std::get<double>(value)))};
}

std::optional<double> number(const Param::Value& value) {
    if (const auto* whole = std::get_if<long long>(&value)) return static_cast<double>(*whole);
    if (const auto* fraction = std::get_if<double>(&value)) return *fraction;
    const std::string& text = std::get<std::string>(value);
    double result = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), result);
    // The whole text must be a number: "12" counts, "12a" and an empty text don't.
    return error == std::errc() && end == text.data() + text.size() ? std::optional(result) : std::nullopt;
}

// Formats a value by one conversion, "d" or "05.2f". `flags` is the part before the letter and often empty. Only
// numbers are passed to the format function, with a pattern that was checked letter by letter. A text stays a text even
// if the conversion is for a number.
std::string converted(const Param::Value& value, std::string_view flags, char letter) {
    const auto amount = number(value);
    if (letter == 's' || letter == 'q' || !amount) return letter == 'q' ? '"' + plain(value) + '"' : plain(value);
    // Enough for the longest case: 309 digits before the point, 99 after it, a sign and the point.
    // conversion() keeps width and precision to two digits each.
    char digits[512];
    const std::string pattern = '%' + std::string(flags);
    int length = 0;
    if (std::string_view("eEfgG").find(letter) != std::string_view::npos) {
        length = std::snprintf(digits, sizeof digits, (pattern + letter).c_str(), *amount);
    } else {
        const auto* exact = std::get_if<long long>(&value);
        // Whole numbers skip the detour through double, which is exact only up to 2^53. A fraction
        // is cut, 7.9 to 7. The range is checked before the cast because casting a double that
        // doesn't fit is undefined; NaN fails the check too and gives 0.
        const long long whole = exact ? *exact : std::abs(*amount) < 9e18 ? static_cast<long long>(*amount) : 0;
        if (letter == 'c') return std::string(1, static_cast<char>(whole));
        length = std::snprintf(digits, sizeof digits, (pattern + "ll" + letter).c_str(), whole);
    }
    return {digits, static_cast<std::size_t>(length)};
}

// Both placeholder forms with a letter check this list, and converted() must handle each letter in
// it.
constexpr std::string_view letters = "cdEefgGiouXxsq";

// The length of a conversion such as "%05.2f" at the start of the text; 0 if there is none.
std::size_t conversion(std::string_view text) {
    // Starts behind the percent sign, which the caller must have found. For "%05.2f" the flag,
    // width, point and precision move it to 5, where the f stands, and the result is 6.
    std::size_t at = 1;
    const auto skip = [&](std::string_view any, std::size_t most) {
        for (; most > 0 && at < text.size() && any.find(text[at]) != std::string_view::npos; --most) ++at;
    };
    skip("-+ #0", 5);
    skip("0123456789", 2);
    if (at < text.size() && text[at] == '.') {
        ++at;
        skip("0123456789", 2);
    }
    return at < text.size() && letters.find(text[at]) != std::string_view::npos ? at + 1 : 0;
}

std::string_view trimmed(std::string_view text) {
    const auto first = text.find_first_not_of(' ');
    return first == std::string_view::npos ? "" : text.substr(first, text.find_last_not_of(' ') + 1 - first);
}

// Replaces "%%" by "%", because callers double the percent signs in the values that they insert.
std::string halved(std::string text) {
    // The search goes on behind the sign that was kept, so "%%%%" becomes "%%" and not "%".
    for (auto at = text.find("%%"); at != std::string::npos; at = text.find("%%", at + 1)) text.erase(at, 1);
    return text;
}

// Fills one text from left to right, so that inserted values are never searched for placeholders.
class Filler {
public:
    Filler(std::string_view text, const Params& params) : rest_(text), params_(params) {}

    std::string run() {
        // An attempt that fails leaves the text untouched for the next; if none fits, the sign is
        // copied as it is, so every round moves forward.
        for (auto sign = rest_.find('%'); sign != std::string_view::npos; sign = rest_.find('%')) {
            out_ += rest_.substr(0, sign);
            rest_.remove_prefix(sign);
            if (!escape() && !named() && !formatted() && !positional()) take(1, "%");
        }
        return out_ += rest_;
    }

private:
    bool take(std::size_t length, std::string_view text) {
        out_ += text;
        rest_.remove_prefix(length);
        return true;
    }

    const Param* find(std::string_view name) const {
        const auto found = std::ranges::find(params_, trimmed(name), &Param::name);
        return found == params_.end() ? nullptr : &*found;
    }

    bool escape() {
        // This must be tried first, or the second sign of "%%d" would begin a placeholder.
        if (!rest_.starts_with("%%")) return false;
        if (rest_.size() > 2 && (rest_[2] == '{' || rest_[2] == '<')) return take(3, rest_[2] == '{' ? "%{" : "%<");
        return take(2, "%");
    }

    bool named() {  // %{name}
        const auto end = rest_.find('}');
        if (!rest_.starts_with("%{") || end == std::string_view::npos) return false;
        const Param* param = find(rest_.substr(2, end - 2));
        // A name without a value shows as nil.
        return take(end + 1, param ? halved(plain(param->value)) : "nil");
    }

    bool formatted() {  // %<name>.d
        const auto end = rest_.find(">.");
        if (!rest_.starts_with("%<") || end == std::string_view::npos || end + 2 >= rest_.size()) return false;
        // For "%<level>.d" `end` is 7, the letter is at 9 and 10 characters are taken. This form
        // has no room for flags.
        const char letter = rest_[end + 2];
        if (letters.find(letter) == std::string_view::npos) return false;
        const Param* param = find(rest_.substr(2, end - 2));
        return take(end + 3, param ? halved(converted(param->value, "", letter)) : "nil");
    }

    bool positional() {  // %d
        const auto length = conversion(rest_);
        while (next_ != params_.end() && !next_->name.empty()) ++next_;
        // Named values were skipped above. When the unnamed ones run out, the placeholder stays in
        // the text.
        if (length == 0 || next_ == params_.end()) return false;
        // From "%05.2f" this passes the flags "05.2" and the letter f.
        return take(length, converted((next_++)->value, rest_.substr(1, length - 2), rest_[length - 1]));
    }

    std::string_view rest_;
    const Params& params_;
    // Must be declared after params_, from which it is initialised.
    Params::const_iterator next_ = params_.begin();
    std::string out_;
};

// The first text for a key wins, so the order of the sources matters.
void add(Texts& into, std::string_view key, std::string text) {
    if (text.empty())
        host::warn("empty text for key:", key);
    else if (!into.texts.try_emplace(std::string(key), std::move(text)).second)
        host::warn("conflicted key name:", key);
}

std::optional<data::Value> parse(const Path& file) {
    std::string why = "it can't be read";
    const auto text = host::files::readFile(file);
    auto value = text ? data::Value::parse(*text, &why) : std::nullopt;
    if (!value) host::error(file.string(), ": ", why);
    return value;
}

// Reads the table with the texts of numeric ids; its rows have `id` and `desc`.
void loadDataLang(Texts& into, const data::Value& rows) {
    rows.each([&](std::string_view, const data::Value& row) { add(into, row["id"].text(), row["desc"].text()); });
}

Sources sources(const std::string& language) {
    Sources found;
    const auto add = [&](const std::string& name) {
        std::error_code ignored;
        if (const auto path = host::files::find(name))
            found.emplace_back(*path, std::filesystem::last_write_time(*path, ignored));
    };
    const std::string folder = "text/" + language;
    for (const std::string& name : host::files::list(folder, ".json")) add(folder + '/' + name);
    // Comes last, so on a shared key the texts in the folder win.
    add("data/" + language + ".json");
    return found;
}

Texts read(std::string_view region, const std::string& language, const Sources& from) {
    Texts texts{.region = std::string(region), .language = language, .sources = from};
    for (const auto& [path, written] : from) {
        const auto file = parse(path);
        // A file that can't be used is skipped but stays in the sources, so init doesn't read it
        // again until something changes.
        if (!file) continue;
        if (file->isList())
            loadDataLang(texts, *file);
        else
            file->each([&](std::string_view key, const data::Value& text) { add(texts, key, text.text()); });
    }
    return texts;
}
}  // namespace

std::string fill(std::string_view text, const Params& params) { return Filler(text, params).run(); }

std::string translate(const Key& key, const Params& params) {
    const auto& texts = state().texts;
    if (const auto found = texts.find(key.text()); found != texts.end()) return fill(found->second, params);
    host::warnOnce("Can not found word for key:" + key.text());
    std::string shown = key.text();
    std::ranges::replace(shown, '%', ' ');
    return shown;
}

std::optional<std::string> originalStr(const Key& key) {
    const auto& texts = state().texts;
    const auto found = texts.find(key.text());
    return found == texts.end() ? std::nullopt : std::optional(found->second);
}

void init(std::string_view region) {
    const auto& languages = langConfig::getLanguageList();
    const auto found = languages.find(region);
    std::string language(found == languages.end() ? "zhcn" : found->second);
    Sources from = sources(language);
    // Only the language falls back; the region is kept, so countryKey() still names the one asked
    // for.
    if (from.empty()) from = sources(language = "zhcn");  // there are no texts in that language yet
    if (region != state().region || from != state().sources) state() = read(region, language, from);
}
void init() { init(langConfig::getCountryCode()); }

// These views point into the state, so don't keep them across an init that reads again.
std::string_view countryKey() { return state().region; }
std::string_view language() { return state().language; }

}  // namespace localization

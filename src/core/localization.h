#pragma once
#include <concepts>
#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

// The texts that the player reads, looked up by key in the language of the build's region. Code uses `g_tr("key",
// {{"level", 5}})`, layouts use `text="@key"`. The texts are in res/text/zhcn/, a file for each feature;
// tools/content/texts.py makes the traditional Chinese ones. Write counts with `groupedCount` or `shortCount`
// (state/format.h).
namespace localization {

// A text's key; the ids in configuration tables are keys too, as numbers or as texts.
class Key {
public:
    Key(std::string_view key) : key_(key) {}
    Key(const std::string& key) : key_(key) {}
    Key(const char* key) : key_(key) {}
    Key(std::integral auto id) : key_(std::to_string(id)) {}
    const std::string& text() const { return key_; }

private:
    std::string key_;
};

// The value of a placeholder: {"level", 5} replaces %{level}. A value without a name replaces the next %d, %s or
// similar.
struct Param {
    using Value = std::variant<long long, double, std::string>;

    Param(std::string_view name, auto value) : name(name), value(toValue(value)) {}
    template <class T>
    requires(std::integral<T> || std::floating_point<T> || std::convertible_to<T, std::string_view>)
        Param(const T& value)
        : value(toValue(value)) {}

    std::string name;
    Value value;

private:
    static Value toValue(std::integral auto number) { return static_cast<long long>(number); }
    static Value toValue(std::floating_point auto number) { return static_cast<double>(number); }
    static Value toValue(std::string_view text) { return std::string(text); }
};
using Params = std::vector<Param>;

// The text with its placeholders filled. If the key has no text, that is logged and the key itself is returned, with
// spaces for its percent signs.
std::string translate(const Key& key, const Params& params = {});

// The text as it is stored; empty if the key has none.
std::optional<std::string> originalStr(const Key& key);

// Fills any text as translate() does.
std::string fill(std::string_view text, const Params& params);

// Reads the texts of a region's language. Before this every look-up fails.
void init(std::string_view region);
void init();  // the build's own region

std::string_view countryKey();  // region of the last init
std::string_view language();    // "zhcn" or "zhtw"

}  // namespace localization

// The text of a key: g_tr("buildLevel", {{"level", 5}}) or g_tr(build.build_name).
inline std::string g_tr(const localization::Key& key, const localization::Params& params = {}) {
    return localization::translate(key, params);
}
inline std::optional<std::string> g_tr_original(const localization::Key& key) { return localization::originalStr(key); }

#include "core/saveCache.h"

#include "core/json.h"
#include "host/files.h"
#include "host/lock.h"
#include "host/log.h"

namespace {

constexpr std::string_view marker = "__FILE_SAVED__";
// A text may contain the marker. One of its letters is then written as a JSON escape, so the marker itself only appears
// at the end of the file.
constexpr std::string_view disguised = "\\u005f_FILE_SAVED__";

std::string settingsFile() { return host::files::writable() / "game_config.json"; }

constexpr std::pair<std::string_view, int> defaults[] = {
    {"sound_music", 1},           {"sound_sound", 1},      {"power_save", 0},      {"texture4_save", 0},
    {"textureFS_save", 0},        {"banner_save", 0},      {"tournament_auto", 0}, {"first_time_save", 0},
    {"tournament_count_save", 0}, {"first_power_save", 0}, {"first_pj_save", 0},   {"voice_auto_play", 1},
};

void replaceAll(std::string& text, std::string_view from, std::string_view to) {
    for (std::size_t at = 0; (at = text.find(from, at)) != std::string::npos; at += to.size())
        text.replace(at, from.size(), to);
}

}  // namespace

namespace saveTools {

bool saveStringToFile(const std::string& filePath, std::string_view text) {
    std::string whole(text);
    replaceAll(whole, marker, disguised);
    return host::files::writeWhole(filePath, whole.append(marker));
}

std::optional<std::string> getStringFromFile(const std::string& filePath) {
    std::optional<std::string> text = host::files::readFile(filePath);
    if (!text || text->find(marker) == std::string::npos) return std::nullopt;
    replaceAll(*text, marker, "");
    return text;
}

}  // namespace saveTools

SaveCache::SaveCache() {
    for (const auto& [key, value] : defaults) values_.emplace(key, std::to_string(value));
    std::error_code ignored;
    if (!std::filesystem::exists(settingsFile(), ignored) || load()) return;
    // Starts with the defaults, but keeps the broken file so that it can be repaired.
    host::warn("the settings file can't be read; it is kept as ", host::files::setAside(settingsFile()).string());
}

bool SaveCache::load() {
    const auto text = saveTools::getStringFromFile(settingsFile());
    const Value saved = text ? Value::parse(*text).value_or(Value()) : Value();
    saved.each([this](std::string_view key, const Value& value) {
        if (!value.isNull() && !value.isObject() && !value.isList()) values_[std::string(key)] = value.text();
    });
    return saved.isObject();
}

std::int64_t SaveCache::number(const std::string& key, std::int64_t otherwise) const {
    const auto found = values_.find(key);
    return found == values_.end() ? otherwise : data::toInteger(found->second).value_or(otherwise);
}

std::string SaveCache::text(const std::string& key) const {
    const auto found = values_.find(key);
    return found == values_.end() ? std::string() : found->second;
}

void SaveCache::set(const std::string& key, const std::string& value) {
    const host::FileLock turn(settingsFile() + ".lock", host::FileLock::alone);
    if (!complained_) load();  // after a failed write, loading would drop the changes that hold for this run only
    values_[key] = value;
    save();
}

void SaveCache::save() {
    Json all = Json::object();
    for (const auto& [key, value] : values_) {
        // Plain numbers are written as numbers, which is the file's format.
        const auto number = data::toInteger(value);
        all[key] = number && std::to_string(*number) == value ? Json(*number) : Json(value);
    }
    if (saveTools::saveStringToFile(settingsFile(), all.dump()) || std::exchange(complained_, true)) return;
    host::warn("the settings can't be saved; they hold for this run");
    unsaved();
}

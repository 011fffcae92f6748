#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "host/signal.h"

// Files of JSON text that end in a marker. The marker shows whether the file was written completely.
namespace saveTools {
// Writes the whole text, or keeps the old file.
bool saveStringToFile(const std::string& filePath, std::string_view text);
std::optional<std::string> getStringFromFile(const std::string& filePath);
}  // namespace saveTools

// Settings and small flags of this device: numbers and texts by key. core/settings.h puts them into effect. Each change
// rewrites the file and takes over the changes of other clients on this device, so don't change values every frame.
class SaveCache {
public:
    SaveCache();

    std::int64_t number(const std::string& key, std::int64_t otherwise = 0) const;
    std::string text(const std::string& key) const;
    bool has(const std::string& key) const { return values_.contains(key); }
    void set(const std::string& key, std::int64_t value) { set(key, std::to_string(value)); }
    void set(const std::string& key, const std::string& value);

    host::Signal<> unsaved;  // raised once, when the file can't be written: later changes hold only for this run

private:
    bool load();  // false when the file can't be read
    void save();
    std::map<std::string, std::string> values_;  // numbers are kept as texts too
    bool complained_ = false;
};

inline SaveCache* g_saveCache = nullptr;

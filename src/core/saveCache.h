#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "host/signal.h"

// Files of JSON text that end in a marker, so that one cut off in the middle of a write is recognised.
namespace saveTools {
bool saveStringToFile(const std::string& filePath, std::string_view text);  // all of it, or the old file stays
std::optional<std::string> getStringFromFile(const std::string& filePath);
}  // namespace saveTools

// Settings and small flags of this device: numbers and texts by key. Each change rewrites the file, together with what
// another client has changed there, so never set one from a per-frame path.
class SaveCache {
public:
    SaveCache();

    std::int64_t number(const std::string& key, std::int64_t otherwise = 0) const;
    std::string text(const std::string& key) const;
    bool has(const std::string& key) const { return values_.contains(key); }
    void set(const std::string& key, std::int64_t value) { set(key, std::to_string(value)); }
    void set(const std::string& key, const std::string& value);

    host::Signal<> unsaved;  // once: from now on changes hold for this run only

private:
    bool load();  // false: what the file holds can't be read
    void save();
    std::map<std::string, std::string> values_;  // numbers too: whoever reads one knows what it is
    bool complained_ = false;
};

inline SaveCache* g_saveCache = nullptr;

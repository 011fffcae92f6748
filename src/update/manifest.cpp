/*
 * Turns the JSON texts of an update into checked values and works out what two versions differ in.
 * The JSON parsers all run inside decode(), where a failed require() or an exception of the
 * library ends as an empty result, so a caller gets a complete value or none. genDiff() compares
 * two parsed lists, and its result decides what is fetched, deleted and moved. DownloadList is
 * also written back, through the same table of names that reads it. The functions share no
 * changing state.
 */
#include "update/manifest.h"

#include <charconv>
#include <nlohmann/json.hpp>
#include <set>

#include "host/digest.h"
#include "host/package.h"

namespace update {
namespace {

using Tree = nlohmann::json;

constexpr std::size_t longestPath = 512;
constexpr int deepestNesting = 16;

// Updates can't replace the settings that name the servers and the store, the package's own list, or the shaders, which
// are code.
bool isDelivered(const std::string& path) {
    // The added slash lets one prefix match a file, a folder and an archive of that folder, but no
    // longer name: "res/shader.zip" becomes "res/shader/" and is refused, while "res/shaders/a"
    // becomes "res/shaders/a/" and passes.
    const std::string place = unpacked(path) + '/';
    for (const char* own : {"res/settings.json/", "res/client_params.json/", "res/project.manifest/", "res/shader/"})
        if (place.starts_with(own)) return false;
    return path.starts_with("res/");
}

void require(bool holds) {
    if (!holds) throw std::runtime_error("unreadable");
}

// Refuses deep nesting, since parsing it takes many times the memory of the text.
bool isDeep(std::string_view text) {
    int depth = 0;
    bool quoted = false;
    for (std::size_t i = 0; i < text.size() && depth <= deepestNesting; ++i) {
        const char letter = text[i];
        if (letter == '"') quoted = !quoted;
        // Skips the escaped character, so that \" doesn't end the string. Brackets inside strings
        // don't count: {"a":"[["} has a depth of 1.
        if (quoted && letter == '\\') ++i;
        if (!quoted) depth += (letter == '[' || letter == '{') - (letter == ']' || letter == '}');
    }
    return depth > deepestNesting;
}

// The result of read(tree) for a JSON text, or nothing when it throws. The parser skips a byte-order mark.
template <class Read>
auto decode(std::string_view text, Read read) -> std::optional<decltype(read(Tree()))> {
    try {
        require(!isDeep(text));
        return read(Tree::parse(text));
    } catch (const std::exception&) {
        return std::nullopt;
    }
}

// A missing key and a value that isn't a string both give an empty text, so callers that need the
// value have to check for that.
std::string textOf(const Tree& object, const char* key) {
    const auto found = object.find(key);
    return found != object.end() && found->is_string() ? found->get<std::string>() : "";
}

Version versionOf(const Tree& file) { return Version::parse(textOf(file, "version")).value(); }

std::uint64_t sizeOf(const Tree& record) {
    const Tree& size = record.at("fileSize");
    // Negative numbers, fractions and texts are refused. The limit for a single size also keeps
    // the sum in Manifest::parse() from growing far before it is checked.
    require(size.is_number_unsigned() && size.get<std::uint64_t>() <= mostUpdateBytes);
    return size;
}

std::string lowerCase(std::string text) {
    for (char& letter : text) letter = static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
    return text;
}

std::string digestOf(const Tree& record) {
    // Digests are compared as text, so they need one spelling.
    std::string md5 = lowerCase(textOf(record, "md5"));
    require(md5.size() == 32);
    return md5;
}

const char* platformOf(const Tree& entries, bool isIOS) {
    return isIOS && entries.contains("url_ios") ? "url_ios" : "url_android";
}

Asset assetOf(const Tree& record) {
    Asset asset{digestOf(record), sizeOf(record), textOf(record, "timeStamp")};
    if (!record.contains("childList")) return asset;
    // A childList that is present but empty differs from a missing one: Cache::unpack() compares
    // digests only when there is a list.
    asset.childList.emplace();
    for (const auto& [name, child] : record["childList"].items()) {
        require(host::files::isSafeName(name));
        asset.childList->emplace(name, digestOf(child));
        if (const auto size = child.find("fileSize"); size != child.end() && size->is_number_unsigned())
            asset.childSizes.emplace(name, *size);
    }
    return asset;
}

// Whether two entries have the same place, or one lies inside the other. They could never both be moved into the cache.
bool overlap(const std::map<std::string, Asset>& assets) {
    // "res/a" and "res/a.zip" share the place "res/a", so the second insertion fails. For
    // "res/a/b" the parents "res" and "res/a" are looked up, which works only after all places are
    // in the set.
    std::set<std::string, std::less<>> places;
    for (const auto& [path, asset] : assets)
        if (!places.insert(unpacked(path)).second) return true;
    for (const std::string_view place : places)
        for (auto slash = place.find('/'); slash != place.npos; slash = place.find('/', slash + 1))
            if (places.contains(place.substr(0, slash))) return true;
    return false;
}

// Reading and writing both go through this table, so a queue that isn't listed here would be lost
// between two runs.
constexpr std::pair<const char*, DownloadList::Paths DownloadList::*> queues[] = {
    {"assets", &DownloadList::assets},
    {"downloadedZips", &DownloadList::downloadedZips},
    {"unzipFails", &DownloadList::unzipFails},
    {"fileSizeError", &DownloadList::fileSizeError}};

}  // namespace

std::optional<Version> Version::parse(std::string_view text) {
    Version version;
    const char *at = text.data(), *end = at + text.size();
    for (std::size_t i = 0; i < version.numbers.size(); ++i) {
        // Too few numbers end here, and text after the last one fails the final comparison.
        // from_chars() accepts a minus sign, hence the test for negative numbers.
        if (i > 0 && (at == end || *at++ != '.')) return std::nullopt;
        const auto [rest, fault] = std::from_chars(at, end, version.numbers[i]);
        if (fault != std::errc() || version.numbers[i] < 0) return std::nullopt;
        at = rest;
    }
    return at == end ? std::optional(version) : std::nullopt;
}

std::string Version::text() const {
    std::string text;
    for (const int number : numbers) text += (text.empty() ? "" : ".") + std::to_string(number);
    return text;
}

Comparison compareVersion(const Version& first, const Version& second, bool skipMajor) {
    const auto part = [&](int at) {
        return std::pair(first.numbers[at], first.numbers[at + 1]) <=>
               std::pair(second.numbers[at], second.numbers[at + 1]);
    };
    return {skipMajor ? std::strong_ordering::equal : part(0), part(2)};
}

std::optional<Manifest> Manifest::parse(std::string_view text, bool isIOS) {
    return decode(text, [&](const Tree& file) {
        Manifest list{versionOf(file)};
        if (const auto urls = file.find("serverCfgUrl"); urls != file.end())
            list.serverCfgUrl = textOf(*urls, platformOf(*urls, isIOS));
        require(file.at("assets").is_object());
        std::size_t files = 0;
        std::uint64_t bytes = 0;
        for (const auto& [path, record] : file["assets"].items()) {
            // An unsafe name refuses the whole list, while an entry that merely isn't delivered is
            // skipped below. The name without ".zip" is checked too, since "res/...zip" would
            // unpack to "res/..".
            require(path.size() <= longestPath && host::files::isSafeName(path) &&
                    host::files::isSafeName(unpacked(path)));
            if (!isDelivered(path)) continue;
            const Asset& asset = list.assets.emplace(path, assetOf(record)).first->second;
            // An archive counts as itself and its files, so one with 10 files adds 11. The limits
            // are tested inside the loop to stop a huge list early.
            files += asset.childList ? 1 + asset.childList->size() : 1;
            bytes += asset.fileSize;
            require(files <= mostFiles && bytes <= mostUpdateBytes);
            require(path != ownFile || asset.fileSize <= mostLayoutBytes);
        }
        require(!overlap(list.assets));
        return list;
    });
}

std::optional<ServerCfg> ServerCfg::parse(std::string_view text, bool isIOS) {
    return decode(text, [&](const Tree& file) {
        // updateEnabled must be a text: "True" switches updates on, another text switches them
        // off, and a JSON true makes the whole file unreadable.
        ServerCfg config{lowerCase(file.at("updateEnabled")) == "true", textOf(file, "skipCmpBigVer") == "true"};
        config.text = text;
        // The addresses may be missing when updates are off.
        if (!config.updateEnabled) return config;
        const Tree& hosts = file.at("updateUrl").at(platformOf(file.at("updateUrl"), isIOS));
        config.checkUrl = textOf(hosts, "checkUrl");
        config.cdnUrl = textOf(hosts, "cdnUrl");
        config.cdnUrl2 = textOf(hosts, "cdnUrl2");
        require(!config.checkUrl.empty() && !config.cdnUrl.empty());
        return config;
    });
}

std::optional<VersionFile> VersionFile::parse(std::string_view text) {
    return decode(text, [](const Tree& file) {
        const auto list = file.find("project.manifest.zip");
        // A size of 0 means that the version file names none; one that is present but invalid
        // refuses the file.
        return VersionFile{versionOf(file), list != file.end() && list->contains("fileSize") ? sizeOf(*list) : 0};
    });
}

std::optional<DownloadList> DownloadList::parse(std::string_view text) {
    return decode(text, [](const Tree& file) {
        DownloadList list{versionOf(file)};
        for (const auto& [name, queue] : queues)
            if (file.contains(name))
                for (const Tree& entry : file[name]) (list.*queue).push_back(entry.at(0));
        return list;
    });
}

std::string DownloadList::dump(const Manifest& fetched) const {
    Tree file = {{"version", version.text()}};
    for (const auto& [name, queue] : queues) {
        Tree& entries = file[name] = Tree::array();
        for (const std::string& path : this->*queue) {
            // Throws for a path that `fetched` doesn't have, so the queues must belong to that
            // list.
            const Asset& asset = fetched.assets.at(path);
            Tree record = {{"md5", asset.md5}, {"fileSize", asset.fileSize}, {"timeStamp", asset.timeStamp}};
            if (asset.childList)
                for (const auto& [child, md5] : *asset.childList) record["childList"][child]["md5"] = md5;
            entries.push_back(Tree::array({path, std::move(record)}));
        }
    }
    return file.dump();
}

bool isArchive(std::string_view path) { return path.ends_with(".zip"); }

std::string unpacked(const std::string& path) { return isArchive(path) ? path.substr(0, path.size() - 4) : path; }

Difference genDiff(const Manifest& local, const Manifest& remote) {
    Difference difference;
    for (const auto& [path, asset] : remote.assets) {
        if (const auto held = local.assets.find(path); held != local.assets.end()) {
            // The same files with the same digests unpack to the same content, even if the archive
            // itself has other bytes, so it isn't fetched again.
            const bool onlyRepacked = asset.childList && asset.childList == held->second.childList;
            if (asset.md5 == held->second.md5 || onlyRepacked) continue;
        }
        // The layout goes to the front, where UpdateMgr::offer() looks for it. The others stay in
        // the order of their paths.
        difference.changed.insert(path == ownFile ? difference.changed.begin() : difference.changed.end(), path);
    }
    // Goes by the listed name: if "res/a.zip" is replaced by "res/a", the archive is gone and the
    // file is changed, though both have one place. Deletions therefore have to come before the
    // move.
    for (const auto& [path, asset] : local.assets)
        if (!remote.assets.contains(path)) difference.gone.push_back(path);
    return difference;
}

std::string getUrl(std::string host, std::string_view file) {
    if (!host.ends_with('/')) host += '/';
    if (file.starts_with('/')) file.remove_prefix(1);
    // Each part is encoded on its own, so that the slashes between them survive: "h" and "/a b/c"
    // give "h/a%20b/c".
    for (std::size_t slash; (slash = file.find('/')) != file.npos; file.remove_prefix(slash + 1))
        host += host::percentEncode(file.substr(0, slash)) + '/';
    return host + host::percentEncode(file);
}

std::string addTimeStampForPath(std::string path, std::string_view timeStamp) {
    // Puts the stamp before the extension: "res/a.png" with "17" gives "res/a17.png". A dot in a
    // folder's name doesn't count, so "res.d/a" gives "res.d/a17".
    const std::size_t last = path.find_last_of("./");
    return path.insert(last != path.npos && path[last] == '.' ? last : path.size(), timeStamp);
}

std::string sizeText(std::uint64_t bytes) {
    constexpr std::uint64_t kilo = 1024, mega = kilo * kilo;
    // Whole kilobytes are rounded down: 500 bytes give "0KB" and exactly 1 MB gives "1024KB".
    // Above that, 1572864 bytes give "1.5MB".
    if (bytes <= mega) return std::to_string(bytes / kilo) + "KB";
    char text[32];
    std::snprintf(text, sizeof text, "%.1fMB", static_cast<double>(bytes) / mega);
    return text;
}

}  // namespace update

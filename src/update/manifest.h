#pragma once
#include <array>
#include <compare>
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// The files that describe an update (docs/update.md). Nothing here uses the disk or the network. parse() gives nothing
// for a text that is broken, incomplete or unsafe.
namespace update {

// Limits for a list. The whole game is some 4,000 files and 100 MB.
inline constexpr std::uint64_t mostListBytes = 8 << 20;      // the list itself, zipped or not
inline constexpr std::uint64_t mostUpdateBytes = 512 << 20;  // its files, also once they are unpacked
inline constexpr std::uint64_t mostLayoutBytes = 64 << 10;   // the update scene's own layout
inline constexpr std::size_t mostFiles = 20'000;             // including files in archives

// "2.1.0.17": another major part (2.1) needs a new package, another minor part (0.17) an update.
struct Version {
    std::array<int, 4> numbers{};

    static std::optional<Version> parse(std::string_view text);
    std::string text() const;
    bool operator==(const Version&) const = default;
};

struct Comparison {
    std::strong_ordering major, minor;
    std::strong_ordering whole() const { return major != 0 ? major : minor; }
};
Comparison compareVersion(const Version& first, const Version& second, bool skipMajor);

struct Asset {
    std::string md5;
    std::uint64_t fileSize = 0;
    std::string timeStamp;
    std::optional<std::map<std::string, std::string>> childList;  // digests of an archive's files
    std::map<std::string, std::uint64_t>
        childSizes;  // their sizes in bytes, known only from the device's own copy of a list
};

// "project.manifest"
struct Manifest {
    Version version;
    std::string serverCfgUrl;
    std::map<std::string, Asset> assets;  // by paths below "res/"; other entries are ignored

    static std::optional<Manifest> parse(std::string_view text, bool isIOS = false);
};

// "server_cfg.json"
struct ServerCfg {
    bool updateEnabled = false, skipCmpBigVer = false;
    std::string checkUrl, cdnUrl, cdnUrl2;
    std::string text;  // the whole file, for other readers

    static std::optional<ServerCfg> parse(std::string_view text, bool isIOS = false);
};

// "version.manifest"
struct VersionFile {
    Version version;
    std::uint64_t listSize = 0;  // of the zipped list, in bytes

    static std::optional<VersionFile> parse(std::string_view text);
};

// "download.list": the progress of an update.
struct DownloadList {
    using Paths = std::vector<std::string>;
    Version version;
    Paths assets, downloadedZips, unzipFails, fileSizeError;

    static std::optional<DownloadList> parse(std::string_view text);
    std::string dump(const Manifest& fetched) const;
};

// The update scene's own layout. It is fetched first, so that the scene shows the rest of the update in its new look.
inline constexpr std::string_view ownFile = "res/layout/resource_update.xml";

bool isArchive(std::string_view path);
std::string unpacked(const std::string& path);  // the folder of an archive's files, or the path itself

struct Difference {
    std::vector<std::string> changed, gone;
};
Difference genDiff(const Manifest& local, const Manifest& remote);

std::string getUrl(std::string host, std::string_view file);
std::string addTimeStampForPath(std::string path, std::string_view timeStamp);
std::string sizeText(std::uint64_t bytes);  // "300KB", "1.5MB"

}  // namespace update

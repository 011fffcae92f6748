#pragma once
#include <filesystem>

#include "update/manifest.h"

namespace update {

inline constexpr const char *configFile = "server_cfg.json", *versionFile = "version.manifest",
                            *listFile = "project.manifest", *zippedList = "project.manifest.zip",
                            *keptList = "project.manifest.tmp", *resumeFile = "download.list";

// The folder of all updated content. The game reads its "res/". New files are fetched to "staging/" and moved when all
// are there, so that the next start finds one whole version wherever the process was killed. The object is only a path,
// and any thread may use a copy. Unpacking and moving throw host::files::Unwritable.
class Cache {
public:
    using Path = std::filesystem::path;
    explicit Cache(Path folder) : folder_(std::move(folder)) {}

    Path operator/(std::string_view name) const { return folder_ / name; }
    Path staged(std::string_view path) const { return folder_ / "staging" / path; }
    std::string read(std::string_view name) const;  // empty when it is missing
    bool has(std::string_view name) const;
    void note(std::string_view name, std::string_view text) const;  // ignores failures: nothing depends on it

    // Whether the staged file is as listed, by its digest.
    bool holds(const std::string& path, const Asset& asset) const;
    // Unpacks an archive in the staging folder and checks its files. `allowed` is how many bytes all archives of an
    // update may still unpack to.
    bool unpack(const std::string& path, const Asset& asset, std::uint64_t& allowed) const;
    std::optional<Manifest> unpackList() const;  // unpacks the zipped list and keeps it as `keptList`

    // Whether the cache holds all that the cached list has beyond the package. False when files were lost or another
    // package was installed.
    bool covers(const Manifest& packaged, const Manifest& cached) const;

    // The changed files that are missing from the staging folder. None once the move has begun.
    std::vector<std::string> lost(const Difference& difference, const Manifest& fetched) const;
    bool moveIn(const Difference& difference) const;  // also makes `keptList` the cached list
    bool isMoving() const;
    bool finishMove() const;

    void dropUnfinished() const;
    void clearStorage() const;

private:
    bool wereMoved(const std::vector<std::string>& paths) const;
    void noteSizes() const;

    Path folder_;
};

}  // namespace update

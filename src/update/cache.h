#pragma once
#include <filesystem>

#include "update/manifest.h"

namespace update {

inline constexpr const char *configFile = "server_cfg.json", *versionFile = "version.manifest",
                            *listFile = "project.manifest", *zippedList = "project.manifest.zip",
                            *keptList = "project.manifest.tmp", *resumeFile = "download.list";

// The folder that updates live in. The game reads its "res/"; what is fetched gathers in "staging/" and is moved over
// only when all is there, so that wherever the process is killed the next start finds one version whole. It is only a
// path, and any thread may use a copy. Unpacking and moving throw host::files::Unwritable.
class Cache {
public:
    using Path = std::filesystem::path;
    explicit Cache(Path folder) : folder_(std::move(folder)) {}

    Path operator/(std::string_view name) const { return folder_ / name; }
    Path staged(std::string_view path) const { return folder_ / "staging" / path; }
    std::string read(std::string_view name) const;  // empty when it is missing
    bool has(std::string_view name) const;
    void note(std::string_view name, std::string_view text) const;  // as well as it can: nothing depends on it

    bool holds(const std::string& path, const Asset& asset) const;  // in the staging folder, byte for byte
    // There, and checks what came out. All archives of an update share what they are `allowed`.
    bool unpack(const std::string& path, const Asset& asset, std::uint64_t& allowed) const;
    std::optional<Manifest> unpackList() const;  // the zipped list, to the kept list's name

    // Whether the content is the listed one. Not when files were lost, or another package has come to lie below.
    bool covers(const Manifest& packaged, const Manifest& cached) const;

    // What had arrived and isn't in the staging folder any more. Nothing once the move has begun.
    std::vector<std::string> lost(const Difference& difference, const Manifest& fetched) const;
    bool moveIn(const Difference& difference) const;  // and the kept list becomes the cached one
    bool isMoving() const;
    bool finishMove() const;

    void dropUnfinished() const;
    void clearStorage() const;

private:
    bool wereMoved(const std::vector<std::string>& paths) const;

    Path folder_;
};

}  // namespace update

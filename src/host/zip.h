#pragma once
#include <cstdint>
#include <filesystem>
#include <map>
#include <optional>
#include <string>

namespace host::zip {

using Digests = std::map<std::string, std::string>;  // MD5 by the name in the archive

// Unpacks an archive from outside into a folder. It may hold the one file or folder `root` and nothing else, no links,
// and no more than `allowed` bytes, which are fewer afterwards. What stood at `root` goes; after a failure nothing
// stands there. Throws files::Unwritable. Any thread may call.
std::optional<Digests> unpack(const std::filesystem::path& archive, const std::filesystem::path& folder,
                              const std::string& root, std::uint64_t& allowed);

// How many bytes should come out of it.
std::uint64_t contentBytes(const std::filesystem::path& archive);

}  // namespace host::zip

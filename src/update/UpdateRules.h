#pragma once

namespace update {

// The differences between the two generations of the updater. Both have the same safety checks.
struct UpdateRules {
    bool folderPerMajor = true;      // "ResUpdate_2_1/" instead of one "ResUpdate/" for all packages
    bool maySkipMajor = true;        // obeys the server's skipCmpBigVer
    bool checksListSize = true;      // compares the zipped list's size with the version file
    bool tellsOfUnpacking = true;    // the tip text says when archives are unpacked
    bool unpacksEveryBatch = false;  // unpacks before failed files are fetched again, not only at the end
    bool wrongFilesFirst = true;     // fetches wrong files again before all others, with a fresh count of failures
};

inline constexpr UpdateRules currentRules{};
inline constexpr UpdateRules olderRules{.folderPerMajor = false,
                                        .maySkipMajor = false,
                                        .checksListSize = false,
                                        .tellsOfUnpacking = false,
                                        .unpacksEveryBatch = true,
                                        .wrongFilesFirst = false};

}  // namespace update

#pragma once

namespace update {

// Where the two generations of the updater differ. What keeps an update safe is no matter of rules.
struct UpdateRules {
    bool folderPerMajor = true;      // "ResUpdate_2_1/" rather than one "ResUpdate/" for every package
    bool maySkipMajor = true;        // the server's skipCmpBigVer counts
    bool checksListSize = true;      // against the version file
    bool tellsOfUnpacking = true;    // in the tip text
    bool unpacksEveryBatch = false;  // before failed files are fetched again, not only at the end
    bool wrongFilesFirst = true;     // and with a fresh count of failures; else behind all others
};

inline constexpr UpdateRules currentRules{};
inline constexpr UpdateRules olderRules{.folderPerMajor = false,
                                        .maySkipMajor = false,
                                        .checksListSize = false,
                                        .tellsOfUnpacking = false,
                                        .unpacksEveryBatch = true,
                                        .wrongFilesFirst = false};

}  // namespace update

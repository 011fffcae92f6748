#pragma once
#include <filesystem>

namespace host {

// A lock between clients that share a folder. It is released with its object, at the latest with the process. Where the
// file system has no locks, everybody gets it.
class FileLock {
public:
    enum Mode { shared, alone };

    explicit FileLock(const std::filesystem::path& file);    // holds nothing yet
    FileLock(const std::filesystem::path& file, Mode mode);  // waits; only for locks that others hold briefly
    ~FileLock();
    FileLock(const FileLock&) = delete;

    bool tryTake(Mode mode);  // also changes a held lock to the other mode; after a failure nothing is held

private:
    bool ask(int how);
    int file_;
};

}  // namespace host

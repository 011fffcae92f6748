#pragma once
#include <filesystem>

namespace host {

// By this, clients that share a folder take turns. It is let go with its object, at the latest with the process. Where
// no lock can be had, everybody gets it.
class FileLock {
public:
    enum Mode { shared, alone };

    explicit FileLock(const std::filesystem::path& file);    // holds nothing yet
    FileLock(const std::filesystem::path& file, Mode mode);  // waits: only for what others hold briefly
    ~FileLock();
    FileLock(const FileLock&) = delete;

    bool tryTake(Mode mode);  // also in exchange for the other mode; whoever fails holds nothing

private:
    bool ask(int how);
    int file_;
};

}  // namespace host

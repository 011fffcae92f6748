#pragma once
#include <atomic>
#include <cstdint>
#include <filesystem>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

namespace host::http {

// Https, or plain http that doesn't leave this machine.
bool isSecure(const std::string& address);

struct Download {
    std::string address;
    std::filesystem::path to;
    std::uint64_t size = 0;  // no more is taken
    bool exact = true;       // and no less
    std::string md5;         // where it is known
};

// A batch of files on their way to the disk, six at a time. One stays only when it is whole and as expected.
// Only secure addresses are asked; playNetwork plays them too. Its end gives up what is under way.
class Downloads {
public:
    enum class Outcome { arrived, failed, wrong, unwritten };  // wrong: another size or digest
    struct Report {
        std::size_t index;
        Outcome outcome;
        std::string failure;  // in words, for the log
    };

    explicit Downloads(std::vector<Download> files);
    ~Downloads();

    std::vector<Report> take();                                // what has ended since the last call
    bool finished() const { return taken_ == files_.size(); }  // and every report is taken
    std::uint64_t received() const { return received_; }       // bytes, without those that came to nothing
    bool stalled() const { return stalled_; }  // hardly anything came any more, so it gave up what was left

private:
    struct Transfer;
    void work();
    std::vector<Report> play();
    void watchPace();

    const std::vector<Download> files_;
    std::size_t taken_ = 0;
    std::atomic<std::size_t> next_ = 0;
    std::atomic<std::uint64_t> received_ = 0, heard_ = 0;  // the latter with what came to nothing
    std::atomic<bool> stopping_ = false, stalled_ = false;
    double paceSince_;
    std::uint64_t paceFrom_ = 0;
    std::mutex mutex_;
    std::vector<Report> reports_;
    std::vector<std::pair<double, Report>> played_;  // and when each is due
    std::vector<std::thread> threads_;
};

}  // namespace host::http

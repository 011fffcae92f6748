#pragma once
#include <atomic>
#include <cstdint>
#include <filesystem>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

namespace host::http {

// Whether an address is https, or plain http to this machine.
bool isSecure(const std::string& address);

struct Download {
    std::string address;
    std::filesystem::path to;
    std::uint64_t size = 0;  // in bytes; a longer file is refused
    bool exact = true;       // a shorter file is refused too
    std::string md5;         // empty when it isn't known
};

// Fetches a batch of files to the disk, six at a time. A file is kept only when it is whole and as expected. Addresses
// that aren't secure are refused. The destructor gives up what is under way.
class Downloads {
public:
    enum class Outcome { arrived, failed, wrong, unwritten };  // wrong: the size or digest differs
    struct Report {
        std::size_t index;
        Outcome outcome;
        std::string failure;  // in words, for the log
    };

    explicit Downloads(std::vector<Download> files);
    ~Downloads();

    std::vector<Report> take();                                // one for each file that has ended since the last call
    bool finished() const { return taken_ == files_.size(); }  // all reports have been taken
    std::uint64_t received() const { return received_; }       // bytes, without those of files that failed
    bool stalled() const { return stalled_; }                  // the rest was given up, since hardly anything came

private:
    struct Transfer;
    void work();
    std::vector<Report> play();
    void watchPace();

    const std::vector<Download> files_;
    std::size_t taken_ = 0;
    std::atomic<std::size_t> next_ = 0;
    std::atomic<std::uint64_t> received_ = 0, heard_ = 0;  // bytes, without and with those of files that failed
    std::atomic<bool> stopping_ = false, stalled_ = false;
    double paceSince_;
    std::uint64_t paceFrom_ = 0;
    std::mutex mutex_;
    std::vector<Report> reports_;
    std::vector<std::pair<double, Report>> played_;  // reports on files from a peer, by the time when they are due
    std::vector<std::thread> threads_;
};

}  // namespace host::http

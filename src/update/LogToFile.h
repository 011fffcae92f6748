#pragma once
#include <fstream>
#include <sstream>
#include <utility>

#include "host/files.h"

namespace update {

// A log file, for devices whose own log can't be read. Lines wait until its folder exists. Opening the file empties it.
class LogToFile {
public:
    void print(const auto&... parts) {
        const char* gap = "";
        ((waiting_ << std::exchange(gap, "\t") << parts), ...);
        waiting_ << '\n';
        if (!file_.is_open()) file_.open(host::files::writable() / "ResUpdate/qzv_log.tt");
        if (file_.is_open()) file_ << std::exchange(waiting_, {}).str() << std::flush;
    }
    void closeFile() { file_.close(); }

private:
    std::ostringstream waiting_;
    std::ofstream file_;
};

}  // namespace update

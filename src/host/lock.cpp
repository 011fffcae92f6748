/*
 * Takes flock() locks on a file that it creates when missing. Closing the descriptor in the
 * destructor gives the lock up.
 */
#include "host/lock.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>

namespace host {

FileLock::FileLock(const std::filesystem::path& file)
    : file_(::open(file.c_str(), O_RDONLY | O_CREAT | O_CLOEXEC, 0644)) {}

FileLock::FileLock(const std::filesystem::path& file, Mode mode) : FileLock(file) {
    ask(mode == alone ? LOCK_EX : LOCK_SH);
}

FileLock::~FileLock() {
    if (file_ >= 0) ::close(file_);
}

bool FileLock::tryTake(Mode mode) { return ask((mode == alone ? LOCK_EX : LOCK_SH) | LOCK_NB); }

bool FileLock::ask(int how) {
    // A signal may interrupt the wait, so EINTR asks again. Only EWOULDBLOCK, another holder,
    // counts as a refusal.
    while (::flock(file_, how) != 0)
        if (errno != EINTR) return errno != EWOULDBLOCK;
    return true;
}

}  // namespace host

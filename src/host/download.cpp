/*
 * Fetches a batch over up to six threads, each with its own curl handle. work() claims an index
 * from next_, streams the answer through a Transfer into a CheckedFile and queues a Report under
 * mutex_. take() hands the reports over in the order in which files ended, not by index. It also
 * measures the pace, so a stalled batch is given up only while someone keeps calling it. With a
 * peer there are no threads, and play() does the work inside take().
 */
#include "host/download.h"

#include <curl/curl.h>

#include "host/checked_file.h"
#include "host/clock.h"
#include "host/http_peer.h"

namespace host::http {
namespace {

constexpr std::size_t atOnce = 6;
// A large file may take any time while bytes keep coming.
constexpr long stallSeconds = 10;
// Also the number of bytes that an ended file is worth in watchPace().
constexpr std::uint64_t leastPerSecond = 1024;
constexpr const char *insecure = "the address isn't secure", *tooSlow = "too slow";

}  // namespace

bool isSecure(const std::string& address) {
    // The library's own parser reads the address as it will connect, so "http://127.0.0.1@elsewhere" isn't taken for
    // this machine.
    const std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> url(curl_url(), curl_url_cleanup);
    // An address without a scheme fails here, because no flag lets curl guess one.
    if (curl_url_set(url.get(), CURLUPART_URL, address.c_str(), 0) != CURLUE_OK) return false;
    const auto part = [&](CURLUPart which) {
        char* text = nullptr;
        // curl allocates the part, so it is copied and freed. A missing part leaves the pointer
        // null and counts as empty.
        curl_url_get(url.get(), which, &text, 0);
        const std::string copy = text ? text : "";
        curl_free(text);
        return copy;
    };
    const std::string scheme = part(CURLUPART_SCHEME), host = part(CURLUPART_HOST);
    return scheme == "https" || (scheme == "http" && (host == "127.0.0.1" || host == "localhost" || host == "[::1]"));
}

// One attempt at one file. Creating it opens the target, and destroying it deletes the target
// unless end() kept it. end() may run only once, since it may finish the digest.
struct Downloads::Transfer {
    Transfer(Downloads& batch, std::size_t index)
        : batch(batch), index(index), wanted(batch.files_[index]), file(wanted.to) {}

    bool receive(std::string_view bytes) {
        // Checked before writing, so the file can't outgrow its limit: with 90 of 100 bytes there,
        // a piece of 20 is refused whole.
        tooLong = file.size() + bytes.size() > wanted.size;
        if (tooLong) return false;
        // Grows exactly as file.size() does, even when the write fails, so end() can subtract that
        // size again.
        batch.received_ += bytes.size();
        batch.heard_ += bytes.size();
        return written = file.write(bytes);
    }

    // `failure` is empty when the whole answer came.
    Report end(std::string failure) {
        Outcome outcome = Outcome::failed;
        // The order matters: refusing bytes also makes curl report a failure, so tooLong and
        // `written` tell the real cause. With no failure and the expected content, a failing
        // keep() means the disk is at fault.
        if (tooLong || (failure.empty() && !asExpected()))
            outcome = Outcome::wrong;
        else if (failure.empty() && file.keep())
            return {index, Outcome::arrived, {}};
        else if (failure.empty() || !written)
            outcome = Outcome::unwritten;
        // Takes back the bytes of a file that didn't arrive, so received() can fall. heard_ keeps
        // them, since they did show that the connection works.
        batch.received_ -= file.size();
        return {index, outcome, std::move(failure)};
    }

    bool asExpected() {
        // A known digest is compared even when a shorter file is allowed. It must be given in
        // lower-case hex, as md5() writes it.
        return (!wanted.exact || file.size() == wanted.size) && (wanted.md5.empty() || file.md5() == wanted.md5);
    }

    static std::size_t onBytes(char* data, std::size_t, std::size_t size, void* self) {
        // Anything but the full size makes curl end the transfer.
        return static_cast<Transfer*>(self)->receive({data, size}) ? size : CURL_WRITEFUNC_ERROR;
    }
    static int onProgress(void* self, curl_off_t, curl_off_t, curl_off_t, curl_off_t) {
        const Downloads& batch = static_cast<Transfer*>(self)->batch;
        // A value other than zero ends the transfer. curl also asks while no bytes come, so a
        // silent server can't hold up the destructor for long.
        return batch.stopping_ || batch.stalled_;
    }

    Downloads& batch;
    std::size_t index;
    const Download& wanted;
    CheckedFile file;
    bool tooLong = false, written = true;
};

Downloads::Downloads(std::vector<Download> files) : files_(std::move(files)), paceSince_(clock::steady()) {
    // Without threads, take() turns to play().
    if (hasPeer()) return;
    // Must be done before the first thread uses curl; the static makes it happen once in the
    // process.
    [[maybe_unused]] static const CURLcode once = curl_global_init(CURL_GLOBAL_DEFAULT);
    while (threads_.size() < std::min(atOnce, files_.size())) threads_.emplace_back([this] { work(); });
}

Downloads::~Downloads() {
    // Keeps the threads from claiming more files and ends the running transfers through
    // onProgress(). The joins must come before the members go, since the threads use them.
    stopping_ = true;
    for (std::thread& thread : threads_) thread.join();
}

// Runs on a thread for each connection, so that hashing and writing one file doesn't hold up the others.
void Downloads::work() {
    // One handle serves all files of this thread, so curl can reuse an open connection.
    CURL* line = curl_easy_init();
    // An empty text also switches off proxies named in the environment.
    curl_easy_setopt(line, CURLOPT_PROXY, "");
    // Signals for timeouts would be unsound with several threads.
    curl_easy_setopt(line, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(line, CURLOPT_QUICK_EXIT, 1L);  // else ending a transfer waits for its name server
    // Ends the transfer at a status of 400 or more, so an error page isn't written or mistaken for
    // a file that is too long.
    curl_easy_setopt(line, CURLOPT_FAILONERROR, 1L);
    curl_easy_setopt(line, CURLOPT_BUFFERSIZE, 128L << 10);
    curl_easy_setopt(line, CURLOPT_CONNECTTIMEOUT, stallSeconds);
    curl_easy_setopt(line, CURLOPT_LOW_SPEED_LIMIT, 1L);
    curl_easy_setopt(line, CURLOPT_LOW_SPEED_TIME, stallSeconds);
    curl_easy_setopt(line, CURLOPT_WRITEFUNCTION, Transfer::onBytes);
    curl_easy_setopt(line, CURLOPT_XFERINFOFUNCTION, Transfer::onProgress);
    curl_easy_setopt(line, CURLOPT_NOPROGRESS, 0L);
    const auto fetch = [line](Transfer& transfer) -> std::string {
        if (!isSecure(transfer.wanted.address)) return insecure;
        curl_easy_setopt(line, CURLOPT_URL, transfer.wanted.address.c_str());
        curl_easy_setopt(line, CURLOPT_WRITEDATA, &transfer);
        curl_easy_setopt(line, CURLOPT_XFERINFODATA, &transfer);
        if (const CURLcode result = curl_easy_perform(line); result != CURLE_OK) return curl_easy_strerror(result);
        long status = 0;
        curl_easy_getinfo(line, CURLINFO_RESPONSE_CODE, &status);
        // Redirects aren't followed, so a 302 ends up here as "status 302".
        return status == 200 ? "" : "status " + std::to_string(status);
    };
    // The atomic step gives each index to one thread. next_ may run past the end, as each thread
    // stops only at an index that is too high.
    for (std::size_t index; !stopping_ && (index = next_++) < files_.size();) {
        Report report{index, Outcome::failed, tooSlow};
        // After a stall the remaining files still get their reports, without which finished()
        // would stay false.
        if (!stalled_) {
            // The block ends before the report is queued, so whoever reads it finds the file
            // either closed in its place or deleted.
            Transfer transfer(*this, index);
            report = transfer.end(fetch(transfer));
        }
        const std::lock_guard lock(mutex_);
        reports_.push_back(std::move(report));
    }
    curl_easy_cleanup(line);
}

std::vector<Downloads::Report> Downloads::play() {
    std::vector<Report> due;
    while (stalled_ && next_ < files_.size()) due.push_back({next_++, Outcome::failed, tooSlow});
    // The answers that aren't due yet stand for the six connections. Each is written at once, but
    // its report waits until its seconds have passed on the clock, which a test can move.
    while (played_.size() < atOnce && next_ < files_.size()) {
        Transfer transfer(*this, next_++);
        const std::string& address = transfer.wanted.address;
        const auto [answer, seconds] = isSecure(address)
                                           ? askPeer({.address = address, .totalSeconds = stallSeconds, .get = true})
                                           : Played{{.failure = insecure}};
        const bool whole = answer.ok && transfer.receive(answer.text);
        played_.emplace_back(clock::steady() + seconds, transfer.end(whole ? "" : "broken off " + answer.failure));
    }
    std::erase_if(played_, [&](const auto& coming) {
        if (coming.first > clock::steady()) return false;
        due.push_back(coming.second);
        return true;
    });
    return due;
}

std::vector<Downloads::Report> Downloads::take() {
    const std::lock_guard lock(mutex_);
    // The exchange leaves an empty list behind, so each report is handed out once. An empty batch
    // has no threads either, and play() then finds nothing to do.
    std::vector<Report> reports = threads_.empty() ? play() : std::exchange(reports_, {});
    taken_ += reports.size();
    watchPace();
    return reports;
}

// Gives up when the whole batch hardly gets on; one slow file among others doesn't matter. Small files bring few bytes,
// so each file that ends counts as well.
void Downloads::watchPace() {
    const double now = clock::steady();
    if (now - paceSince_ < stallSeconds || finished()) return;
    const std::uint64_t heard = heard_ + taken_ * leastPerSecond;
    // A span of 10 seconds needs 10240. With 7000 bytes, 4 ended files make 11096 and the batch
    // goes on; 3 make 10072 and it is given up.
    if (heard - paceFrom_ < stallSeconds * leastPerSecond) stalled_ = true;
    paceSince_ = now;
    paceFrom_ = heard;
}

}  // namespace host::http

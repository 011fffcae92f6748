/*
 * Carries messages over TCP without making the caller wait. TcpSocket hands each connection to a
 * Line, whose detached thread connects, then polls the connection and an eventfd together.
 * Outgoing bytes and incoming notices pass between the caller and that thread under one mutex, and
 * the eventfd wakes the thread when there is something new to do. A message is a head of three
 * numbers (length of the text, request, id) followed by the text; MessageReader cuts the received
 * stream back into messages. The caller fetches the notices with pick().
 */
#include "host/socket.h"

#include <fcntl.h>
#include <netdb.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/eventfd.h>
#include <sys/socket.h>
#include <unistd.h>

#include <atomic>
#include <cerrno>
#include <deque>
#include <mutex>
#include <thread>

namespace host {
namespace {

constexpr std::size_t headSize = 12;
constexpr std::size_t longest = 8u << 20;      // bytes of one message
constexpr std::size_t mostWaiting = 2u << 20;  // bytes that wait to be picked; then the sender has to wait too
constexpr int connectMilliseconds = 12000;

void putNumber(std::string& to, std::uint32_t number) {
    // Highest byte first, whatever the machine's order: 258 becomes 0, 0, 1, 2.
    for (int shift = 24; shift >= 0; shift -= 8) to += static_cast<char>(number >> shift);
}

std::uint32_t number(const char* from) {
    std::uint32_t value = 0;
    // Without the cast to unsigned, a byte from 0x80 on would be sign-extended where char is
    // signed and would overwrite the higher bits.
    for (int i = 0; i < 4; ++i) value = value << 8 | static_cast<unsigned char>(from[i]);
    return value;
}

class File {
public:
    explicit File(int id) : id_(id) {}
    ~File() {
        if (id_ >= 0) ::close(id_);
    }
    File(File&& other) noexcept : id_(std::exchange(other.id_, -1)) {}
    File& operator=(File&& other) noexcept {
        // The other object gets the former descriptor and closes it when it ends.
        std::swap(id_, other.id_);
        return *this;
    }
    operator int() const { return id_; }

private:
    int id_;
};

// One connection from its first attempt to its end. A thread of its own carries it and keeps it alive. Nobody waits for
// that thread, since looking up a host can take long and can't be broken off.
class Line {
public:
    Line(std::string host, int port)
        : host_(std::move(host)), port_(port), wake_(eventfd(0, EFD_NONBLOCK | EFD_CLOEXEC)) {}

    static std::shared_ptr<Line> start(const std::string& host, int port) {
        auto line = std::make_shared<Line>(host, port);
        // The thread's own shared_ptr keeps the Line alive until run() returns, even when the
        // socket has long let go of it.
        std::thread([line] { line->run(); }).detach();
        return line;
    }

    void close() {
        // Set before the wake-up: otherwise the thread could wake, still see false and go back to
        // sleep.
        closed_ = true;
        wakeUp();
    }

    bool send(std::string message) {
        {
            std::lock_guard lock(mutex_);
            if (!open_ || outgoing_.size() + message.size() > longest) return false;
            outgoing_ += message;
        }
        wakeUp();
        return true;
    }

    std::optional<Notice> pick() {
        std::lock_guard lock(mutex_);
        if (notices_.empty()) return std::nullopt;
        Notice notice = std::move(notices_.front());
        notices_.pop_front();
        const bool wasFull = isFull();
        waiting_ -= sizeOf(notice);
        // While the queue is full, the thread polls without POLLIN and would not notice the free
        // space by itself. Only the step from full to not full needs a wake-up.
        if (wasFull && !isFull()) wakeUp();
        return notice;
    }

private:
    void wakeUp() { eventfd_write(wake_, 1); }

    // Counts the notice itself too: a flood may consist of empty messages.
    static std::size_t sizeOf(const Notice& notice) { return sizeof notice + notice.text.size(); }
    bool isFull() const { return waiting_ >= mostWaiting; }

    void tell(Notice notice) {
        std::lock_guard lock(mutex_);
        // From the notice of the connection on, send() accepts messages; the last notice, lost,
        // ends that. Both change under the lock that send() takes.
        open_ = notice.kind != Notice::lost;
        waiting_ += sizeOf(notice);
        notices_.push_back(std::move(notice));
    }

    void run() {
        if (File line = connect(); line >= 0) {
            tell({.kind = Notice::connected});
            carry(line);
        }
        tell({.kind = Notice::lost});
    }

    // Tries the addresses of the host one after the other.
    File connect() {
        addrinfo wanted{}, *found = nullptr;
        wanted.ai_socktype = SOCK_STREAM;
        if (getaddrinfo(host_.c_str(), std::to_string(port_).c_str(), &wanted, &found) != 0) return File(-1);
        const std::unique_ptr<addrinfo, decltype(&freeaddrinfo)> addresses(found, freeaddrinfo);
        for (const addrinfo* to = found; to && !closed_; to = to->ai_next) {
            File line(::socket(to->ai_family, to->ai_socktype | SOCK_NONBLOCK | SOCK_CLOEXEC, to->ai_protocol));
            if (line < 0) continue;
            // A non-blocking connect usually reports EINPROGRESS, and the outcome has to be
            // awaited. On failure the File closes the descriptor, and the next address gets its
            // turn.
            if (::connect(line, to->ai_addr, to->ai_addrlen) != 0 && (errno != EINPROGRESS || !comesThrough(line)))
                continue;
            const int yes = 1;
            setsockopt(line, IPPROTO_TCP, TCP_NODELAY, &yes, sizeof yes);
            return line;
        }
        return File(-1);
    }

    bool comesThrough(int line) {
        pollfd waits[] = {{line, POLLOUT, 0}, {wake_, POLLIN, 0}};
        // Nothing on the connection means that the time ran out or that close() woke the poll. The
        // event is left unread, since the caller's loop ends on closed_.
        if (poll(waits, 2, connectMilliseconds) <= 0 || !waits[0].revents) return false;
        int error = 0;
        socklen_t size = sizeof error;
        // A failed attempt makes the descriptor ready as well; only SO_ERROR tells the two apart.
        return getsockopt(line, SOL_SOCKET, SO_ERROR, &error, &size) == 0 && error == 0;
    }

    // Reads and writes until either end closes the connection.
    void carry(int line) {
        std::string writing;
        while (!closed_) {
            short wanted = 0;
            {
                std::lock_guard lock(mutex_);
                // Takes all that has gathered in one go, so that sending needs no lock. New
                // messages collect in outgoing_ until this batch is gone.
                if (writing.empty()) writing.swap(outgoing_);
                if (!isFull()) wanted |= POLLIN;
            }
            if (!writing.empty()) wanted |= POLLOUT;
            pollfd waits[] = {{line, wanted, 0}, {wake_, POLLIN, 0}};
            if (poll(waits, 2, -1) < 0 && errno != EINTR) return;
            // Reading sets the counter back to 0. Otherwise every later poll would return at once.
            if (eventfd_t count; waits[1].revents) eventfd_read(wake_, &count);
            if (waits[0].revents & POLLOUT && !write(line, writing)) return;
            // Hang-ups and errors are reported even when they weren't asked for. They go to read()
            // too, where recv() tells what happened.
            if (waits[0].revents & ~POLLOUT && !read(line)) return;
        }
    }

    static bool again() { return errno == EAGAIN || errno == EINTR; }

    static bool write(int line, std::string& text) {
        const ssize_t written = ::send(line, text.data(), text.size(), MSG_NOSIGNAL);
        if (written < 0) return again();
        // The system may take only a part; the rest stays for the next round.
        text.erase(0, static_cast<std::size_t>(written));
        return true;
    }

    bool read(int line) {
        char bytes[65536];
        const ssize_t size = ::recv(line, bytes, sizeof bytes, 0);
        if (size < 0) return again();
        reader_.add({bytes, static_cast<std::size_t>(size)});
        while (auto message = reader_.next()) tell(std::move(*message));
        // A size of 0 means that the other end has closed. Whole messages that came before the
        // end, or before a broken head, have already been told.
        return size > 0 && !reader_.broken();
    }

    const std::string host_;
    const int port_;
    const File wake_;
    std::atomic<bool> closed_ = false;
    MessageReader reader_;
    std::mutex mutex_;
    bool open_ = false;
    std::string outgoing_;
    std::size_t waiting_ = 0;  // bytes in notices_
    std::deque<Notice> notices_;
};

class TcpSocket : public Socket {
public:
    ~TcpSocket() override { close(); }

    void connect(const std::string& host, int port) override {
        close();
        line_ = Line::start(host, port);
    }

    void close() override {
        if (line_) line_->close();
        line_.reset();
    }

    bool send(int request, int id, const std::string& json) override {
        return line_ && line_->send(packMessage(request, id, json));
    }

    std::optional<Notice> pick() override { return line_ ? line_->pick() : std::nullopt; }

private:
    std::shared_ptr<Line> line_;
};

struct State {
    std::function<std::unique_ptr<Socket>()> maker;
    std::unique_ptr<Socket> socket;
};
State& state() {
    static State s;
    return s;
}

}  // namespace

std::string packMessage(int request, int id, std::string_view json) {
    std::string bytes;
    bytes.reserve(headSize + json.size());
    putNumber(bytes, static_cast<std::uint32_t>(json.size()));
    putNumber(bytes, static_cast<std::uint32_t>(request));
    putNumber(bytes, static_cast<std::uint32_t>(id));
    return bytes += json;
}

void MessageReader::add(std::string_view bytes) {
    // Bytes of messages already handed out are dropped here, once for each block received, and not
    // after each message, which would move the rest every time.
    bytes_.erase(0, std::exchange(read_, 0));
    bytes_ += bytes;
}

std::optional<Notice> MessageReader::next() {
    const std::size_t left = bytes_.size() - read_;
    if (broken_ || left < headSize) return std::nullopt;
    const char* head = bytes_.data() + read_;
    const std::size_t length = number(head);
    broken_ = length > longest;
    // With a length of 5, 17 bytes must be there. Until then nothing is consumed, and the same
    // head is read again after the next add().
    if (broken_ || left < headSize + length) return std::nullopt;
    read_ += headSize + length;
    return Notice{.kind = Notice::message,
                  .request = static_cast<int>(number(head + 4)),
                  .id = static_cast<int>(number(head + 8)),
                  .text = std::string(head + headSize, length)};
}

Socket& socket() {
    State& s = state();
    if (!s.socket) s.socket = s.maker ? s.maker() : std::make_unique<TcpSocket>();
    return *s.socket;
}

void playSocket(std::function<std::unique_ptr<Socket>()> maker) {
    // The next socket() call makes a new one with the new maker. References from earlier calls end
    // here.
    state().socket.reset();
    state().maker = std::move(maker);
}

}  // namespace host

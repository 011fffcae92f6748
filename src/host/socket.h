#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

// The connection of the push channel. Both ends send messages, each with an id and a JSON text, over one TCP
// connection. On the wire a message is twelve bytes (length of the text, request id, message id; big-endian) and the
// text. A thread connects, reads and writes; the main thread picks up one notice after the other. While some megabytes
// of them wait, nothing more is read, and the other end can't send on.
namespace host {

struct Notice {
    enum Kind { connected, message, lost } kind{};
    int request{}, id{};
    std::string text;
};

class Socket {
public:
    virtual ~Socket() = default;
    virtual void connect(const std::string& host, int port) = 0;          // ends an open connection
    virtual void close() = 0;                                             // drops the notices that still wait
    virtual bool send(int request, int id, const std::string& json) = 0;  // false without a connection
    virtual std::optional<Notice> pick() = 0;                             // the oldest notice, if any waits
};

// A message as it is sent, and how either end reads it.
std::string packMessage(int request, int id, std::string_view json);
class MessageReader {
public:
    void add(std::string_view bytes);
    std::optional<Notice> next();            // the next whole message, if it is there
    bool broken() const { return broken_; }  // a length came that no message has; nothing more can be read

private:
    std::string bytes_;
    std::size_t read_ = 0;  // bytes of messages that next() has given
    bool broken_ = false;
};

// The TCP socket, or the one that a test has put in its place by playSocket(). No maker means the TCP socket again.
Socket& socket();
void playSocket(std::function<std::unique_ptr<Socket>()> maker);

}  // namespace host

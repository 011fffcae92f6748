#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

// The push channel's line: messages of an id and a JSON text, in both directions, over one TCP connection. Each goes as
// twelve bytes (length of the text, request id, message id; big-endian) and the text. Reading, writing and connecting
// happen in the background; the main thread picks what came, one at a time.
namespace host {

struct Notice {
    enum Kind { connected, message, lost } kind{};
    int request{}, id{};
    std::string text;
};

class Socket {
public:
    virtual ~Socket() = default;
    virtual void connect(const std::string& host, int port) = 0;          // ends a line that is open
    virtual void close() = 0;                                             // nothing of it is picked afterwards
    virtual bool send(int request, int id, const std::string& json) = 0;  // false while no line is open
    virtual std::optional<Notice> pick() = 0;
};

// The form on the wire, for both ends.
std::string packMessage(int request, int id, std::string_view json);
class MessageReader {
public:
    void add(std::string_view bytes);
    std::optional<Notice> next();            // the next whole message, if it is there
    bool broken() const { return broken_; }  // a length that no message has: nothing more can be read

private:
    std::string bytes_;
    std::size_t read_ = 0;
    bool broken_ = false;
};

// The real one, or what playSocket() put in its place.
Socket& socket();
void playSocket(std::function<std::unique_ptr<Socket>()> maker);

}  // namespace host

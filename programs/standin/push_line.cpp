/*
 * Accepts connections on a loopback port and passes messages both ways. One thread runs accept()
 * and starts another in serve() for each connection. serve() hands every message to the callback,
 * which may set that connection's player, and sendTo() finds connections by that player. lock_
 * guards the list of clients, while send() writes without taking it. The destructor ends accept()
 * first, so the list can't grow while the clients are shut down and joined.
 */
#include "programs/standin/push_line.h"

#include <arpa/inet.h>
#include <netinet/tcp.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cstring>
#include <stdexcept>

#include "host/socket.h"

namespace {

int listenOn(int port) {
    const int listener = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    const int on = 1;
    setsockopt(listener, SOL_SOCKET, SO_REUSEADDR, &on, sizeof on);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    address.sin_port = htons(static_cast<std::uint16_t>(port));
    if (bind(listener, reinterpret_cast<sockaddr*>(&address), sizeof address) || listen(listener, 16)) {
        close(listener);
        throw std::runtime_error("port " + std::to_string(port) + ": " + std::strerror(errno));
    }
    return listener;
}

void sendAll(int socket, const std::string& bytes) {
    for (std::size_t sent = 0; sent < bytes.size();) {
        // One call may take only part of the bytes, so the loop goes on from `sent`. With
        // MSG_NOSIGNAL a closed peer gives an error here, not a signal that ends the process.
        const ssize_t n = ::send(socket, bytes.data() + sent, bytes.size() - sent, MSG_NOSIGNAL);
        if (n <= 0) return;
        sent += static_cast<std::size_t>(n);
    }
}

}  // namespace

PushLine::PushLine(int port, Received received)
    : listener_(listenOn(port)), received_(std::move(received)), thread_([this] { accept(); }) {}

PushLine::~PushLine() {
    ending_ = true;
    shutdown(listener_, SHUT_RDWR);
    thread_.join();
    close(listener_);
    {
        const std::lock_guard guard(lock_);
        for (const Client& client : clients_) shutdown(client.socket, SHUT_RDWR);
    }
    // The lock is free again by now: a callback waiting in sendTo() needs it before its thread can
    // end.
    for (Client& client : clients_) {
        client.thread.join();
        close(client.socket);
    }
}

void PushLine::accept() {
    for (;;) {
        const int socket = accept4(listener_, nullptr, nullptr, SOCK_CLOEXEC);
        if (ending_) return;
        if (socket < 0) continue;
        const int on = 1;
        setsockopt(socket, IPPROTO_TCP, TCP_NODELAY, &on, sizeof on);
        const std::lock_guard guard(lock_);
        // A list never moves its elements, so the thread's reference stays valid while others are
        // added.
        Client& client = clients_.emplace_back();
        client.socket = socket;
        client.thread = std::thread([this, &client] { serve(client); });
    }
}

// A client that has disconnected keeps its place in the list until the end, since there are never many.
void PushLine::serve(Client& client) {
    host::MessageReader reader;
    char bytes[4096];
    for (ssize_t n; !reader.broken() && (n = recv(client.socket, bytes, sizeof bytes, 0)) > 0;) {
        reader.add({bytes, static_cast<std::size_t>(n)});
        while (const auto message = reader.next()) received_(client.player, client.socket, message->id, message->text);
    }
    // From here on sendTo() passes this connection over. The descriptor stays open until the
    // destructor, so its number can't go to a newer connection.
    client.player = 0;
    shutdown(client.socket, SHUT_RDWR);
}

void PushLine::send(int line, int message, const std::string& json) {
    sendAll(line, host::packMessage(0, message, json));
}

void PushLine::sendTo(long long player, int message, const std::string& json) {
    const std::lock_guard guard(lock_);
    for (const Client& client : clients_)
        if (client.player == player) send(client.socket, message, json);
}

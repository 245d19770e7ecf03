#include "tests/engine/services/LoopbackServer.h"

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <chrono>

namespace {

std::string HeaderOf(const std::string& head, const std::string& name) {
    const size_t line = head.find("\r\n" + name + ": ");
    if (line == head.npos) return {};
    const size_t value = line + name.size() + 4;
    return head.substr(value, head.find("\r\n", value) - value);
}

std::string Written(const LoopbackServer::Answer& answer) {
    std::string text = fmt::format("HTTP/1.1 {} Status\r\nContent-Length: {}\r\nConnection: close\r\n", answer.status,
                                   answer.body.size());
    if (!answer.location.empty()) text += "Location: " + answer.location + "\r\n";
    return text + "\r\n" + answer.body.substr(0, answer.body.size() / (answer.isCut ? 2 : 1));
}

}  // namespace

LoopbackServer::LoopbackServer() : socket_(socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0)) {
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    auto* const plain = reinterpret_cast<sockaddr*>(&address);
    if (bind(socket_, plain, size) || listen(socket_, 32) || getsockname(socket_, plain, &size))
        throw std::runtime_error("No server can be started on this computer.");
    port_ = ntohs(address.sin_port);
}

LoopbackServer::~LoopbackServer() { Close(); }

void LoopbackServer::Close() {
    for (const Connection& connection : std::exchange(connections_, {})) close(connection.socket);
    if (socket_ >= 0) close(std::exchange(socket_, -1));
}

int LoopbackServer::Hits(const std::string& path) const {
    return int(std::ranges::count(requests, path, &Request::path));
}

int LoopbackServer::Held() const { return int(std::ranges::count(connections_, true, &Connection::isHeld)); }

void LoopbackServer::Release() {
    for (Connection& connection : connections_) connection.isHeld = false;
}

void LoopbackServer::Serve() {
    for (int client; (client = accept4(socket_, nullptr, nullptr, SOCK_NONBLOCK | SOCK_CLOEXEC)) >= 0;)
        connections_.push_back({client});
    for (Connection& connection : connections_) {
        if (!connection.isAsked) Read(connection);
        if (connection.isAsked && !connection.isHeld && Write(connection)) close(std::exchange(connection.socket, -1));
    }
    std::erase_if(connections_, [](const Connection& connection) { return connection.socket < 0; });
}

bool LoopbackServer::ServeUntil(const std::function<bool()>& condition) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::minutes(1);
    for (; std::chrono::steady_clock::now() < end; usleep(500)) {
        Serve();
        if (condition()) return true;
    }
    return false;
}

void LoopbackServer::Read(Connection& connection) {
    char buffer[4096];
    for (ssize_t count; (count = recv(connection.socket, buffer, sizeof buffer, 0)) > 0;)
        connection.received.append(buffer, size_t(count));
    const size_t headEnd = connection.received.find("\r\n\r\n");
    if (headEnd == std::string::npos) return;
    const std::string head = connection.received.substr(0, headEnd), body = connection.received.substr(headEnd + 4);
    if (body.size() < size_t(std::atol(HeaderOf(head, "Content-Length").c_str()))) return;

    const size_t path = head.find(' ') + 1;
    requests.push_back({head.substr(0, path - 1), head.substr(path, head.find(' ', path) - path),
                        HeaderOf(head, "Content-Type"), body});
    const auto known = answers_.find(requests.back().path);
    const Answer answer = known == answers_.end() ? Answer{.status = 404} : known->second;
    connection.isAsked = true;
    connection.isHeld = answer.isHeld;
    connection.toSend = Written(answer);
}

bool LoopbackServer::Write(Connection& connection) {
    const ssize_t sent = send(connection.socket, connection.toSend.data(), connection.toSend.size(), MSG_NOSIGNAL);
    if (sent < 0) return errno != EAGAIN;  // the client has gone
    connection.toSend.erase(0, size_t(sent));
    return connection.toSend.empty();
}

#pragma once
#include <functional>
#include <map>
#include <string>
#include <vector>

/// A web server on this computer that answers as a test says. It has no thread: it works while `Serve` is called.
///
///     LoopbackServer server;
///     server.On("/car", {.body = "bytes"});
///     game->services->http = std::make_unique<engine::CurlHttp>();
///     Download(server.Url("/car"));
///     ASSERT_TRUE(server.ServeUntil([&] { game->Step(); return isDone; }));
class LoopbackServer {
public:
    struct Answer {
        int status = 200;
        std::string body;
        std::string location;  // of a redirect
        bool isHeld = false;   // until `Release`
        bool isCut = false;    // the connection ends in the middle of the body
    };
    struct Request {
        std::string method, path, contentType, body;
    };

    LoopbackServer();
    LoopbackServer(const LoopbackServer&) = delete;
    ~LoopbackServer();

    std::vector<Request> requests;  // in the order in which they were complete

    /// What requests for a path get from now on; other paths get status 404.
    void On(const std::string& path, Answer answer) { answers_[path] = std::move(answer); }
    std::string Url(const std::string& path = {}) const { return "http://127.0.0.1:" + std::to_string(port_) + path; }
    int Hits(const std::string& path) const;
    int Held() const;
    /// Sends the answers that are held now.
    void Release();
    /// From now on nobody listens at its address.
    void Close();

    void Serve();
    /// Serves, and asks the condition in between; false when it did not hold within a minute.
    bool ServeUntil(const std::function<bool()>& condition);

private:
    struct Connection {
        int socket;
        std::string received, toSend;
        bool isAsked = false, isHeld = false;
    };
    void Read(Connection& connection);
    bool Write(Connection& connection);  // answers whether all has gone out

    int socket_ = -1, port_ = 0;
    std::map<std::string, Answer> answers_;
    std::vector<Connection> connections_;
};

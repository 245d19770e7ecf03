#pragma once
#include <string>
#include <string_view>

#include "engine/services/Service.h"

namespace engine {

struct HttpAnswer {
    int status = 0;  // 0 when no answer came
    std::string body;
    std::string error;  // what went wrong; empty when the status is 200 to 299

    bool Success() const { return error.empty(); }
};

/// A transfer that takes more than this fails.
struct HttpLimits {
    size_t bytes = 1 << 20;  // of the answer
    float seconds = 20;
};

/// Requests to web servers. They go by https; plain http reaches this computer only, also after a redirect.
class Http : public Service {
public:
    using Ticket = int;  // never 0

    virtual void Post(std::string_view url, std::string_view contentType, std::string body,
                      std::function<void(HttpAnswer)> answer) = 0;
    /// Follows a few redirects.
    virtual Ticket Get(std::string_view url, HttpLimits limits, std::function<void(HttpAnswer)> answer) = 0;
    /// Its answer never comes. Does nothing for a request that has ended.
    virtual void Cancel(Ticket ticket) = 0;
    /// How much of the answer is here, 0 to 1; 0 while its length is unknown.
    virtual float Progress(Ticket) const { return 0; }

    static bool IsAllowed(std::string_view url);
    /// The address without user, password, query and fragment, which may hold secrets.
    static std::string ForLog(std::string_view url);
};

/// The real thing. Transfers go on while the game runs; each update looks after them.
class CurlHttp : public Http {
public:
    CurlHttp();
    ~CurlHttp() override;

    HttpLimits postLimits{.bytes = 64 << 10};

    void Post(std::string_view url, std::string_view contentType, std::string body,
              std::function<void(HttpAnswer)> answer) override;
    Ticket Get(std::string_view url, HttpLimits limits, std::function<void(HttpAnswer)> answer) override;
    void Cancel(Ticket ticket) override;
    float Progress(Ticket ticket) const override;
    void Update(float seconds) override;

private:
    struct Transfer;
    Transfer& Add(HttpLimits limits, std::function<void(HttpAnswer)> answer);
    void Send(Transfer& transfer, const std::string& url);
    void OnTransferred(Transfer& transfer, int result);
    void Answer(Ticket ticket, HttpAnswer answer);

    void* transfers_;  // curl's own list
    std::vector<std::unique_ptr<Transfer>> running_;
    Ticket lastTicket_ = 0;
};

/// Notes the requests and gives the answer that a test has set.
class LocalHttp : public Http {
public:
    struct Request {
        std::string url, contentType, body;
        bool isCancelled = false;
    };
    std::vector<Request> requests;
    HttpAnswer answer{0, "", "No connection"};

    void Post(std::string_view url, std::string_view contentType, std::string body,
              std::function<void(HttpAnswer)> done) override;
    Ticket Get(std::string_view url, HttpLimits limits, std::function<void(HttpAnswer)> done) override;
    void Cancel(Ticket ticket) override;
};

}  // namespace engine

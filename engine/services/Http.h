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

class Http : public Service {
public:
    virtual void Post(std::string_view url, std::string_view contentType, std::string body,
                      std::function<void(HttpAnswer)> answer) = 0;
};

/// The real thing. Transfers go on while the game runs; each update looks after them.
class CurlHttp : public Http {
public:
    CurlHttp();
    ~CurlHttp() override;

    float timeLimit = 20;

    void Post(std::string_view url, std::string_view contentType, std::string body,
              std::function<void(HttpAnswer)> answer) override;
    void Update(float seconds) override;

private:
    struct Transfer;
    void* transfers_;  // curl's own list
    std::vector<std::unique_ptr<Transfer>> running_;
};

/// Notes the requests and gives the answer that a test has set.
class LocalHttp : public Http {
public:
    struct Request {
        std::string url, contentType, body;
    };
    std::vector<Request> requests;
    HttpAnswer answer{0, "", "No connection"};

    void Post(std::string_view url, std::string_view contentType, std::string body,
              std::function<void(HttpAnswer)> done) override;
};

}  // namespace engine

#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// Notes the errors that are logged while it lives, so that a script or a test fails for one that nobody announced.
class ErrorWatch {
public:
    ErrorWatch();
    ErrorWatch(const ErrorWatch&) = delete;
    ~ErrorWatch();

    /// From now on errors that contain this text are expected.
    void Allow(std::string text);
    std::vector<std::string> Unexpected() const;

    /// For the log; from any thread.
    static void Note(std::string_view error);

private:
    std::vector<std::string> allowed_, unexpected_;
};

}  // namespace engine

#pragma once
#include <string>
#include <string_view>

#include "engine/services/Service.h"

namespace engine {

struct CloudObject {
    enum Status { Found, Missing, TooLarge, Failed } status = Failed;
    std::string content;
};

/// Keeps objects for players who have signed in, so that they find them on their next device.
class Cloud : public Service {
public:
    /// Gets ready; the answer comes whether or not that went well.
    void Prepare(std::function<void(bool)> answer);

    /// Signs in with what an account provider vouches for. The answer is the user's id here, or empty.
    void LogIn(std::string_view provider, std::string_view token, std::string_view nonce,
               std::function<void(std::string)> answer);
    /// Who is signed in, also from an earlier run; empty for nobody.
    virtual std::string UserId() const = 0;
    virtual void LogOut() = 0;

    /// Replaces an object; a path has its folders in it. The answer tells whether the object is safe in the cloud.
    void Put(std::string_view path, std::string content, std::function<void(bool)> answer);
    void Get(std::string_view path, size_t sizeLimit, std::function<void(CloudObject)> answer);
    /// The answer tells whether the object is gone, or never was.
    void Remove(std::string_view path, std::function<void(bool)> answer);

protected:
    virtual void StartPreparing(std::function<void(bool)> answer) = 0;
    virtual void StartLoggingIn(std::string_view provider, std::string_view token, std::string_view nonce,
                                std::function<void(std::string)> answer) = 0;
    virtual void StartPutting(std::string_view path, std::string content, std::function<void(bool)> answer) = 0;
    virtual void StartGetting(std::string_view path, size_t sizeLimit, std::function<void(CloudObject)> answer) = 0;
    virtual void StartRemoving(std::string_view path, std::function<void(bool)> answer) = 0;
};

}  // namespace engine

#pragma once
#include "engine/services/Cloud.h"
#include "engine/storage/Files.h"

namespace engine {

/// A cloud that is a folder. Several devices, each with files of its own, may share it.
class LocalCloud : public Cloud {
public:
    LocalCloud(Files device, Files objects) : device_(std::move(device)), objects_(std::move(objects)) {}

    bool answers = true;   // false: the cloud is out of reach
    bool refuses = false;  // true: it answers everything with a failure
    float answerSeconds = 0.2f;
    int puts = 0;
    int breaksOffAt = -1;  // the connection goes for good when so many puts have arrived

    std::string UserId() const override;
    void LogOut() override;

protected:
    void StartPreparing(std::function<void(bool)> answer) override;
    void StartLoggingIn(std::string_view provider, std::string_view token, std::string_view nonce,
                        std::function<void(std::string)> answer) override;
    void StartPutting(std::string_view path, std::string content, std::function<void(bool)> answer) override;
    void StartGetting(std::string_view path, size_t sizeLimit, std::function<void(CloudObject)> answer) override;
    void StartRemoving(std::string_view path, std::function<void(bool)> answer) override;

private:
    mutable Files device_;  // reading may repair a file
    Files objects_;
};

}  // namespace engine

#pragma once
#include <filesystem>
#include <map>
#include <string>
#include <string_view>

#include "engine/core/Event.h"
#include "engine/services/Service.h"

namespace engine {

/// Values that the makers of the game set from afar. Until they arrive every key is absent.
class RemoteValues : public Service {
public:
    /// Asks for the current values; `updated` tells that they have arrived.
    virtual void Fetch() = 0;
    virtual std::string Get(std::string_view key, std::string_view otherwise) const = 0;

    Event<> updated;
};

/// Takes the values from a JSON object in a file. Tests may set them directly.
class LocalRemoteValues : public RemoteValues {
public:
    explicit LocalRemoteValues(std::filesystem::path file) : file_(std::move(file)) {}

    std::map<std::string, std::string, std::less<>> values;
    bool answers = true;  // false: the service is out of reach

    void Fetch() override;
    std::string Get(std::string_view key, std::string_view otherwise) const override;

private:
    std::filesystem::path file_;
};

}  // namespace engine

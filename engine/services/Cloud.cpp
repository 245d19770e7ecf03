#include "engine/services/Cloud.h"

namespace engine {
namespace {
constexpr float kPrepareLimit = 10, kLogInLimit = 15, kTransferLimit = 30;
}

void Cloud::Prepare(std::function<void(bool)> answer) {
    StartPreparing(Within(kPrepareLimit, false, std::move(answer)));
}

void Cloud::LogIn(std::string_view provider, std::string_view token, std::string_view nonce,
                  std::function<void(std::string)> answer) {
    StartLoggingIn(provider, token, nonce, Within(kLogInLimit, std::string(), std::move(answer)));
}

void Cloud::Put(std::string_view path, std::string content, std::function<void(bool)> answer) {
    StartPutting(path, std::move(content), Within(kTransferLimit, false, std::move(answer)));
}

void Cloud::Get(std::string_view path, size_t sizeLimit, std::function<void(CloudObject)> answer) {
    StartGetting(path, sizeLimit, Within(kTransferLimit, CloudObject(), std::move(answer)));
}

void Cloud::Remove(std::string_view path, std::function<void(bool)> answer) {
    StartRemoving(path, Within(kTransferLimit, false, std::move(answer)));
}

}  // namespace engine

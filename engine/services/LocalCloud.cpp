/*
 * Imitates a cloud account and its object storage with two sets of files. Logging in writes a user
 * id to the device's files, and putting, getting and removing need that id when their answer is
 * due. `answers` is checked when a request starts and `refuses` when its answer is due, so a
 * change in between affects requests under way.
 */
#include "engine/services/LocalCloud.h"

#include "engine/storage/Digest.h"
#include "engine/storage/Encoding.h"

namespace engine {
namespace {
constexpr std::string_view kUserFile = "cloud-user.txt";
}

std::string LocalCloud::UserId() const { return device_.Read(kUserFile).value_or(""); }

void LocalCloud::LogOut() { device_.Remove(kUserFile); }

void LocalCloud::StartPreparing(std::function<void(bool)> answer) {
    if (answers) After(answerSeconds, [this, answer] { answer(!refuses); });
}

void LocalCloud::StartLoggingIn(std::string_view provider, std::string_view token, std::string_view nonce,
                                std::function<void(std::string)> answer) {
    if (!answers) return;
    // A token reads provider:user:nonce, the nonce hashed.
    const std::string text(token);
    // For "google:ann:ab12" the colons are at 6 and 10: the provider is "google", the hash "ab12",
    // and the id comes from "google:ann". With fewer than two colons both searches agree and the
    // token is invalid.
    const size_t first = text.find(':'), last = text.rfind(':');
    const std::string hashedNonce = last == text.npos ? "" : text.substr(last + 1);
    // Without a nonce the token must end in its last colon.
    std::string expected = nonce.empty() ? "" : ToHex(Sha256(nonce));
    std::transform(expected.begin(), expected.end(), expected.begin(), [](char c) { return std::tolower(c); });
    const bool valid = first != last && text.substr(0, first) == provider && hashedNonce == expected;
    // The id leaves out the nonce, so a user gets the same one at every login and on every device.
    After(answerSeconds, [this, answer, id = ToHex(Md5(text.substr(0, last))), valid] {
        if (refuses || !valid) return answer("");
        device_.Write(kUserFile, id);
        answer(id);
    });
}

void LocalCloud::StartPutting(std::string_view path, std::string content, std::function<void(bool)> answer) {
    if (!answers) return;
    After(answerSeconds, [this, answer, path = std::string(path), content = std::move(content)] {
        // With `breaksOffAt` 2, two puts count and the third finds `puts` at 2: it gets no answer
        // and turns `answers` off for later requests.
        if (puts == breaksOffAt) answers = false;
        if (puts == breaksOffAt) return;
        ++puts;
        // A refused put has been counted already, but writes nothing.
        answer(!refuses && !UserId().empty() && objects_.Write(path, content));
    });
}

void LocalCloud::StartGetting(std::string_view path, size_t sizeLimit, std::function<void(CloudObject)> answer) {
    if (!answers) return;
    After(answerSeconds, [this, answer, path = std::string(path), sizeLimit] {
        if (refuses || UserId().empty()) return answer({CloudObject::Failed});
        const auto content = objects_.Read(path);
        if (!content) return answer({CloudObject::Missing});
        // Content of exactly `sizeLimit` bytes is still found.
        content->size() > sizeLimit ? answer({CloudObject::TooLarge}) : answer({CloudObject::Found, *content});
    });
}

void LocalCloud::StartRemoving(std::string_view path, std::function<void(bool)> answer) {
    if (!answers) return;
    After(answerSeconds, [this, answer, path = std::string(path)] {
        if (refuses || UserId().empty()) return answer(false);
        objects_.Remove(path);
        answer(true);
    });
}

}  // namespace engine

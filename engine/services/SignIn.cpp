#include "engine/services/SignIn.h"

namespace engine {
namespace {
constexpr float kAskLimit = 300, kResumeLimit = 15;
}

void SignIn::Ask(std::string_view hashedNonce, Answer answer) {
    StartAsking(hashedNonce, Within<SignInResult>(kAskLimit, {}, std::move(answer)));
}

void SignIn::Resume(Answer answer) { StartResuming(Within<SignInResult>(kResumeLimit, {}, std::move(answer))); }

LocalSignIn::LocalSignIn(Files files, std::string provider)
    : files_(std::move(files)), provider_(std::move(provider)) {}

SignInResult LocalSignIn::Token(const std::string& user, std::string_view hashedNonce) const {
    return {SignInResult::Done, user, fmt::format("{}:{}:{}", provider_, user, hashedNonce)};
}

void LocalSignIn::StartAsking(std::string_view hashedNonce, Answer answer) {
    if (!answers || player == Player::WalksAway) return;
    After(answerSeconds, [this, nonce = std::string(hashedNonce), answer] {
        if (player == Player::Cancels) return answer({SignInResult::Canceled});
        if (player == Player::MeetsAnError) return answer({SignInResult::Failed});
        files_.Write(provider_ + "-user.txt", user);
        answer(Token(user, nonce));
    });
}

void LocalSignIn::StartResuming(Answer answer) {
    if (!answers) return;
    After(answerSeconds, [this, answer] {
        const auto known = files_.Read(provider_ + "-user.txt");
        answer(known ? Token(*known, {}) : SignInResult{SignInResult::Failed});
    });
}

void LocalSignIn::SignOut() { files_.Remove(provider_ + "-user.txt"); }

}  // namespace engine

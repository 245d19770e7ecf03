#pragma once
#include <string>
#include <string_view>

#include "engine/services/Service.h"
#include "engine/storage/Files.h"

namespace engine {

struct SignInResult {
    enum Outcome { Done, Canceled, Failed } outcome = Failed;
    std::string userId;
    std::string token;  // proves to the cloud who the player is; not for keeping
};

/// The sign-in of one account provider.
class SignIn : public Service {
public:
    using Answer = std::function<void(SignInResult)>;

    /// The provider exists on this device.
    virtual bool IsAvailable() const = 0;
    /// Asks the player. The hashed nonce, where the provider takes one, ties the token to this request.
    void Ask(std::string_view hashedNonce, Answer answer);
    /// Signs in again whoever did so before, without asking.
    void Resume(Answer answer);
    virtual void SignOut() = 0;

protected:
    virtual void StartAsking(std::string_view hashedNonce, Answer answer) = 0;
    virtual void StartResuming(Answer answer) = 0;
};

/// A provider where everybody is let in. It remembers who is signed in on this device.
class LocalSignIn : public SignIn {
public:
    enum class Player { SignsIn, Cancels, MeetsAnError, WalksAway };

    LocalSignIn(Files files, std::string provider);

    Player player = Player::SignsIn;
    std::string user = "player";  // the account that the player chooses
    bool available = true;
    bool answers = true;  // false: the provider is out of reach
    float answerSeconds = 0.3f;

    bool IsAvailable() const override { return available; }
    void SignOut() override;

protected:
    void StartAsking(std::string_view hashedNonce, Answer answer) override;
    void StartResuming(Answer answer) override;

private:
    SignInResult Token(const std::string& user, std::string_view hashedNonce) const;

    Files files_;
    std::string provider_;
};

}  // namespace engine

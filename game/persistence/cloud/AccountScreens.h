#pragma once

#include "game/shared/navigation/NavigationManager.h"
#include "game/shared/QzUtil.h"
#include "game/shared/singleton/Singleton.h"

// The older way to an account, on the stack of screens. It only notes in the profile who the player is; the game signs
// in by CloudAccounts.h.

/// Signs in with an Apple ID. This base stands for a device that cannot.
class IAppleSignInProvider {
public:
    struct SignInResponse {
        bool cancelled = false;
        std::string error, user_id;
        bool isError() const { return QzUtil::HasText(error); }
    };
    using OnComplete = std::function<void(const SignInResponse&)>;

    virtual ~IAppleSignInProvider() = default;
    virtual bool isAvailable() const { return false; }
    virtual void SignIn(OnComplete onComplete) {}
};

class QzAppleSignIn : public BehaviourSingletonInit<QzAppleSignIn> {
public:
    std::shared_ptr<IAppleSignInProvider> signInProvider;

    void Init() override { signInProvider = std::make_shared<IAppleSignInProvider>(); }
    bool isAvailable() const { return signInProvider && signInProvider->isAvailable(); }
    void SignIn(IAppleSignInProvider::OnComplete onComplete) { signInProvider->SignIn(std::move(onComplete)); }
};

ENUM(LoginProvider, int, FacebookLogin, AppleLogin)

/// Asks with what to log in. Whoever asked closes it.
class LoginProviderDialog : public engine::Component {
    FIELDS(LoginProviderDialog, engine::Component, Cancel, Complete)

    struct LoginResponse {
        bool isCancelled = false;
        LoginProvider loginProvider = LoginProvider::FacebookLogin;
    };

    void Show(std::function<void(const LoginResponse&)> onComplete);
    void Cancel();
    void Complete(LoginProvider provider);

private:
    void Answer(LoginResponse response, SFXType sound);
    std::function<void(const LoginResponse&)> onComplete_;
};

/// Shown while an account's progress is brought in step.
class SyncGameScreen : public engine::Component {
    FIELDS(SyncGameScreen, engine::Component)

    engine::Routine action;  // stepped while the screen is shown

    void LoginToApple(const std::string& userId) { LoginAs("", userId); }
    void SynchronizeNow();

    void Update() override { action.Step(); }

    // --- the game itself calls none of these ---
    void LoginToFacebook(const std::string& userId) { LoginAs(userId, ""); }

private:
    void LoginAs(const std::string& facebookId, const std::string& appleId);
};

class LoginButton : public engine::Component {
    FIELDS(LoginButton, engine::Component, ButtonCallback_OnButtonPress, LoginToApple)

    void ButtonCallback_OnButtonPress();
    void LoginToApple();
    void OnAppleLoginComplete(const IAppleSignInProvider::SignInResponse& response);

    // --- the game itself calls none of these ---
    /// What the social network answers.
    struct LoginResponse {
        std::string error, user_id;
        bool isError() const { return QzUtil::HasText(error); }
    };
    void OnLoginComplete(const LoginResponse& response);
};

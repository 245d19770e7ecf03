#include "engine/ui/Touches.h"
#include "game/persistence/cloud/AccountScreens.h"
#include "game/persistence/profile/QzPlayerSettings.h"
#include "tests/game/persistence/GameFixture.h"

using namespace engine;

namespace {

/// A device on which Apple's sign-in answers at once.
struct AppleDevice : IAppleSignInProvider {
    SignInResponse response;
    bool isAvailable() const override { return true; }
    void SignIn(OnComplete onComplete) override { onComplete(response); }
};

struct AccountScreens : GameFixture {
    AccountScreens() {
        game->world->LoadScene("AccountScreens");
        game->Run(0.2f);
        button = FindFirst<LoginButton>();
    }
    void Tap(const char* name) {
        EXPECT_EQ(Touches::Tap(FindObject(name)), "") << name;
        game->Run(0.6f);
    }
    static std::string Current() { return QzMatch3::NavigationManager::instance()->CurrentScreen()->gameObject->name; }

    Ref<LoginButton> button;
    const std::shared_ptr<AppleDevice> apple = std::make_shared<AppleDevice>();
};

TEST_F(AccountScreens, TheButtonAsksOnlyWhereThereIsAChoiceAndEveryAnswerCloses) {
    Tap("Login");
    button->LoginToApple();
    QzAppleSignIn::instance()->SignIn([](const auto&) { FAIL() << "there is nobody to answer"; });
    EXPECT_EQ(Current(), "Start");
    QzAppleSignIn::instance()->signInProvider = apple;
    for (const char* answer : {"Cancel", "Facebook", "Apple"}) {
        Tap("Login");
        EXPECT_EQ(Current(), "LoginProviderDialog");
        Tap(answer);
        EXPECT_EQ(Current(), "Start") << answer;
    }
}

TEST_F(AccountScreens, ThePlayerIsKnownByTheLastLoginThatGaveAnId) {
    const auto& profile = QzPlayerSettings::instance()->model;
    QzAppleSignIn::instance()->signInProvider = apple;
    apple->response = {.error = "no way"};
    button->LoginToApple();
    EXPECT_EQ(Current(), "Start");

    apple->response = {.user_id = "a1"};
    button->LoginToApple();
    EXPECT_EQ(Current(), "SyncGameScreen");
    EXPECT_EQ(profile.applePlayerId, "a1");
    Tap("SyncGameScreen/Rect/CloseBtn");

    button->OnLoginComplete({.user_id = "f1"});
    EXPECT_EQ(Current(), "SyncGameScreen");
    EXPECT_EQ(std::tie(profile.facebookPlayerId, profile.applePlayerId), std::tuple("f1", ""));
}

}  // namespace

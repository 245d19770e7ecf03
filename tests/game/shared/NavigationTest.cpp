#include <gtest/gtest.h>

#include "engine/core/Application.h"
#include "engine/core/Layout.h"
#include "engine/services/Analytics.h"
#include "engine/services/Services.h"
#include "engine/ui/Touches.h"
#include "game/persistence/profile/QzPlayerSettings.h"
#include "game/shared/input/InputHandler.h"
#include "game/shared/navigation/NavigationManager.h"
#include "game/shared/sound/QzSoundSystem.h"

using namespace engine;
using QzMatch3::NavigationManager;

namespace {

struct Leaver : Component, QzMatch3::IRemoveFromHistoryEventListener {
    int left = 0;
    void OnRemovedFromNavigationHistory() override { ++left; }
};

/// A home screen, a shop that covers it, and a question that comes up over either.
struct NavigationTest : testing::Test {
    Application application;
    Ref<NavigationManager> navigation;

    void SetUp() override {
        World::Current().BuildLayout(*Layout::Parse(R"(Main anchor=fill
  .Canvas
  .NavigationManager layerToLoadAtStart=Home objectsList=[{"gameObject":"Sound","isScreen":false},{"gameObject":"Home"},{"gameObject":"Shop"},{"gameObject":"Question"}]
  Sound : SoundSystem
  Home : Screen
    .UILayer escToGoBack
    ToShop : GreenButton text=shop
      .NavigationButton screenName=Shop
  Shop : Screen
    .UILayer escToGoBack
    Ask : BlueButton text=sure
      .NavigationButton action=PushModal screenName=Question
  Question : Popup title=sure
    No : RedButton text=no
      .NavigationButton action=Pop pressSound=CancelPress
  )",
                                                    "test"),
                                     nullptr);
        application.Step();
        navigation = NavigationManager::instance();
    }
    void Tap(const char* name) {
        EXPECT_EQ(Touches::Tap(FindObject(name)), "") << name;
        application.Run(0.5f);
    }
    void Back() {
        Input::Key("back");
        application.Run(0.2f);
    }
    std::string Seen() const {
        std::string seen;
        for (const auto& one : navigation->objectsList)
            if (one.isScreen && one.gameObject->IsActive()) seen += one.gameObject->name + " ";
        return seen;
    }
};

TEST_F(NavigationTest, APlayerWalksThroughTheScreensAndBack) {
    EXPECT_EQ(Seen(), "Home ");
    Tap("ToShop");
    EXPECT_EQ(Seen(), "Shop ");
    Tap("Ask");
    EXPECT_EQ(Seen(), "Shop Question ");
    Back();  // this window has no answer to the key
    EXPECT_EQ(Seen(), "Shop Question ");
    Tap("No");
    EXPECT_EQ(Seen(), "Shop ");
    Back();
    EXPECT_EQ(Seen(), "Home ");
    Back();  // the last screen stays
    EXPECT_EQ(Seen(), "Home ");
}

TEST_F(NavigationTest, TheTermsAreAcceptedOrTheGameEnds) {
    navigation->Push(FindObject("Question", true), true);
    navigation->OnTermsOfServiceDone(true);
    EXPECT_EQ(Seen(), "Home ");
    EXPECT_TRUE(QzPlayerSettings::instance()->model.acceptedTermsOfService);
    EXPECT_FALSE(application.QuitRequested());
    navigation->OnTermsOfServiceDone(false);
    EXPECT_TRUE(application.QuitRequested());
}

TEST_F(NavigationTest, ComingBackToTheGameIsReported) {
    const auto& network = Local<LocalAnalytics>(application.services->socialNetwork);
    application.Pause(true);
    EXPECT_EQ(network.sent.size(), 0u);
    application.Pause(false);
    ASSERT_EQ(network.sent.size(), 1u);
    EXPECT_EQ(network.sent[0].event, "ActivateApp");
}

TEST_F(NavigationTest, SeveralScreensCloseWithoutShowingThoseBetween) {
    const Ref<Object> home = FindObject("Home", true), shop = FindObject("Shop", true),
                      question = FindObject("Question", true);
    struct Watcher : Component {
        int shown = 0;
        void OnEnable() override { ++shown; }
    };
    const Ref<Watcher> watcher = shop->Add<Watcher>();
    const Ref<Leaver> leaver = shop->Add<Leaver>();
    navigation->Push(shop);
    navigation->Push(question);
    navigation->PopMultiple(2);
    EXPECT_EQ(Seen(), "Home ");
    EXPECT_EQ(watcher->shown, 1);
    EXPECT_EQ(leaver->left, 1);

    navigation->Push(question, true);
    navigation->Pop(false);  // whoever does this shows something else
    EXPECT_EQ(Seen(), "");
    navigation->PopMultiple(5);
    EXPECT_FALSE(navigation->CurrentScreen());
    navigation->Pop(true);
    navigation->Push(Ref<Object>());
    EXPECT_TRUE(navigation->CurrentScreen());
}

TEST_F(NavigationTest, TapsAreShortOrFewFramesAndStayInPlace) {
    const Ref<InputHandler> handler = NewObject("Area")->Add<InputHandler>();
    int taps = 0;
    handler->onClick.Add([&](Vec2) { ++taps; });
    struct {
        const char* what;
        Vec2 to;
        int frames;
        float frame;
        bool isTap;
    } const cases[]{{"short", {0, 0}, 6, 0.02f, true},
                    {"long", {0, 0}, 30, 0.02f, false},
                    {"long in a stalled frame", {0, 0}, 2, 0.1f, true},
                    {"slow, and long", {0, 0}, 4, 0.1f, false},
                    {"six pixels", {6, 0}, 3, 0.02f, true},
                    {"more", {6.1f, 0}, 3, 0.02f, false}};
    for (const auto& c : cases) {
        taps = 0;
        handler->OnTouchDown({.id = 1, .position = {0, 0}});
        EXPECT_TRUE(handler->IsDown(1));
        for (int i = 0; i < c.frames; ++i) application.Step(c.frame);
        handler->OnTouchUp({.id = 1, .position = c.to});
        EXPECT_FALSE(handler->IsAnyDown());
        EXPECT_EQ(taps, c.isTap) << c.what;
    }
    EXPECT_EQ(handler->Position(1), Vec2(6.1f, 0));
    EXPECT_EQ(handler->Position(7), Vec2(0));
}

TEST_F(NavigationTest, FingersAreCountedAlsoBesideTheArea) {
    const Ref<InputHandler> handler = NewObject("Area")->Add<InputHandler>();
    Input::Drag({10, 10}, {50, 10});
    application.Run(0.1f);
    EXPECT_TRUE(handler->NumberOfPointersDown() == 1 && !handler->IsAnyDown());
    application.Run(0.5f);
    EXPECT_EQ(handler->NumberOfPointersDown(), 0);
}

}  // namespace

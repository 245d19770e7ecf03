#include <gtest/gtest.h>

#include "engine/Engine.h"
#include "game/shared/hand/TutorialHandController.h"

using namespace engine;

namespace {

struct HandTest : testing::Test {
    Application application;
    Ref<Object> root = NewObject("Hand"), hand = NewObject("Container", root);
    Ref<TutorialHandController> controller;

    void SetUp() override {
        controller = root->Add<TutorialHandController>();
        controller->handContainer = hand;
        controller->handAlpha = hand->Add<CanvasGroup>();
        root->SetActive(false);
    }
    /// Where the hand is in each frame of a tenth of a second: its x, its size and its opacity.
    std::string Frames(const TutorialHandController::InitArguments& arguments, int count) {
        controller->Show(arguments);
        std::string all;
        for (int i = 0; i < count; ++i) {
            if (i) application.Step(0.1f);
            if (!root->IsActive()) return all + "gone";
            all += fmt::format("{:g},{:g},{:g} ", std::round(hand->LocalPosition().x * 100) / 100,
                               std::round(hand->LocalScale().x * 100) / 100,
                               std::round(controller->handAlpha->Alpha() * 100) / 100);
        }
        return all;
    }
};

TEST_F(HandTest, ComesInSlidesAndGoes) {
    application.Step(0.1f);
    const TutorialHandController::InitArguments swipe{
        .endLocalPosition = {4, 0, 0},
        .settings = {.scaleInDuration = 0.15f, .moveDuration = 0.15f, .toAlphaMove = 0.5f}};
    EXPECT_EQ(Frames(swipe, 9), "0,1.33,0.67 0,1,1 2.67,1,0.67 4,1,0.5 gone");
}

TEST_F(HandTest, TapsOnAndOnWithoutLeaving) {
    application.Step(0.1f);
    const TutorialHandController::InitArguments tap{.repeat = true,
                                                    .settings = {.scaleInDuration = 0.15f, .waitOnDestination = 0.1f}};
    EXPECT_EQ(Frames(tap, 7), "0,1.33,0.67 0,1,1 0,1,1 0,1.33,0.67 0,1,1 0,1,1 0,1.33,0.67 ");
    controller->Hide();
    root->SetActive(true);
    application.Step();
    EXPECT_FLOAT_EQ(hand->LocalScale().x, 4.0f / 3);  // a hand that was hidden does nothing more
}

TEST_F(HandTest, StaysWhereItIsUnderAnotherParent) {
    controller->Show({.startLocalPosition = {3, 0, 0}, .settings = {.scaleInDuration = 7}});
    EXPECT_EQ(controller->settngs().scaleInDuration, 7);
    const Ref<Object> other = NewObject("Other");
    other->SetLocalPosition({10, 0, 0});
    controller->SetHandParent(other.Get());
    EXPECT_FLOAT_EQ(hand->LocalPosition().x, -7);
}

TEST_F(HandTest, SettingsThatTakeNoTimeDoNotHangTheGame) {
    controller->Show({.repeat = true, .settings = {.scaleInDuration = 0}});
    application.Run(1);
    EXPECT_TRUE(root->IsActive());
}

TEST_F(HandTest, WhoeverHidesTheHandWithItGoesToo) {
    struct Overlay : Component, HandOverlay {
        void Hide() override { SetActive(false); }
    };
    const Ref<Object> overlay = NewObject("Overlay");
    controller->forceTutorial = overlay->Add<Overlay>();
    controller->Show({.settings = {.scaleInDuration = 0}});
    application.Run(0.1f);
    EXPECT_FALSE(overlay->IsActive());
}

/// The picture stays in the build folder, to be looked at.
TEST(HandPicture, TheFingertipLiesOnTheButton) {
    Application application({.pictures = true});
    World::Current().BuildLayout(*Layout::Parse(R"(Window anchor=fill
  .Canvas
  Paper : Popup title=start size=900x560 close=false
    Go : GreenButton text=play at=0,-60
  Hand : TutorialHand
)",
                                                "test"),
                                 nullptr);
    application.Step();
    const Ref<Object> button = FindObject("Go");
    const auto hand = FindFirst<TutorialHandController>(true);
    TutorialHandController::InitArguments tap{.repeat = true};
    ReadRecord(tap.settings,
               Data::Parse(*Assets::ReadFile("config/QzMatch3.Match3Settings.json"))["tutorialTouchSettings"]);
    tap.startLocalPosition = tap.endLocalPosition = hand->GetObject().ToLocal(button->Position());
    hand->Show(tap);
    application.Run(0.7f);
    EXPECT_LT(glm::distance(hand->handContainer->Position(), button->Position()), 1);
    EXPECT_EQ(hand->handAlpha->Alpha(), 1);
    EXPECT_TRUE(application.SavePicture("hand.png"));
}

}  // namespace

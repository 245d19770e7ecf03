#include <gmock/gmock.h>

#include "game/framework/language/LocalizationManager.h"
#include "game/framework/ui/LoadingPanel.h"
#include "game/garage/cars/CarScene.h"
#include "game/garage/cars/CarsDB.h"
#include "game/garage/model/CarModel.h"
#include "game/garage/story/DialogSystem.h"
#include "game/garage/story/StoryDialogScreen.h"
#include "game/garage/story/StoryVideoSequence.h"
#include "game/garage/tools/PartHinge.h"
#include "game/shared/navigation/NavigationManager.h"
#include "game/shared/sound/QzSoundSystem.h"
#include "tests/game/garage/HomeFixture.h"

using namespace engine;

namespace {
struct Story : HomeFixture {
    static StoryDialogScreen& Screen() {
        return *QzMatch3::NavigationManager::instance()->GetObject<StoryDialogScreen>();
    }
    static bool IsTold() { return Screen().screen->IsActive(); }
    void TapOn() {
        EXPECT_EQ(Touches::Tap(Screen().screen, 0.05f), "");
        game->Run(0.1f);
    }
};

std::string Told(const StoryTimeline& story) {
    std::string all;
    for (const auto& event : story.events)
        all += fmt::format("{}|{}|{}|{}\n", NameOf(event.eventType), event.storyMessage.actorName,
                           event.storyMessage.isLeftCharacter, event.storyMessage.message);
    return all;
}
}  // namespace

TEST_F(Story, ReadsWhatWritersWrite) {
    errors.Allow("this means nothing");
    const auto story = StoryTimelineData::Parse(
        "# Remark\nLeft Mechanic\nBaker worried: Is it: late? >\nMechanic: No.\r\n  ShowPhone "
        "Ringing\nHidePhone\nDance "
        "wildly\nMessage\nBaker:",
        "Test");
    EXPECT_EQ(Told(*story->storyTimeline),
              "Message|Baker|false|Is it: late?\n"
              "Message|Mechanic|true|No.\n"
              "ShowMoreTextIcon||false|\n"
              "WaitToClick||false|\n"
              "ShowPhone||false|\n"
              "HidePhone||false|\n");
    EXPECT_EQ(story->errorLine, "Dance wildly");
}

TEST_F(Story, EveryLineOfEveryStoryMeansSomethingInAllLanguages) {
    ASSERT_TRUE(Boot());
    GameModule::Localization->ChangeLanguage(LanguageType::German);
    for (const std::string& file : Assets::ListFiles("stories", ".story")) {
        const auto story = Assets::Get<StoryTimeline>(std::filesystem::path(file).stem().string());
        for (const auto& event : story->events) {
            const bool isDrawn = event.eventType != StoryEventType::Message ||
                                 !Speaker::PictureOf(event.storyMessage.actorName, event.storyMessage.mood)->standsIn;
            EXPECT_TRUE(isDrawn) << file << ": " << event.storyMessage.actorName << " " << event.storyMessage.mood;
            if (event.eventType != StoryEventType::Message) continue;
            EXPECT_NE(GameModule::Localization->GetTextContent(event.storyMessage.message), event.storyMessage.message)
                << file;
        }
    }
}

TEST_F(Story, ATapShowsTheWholeLineAndTheNextOneGoesOn) {
    ASSERT_TRUE(Boot());
    Screen().Tell("PipWay");
    game->Run(0.6f);
    const Ref<Speaker> baker = Screen().rightCharacter;
    EXPECT_NE(baker->textBubbleLabel->text.find("<color"), std::string::npos);
    TapOn();
    EXPECT_EQ(baker->textBubbleLabel->text, "I brought cookies. For strength!");
    TapOn();
    game->Run(1);
    EXPECT_TRUE(Screen().leftCharacter->textBubbleContainer->IsActive());
    Screen().ButtonCallback_OnSkip();
    game->Run(0.1f);
    EXPECT_FALSE(IsTold());
}

TEST_F(Story, MusicGoesOnUnlessASceneBringsItsOwnSound) {
    ASSERT_TRUE(Boot());
    const auto isMusicHeard = [] {
        return std::ranges::any_of(QzSoundSystem::instance()->musics,
                                   [](const auto& music) { return music.source->IsPlaying(); });
    };
    for (const bool hasOwnSound : {false, true}) {
        const Ref<StoryVideoSequence> scene = CarScene::Instance()->FindAnimation("Arrival");
        if (hasOwnSound) scene->GetObject().Add<AudioSource>();
        Screen().Tell("PipIntro");
        ASSERT_TRUE(game->RunUntil([&] { return scene->IsActive(); }, 10));
        game->Run(1);
        EXPECT_EQ(isMusicHeard(), !hasOwnSound);
        Screen().ButtonCallback_OnSkip();
        game->Run(0.5f);
        EXPECT_TRUE(isMusicHeard());
    }
}

TEST_F(Story, AnArrivingCarIsHeard) {
    ASSERT_TRUE(Boot());
    QzPlayerSettings::instance()->SetMusicOff(true);
    game->Run(2);
    Audio::Current().Record();
    Screen().Tell("PipIntro");
    game->Run(2);
    float peak = 0;
    for (const float sample : Audio::Current().Recorded()) peak = std::max(peak, std::abs(sample));
    EXPECT_GT(peak, 0.05f);
}

TEST_F(Story, TheFirstCarIsOnItsWayWhenTheCurtainRises) {
    game->world->LoadScene("Boot");
    Ref<LoadingPanel> curtain;
    const auto isRising = [&] { return (curtain = FindFirst<LoadingPanel>()) && curtain->IsLoadOutPlaying(); };
    ASSERT_TRUE(game->RunUntil(isRising, 60));
    game->Run(0.1f);
    EXPECT_TRUE(IsTold() && curtain->IsInUse());
    EXPECT_LT(CarScene::Instance()->carModel->Position().z, -8) << "outside the door";
    EXPECT_FALSE(FindObject("Stands/Stand1")) << "it rolls on its old wheels";
    EXPECT_TRUE(FindObject("Pip/Shadow1_ignore"));
}

TEST_F(Story, TheGameMayEndInTheMiddleOfTheFirstOne) {
    ASSERT_TRUE(Boot(true));
    ASSERT_TRUE(game->RunUntil([] { return IsTold(); }, 10));
    game->Run(1);
    Restart();
    ASSERT_TRUE(Boot(true));
    game->Run(1);
    EXPECT_FALSE(IsTold());
}

TEST_F(Story, WhatHappensAtTheCarHappensAlsoWhenItIsSkipped) {
    CarsDB::instance()->carsList[0].roomAccessor().SetPassed(true);
    ASSERT_TRUE(Boot(true));
    ASSERT_TRUE(game->RunUntil([] { return IsTold(); }, 10)) << "the farmer greets as soon as his car is there";
    const auto door = FindObject("OldDoors")->GetInChildren<PartHinge>();
    for (int taps = 0; taps < 20 && !door->isOpen; ++taps) {
        game->Run(0.5f);
        TapOn();
    }
    game->Run(1);
    EXPECT_TRUE(door->isOpen && FindObject("Goose"));
    ASSERT_TRUE(Tap("Screen/Skip"));
    game->Run(1);
    EXPECT_FALSE(door->isOpen || FindObject("Goose"));
}

TEST_F(Story, ThePhoneShowsOneStateAtATimeAndPeopleLeave) {
    ASSERT_TRUE(Boot());
    const auto story = StoryTimelineData::Parse(
        "Baker: Hello? >\nShowPhone Ringing\nWaitToClick\nChangePhoneState CallInProgress\nWaitToClick\n"
        "HideUI\nMoveActorOut Baker\nWaitToClick",
        "Test");
    Screen().ShowStoryTimeline({.story = story->storyTimeline});
    game->Run(3);
    EXPECT_TRUE(FindObject("Body/Ringing") && !FindObject("Body/CallInProgress"));
    TapOn();
    game->Run(1);
    EXPECT_TRUE(!FindObject("Body/Ringing") && FindObject("Body/CallInProgress"));
    TapOn();
    game->Run(1);
    EXPECT_FALSE(Screen().phoneContainer->IsActive() || Screen().rightCharacter->characterContainer->IsActive());
    Screen().ForceEnd();
    game->Run(0.1f);
    EXPECT_FALSE(IsTold());
}

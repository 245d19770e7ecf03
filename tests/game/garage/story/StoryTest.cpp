#include <gmock/gmock.h>

#include "game/framework/language/LocalizationManager.h"
#include "game/garage/cars/CarsDB.h"
#include "game/garage/story/DialogSystem.h"
#include "game/garage/story/StoryDialogScreen.h"
#include "game/shared/navigation/NavigationManager.h"
#include "tests/game/garage/HomeFixture.h"

using namespace engine;

namespace {
struct Story : HomeFixture {
    static StoryDialogScreen& Screen() {
        return *QzMatch3::NavigationManager::instance()->GetObject<StoryDialogScreen>();
    }
    static bool IsTold() { return Screen().screen->IsActive(); }
    void TapSpeaker(const Ref<Speaker>& speaker) {
        EXPECT_EQ(Touches::Tap(speaker->clickContainer), "");
        game->Run(0.1f);
    }
};

std::string Told(const StoryTimeline& story) {
    std::string all;
    for (const auto& event : story.events)
        all += fmt::format("{}|{}|{}|{}\n", NameOf(event.eventType), event.who, event.mood, event.text);
    return all;
}
}  // namespace

TEST_F(Story, ReadsWhatWritersWrite) {
    errors.Allow("this means nothing");
    const auto story = StoryTimeline::Parse(
        "# Remark\n\nBaker worried: Is it: late?\nMechanic: No.\r\n  ShowPhone Ringing The mayor\nHidePhone\nDance "
        "wildly\nMessage\nBaker:",
        "Test");
    EXPECT_EQ(Told(*story),
              "Message|Baker|worried|Is it: late?\n"
              "Message|Mechanic|smile|No.\n"
              "ShowPhone|||Ringing The mayor\n"
              "HidePhone|||\n");
}

TEST_F(Story, EveryLineOfEveryStoryMeansSomethingInAllLanguages) {
    ASSERT_TRUE(Boot());
    GameModule::Localization->ChangeLanguage(LanguageType::German);
    for (const std::string& file : Assets::ListFiles("stories", ".story")) {
        const auto story = Assets::Get<StoryTimeline>(std::filesystem::path(file).stem().string());
        size_t lines = 0;
        std::istringstream text(*Assets::ReadFile(file));
        for (std::string line; std::getline(text, line);) lines += !line.empty() && line[0] != '#';
        EXPECT_EQ(story->events.size(), lines) << file;
        for (const auto& event : story->events) {
            const bool isDrawn =
                event.eventType != StoryEventType::Message || !Speaker::PictureOf(event.who, event.mood)->standsIn;
            EXPECT_TRUE(isDrawn) << file << ": " << event.who << " " << event.mood;
            if (event.eventType != StoryEventType::Message) continue;
            EXPECT_NE(GameModule::Localization->GetTextContent(event.text), event.text) << file;
        }
    }
}

TEST_F(Story, ATapShowsTheWholeLineAndTheNextOneGoesOn) {
    ASSERT_TRUE(Boot());
    Screen().Tell("PipWay");
    game->Run(0.6f);
    const Ref<Speaker> baker = Screen().rightCharacter;
    EXPECT_NE(baker->words->text.find("<color"), std::string::npos);
    TapSpeaker(baker);
    EXPECT_EQ(baker->words->text, "I brought cookies. For strength!");
    TapSpeaker(baker);
    game->Run(1);
    EXPECT_TRUE(Screen().leftCharacter->bubble->IsActive());
    Screen().ButtonCallback_OnSkip();
    game->Run(0.1f);
    EXPECT_FALSE(IsTold());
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

#include "game/garage/story/DialogSystem.h"

#include "game/garage/cars/CarsDB.h"
#include "game/garage/guides/GuideManager.h"
#include "tests/game/garage/HomeFixture.h"

using namespace engine;

namespace {
struct EventDialogs : HomeFixture {
    static DialogSystem& Dialogs() { return *DialogSystem::Instance(); }
    /// Answers how many lines there were.
    int Listen() {
        int lines = 0;
        while (Dialogs().IsShowing() && Tap("DialogPanel/Continue")) {
            ++lines;
            game->Run(0.1f);
        }
        return lines;
    }
};
}  // namespace

TEST_F(EventDialogs, AnEventIsIntroducedOncePerPlayer) {
    ASSERT_TRUE(Boot());
    int ends = 0;
    Dialogs().OnDialogEnd.Add([&] { ++ends; });
    Dialogs().CheckPolarSurvivalDialog();
    EXPECT_FALSE(FindObject("PlayButton") || FindObject("CarButtons"));
    EXPECT_EQ(Listen(), 4);
    Dialogs().CheckPolarSurvivalDialog();
    EXPECT_EQ(ends, 1);
    EXPECT_TRUE(FindObject("PlayButton") && FindObject("CarButtons"));

    Dialogs().CheckRacingTimeDialog();
    game->Step();
    Restart();  // in the middle of it
    ASSERT_TRUE(Boot());
    Dialogs().CheckRacingTimeDialog();
    EXPECT_FALSE(Dialogs().IsShowing());
}

TEST_F(EventDialogs, OneThatIsToldAgainEndsAsItsOwn) {
    ASSERT_TRUE(Boot());
    Dialogs().StartShowDialog(DialogNodeType::RacingTime);
    EXPECT_GT(Listen(), 0);
    EXPECT_FALSE(GuideManager::Instance()->HasGuide()) << "only the duel's leads to a button";
}

TEST_F(EventDialogs, TheDuelIsIntroducedAlsoToWhoHurriedPastTheFourthCar) {
    for (size_t i = 0; i < 4; ++i) CarsDB::instance()->carsList.at(i).roomAccessor().SetPassed(true);
    game->storage->preferences.SetInt("Bruno_play_init", 1);
    ASSERT_TRUE(Boot());
    ASSERT_TRUE(game->RunUntil([] { return Dialogs().IsShowing(); }, 20));
    EXPECT_EQ(Listen(), 4);
    ASSERT_TRUE(game->RunUntil([] { return GuideManager::Instance()->IsPlaying; }, 5));
    ASSERT_TRUE(Tap("Duel"));
    EXPECT_TRUE(Opens(UIType::SeasonPregamePanel));
}

TEST_F(EventDialogs, AGuestStandsOppositeRobin) {
    ASSERT_TRUE(Boot());
    const auto place = [] { return Dialogs().characterImage->Position().x; };
    Dialogs().StartShowDialog(DialogNodeType::RacingTime);
    game->Run(0.5f);
    const float guest = place();
    ASSERT_TRUE(Tap("DialogPanel/Continue"));
    game->Run(0.5f);
    const float robin = place();
    ASSERT_TRUE(Tap("DialogPanel/Continue"));
    game->Run(0.5f);
    EXPECT_LT(robin, guest);
    EXPECT_EQ(place(), guest);
}

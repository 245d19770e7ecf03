#include "game/match3_classic/screen/WinScreen.h"

#include "game/persistence/config/ABTestConfig.h"
#include "tests/game/garage/HomeFixture.h"

using namespace engine;

namespace QzMatch3 {

struct ClassicWinScreen : HomeFixture {};

TEST_F(ClassicWinScreen, AVideoMultipliesTheWinOnceAndActsAsTheTap) {
    ASSERT_TRUE(Boot());
    ABTestConfig::AdsConfigV25 = 3;
    game->world->BuildLayout(*Layout::Parse("Display\n  .Canvas sortingOrder=3000\n  Win : StageWin", "test"), nullptr);
    const Ref<WinScreen> screen = FindFirst<WinScreen>(true);
    const int64_t coins = Coins(), stars = Stars();
    std::vector<std::string> heard;
    const auto won = std::make_shared<WinScreen::InitArguments>(
        WinScreen::InitArguments{.baseStageWonCoins = 40,
                                 .additionalCoins = 10,
                                 .currentStars = 110,
                                 .onComplete = [&] { heard.push_back("complete"); },
                                 .onMiddle = [&] { heard.push_back("middle"); },
                                 .diamonds = 110});
    screen->Show(won);
    game->Run(1.5f);
    EXPECT_EQ(screen->adsRatioText->text, "x3");
    ASSERT_TRUE(Tap("Win/Body/Ad"));
    ASSERT_TRUE(game->RunUntil([&] { return !screen->goAd->IsActive(); }, 20));
    EXPECT_EQ(screen->tDiamonds->text, "330");
    screen->ButtonCallback_OnADX3();

    game->Run(10);
    EXPECT_EQ(heard, (std::vector<std::string>{"middle", "complete"}));
    EXPECT_EQ(Coins() - coins, 100) << "the stage's own are its listener's to pay";
    EXPECT_EQ(Stars() - stars, 220);
    EXPECT_EQ(won->currentStars, 330);
}

}  // namespace QzMatch3

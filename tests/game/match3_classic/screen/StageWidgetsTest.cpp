#include "engine/render/Graphics.h"
#include "game/match3_classic/screen/ForceTutorial.h"
#include "game/match3_classic/screen/HudWidgets.h"
#include "game/match3_classic/screen/Match3GameScene.h"
#include "game/match3_classic/screen/WinScreenAnimations.h"
#include "game/persistence/economy/EnergyManager.h"
#include "game/persistence/profile/QzPlayerSettings.h"
#include "tests/game/framework/FrameworkTest.h"

using namespace engine;

namespace QzMatch3 {

struct StageWidgets : FrameworkTest {
    Ref<Object> Build(const std::string& layout) {
        return app.world->BuildLayout(*Layout::Parse(layout, "test"), nullptr);
    }
};

TEST_F(StageWidgets, TheLivesDisplayFollowsALifeThatIsSpent) {
    EnergyManager& lives = *EnergyManager::instance();
    lives.FillEnergy();
    const int all = lives.ownedPlayCoins();
    Build("Display\n  .Canvas\n  Lives : StageLives");
    const auto display = FindFirst<LivesCountDisplay>();
    EXPECT_EQ(display->livesText->text, "Full");
    lives.SetOwnedPlayCoins(all - 1);
    app.Run(1.5f);
    EXPECT_EQ(display->heartsLivesText->text, std::to_string(all - 1));
    EXPECT_TRUE(display->heartsLivesText->IsActive());
    EXPECT_NE(display->livesText->text.find(':'), std::string::npos) << "the time until the next one";
}

TEST_F(StageWidgets, ALessonsShadeLeavesOpenWhatIsShownBelowIt) {
    const auto shade = Build("Shade size=300x300\n  .ShadeWithHoles\n  Hole size=100x100")->Get<ShadeWithHoles>();
    const auto fields = [&] {
        DrawList& list = Graphics::Current().list;
        list.Clear();
        shade->Draw(list, {});
        return list.Indices().size() / 6;
    };
    EXPECT_EQ(fields(), 8u);
    shade->GetObject().Find("Hole")->SetActive(false);
    EXPECT_EQ(fields(), 1u);
}

TEST_F(StageWidgets, ThePlayButtonGivesCoinsWithinItsRange) {
    const auto button = Build("Play\n  .PlayButton coins={\"min\":10,\"max\":20}")->Get<PlayButton>();
    const auto coins = [] { return QzPlayerSettings::instance()->walletManager.CurrencyCount(CurrencyType::coins); };
    const int64_t before = coins();
    button->OnClick();
    EXPECT_GE(coins() - before, 10);
    EXPECT_LE(coins() - before, 20);
}

TEST_F(StageWidgets, TheWinAnimationTellsItsMiddleAndItsEndOnceAndHides) {
    const auto animation = Build(R"(Win active=false
  .WinScreenAnimation animationAnimator=Picture animationTransform=Picture stateNameToPlay=Hammer
  Picture active=false
    .Animator clips=PlayerPowerups
    Grip)")
                               ->Get<WinScreenAnimation>();
    std::string told;
    animation->ShowAnimation([&] { told += "middle "; }, [&] { told += "end"; });
    app.Run(0.3f);  // of the clip's one second
    EXPECT_EQ(told, "");
    app.Run(0.4f);
    EXPECT_EQ(told, "middle ");
    app.Run(1);
    EXPECT_EQ(told, "middle end");
    EXPECT_FALSE(animation->IsActive());
}

TEST_F(StageWidgets, ASpentStarFliesToTheMiddleAndWhitesOut) {
    const auto animation = Build(R"(Display
  .Canvas
  Spend active=false
    .StarConsumeAnimation star=Star originStarTransform=Origin
    Origin at=400,0
    Star
      .CanvasGroup
      .StarConsumeAnimationStar whiteOutImage=White mainGroup=.
      White
        .Image sprite=ui/square)")
                               ->GetInChildren<StarConsumeAnimation>(true);
    const Object& star = animation->star->GetObject();
    int ends = 0;
    animation->Show({[&] { ++ends; }});
    EXPECT_GT(star.LocalPosition().x, 300);
    EXPECT_FALSE(animation->star->whiteOutImage->IsActive());
    app.Run(0.65f);
    EXPECT_NEAR(star.LocalPosition().x, 0, 0.01f);
    EXPECT_TRUE(animation->star->whiteOutImage->IsActive());
    EXPECT_EQ(ends, 0);
    app.Run(1);
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(animation->IsActive());
}

TEST_F(StageWidgets, AGameSceneHasTheStarterOfItsFirstRootWithOne) {
    const Ref<Scene> scene = Make<Scene>("Boards");
    scene->roots = {Build("Light")};
    EXPECT_FALSE(Match3GameScene::Of(scene).starter);
    scene->roots.push_back(Build("First : StageBoards"));
    scene->roots.push_back(Build("Second : StageBoards"));
    EXPECT_TRUE(Match3GameScene::Of(scene).starter == scene->roots[1]->Get<Match3GameStarter>());
}

}  // namespace QzMatch3

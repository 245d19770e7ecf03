#include "engine/render/Camera.h"
#include "game/framework/procedure/LevelProcedures.h"
#include "game/framework/scene/SceneLoader.h"
#include "game/match3_classic/screen/GameScreen.h"
#include "game/match3_classic/screen/WinScreen.h"
#include "game/Match3Core/ui/Match3Entry.h"
#include "game/Match3Core/ui/record/UserDataManager.h"
#include "game/persistence/config/ABTestConfig.h"
#include "game/persistence/stages/Match3StagesDB.h"
#include "game/progression/quests/QuestManager.h"
#include "game/store/gifts/GiftsDefinitionDB.h"
#include "game/tools/StageAids.h"
#include "tests/game/garage/GarageFixture.h"

using namespace engine;

namespace {

struct LevelEnds : GarageFixture {
    std::string told;

    void SetUp() override {
        ASSERT_TRUE(Boot());
        ASSERT_TRUE(Rests());
        RoadToLevels::Instance()->OnReturnToMain.Add(&Garage(), [this] { told += "won "; });
        RoadToLevels::Instance()->OnFailedReturnToMain.Add(&Garage(), [this] { told += "lost "; });
    }
    /// Starts a stage of the classic board that the garage listens to, and ends it.
    void PlayStage(const Match3StagesDB::Stage& stage, bool isWin, bool moves = false) {
        if (!FindObject("Trial", true))
            World::Current().BuildLayout(*Layout::Parse("Trial : TestStage\n", "test"), nullptr);
        const auto screen = FindFirst<QzMatch3::GameScreen>(true);
        const int lives = Lives();
        screen->Show({.stage = &stage, .listener = RoadToLevels::Instance()->AsListener()});
        ASSERT_TRUE(game->RunUntil([&] { return Lives() == lives - 1; }, 10));
        game->Run(3);
        if (moves) {
            QzMatch3::StageAids::MakeBestMove(*screen);
            game->Run(1);
        }
        screen->initParams.listener->OnGameComplete({isWin, &screen->stageState, screen->CurrentGame()});
    }
    /// Does what the flow does for a stage of its own, and taps the win screen away.
    void SeeWinScreen() {
        ASSERT_TRUE(game->RunUntil([] { return ProcedureManager::Flow().HasData(ProcedureData::Win); }, 120));
        ProcedureManager::Flow().GetData<WinData>(ProcedureData::Win)->Callback();
        ProcedureManager::Flow().RemoveData(ProcedureData::Win);
        game->Run(5);
        FindFirst<QzMatch3::WinScreen>()->ButtonCallback_OnTap();
    }
};

}  // namespace

TEST_F(LevelEnds, ALifeIsLostOnlyWithALevelThatWasPlayedAndLost) {
    const int full = Lives();
    for (const auto& [isWin, hasMoved, lives] :
         {std::tuple(true, true, full), {false, false, full}, {false, true, full - 1}}) {
        EnergyManager::instance()->SpendLifeIfNotFreeEnergy();
        RoadToLevels::Instance()->OnMatch3End({.isWin = isWin, .passedLevel = 1, .haveOperation = hasMoved});
        EXPECT_EQ(Lives(), lives);
    }
    EXPECT_EQ(told, "won lost lost ");
}

TEST_F(LevelEnds, AFinishedLevelIsToldOnceOnTheWayBackToTheCar) {
    const int full = Lives();
    const Ref<Camera> camera = NewObject("ScreensEye", Garage().GetObject().Parent())->Add<Camera>();
    QzMatch3::NavigationManager::instance()->objectsList.push_back({.gameObject = &camera->GetObject()});
    camera->size = 7;
    for (const bool isWin : {false, true}) {
        told.clear();
        ASSERT_TRUE(Tap("PlayButton") && Tap("EnterGamePanel/Rect/Content/Play"));
        ASSERT_TRUE(game->RunUntil([] { return ProcedureManager::Flow().IsIn<ProcedureMatch>(); }, 30));
        EXPECT_FALSE(GameModule::Scene->SceneIsLoaded(Car(0).sceneName));
        camera->size = 9;
        RoadToLevels::Instance()->OnMatch3Finish({.isWin = isWin, .passedLevel = 1, .haveOperation = true});
        EXPECT_EQ(camera->size, 7) << "whatever the level has made of it";
        EXPECT_EQ(told, "") << "not before the curtain has closed";
        ASSERT_TRUE(game->RunUntil(AtHome, 30));
        ASSERT_TRUE(Rests());
        EXPECT_EQ(told, isWin ? "won " : "lost ");
        EXPECT_EQ(Lives(), full - 1);
        EXPECT_TRUE(GameModule::Scene->SceneIsLoaded(Car(0).sceneName));
        EXPECT_FALSE(GameModule::Scene->HasSceneOutside("CarScene"));
    }
}

TEST_F(LevelEnds, NewQuestProgressIsShownWhenTheCallerSaysSo) {
    QuestManager& quests = *GameModule::QuestManager.Get();
    Match3Core::UserDataManager::Instance()->GetService().level = QuestManager::UnlockLevel() + 1;
    quests.SetIsStart(true);
    Garage().RefreshQuestProgress();
    Tween sequence;
    EXPECT_FALSE(Garage().TryPlayQuestProgressAnim(sequence)) << "nothing is new";

    GameModelManager::GetGameModel().questModel->currentProgress = 1;
    ASSERT_TRUE(Garage().TryPlayQuestProgressAnim(sequence));
    game->Run(5);
    EXPECT_TRUE(sequence.IsAlive());
    sequence.Resume();
    EXPECT_TRUE(game->RunUntil([&] { return sequence.IsComplete(); }, 10));
}

TEST_F(LevelEnds, AStagePaysItsStarsOnceAndItsCoinsEachTime) {
    Match3StagesDB::Stage stage;
    stage.difficulty = StageDifficulty::Nightmare;
    stage.levelReference.levelName = "Season_1";
    const int64_t stars = Stars();
    const int full = Lives();
    for (int round = 0; round < 2; ++round) {
        const int64_t coins = Coins();
        ASSERT_NO_FATAL_FAILURE(PlayStage(stage, true));
        EXPECT_EQ(Stars(), stars + 130);
        ASSERT_NO_FATAL_FAILURE(SeeWinScreen());
        EXPECT_GE(Coins(), coins + Match3StagesDB::instance()->BaseStageWonCoins());
        ASSERT_TRUE(Rests());
        game->Run(1);
        EXPECT_EQ(FindObject("Top/Stars/Amount")->Get<Label>()->text, std::to_string(Stars()));
    }
    ASSERT_NO_FATAL_FAILURE(PlayStage(stage, false));
    EXPECT_TRUE(Rests());
    EXPECT_EQ(Lives(), full) << "no move was made";
    EXPECT_EQ(told, "won won lost ");

    ASSERT_NO_FATAL_FAILURE(PlayStage(stage, false, true));
    EXPECT_TRUE(Opens(UIType::EnterGamePanel)) << "another try";
    EXPECT_EQ(Lives(), full - 1);
}

TEST_F(LevelEnds, AGiftThatIsDueFollowsTheWinScreen) {
    Match3StagesDB::Stage stage;
    stage.levelReference.levelName = "Season_1";
    const auto* gift = GiftsDefinitionDB::instance()->currentGift();
    Match3Core::UserDataManager::Instance()->GetService().level = gift->totalStagesPassedToGive + 1;
    const int usual = std::exchange(ABTestConfig::AdsConfigV26, 3);
    ASSERT_NO_FATAL_FAILURE(PlayStage(stage, true));
    ASSERT_NO_FATAL_FAILURE(SeeWinScreen());
    const int64_t coins = Coins();
    ASSERT_TRUE(Appears("GiftBoxScreen", 60));
    EXPECT_NE(GiftsDefinitionDB::instance()->currentGift(), gift);
    for (int taps = 0; taps < 20 && FindObject("GiftBoxScreen"); ++taps) {
        game->Run(1);
        Drag({960, 900}, {960, 900}, 0.05f);
    }
    EXPECT_TRUE(Rests());
    EXPECT_EQ(Coins(), coins + 200);
    ABTestConfig::AdsConfigV26 = usual;
}

#include "game/persistence/config/ABTestConfig.h"
#include "game/persistence/config/Optimize.h"
#include "game/persistence/profile/QzPlayerSettings.h"
#include "game/persistence/stages/Match3StagesDB.h"
#include "tests/game/persistence/GameFixture.h"

using namespace engine;

struct Stages : GameFixture {
    inline static int level = 1;
    Match3StagesDB& list = *Match3StagesDB::instance();

    Stages() {
        Match3StagesDB::currentLevel = [] { return level; };
    }
    void Pass(int stages) {
        level = stages + 1;
        list.passedStages();
    }
};

TEST_F(Stages, FollowThePlayerBeyondTheEndOfTheList) {
    ASSERT_EQ(list.stages.size(), 444u);
    struct Case {
        int passed, stage, fewerMoves, coins;
    };
    for (const Case& c : {Case{-1, 0, 0, 40},
                          {0, 0, 0, 40},
                          {150, 150, 0, 40},
                          {151, 151, 0, 60},
                          {300, 300, 0, 60},
                          {301, 301, 0, 80},
                          {443, 443, 0, 80},
                          {444, 99, 1, 80},
                          {788, 443, 1, 80},
                          {789, 198, 2, 80},
                          {1000, 409, 2, 80},
                          {1100, 443, 2, 80},
                          {1824, 443, 5, 80},
                          {5000, 443, 5, 80}}) {
        Pass(c.passed);
        EXPECT_EQ(list.passedStages(), std::max(c.passed, 0));
        EXPECT_EQ(list.stagesPassed(), c.passed > 0 ? c.passed : 1);
        EXPECT_EQ(list.currentStage()->index, c.stage) << c.passed;
        EXPECT_EQ(list.GetDecreaseMoves(), c.fewerMoves) << c.passed;
        EXPECT_EQ(list.BaseStageWonCoins(), c.coins) << c.passed;
    }
}

TEST_F(Stages, CountHowOftenEachWasPlayed) {
    const auto play = [&](int stage, int times) {
        while (times-- > 0) list.stages[static_cast<size_t>(stage)].OnGameStarted();
    };
    list.stages[6].forbittenBoosters = {BoosterType::BombBooster, BoosterType::DiscoBooster,
                                        BoosterType::SeekingMissle};
    Pass(10);
    for (int stage = 6; stage < 10; ++stage) play(stage, 1);
    EXPECT_EQ(list.PassedStagesInRow(0), 4);
    EXPECT_EQ(list.PassedStagesInRow(8), 2);
    EXPECT_THAT(list.ModelFromData(nullptr).ToString(), testing::HasSubstr(R"("forbittenBoosters":[0,1,2])"));
    play(9, 2);
    EXPECT_EQ(list.PassedStagesInRow(0), 1);
    const auto& current = list.stages[10];
    play(10, 1);
    EXPECT_EQ(list.PassedStagesInRow(0), 0);
    current.OnGameComplete(false, false, 10);
    EXPECT_EQ(current.timesPlayed(), 0) << "left before the first move";
    current.OnGameComplete(true, true, 10);
    current.SetIntroMessageShown();
    Restart();
    EXPECT_EQ(Match3StagesDB::instance()->stages[9].timesPlayed(), 3);
    EXPECT_TRUE(Match3StagesDB::instance()->stages[10].isPassed());
    EXPECT_TRUE(Match3StagesDB::instance()->stages[10].isIntroMessageShown());
    EXPECT_FALSE(Match3StagesDB::instance()->stages[9].isIntroMessageShown());
}

TEST_F(Stages, AreFoundByAnyOfTheirLevels) {
    list.stages[1].multiLevelReference = {{"Extra", "Level_3"}};
    EXPECT_EQ(list.GetStageForLevelName("", "Level_3"), &list.stages[2]);
    EXPECT_EQ(list.GetStageForLevelName("Extra", "Level_3"), &list.stages[1]);
    EXPECT_EQ(list.GetStageForLevelName("Extra", "Level_4"), nullptr);
}

TEST_F(Stages, AGroupOfPlayersGetsTheGentlerListFromItsNextStartOn) {
    ABTestConfig::ABTestConfigV27 = 1;
    EXPECT_EQ(Match3StagesDB::instance()->stages[14].difficulty, StageDifficulty::Hard);
    Restart();
    ABTestConfig::ABTestConfigV27 = 1;
    ASSERT_EQ(Match3StagesDB::instance()->stages.size(), 444u);
    EXPECT_EQ(Match3StagesDB::instance()->stages[14].difficulty, StageDifficulty::Normal);
}

struct Experiments : GameFixture {
    static QzOptimize::Variation Sets(int value) { return {"", {{.name = "X", .intVal = value}}}; }
    static void PutInBucket(int bucket) {
        auto& player = QzPlayerSettings::instance()->model.experiments;
        player = std::make_shared<ProtoModels::ExperimentsData>();
        player->userBucket = bucket;
        player->isUserBucketSet = true;
    }
    QzOptimize::ExperimentsDefinition definition;
};

TEST_F(Experiments, TheLastActiveOneDecides) {
    definition.defaultProperties = Sets(1);
    definition.experiments = {{"A", "a", {0, 50}, "", false, true, false, false, {Sets(10), Sets(11)}},
                              {"B", "b", {30, 100}, "", false, true, false, false, {Sets(20), Sets(21), Sets(22)}},
                              {"C", "c", {0, 100}, "", false, true, false, true, {Sets(30)}}};
    for (const auto& [bucket, value] : {std::pair{0, 10}, {29, 11}, {30, 20}, {52, 20}, {53, 21}, {99, 22}}) {
        PutInBucket(bucket);
        EXPECT_EQ(QzOptimize::Optimize(definition).GetNamedProperty("X")->intVal, value) << bucket;
    }
    EXPECT_EQ(QzOptimize::Optimize(definition).GetNamedProperty("Y"), nullptr);
}

TEST_F(Experiments, APlayerIsStillNewWhenTheFirstQuestionComesInALaterRun) {
    definition.experiments = {{"New", "n", {0, 100}, "", true, true, false, false, {Sets(1)}}};
    QzPlayerSettings::instance();
    Restart();
    EXPECT_EQ(QzOptimize::Optimize(definition).GetInt("X", 0), 1);
}

TEST_F(Experiments, NewPlayersAreMarkedOnceAndBucketsStay) {
    definition.experiments = {{"New", "n", {0, 100}, "", true, true, true, false, {Sets(1)}}};
    EXPECT_EQ(QzOptimize::Optimize(definition).GetActiveExperiments().size(), 1u);
    const int bucket = QzOptimize::Optimize(definition).userBucket();
    const int own = QzPlayerSettings::instance()->model.experiments->experiments.front().userBucket;
    Restart();
    EXPECT_EQ(QzOptimize::Optimize(definition).userBucket(), bucket);
    EXPECT_EQ(QzPlayerSettings::instance()->model.experiments->experiments.front().userBucket, own);

    QzPlayerSettings::instance()->model.experiments = nullptr;
    QzPlayerSettings::instance()->model.version = 8;  // as earlier builds wrote it
    QzPlayerSettings::instance()->Save();
    Restart();
    EXPECT_TRUE(QzOptimize::Optimize(definition).GetActiveExperiments().empty()) << "no new player any more";
}

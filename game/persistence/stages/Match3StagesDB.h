#pragma once
#include "engine/core/Event.h"
#include "game/persistence/cloud/ICloudSave.h"
#include "game/persistence/economy/BoosterConfig.h"

ENUM(StageDifficulty, int, Normal, Hard, Nightmare)

/// The stages in their order, and how far the player has come. `passedStages` decides which features are open.
class Match3StagesDB : public engine::Asset, public ICloudSave {
public:
    /// Names a level in a level database; no database stands for the default one.
    struct LevelReference {
        FIELDS(LevelReference, engine::Record, levelDBName, levelName)
        std::string levelDBName;
        std::string levelName;
        bool operator==(const LevelReference&) const = default;
    };

    struct Stage {
        FIELDS(Stage, engine::Record, difficulty, levelReference, multiLevelReference, coinsCount, forbittenBoosters,
               showStarDialog)
        using Difficulty = StageDifficulty;

        Difficulty difficulty = Difficulty::Normal;
        LevelReference levelReference;
        std::vector<LevelReference> multiLevelReference;  // of a stage with several boards
        int coinsCount = 0;
        std::vector<BoosterType> forbittenBoosters;
        bool showStarDialog = false;
        int index = 0;  // its place in the list

        std::vector<LevelReference> allLevelReferences() const;

        int timesPlayed() const;
        bool isPassed() const;
        bool isIntroMessageShown() const;
        void SetIntroMessageShown();

        void OnGameStarted() const;
        /// A stage that was left before the first move does not count as played.
        void OnGameComplete(bool isWin, bool hasPlayedAnyMoves, int levelIndex) const;
        /// Opens what the number of passed stages opens.
        static void CheckUnlock();
    };

    FIELDS(Match3StagesDB, engine::Record, defaultBoosters, stages, seasonStages)
    std::vector<BoosterConfig> defaultBoosters;  // offered before a stage
    std::vector<Stage> stages;
    std::vector<Stage> seasonStages;

    static Match3StagesDB* instance();

    /// Answers the number of the level that the player plays next; set by the board engine that plays the levels.
    inline static int (*currentLevel)() = nullptr;

    int passedStages();
    const Stage* currentStage();
    const Stage* CurSeasonStage() const { return seasonStages.empty() ? nullptr : &seasonStages.front(); }
    int64_t BaseStageWonCoins();
    /// Moves that a stage loses when the list is played again.
    int GetDecreaseMoves() const;
    /// How many stages back the last one lies that took more than one try, up to 4; 0 once the current one was played.
    int PassedStagesInRow(int maxStage);
    const Stage* GetStageForLevelName(std::string_view levelDBName, std::string_view levelName) const;

    /// A win has led to that many passed stages: features that open with this one show themselves.
    engine::Event<int> unlockReached;

    void ReloadModel();
    void SaveModel();
    void ResetAll();
    std::optional<std::string> GetModelToSave() override;
    bool LoadModelFromCloud(std::string_view bytes) override;

    /// The place in a list of that length for a player who passed that many: the list goes on with its later part.
    static int StageIndex(int passed, int count);

private:
    using Progress = ProtoModels::Match3Stages;
    const Progress::Stage* Find(const Stage& stage) const;
    Progress::Stage& GetModelForStage(const Stage& stage);

    Progress model_;
};

#pragma once
#include "engine/core/Application.h"
#include "engine/core/Event.h"
#include "game/persistence/cloud/ICloudSave.h"
#include "game/persistence/economy/BoosterConfig.h"

namespace ProtoModels {
struct CloudSyncData;
}
namespace QzMatch3 {
class LevelDB;
class LevelDefinition;
}  // namespace QzMatch3

ENUM(StageDifficulty, int, Normal, Hard, Nightmare)

/// The stages in their order, and how far the player has come. `passedStages` decides which features are open.
class Match3StagesDB : public engine::Asset, public ICloudSave {
public:
    /// Names a level in a level database; no database stands for the default one.
    struct LevelReference {
        FIELDS(LevelReference, engine::Record, levelDBName, levelName)
        std::string levelDBName;
        std::string levelName;
        // The classic board, whose levels they are, defines these two.
        engine::Ref<QzMatch3::LevelDB> levelDB() const;
        const QzMatch3::LevelDefinition* level() const;  // null when there is none of that name

        bool operator==(const LevelReference&) const = default;
    };

    struct Stage {
        struct Alternative {
            FIELDS(Alternative, engine::Record, levelReference)
            LevelReference levelReference;
        };

        FIELDS(Stage, engine::Record, difficulty, levelReference, multiLevelReference, coinsCount, forbittenBoosters,
               showStarDialog, levelReferencesToPublish, hideUIElements, startMessages, alternatives)
        using Difficulty = StageDifficulty;

        Difficulty difficulty = Difficulty::Normal;
        LevelReference levelReference;
        std::vector<LevelReference> multiLevelReference;  // of a stage with several boards
        int coinsCount = 0;
        std::vector<BoosterType> forbittenBoosters;
        bool showStarDialog = false;
        // Designers' notes, which the file holds and the game does not read.
        std::vector<LevelReference> levelReferencesToPublish;
        bool hideUIElements = false;
        std::vector<std::string> startMessages;
        std::vector<Alternative> alternatives;

        int index = 0;  // its place in the list

        std::vector<LevelReference> allLevelReferences() const;

        bool shouldUseStarDialog() const { return showStarDialog; }
        ProtoModels::Match3Stages::Stage& model() const;  // what the player did in it
        int timesPlayed() const;

        void OnGameStarted() const;

        // --- the game itself calls none of these ---
        /// Levels end in game/Match3Core/ui/SettleManager.cpp. A stage that was left before the first move does not
        /// count as played.
        void OnGameComplete(bool isWin, bool hasPlayedAnyMoves, int levelIndex) const;
        /// Opens what the number of passed stages opens.
        static void CheckUnlock();
        bool isPassed() const;
        bool isIntroMessageShown() const;
        void SetIntroMessageShown(bool shown = true) const;
    };

    FIELDS(Match3StagesDB, engine::Record, defaultBoosters, stages, seasonStages, limit)
    std::vector<BoosterConfig> defaultBoosters;  // offered before a stage
    std::vector<Stage> stages;
    std::vector<Stage> seasonStages;
    int limit = 0;  // a designers' note

    static Match3StagesDB* instance();

    /// Answers the number of the level that the player plays next; set by the board engine that plays the levels.
    inline static engine::PerRun<int (*)()> currentLevel;

    int passedStages();
    const Stage* currentStage();
    const Stage* CurSeasonStage() const { return seasonStages.empty() ? nullptr : &seasonStages.front(); }
    /// Moves that a stage loses when the list is played again.
    int GetDecreaseMoves() const;
    /// How many stages back the last one lies that took more than one try, up to 4; 0 once the current one was played.
    int PassedStagesInRow(int maxStage);

    /// Made when it is missing.
    ProtoModels::Match3Stages::Stage& GetModelForStage(const Stage& stage);

    void UpdateData();  // numbers the stages and reads the progress
    void ReloadModel();
    void SaveModel();
    void ResetAll();
    std::optional<std::string> GetModelToSave() override;
    bool LoadModelFromCloud(std::string_view bytes) override;

    /// The place in a list of that length for a player who passed that many: the list goes on with its later part.
    static int StageIndex(int passed, int count);

    // --- the game itself calls none of these ---
    /// Stage::CheckUnlock tells it: features that open with that many passed stages show themselves. After the game's
    /// levels, Match3GameSuccessEvent tells them, and the home screen's buttons look again.
    engine::Event<int> unlockReached;
    int64_t BaseStageWonCoins();
    int stagesPassed() { return std::max(passedStages(), 1); }  // for the choice of stages
    const Stage* GetStageForLevelName(std::string_view levelDBName, std::string_view levelName) const;
    /// The progress in a snapshot, or else a copy of this device's.
    ProtoModels::Match3Stages ModelFromData(const ProtoModels::CloudSyncData* snapshot) const;

private:
    using Progress = ProtoModels::Match3Stages;
    Progress model_;
};

#pragma once
#include "game/match3_classic/editor/LevelEditorSlot.h"
#include "game/match3_classic/editor/StagesAnalyticsDB.h"
#include "game/match3_classic/editor/TestExecutor.h"
#include "game/match3_classic/editor/UIElementPool.h"
#include "game/match3_classic/model/LevelDB.h"
#include "game/match3_classic/screen/GameScreen.h"

namespace QzMatch3 {

/// Shows a level of the classic board to its designer, changes it and tries it out: `wrenchvale --screen
/// ClassicEditor`. It works on the levels that the game has loaded; a game that it starts plays a copy.
class LevelEditorVisualizer : public engine::Component {
    FIELDS(LevelEditorVisualizer, engine::Component, levelDBName, analyticsDB, justEditMode, showDifficulties, slotPool,
           burriedElementPool, monsterElementPool, generatorSetupPool, stage, container, boardArea, innerContainer,
           buttonsContainer, buttonLabel, markerSlot, boardSizeText, repeatTimes, isHudDissabled, stepsPerFrame,
           humanVisibleDebug, setRandomSeed, randomSeed, Refresh, ClearPools, TrimLevel, ClearLevel,
           PopulateBoardRandom, AddGeneratorSetup, RemoveGeneratorSetup, Callback_TogglePlay, PlayTestGame)
public:
    std::string levelDBName;
    engine::Ref<StagesAnalyticsDB> analyticsDB;  // how players got on, for a designer to have at hand
    bool justEditMode = false, showDifficulties = false;
    UIElementPool slotPool, burriedElementPool, monsterElementPool, generatorSetupPool;
    engine::Ref<GameScreen> stage;          // where levels are played
    engine::Ref<engine::Object> container;  // all that makes room for it
    engine::Ref<engine::Object> boardArea,
        innerContainer;  // the second holds the widgets, and is fitted into the first
    engine::Ref<engine::Object> buttonsContainer;
    engine::Ref<engine::Label> buttonLabel, boardSizeText;
    engine::Ref<LevelEditorSlot> markerSlot;

    // --- how games are tested ---
    int repeatTimes = 10;
    bool isHudDissabled = true;
    int stepsPerFrame = 1000;
    bool humanVisibleDebug = false;  // at the speed of players
    bool setRandomSeed = false;
    int randomSeed = 0;
    GameResults lastResult;
    std::string resultString;

    // What of its controls is offered.
    bool isShowDifficiltiesVisible() const { return showDifficulties && !justEditMode; }
    bool isShowLevelsVisible() const { return !justEditMode; }
    bool isShowStagesVisible() const { return !justEditMode; }

    LevelDB& levelDB();
    LevelDefinition& level();
    const std::string& levelName() { return levelDB().currentLevelName; }
    void SetLevelName(std::string name);

    // --- the picture (LevelEditorDrawing.cpp); the board stands around the origin of innerContainer ---
    void ShowLevel(LevelDefinition& level);
    void Refresh() { ShowLevel(level()); }
    void ClearPools();
    void ShowMarker(const LevelDefinition::SlotDefinition& slotDefinition);
    void HideMarker();
    engine::Vec2 CellSize() const { return {slotPool.prefabWidth(), slotPool.prefabHeight()}; }
    engine::Vec3 GetLocalPosition(const LevelDefinition& level, IntVector2 position) const;
    /// Where its first chip stands: setups of a column are piled up above the board, those of lower rows first.
    engine::Vec3 GetStartPositionForGeneratorSetup(int index);
    /// None beside the board.
    engine::Ref<LevelEditorSlot> WidgetAt(IntVector2 position);
    std::vector<IntVector2> SelectedPositions() const;

    IntVector2 WorldToBoardPosition(engine::Vec3 worldPosition);
    IntVector2 WorldToBoardPositionClamped(engine::Vec3 worldPosition);
    bool IsWorldToPositionOnBoard(engine::Vec3 worldPosition);
    struct GeneratorSetupHit {
        bool isHit = false;
        int generatorSetupIndex = 0, generatorSetupChipIndex = 0;  // the latter may be one past the last chip
    };
    GeneratorSetupHit GetGeneratorSetupHit(engine::Vec3 worldPosition);

    // --- changes; the picture follows in the next frame ---
    void Edit(const std::function<void(LevelDefinition&)>& change);
    void SetSlot(IntVector2 position, const LevelDefinition::SlotDefinition& slotDefinition);
    void GrowLevel(int cells);
    void GrowLevelWidth(int cells);
    void GrowLevelHeight(int cells);
    // These are named for the line that gets longer or shorter: AddCol puts in a row. False for a line that the board
    // lacks.
    bool AddRow(int index);
    bool AddCol(int index);
    bool RemoveRow(int index);
    bool RemoveCol(int index);
    void TrimLevel();
    void ClearLevel();
    void PopulateBoardRandom();
    // For the chosen cells.
    void AddGeneratorSetup();
    void RemoveGeneratorSetup();

    // --- playing ---
    void PlayGame();
    void PlayGame(Match3GameParams params);
    void PlayTestGame();  // the automatic player, once
    void PlayMultipleTests();
    void StopMultipleTests();
    bool IsTesting() const { return test->IsTesting(); }
    void Callback_TogglePlay();
    void StopGame();
    bool isGamePlaying = false;

    void OnEnable() override;
    void Update() override;
    void OnDestroy() override { test->StopTesting(); }

private:
    bool EditLine(bool (*change)(LevelDefinition&, int), int index);
    Match3GameParams OwnGame();
    void ShowGeneratorSetups(const LevelDefinition& level);
    void FitIntoArea();
    float ChipHeight() const;

    std::shared_ptr<TestExecutor> test = std::make_shared<TestExecutor>();
    engine::Ref<LevelDB> loadedLevelDB;
    std::string loadedLevelDBName;
    int64_t lastShownLevelIndex = -1;
    std::string lastShownLevelName;
    float top_ = 0;  // of all that is shown
};

}  // namespace QzMatch3

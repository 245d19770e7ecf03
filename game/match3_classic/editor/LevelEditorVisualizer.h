#pragma once
#include "engine/ui/DropDown.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Toggle.h"
#include "game/match3_classic/editor/LevelEditorBoard.h"
#include "game/match3_classic/editor/LevelEdits.h"
#include "game/match3_classic/editor/TestExecutor.h"
#include "game/match3_classic/model/LevelDB.h"
#include "game/match3_classic/screen/GameScreen.h"
#include "game/shared/ComponentPool.h"

namespace QzMatch3 {

/// The screen on which designers draw levels of the classic board and try them out: `wrenchvale --screen
/// ClassicEditor`. It works on the levels that the game has loaded; a game that it starts plays a copy.
class LevelEditorVisualizer : public engine::Component {
    FIELDS(LevelEditorVisualizer, engine::Component, levelDBName, stage, container, board, levels, boardSizeText,
           message, buttonLabel, testLabel, resultText, progressText, inputField, repeatField, seedField, wordField,
           watch, palette, isHudDissabled, stepsPerFrame, ChooseLevel, Save, GrowLevel, AddRow, AddCol, RemoveRow,
           RemoveCol, TrimLevel, ClearLevel, PopulateBoardRandom, AddGeneratorSetup, RemoveGeneratorSetup, Draw,
           Callback_TogglePlay, PlayTestGame, ToggleTests)
public:
    std::string levelDBName = "QzMatch3.LevelDB";
    engine::Ref<GameScreen> stage;          // where levels are played
    engine::Ref<engine::Object> container;  // all that makes room for it
    engine::Ref<LevelEditorBoard> board;
    engine::Ref<engine::DropDown> levels;
    engine::Ref<engine::Label> boardSizeText, message, buttonLabel, testLabel, resultText, progressText;
    engine::Ref<engine::InputField> inputField, wordField;  // a line's number; a cell as text
    engine::Ref<engine::Object> palette;                    // its first child is the template of the others

    // --- how games are tested ---
    engine::Ref<engine::InputField> repeatField, seedField;  // how many games; with a seed, equal ones
    engine::Ref<engine::Toggle> watch;                       // at the speed of players
    bool isHudDissabled = true;
    int stepsPerFrame = 1000;
    std::optional<int> RandomSeed() const;
    GameResults lastResult;
    std::string resultString;

    LevelDefinition& level() const;
    void ChooseLevel();
    void Save();

    // --- the board; lines by the number in `inputField` ---
    void GrowLevel(engine::Vec2 columnsAndRows);
    void AddRow() { EditLine(LevelEdits::AddRow); }
    void AddCol() { EditLine(LevelEdits::AddCol); }
    void RemoveRow() { EditLine(LevelEdits::RemoveRow); }
    void RemoveCol() { EditLine(LevelEdits::RemoveCol); }
    void TrimLevel() { Edit(LevelEdits::TrimLevel); }
    void ClearLevel() { Edit(LevelEdits::ClearLevel); }
    void PopulateBoardRandom() { Edit(LevelEdits::PopulateBoardRandom); }

    // --- the chosen cells ---
    void Draw();  // as `wordField` says
    void AddGeneratorSetup();
    void RemoveGeneratorSetup();

    // --- playing ---
    void PlayGame(Match3GameParams params);
    void Callback_TogglePlay();
    void PlayTestGame();  // the automatic player, once
    void ToggleTests();   // and many times
    void StopGame();
    bool isGamePlaying = false;

    void Begin() override;
    void Update() override;

private:
    void ShowLevel();
    void ShowPalette();
    void Picked(IntVector2 cell, bool dragged);
    void Edit(const std::function<void(LevelDefinition&)>& change);
    void EditLine(bool (*change)(LevelDefinition&, int));
    void EditCells(const std::function<void(LevelDefinition::SlotDefinition&)>& change);
    Match3GameParams OwnGame();

    std::shared_ptr<TestExecutor> test_ = std::make_shared<TestExecutor>();
    engine::Ref<LevelDB> levelDB_;
    int64_t lastShownLevelIndex_ = -1;
    std::string lastShownLevelName_;
    bool choosing_ = true;  // what a stroke does, by its first cell
};

}  // namespace QzMatch3

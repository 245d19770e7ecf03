#pragma once
#include "engine/ui/DropDown.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Toggle.h"
#include "game/match3_classic/editor/LevelEditorVisualizer.h"

namespace QzMatch3 {

/// The buttons and fields around the editor's board.
class LevelEditorUI : public engine::Component {
    FIELDS(LevelEditorUI, engine::Component, levelEditorVisualizer, levels, tests, inputField, wordField, repeatField,
           seedField, watch, message, testLabel, resultText, progressText, palette, ChooseLevel, Save, GrowLevelOneRow,
           GrowLevelOneCol, GrowLevelOneRowAndCol, AddRow, AddCol, RemoveRow, RemoveCol, Draw, ReadTestSettings,
           ToggleTests)
public:
    engine::Ref<LevelEditorVisualizer> levelEditorVisualizer;
    engine::Ref<engine::DropDown> levels;
    engine::Ref<engine::Object> tests;
    engine::Ref<engine::InputField> inputField, wordField;   // a line's number; a cell as text
    engine::Ref<engine::InputField> repeatField, seedField;  // how many games; with a seed, equal ones
    engine::Ref<engine::Toggle> watch;
    engine::Ref<engine::Label> message, testLabel, resultText, progressText;
    engine::Ref<engine::Object> palette;  // its first child is the template of the others

    void ChooseLevel();
    void Save();

    void GrowLevelOneRow() { levelEditorVisualizer->GrowLevelHeight(1); }
    void GrowLevelOneCol() { levelEditorVisualizer->GrowLevelWidth(1); }
    void GrowLevelOneRowAndCol() { levelEditorVisualizer->GrowLevel(1); }
    // By the number in `inputField`.
    void AddRow() { EditLine(&LevelEditorVisualizer::AddCol); }
    void AddCol() { EditLine(&LevelEditorVisualizer::AddRow); }
    void RemoveRow() { EditLine(&LevelEditorVisualizer::RemoveCol); }
    void RemoveCol() { EditLine(&LevelEditorVisualizer::RemoveRow); }

    /// A finger is on the board: a stroke chooses cells or lets them go, as its first cell says.
    void Pick(engine::Vec3 worldPosition, bool isDragged);
    void Draw();  // the chosen cells, as `wordField` says

    void ReadTestSettings();
    void ToggleTests();

    void Begin() override;
    void Update() override;

private:
    void ShowPalette();
    void EditLine(bool (LevelEditorVisualizer::*change)(int));
    void EditCells(const std::function<void(LevelDefinition::SlotDefinition&)>& change);
    void EditSetup(LevelEditorVisualizer::GeneratorSetupHit hit);

    bool isChoosing_ = true;
};

}  // namespace QzMatch3

/*
 * Joins the editor's controls to LevelEditorVisualizer, which has the level, the widgets and the
 * tests. Touches on the board come through LevelEditorStrokes to Pick, which marks cells or
 * changes a generator's chips. The palette and the typed word then change the marked cells through
 * EditCells, which hands a changed copy of each to SetSlot. Update brings the visualizer's state
 * back to the controls.
 */
#include "game/match3_classic/editor/LevelEditorUI.h"

#include "engine/ui/Button.h"
#include "game/match3_classic/editor/CellTools.h"
#include "game/match3_classic/editor/LevelDBFile.h"
#include "game/match3_classic/model/LevelDrawing.h"
#include "game/shared/input/NumberIn.h"
#include "game/shared/QzUtil.h"

namespace QzMatch3 {

REGISTER(LevelEditorUI)

using engine::Object;
using engine::Ref;

namespace {
/// Lies over the board, on a canvas whose world is the window.
class LevelEditorStrokes : public engine::Component, public engine::TouchHandler, public engine::DragHandler {
    FIELDS(LevelEditorStrokes, engine::Component)
public:
    // The first touch settles whether the stroke marks or clears, and OnDrag carries that on.
    void OnTouchDown(const engine::Touch& touch) override { Editor().Pick({touch.position, 0}, false); }
    void OnDrag(const engine::Touch& touch) override { Editor().Pick({touch.position, 0}, true); }
    void OnTouchUp(const engine::Touch&) override { Editor().levelEditorVisualizer->HideMarker(); }
    void OnDragEnd(const engine::Touch& touch) override { OnTouchUp(touch); }

private:
    // The result is used without a check, so this component must lie beneath a LevelEditorUI.
    LevelEditorUI& Editor() const { return *GetInParents<LevelEditorUI>(); }
};
REGISTER(LevelEditorStrokes)
}  // namespace

void LevelEditorUI::Begin() {
    const LevelDB& levelDB = levelEditorVisualizer->levelDB();
    // The options keep the order of the levels, so that the current level's index fits the list
    // below.
    for (const LevelDefinition& one : levelDB.levels) levels->options.push_back(one.name);
    levels->Set(levelDB.currentLevelIndex());
    ShowPalette();
}

void LevelEditorUI::Update() {
    const LevelEditorVisualizer& editor = *levelEditorVisualizer;
    QzUtil::SetActive(levels, editor.isShowLevelsVisible());
    QzUtil::SetActive(tests, editor.isShowStagesVisible());
    QzUtil::SetActive(resultText, editor.isShowDifficiltiesVisible());
    testLabel->text = editor.IsTesting() ? "Stop" : "Test";
    resultText->text = editor.resultString;
    // Shown just during a test, whereas resultText keeps the result afterwards.
    progressText->text = editor.IsTesting() ? editor.resultString : "";
}

void LevelEditorUI::ChooseLevel() { levelEditorVisualizer->SetLevelName(levels->options.at(size_t(levels->value))); }

void LevelEditorUI::Save() {
    const LevelDB& levelDB = levelEditorVisualizer->levelDB();
    const std::string problem = LevelDBFile::Save(levelDB, levelEditorVisualizer->levelDBName);
    // An empty text from Save means success.
    message->text = problem.empty() ? "All levels are saved." : problem;
}

// Shared by the commands that take the number of a line; `change` tells by its result whether it
// could.
void LevelEditorUI::EditLine(bool (LevelEditorVisualizer::*change)(int)) {
    const std::optional<int> index = NumberIn(*inputField);
    // Without a number in the field `change` is not called, and the message is the same as when it
    // refuses.
    message->text = index && (*levelEditorVisualizer.*change)(*index) ? "" : "The board has no such line.";
}

// --- cells ---

void LevelEditorUI::Pick(engine::Vec3 worldPosition, bool isDragged) {
    LevelEditorVisualizer& editor = *levelEditorVisualizer;
    // Asked before the board, because the chips stand above it. A drag is left out, or each of its
    // moves could add a chip or change a colour.
    if (const auto hit = editor.GetGeneratorSetupHit(worldPosition); hit.isHit && !isDragged) return EditSetup(hit);
    // A touch off the board does nothing, but a drag that leaves it goes on along the nearest
    // cells.
    if (!isDragged && !editor.IsWorldToPositionOnBoard(worldPosition)) return;
    const IntVector2 at = editor.WorldToBoardPositionClamped(worldPosition);
    const Ref<LevelEditorSlot> widget = editor.WidgetAt(at);
    if (!widget) return;
    // The first cell decides for the whole stroke: if it was not chosen, the stroke chooses, else
    // it clears.
    if (!isDragged) isChoosing_ = !widget->IsSelected();
    // Compares before it flips, so a cell that the stroke crosses again keeps its new state.
    if (widget->IsSelected() != isChoosing_) widget->OnClickSlot();
    editor.ShowMarker(widget->SlotInfo());
    wordField->Set(LevelDrawing::WordOf(widget->SlotInfo()));
    message->text = fmt::format("Column {}, row {}. {} chosen.", at.x, at.y, editor.SelectedPositions().size());
}

/// The next colour, or one chip more.
void LevelEditorUI::EditSetup(LevelEditorVisualizer::GeneratorSetupHit hit) {
    levelEditorVisualizer->Edit([&](LevelDefinition& level) {
        auto& chips = level.generatorSetups[size_t(hit.generatorSetupIndex)].chips;
        const size_t chip = size_t(hit.generatorSetupChipIndex);
        // An index equal to the number of chips is the free cell, which adds a chip. Otherwise the
        // colour goes round: with 5 colours, 4 is followed by 0.
        if (chip == chips.size())
            chips.emplace_back();
        else
            chips[chip].itemColor = ItemColor((int(chips[chip].itemColor) + 1) % level.colorCount());
    });
}

void LevelEditorUI::EditCells(const std::function<void(LevelDefinition::SlotDefinition&)>& change) {
    LevelEditorVisualizer& editor = *levelEditorVisualizer;
    // A list of its own, so the loop does not walk over widgets while cells change.
    const std::vector<IntVector2> chosen = editor.SelectedPositions();
    if (chosen.empty()) message->text = "Choose cells of the board first.";
    for (const IntVector2 at : chosen) {
        const auto* old = editor.level().GetSlot(at);
        if (!old) continue;  // the board has shrunk in this very frame
        // The change is made on a copy and goes in through SetSlot, not straight into the level.
        LevelDefinition::SlotDefinition cell = *old;
        change(cell);
        editor.SetSlot(at, cell);
        // After several cells the field shows the word of the last one.
        wordField->Set(LevelDrawing::WordOf(cell));
    }
}

void LevelEditorUI::Draw() {
    // Must be a copy: EditCells writes to this field after each cell, and the next cell still
    // needs the word as typed.
    const std::string word = wordField->Text();
    // Checked before the cells are touched, so an unknown sign changes none of them.
    if (!LevelDrawing::CellOf(word))
        message->text = "Nobody knows the sign " + word;
    else
        EditCells([&](auto& cell) { LevelDrawing::Redraw(cell, word); });
}

void LevelEditorUI::ShowPalette() {
    ComponentPool items;
    // The palette's first child is the pattern for its items.
    items.Reset(palette->Children().front());
    for (const CellTool& tool : CellTools()) {
        const Ref<Object> item = items.Next();
        const auto show = [&](const char* part, const Ref<engine::Sprite>& sprite) {
            // A tool without such a picture has that part hidden.
            item->Find(part)->SetActive(bool(sprite));
            item->Find(part)->Get<engine::Image>()->sprite = sprite;
        };
        item->name = tool.name;
        show("Picture", tool.sign.empty() ? LevelEditorSlot::PictureOf(tool.look.kind, tool.look.color)
                                          : engine::Assets::Get<engine::Sprite>(tool.sign));
        show("Content", LevelEditorSlot::PictureOf(LevelEditorSlot::ContentOfHat(tool.look.kind), ItemColor::Unknown));
        item->Find("Name")->Get<engine::Label>()->text = tool.name;
        // `use` is copied into the handler, which runs long after this loop's `tool` is gone.
        item->Get<engine::Button>()->onClick.Add(this, [this, use = tool.use] { EditCells(use); });
    }
}

// --- tests ---

void LevelEditorUI::ReadTestSettings() {
    LevelEditorVisualizer& editor = *levelEditorVisualizer;
    const std::optional<int> seed = NumberIn(*seedField);
    // An empty field is told apart from a typed 0: both give randomSeed 0, but just the typed one
    // sets this flag.
    editor.setRandomSeed = seed.has_value();
    editor.randomSeed = seed.value_or(0);
    editor.repeatTimes = NumberIn(*repeatField).value_or(0);
    editor.humanVisibleDebug = watch->isOn;
}

void LevelEditorUI::ToggleTests() {
    if (levelEditorVisualizer->IsTesting())
        levelEditorVisualizer->StopMultipleTests();
    else
        levelEditorVisualizer->PlayMultipleTests();
}

}  // namespace QzMatch3

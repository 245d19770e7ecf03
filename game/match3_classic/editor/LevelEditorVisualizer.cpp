/*
 * Carries out what the designer does to the current level and switches between drawing it and
 * playing it. Changes run through Edit or EditLine, which raise the level's versionIndex; Update
 * compares that number with the last one drawn and refreshes the picture a frame later. Games
 * start through PlayGame, which puts the stage in the place of the editor's widgets, and StopGame
 * swaps them back. A batch of tests lives in a TestExecutor that moves on only while Update steps
 * it.
 */
#include "game/match3_classic/editor/LevelEditorVisualizer.h"

#include "game/match3_classic/editor/LevelEdits.h"
#include "game/shared/QzUtil.h"

namespace QzMatch3 {

REGISTER(LevelEditorVisualizer)

using engine::Log;
using engine::Ref;

namespace {
/// A game by itself ends when the editor hears so.
struct OwnListener : Match3GameListener {
    explicit OwnListener(LevelEditorVisualizer& editor) : editor(editor) {}
    void OnGameComplete(const GameCompleteParams&) override {
        // A game can outlast the editor that started it, so the watch is asked first, and the
        // editor is then held for the length of the call.
        if (!editor.IsOver()) editor.Keep().As<LevelEditorVisualizer>()->StopGame();
    }
    engine::Watch editor;
};
}  // namespace

void LevelEditorVisualizer::OnEnable() {
    QzUtil::Show(buttonsContainer);
    StopGame();
}

void LevelEditorVisualizer::Update() {
    // level() uses at(), which throws on an empty list, so without levels nothing is drawn and no
    // test is stepped.
    if (levelDB().levels.empty()) return;
    // Two levels can have the same versionIndex, so the name is compared too; otherwise switching
    // between them could leave the old picture standing.
    if (level().versionIndex != lastShownLevelIndex || level().name != lastShownLevelName) Refresh();
    FitIntoArea();
    test->Update();
}

// --- the level ---

LevelDB& LevelEditorVisualizer::levelDB() {
    if (levelDBName.empty()) levelDBName = "QzMatch3.LevelDB";
    // The database is kept together with the name it was loaded for, so assigning another
    // levelDBName is enough to have the next call load again.
    if (loadedLevelDB && loadedLevelDBName == levelDBName) return *loadedLevelDB;
    loadedLevelDBName = levelDBName;
    Log::Info("{}", levelDBName);
    loadedLevelDB =
        LevelDB::NamedInstance(levelDBName);  // never another one's levels, which Save would write under this name
    return *loadedLevelDB;
}

LevelDefinition& LevelEditorVisualizer::level() { return levelDB().levels.at(size_t(levelDB().currentLevelIndex())); }

void LevelEditorVisualizer::SetLevelName(std::string name) {
    Log::Info("Changed level Name {}", name);
    // No version is raised here: Update draws again once level() answers a level with another
    // name.
    levelDB().currentLevelName = std::move(name);
}

void LevelEditorVisualizer::Edit(const std::function<void(LevelDefinition&)>& change) {
    change(level());
    // Counted up even when the change did nothing, which costs no more than one extra redraw. A
    // change to the level that skips this step stays out of the picture.
    ++level().versionIndex;
}

bool LevelEditorVisualizer::EditLine(bool (*change)(LevelDefinition&, int), int index) {
    const bool isDone = change(level(), index);
    // The bool adds 1 or 0, so a refused line, such as index 9 on a board of nine columns, causes
    // no redraw.
    level().versionIndex += isDone;
    return isDone;
}

void LevelEditorVisualizer::SetSlot(IntVector2 position, const LevelDefinition::SlotDefinition& slotDefinition) {
    Edit([&](LevelDefinition& level) { level.SetSlot(position, slotDefinition); });
}

void LevelEditorVisualizer::GrowLevel(int cells) {
    // The cells are added on both sides: 1 turns a 9 by 9 board into 11 by 11.
    Edit([&](LevelDefinition& level) { LevelEdits::GrowLevel(level, {cells, cells}); });
}
void LevelEditorVisualizer::GrowLevelWidth(int cells) {
    Edit([&](LevelDefinition& level) { LevelEdits::GrowLevel(level, {cells, 0}); });
}
void LevelEditorVisualizer::GrowLevelHeight(int cells) {
    Edit([&](LevelDefinition& level) { LevelEdits::GrowLevel(level, {0, cells}); });
}

// These four cross over to the other kind of line in LevelEdits. LevelEditorUI crosses over as
// well, so its AddRow ends in LevelEdits::AddRow; straightening only one of the two places would
// swap the buttons.
bool LevelEditorVisualizer::AddRow(int index) { return EditLine(LevelEdits::AddCol, index); }
bool LevelEditorVisualizer::AddCol(int index) { return EditLine(LevelEdits::AddRow, index); }
bool LevelEditorVisualizer::RemoveRow(int index) { return EditLine(LevelEdits::RemoveCol, index); }
bool LevelEditorVisualizer::RemoveCol(int index) { return EditLine(LevelEdits::RemoveRow, index); }
void LevelEditorVisualizer::TrimLevel() { Edit(LevelEdits::TrimLevel); }
void LevelEditorVisualizer::ClearLevel() { Edit(LevelEdits::ClearLevel); }
void LevelEditorVisualizer::PopulateBoardRandom() { Edit(LevelEdits::PopulateBoardRandom); }

void LevelEditorVisualizer::AddGeneratorSetup() {
    for (const IntVector2 position : SelectedPositions())
        Edit([&](LevelDefinition& level) {
            // LevelEdits answers nothing here, so the number of setups tells the two cases apart:
            // it grows for a new setup and stays the same when a chip joined an existing one.
            const size_t before = level.generatorSetups.size();
            LevelEdits::AddGeneratorSetup(level, position);
            Log::Info("{}", level.generatorSetups.size() > before ? "成功添加一个GeneratorSetup"
                                                                  : "成功添加一个GeneratorChipSetup");
        });
    Log::Info("AddGeneratorSetup");
}

void LevelEditorVisualizer::RemoveGeneratorSetup() {
    for (const IntVector2 position : SelectedPositions())
        Edit([&](LevelDefinition& level) {
            if (LevelEdits::RemoveGeneratorSetup(level, position))
                Log::Info("成功删除所选位置最后一个GeneratorChipSetup");
            else
                Log::Error("删除chipSetup失败");
        });
}

// --- playing ---

Match3GameParams LevelEditorVisualizer::OwnGame() {
    Match3GameParams params{.level = level()};
    params.listener = std::make_shared<OwnListener>(*this);
    return params;
}

void LevelEditorVisualizer::PlayGame() {
    Match3GameParams params = OwnGame();
    // Without setRandomSeed the parameter is left without a value, which differs from passing seed
    // 0.
    if (setRandomSeed) params.randomSeed = randomSeed;
    PlayGame(std::move(params));
}

void LevelEditorVisualizer::PlayTestGame() {
    Match3GameParams params = OwnGame();
    params.isAIPlayer = true;
    params.iterations = stepsPerFrame;
    params.timeScale = TestExecutor::timeScale;
    params.isHudDissabled = isHudDissabled;
    PlayGame(std::move(params));
}

void LevelEditorVisualizer::PlayGame(Match3GameParams params) {
    isGamePlaying = true;
    container->SetActive(false);
    // TestExecutor calls this for one game after another with no StopGame between them, so the
    // stage may still be active here and has to go off before it comes on.
    stage->GetObject().SetActive(false);  // ends what is left of another game
    stage->GetObject().SetActive(true);
    buttonLabel->text = "Stop Game";
    stage->Show(std::move(params));
}

// Touches only the display and the flag, never the batch, so it also serves OnEnable as the way to
// the starting state when no game has run.
void LevelEditorVisualizer::StopGame() {
    isGamePlaying = false;
    stage->GetObject().SetActive(false);
    container->SetActive(true);
    buttonLabel->text = "Play Game";
}

void LevelEditorVisualizer::Callback_TogglePlay() {
    if (isGamePlaying)
        StopMultipleTests();  // a batch would wait for ever for the game that is stopped
    else
        PlayGame();
}

void LevelEditorVisualizer::PlayMultipleTests() { test->StartTesting({repeatTimes, this}); }

void LevelEditorVisualizer::StopMultipleTests() {
    // The batch goes first: if switching off the stage makes a game report its end, the executor
    // has no visualizer left and ignores it, instead of coming back here.
    test->StopTesting();
    StopGame();
}

}  // namespace QzMatch3

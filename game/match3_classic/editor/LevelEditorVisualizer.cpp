#include "game/match3_classic/editor/LevelEditorVisualizer.h"

#include <charconv>

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "game/match3_classic/editor/CellTools.h"
#include "game/match3_classic/editor/LevelDBFile.h"
#include "game/match3_classic/model/LevelDrawing.h"
#include "game/match3_classic/views/ClassicLooks.h"

namespace QzMatch3 {

REGISTER(LevelEditorVisualizer)

using engine::Log;
using engine::Object;
using engine::Ref;

namespace {
std::optional<int> NumberIn(const Ref<engine::InputField>& field) {
    const std::string& text = field->Text();
    int number = 0;
    const auto [end, problem] = std::from_chars(text.data(), text.data() + text.size(), number);
    return problem == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}

/// A game by itself ends when the editor hears so.
struct OwnListener : Match3GameListener {
    explicit OwnListener(LevelEditorVisualizer* editor) : editor(editor) {}
    void OnGameComplete(const GameCompleteParams&) override { editor->StopGame(); }
    Ref<LevelEditorVisualizer> editor;
};
}  // namespace

void LevelEditorVisualizer::Begin() {
    levelDB_ = LevelDB::NamedInstance(levelDBName);
    for (const LevelDefinition& one : levelDB_->levels) levels->options.push_back(one.name);
    levels->Set(levelDB_->currentLevelIndex());
    board->picked.Add(this, &LevelEditorVisualizer::Picked);
    ShowPalette();
    StopGame();
}

void LevelEditorVisualizer::Update() {
    if (level().versionIndex != lastShownLevelIndex_ || level().name != lastShownLevelName_) ShowLevel();
    test_->Update();
    testLabel->text = test_->IsTesting() ? "Stop" : "Test";
    resultText->text = resultString;
    progressText->text = test_->IsTesting() ? resultString : "";
}

// --- the level ---

LevelDefinition& LevelEditorVisualizer::level() const {
    return levelDB_->levels.at(size_t(levelDB_->currentLevelIndex()));
}

void LevelEditorVisualizer::ChooseLevel() {
    levelDB_->currentLevelName = levelDB_->levels.at(size_t(levels->value)).name;
    Log::Info("Changed level Name {}", levelDB_->currentLevelName);
}

void LevelEditorVisualizer::Save() {
    const std::string problem = LevelDBFile::Save(*levelDB_, levelDBName);
    message->text = problem.empty() ? "All levels are saved." : problem;
}

void LevelEditorVisualizer::ShowLevel() {
    LevelDefinition& shown = level();
    lastShownLevelIndex_ = shown.versionIndex;
    lastShownLevelName_ = shown.name;
    shown.EnsureSizeAndInit();
    std::erase_if(board->selected, [&](IntVector2 cell) { return !shown.GetSlot(cell); });
    boardSizeText->text = fmt::format("row: {}, col: {}", shown.size.height, shown.size.width);
    board->ShowLevel(shown);
}

void LevelEditorVisualizer::Edit(const std::function<void(LevelDefinition&)>& change) {
    change(level());
    ++level().versionIndex;
}

void LevelEditorVisualizer::EditLine(bool (*change)(LevelDefinition&, int)) {
    const std::optional<int> index = NumberIn(inputField);
    const bool done = index && change(level(), *index);
    if (done) ++level().versionIndex;
    message->text = done ? "" : "The board has no such line.";
}

void LevelEditorVisualizer::GrowLevel(engine::Vec2 by) {
    Edit([&](LevelDefinition& level) { LevelEdits::GrowLevel(level, {int(by.x), int(by.y)}); });
}

// --- its cells ---

void LevelEditorVisualizer::Picked(IntVector2 at, bool dragged) {
    if (const auto hit = board->GetGeneratorSetupHit(at); hit.isHit && !dragged) {
        Edit([&](LevelDefinition& level) {  // the next colour, or one chip more
            auto& chips = level.generatorSetups[size_t(hit.generatorSetupIndex)].chips;
            const size_t chip = size_t(hit.generatorSetupChipIndex);
            if (chip == chips.size())
                chips.emplace_back();
            else
                chips[chip].itemColor = ItemColor((int(chips[chip].itemColor) + 1) % std::max(level.numChips, 1));
        });
        return;
    }
    const auto* cell = level().GetSlot(at);
    if (!cell) return;
    const bool isChosen = std::erase(board->selected, at) > 0;
    if (!dragged) choosing_ = !isChosen;
    if (choosing_) board->selected.push_back(at);
    wordField->Set(LevelDrawing::WordOf(*cell));
    message->text = fmt::format("Column {}, row {}. {} chosen.", at.x, at.y, board->selected.size());
}

void LevelEditorVisualizer::EditCells(const std::function<void(LevelDefinition::SlotDefinition&)>& change) {
    if (board->selected.empty())
        message->text = "Choose cells of the board first.";
    else
        Edit([&](LevelDefinition& level) {
            for (IntVector2 at : board->selected) change(*level.GetSlot(at));
            wordField->Set(LevelDrawing::WordOf(*level.GetSlot(board->selected.back())));
        });
}

void LevelEditorVisualizer::Draw() {
    const std::string word = wordField->Text();
    if (!LevelDrawing::CellOf(word))
        message->text = "Nobody knows the sign " + word;
    else
        EditCells([&](auto& cell) { LevelDrawing::Redraw(cell, word); });
}

void LevelEditorVisualizer::AddGeneratorSetup() {
    EditCells([&](const auto& cell) { LevelEdits::AddGeneratorSetup(level(), cell.position); });
}

void LevelEditorVisualizer::RemoveGeneratorSetup() {
    EditCells([&](const auto& cell) {
        if (!LevelEdits::RemoveGeneratorSetup(level(), cell.position)) Log::Error("删除chipSetup失败");
    });
}

void LevelEditorVisualizer::ShowPalette() {
    ComponentPool items;
    items.parent = palette;
    items.prefab = palette->Children().front();
    for (const CellTool& tool : CellTools()) {
        const Ref<Object> item = items.Next();
        const ClassicLooks::Picture sprite = tool.sign.empty() ? ClassicLooks::Get().PictureOf(tool.look)
                                                               : engine::Assets::Get<engine::Sprite>(tool.sign);
        item->name = tool.name;
        item->Find("Picture")->SetActive(bool(sprite));
        if (sprite) item->Find("Picture")->Get<engine::Image>()->sprite = sprite;
        item->Find("Name")->SetActive(!sprite || !tool.sign.empty());
        item->Find("Name")->Get<engine::Label>()->text = tool.name;
        item->Get<engine::Button>()->onClick.Add(this, [this, use = tool.use] { EditCells(use); });
    }
    items.prefab->SetActive(false);
}

// --- playing ---

std::optional<int> LevelEditorVisualizer::RandomSeed() const { return NumberIn(seedField); }

Match3GameParams LevelEditorVisualizer::OwnGame() {
    Match3GameParams params{.level = level()};
    params.listener = std::make_shared<OwnListener>(this);
    return params;
}

void LevelEditorVisualizer::PlayGame(Match3GameParams params) {
    isGamePlaying = true;
    container->SetActive(false);
    stage->GetObject().SetActive(false);  // ends what is left of another game
    stage->GetObject().SetActive(true);
    buttonLabel->text = "Stop Game";
    stage->Show(std::move(params));
}

void LevelEditorVisualizer::StopGame() {
    isGamePlaying = false;
    stage->GetObject().SetActive(false);
    container->SetActive(true);
    buttonLabel->text = "Play Game";
}

void LevelEditorVisualizer::Callback_TogglePlay() {
    if (isGamePlaying) {
        test_->StopTesting();
        StopGame();
    } else {
        Match3GameParams params = OwnGame();
        params.randomSeed = RandomSeed();
        PlayGame(std::move(params));
    }
}

void LevelEditorVisualizer::PlayTestGame() {
    Match3GameParams params = OwnGame();
    params.isAIPlayer = true;
    params.iterations = stepsPerFrame;
    params.isHudDissabled = isHudDissabled;
    PlayGame(std::move(params));
}

void LevelEditorVisualizer::ToggleTests() {
    if (test_->IsTesting()) {
        test_->StopTesting();
        StopGame();
    } else {
        test_->StartTesting({NumberIn(repeatField).value_or(0), Ref<LevelEditorVisualizer>(this)});
    }
}

}  // namespace QzMatch3

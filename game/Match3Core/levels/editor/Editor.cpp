/*
 * Runs the level editor's form: it loads a level into levelData, shows it in the input fields, and
 * gathers the fields again to check and save it. The level number in levelInput steers both
 * loading and saving, so code that works on another level must write it there first. Begin makes
 * the rows of fields before it opens a level, since showing one fills those rows. Boards live in
 * levelData itself, while moves, difficulty, weights and targets are read from the form on saving.
 * AddLevel drives the same load and save steps over a run of levels.
 */
#include "game/Match3Core/levels/editor/Editor.h"

#include <charconv>

#include "engine/core/Application.h"
#include "game/Match3Core/element/CollectElemTypeIndex.h"
#include "game/Match3Core/element/MatchTypeTool.h"
#include "game/Match3Core/levels/GeneralConfig.h"
#include "game/Match3Core/levels/LevelFile.h"
#include "game/Match3Core/runtime/LevelValidator.h"

namespace Match3Core {

REGISTER(Editor)

using engine::Log;
using engine::Object;
using engine::Ref;

namespace {
engine::PerRun<Ref<Editor>> instance;
constexpr int colors = 7, lastRewritten = 160, mostBoards = 9;

void Put(const Editor::Input& field, int number) { field->Set(std::to_string(number)); }

// Lists in a level may be shorter than the form; the fields left over show 0, and surplus numbers
// are not shown.
void PutAll(const std::vector<Editor::Input>& fields, const std::vector<int>& numbers) {
    for (size_t i = 0; i < fields.size(); ++i) Put(fields[i], i < numbers.size() ? numbers[i] : 0);
}
}  // namespace

Ref<Editor> Editor::Instance() { return *instance; }

int Editor::NumberIn(const Input& field, int otherwise) {
    const std::string& text = field->Text();
    // Without a leading number, or with one too large for an int, from_chars leaves the value as
    // it was, so the caller's default comes back. Text after the digits is ignored: "12ab" gives
    // 12.
    std::from_chars(text.data(), text.data() + text.size(), otherwise);
    return otherwise;
}

ComponentPool Editor::PoolOf(const Ref<Object>& parent) {
    ComponentPool pool;
    // The parent needs at least one child, since its first is handed to the pool.
    pool.Reset(parent->Children().front(), parent);
    return pool;
}

void Editor::Awake() {
    instance = this;
    // Loaded before MakeRows, which asks for the pictures.
    GeneralConfig::Load();
}

void Editor::Begin() {
    MakeRows();
    MakeTools();
    BtnLoadClicked();
}

void Editor::MakeRows() {
    const auto add = [](ComponentPool& rows, int code, std::string_view name) {
        const Ref<Object> row = rows.Next();
        const Ref<engine::Sprite> picture = GeneralConfig::Picture(code);
        row->name = name;
        row->Find("Picture")->Get<engine::Image>()->sprite = picture;
        row->Find("Picture")->SetActive(bool(picture));
        // The name stands in as text when there is no picture.
        row->Find("Words")->Get<engine::Label>()->text = picture ? "" : name;
        return row->GetInChildren<engine::InputField>();
    };
    ComponentPool weightRows = PoolOf(weights), skillRows = PoolOf(skills), targetRows = PoolOf(targets);
    // The order of the rows is the order of the saved lists: colour 1 is entry 0, colour 7 is
    // entry 6.
    for (int color = 1; color <= colors; ++color) {
        probabilityInputList.push_back(add(weightRows, color, engine::NameOf(ElementType(color))));
        skillProbabilityInputList.push_back(add(skillRows, color, engine::NameOf(ElementType(color))));
    }
    for (auto goal : engine::MembersOf<CollectElemTypeIndex>())
        targetInputList.push_back(add(targetRows, MatchTypeTool::PictureOf(int(goal)), engine::NameOf(goal)));
}

void Editor::Say(const std::string& text, bool isProblem) {
    message->text = text;
    message->color = isProblem ? engine::Color(0.75f, 0.1f, 0.1f, 1) : engine::Color(0.2f, 0.45f, 0.1f, 1);
}

void Editor::BtnLoadClicked() {
    const int number = NumberIn(levelInput, 1);
    Log::Debug("Levels/Level_{}", number);
    std::string problem;
    const auto level = LevelFile::LoadFile(number, &problem);
    if (level) Log::Debug("{}", LevelFile::Write(*level));
    // A level that cannot be loaded is replaced by a new one with 25 moves and one empty board of
    // 9 by 8, in which colours 2 and 7 have weight 0.
    levelData = level.value_or(LevelData{
        .move = 25, .probabilityList = {1, 0, 1, 1, 1, 1, 0}, .boardData = {BoardDraft::CreateEmptyBoard(9, 8)}});
    ShowLevel();
    if (level) return Say(fmt::format("Level {} is open.", number));
    BtnSizeSetClicked();
    Say(fmt::format("A new level: {}.", problem), true);
}

void Editor::ShowLevel() {
    Put(pageInput, int(levelData.boardData.size()));
    Put(moveInput, levelData.move);
    hardDrop->Set(std::clamp(levelData.hard, 0, 2));
    PutAll(probabilityInputList, levelData.probabilityList);
    PutAll(skillProbabilityInputList, levelData.skillProbabilityList);
    PutAll(targetInputList, levelData.targetList);
    RefreshBoard(0);
}

void Editor::BtnHardClicked(int idx) { hardDrop->Set(levelData.hard = idx); }

void Editor::BtnPageSetClicked() {
    // From 1 to 9 boards; all of them are then made empty, including those already drawn.
    levelData.boardData.resize(std::clamp(NumberIn(pageInput, 1), 1, mostBoards));
    for (BoardData& each : levelData.boardData)
        each = BoardDraft::CreateEmptyBoard(NumberIn(widthInput, 9), NumberIn(heightInput, 8));
    RefreshBoard(0);
}

void Editor::BtnSizeSetClicked() {
    Log::Debug("ResetOneEmptyBoard");
    Shown() = BoardDraft::CreateEmptyBoard(NumberIn(widthInput, 9), NumberIn(heightInput, 8));
    RefreshBoard(shown_);
    // Gives each column a way of its own, numbered from 1 and running from the top row down: on a
    // board of 9 by 8, way 1 leads from (0, 7) to (0, 0).
    for (int row = Shown().height - 1; row >= 0; --row)
        for (int col = Shown().width - 1; col >= 0; --col) pathList.SetPathElement(col + 1, {col, row});
    PathDataToSaveData();
    RefreshMarkers();
}

bool Editor::Save() {
    const auto numbers = [](const std::vector<Input>& fields) {
        std::vector<int> all;
        for (const Input& field : fields) all.push_back(NumberIn(field));
        return all;
    };
    levelData.level = NumberIn(levelInput);
    levelData.move = NumberIn(moveInput);
    levelData.hard = hardDrop->value;
    levelData.probabilityList = numbers(probabilityInputList);
    levelData.skillProbabilityList = numbers(skillProbabilityInputList);
    levelData.targetListByCollect = levelData.targetList = numbers(targetInputList);
    // Done before the checks, so that they see areas with ordered corners and no records of
    // vanished pieces.
    for (BoardData& each : levelData.boardData) BoardDraft::Finish(each);
    RefreshMarkers();

    std::string problem;
    // The number is tested first and the content only if it is valid. With three problems the
    // message gives the first "and 2 more".
    if (levelData.level < 1 || levelData.level > LevelFile::last)
        problem = fmt::format("Levels have numbers from 1 to {}.", LevelFile::last);
    else if (const auto problems = FindLevelProblems(levelData); !problems.empty())
        problem = fmt::format("Not saved: {}{}.", problems.front(),
                              problems.size() > 1 ? fmt::format(", and {} more", problems.size() - 1) : "");
    // Written only if nothing was found. An empty name stands for failure, whether from the checks
    // or from the writing, so one branch reports both.
    const std::string file = problem.empty() ? LevelFile::Save(levelData, &problem) : "";
    if (file.empty()) {
        Say(problem, true);
        return false;
    }
    Log::Debug("level output {}", LevelFile::Write(levelData));
    Log::Debug("fName.dataPath {}", file);
    Say("Saved as " + file);
    return true;
}

void Editor::AddLevel() {
    Start([this]() -> engine::Routine {
        // Stops at the first level that does not load; otherwise BtnLoadClicked would open a new
        // level and Save would write that under the number.
        for (int number = 1; number <= lastRewritten && LevelFile::LoadFile(number); ++number) {
            Put(levelInput, number);
            co_await engine::Seconds(0.01f);
            BtnLoadClicked();
            co_await engine::Seconds(0.01f);
            // Leaves the failed level open with its message on show; the levels before it are
            // already written.
            if (!Save()) co_return;
        }
        // The field still holds the number of the last level written.
        Say(fmt::format("Levels 1 to {} are written anew.", NumberIn(levelInput)));
    });
}

}  // namespace Match3Core

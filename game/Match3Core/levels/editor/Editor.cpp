#include "game/Match3Core/levels/editor/Editor.h"

#include <charconv>

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "game/Match3Core/element/CollectElemTypeIndex.h"
#include "game/Match3Core/element/MatchTypeTool.h"
#include "game/Match3Core/levels/CellCode.h"
#include "game/Match3Core/levels/LevelFile.h"
#include "game/Match3Core/runtime/BoardView.h"
#include "game/Match3Core/runtime/LevelValidator.h"
#include "game/Match3Core/runtime/PieceTable.h"

namespace Match3Core {

REGISTER(Editor)

using engine::Object;
using engine::Ref;

namespace {
constexpr int colors = 7, lastLevel = 300, spawnerKinds = 13;

int NumberIn(const Ref<engine::InputField>& field, int otherwise = 0) {
    const std::string& text = field->Text();
    std::from_chars(text.data(), text.data() + text.size(), otherwise);
    return otherwise;
}
void Put(const Ref<engine::InputField>& field, int number) { field->Set(std::to_string(number)); }

constexpr const char* hints[] = {"Click or drag to place pieces, once more to take them away.",
                                 "Drag along the way that pieces fall. Each cell has to lie on one path.",
                                 "Click the cells of a group.",
                                 "Click two opposite corners. Areas are played in the order of their numbers.",
                                 "Click where special pieces enter.",
                                 "Drag along the belt, once around.",
                                 "Drag along the walker's way, from its start to its house."};
constexpr const char* spawned[] = {"jewels",
                                   "flying bombs",
                                   "rockets",
                                   "area bombs",
                                   "colour bombs",
                                   "shells",
                                   "shells and flying bombs",
                                   "flying bombs and rockets",
                                   "area bombs and flying bombs",
                                   "shells and colour bombs",
                                   "flying bombs, rockets and area bombs",
                                   "shells, rockets and area bombs",
                                   "chests"};

/// Rows of a picture and a number.
void ShowNumbers(ComponentPool& rows, const std::vector<std::pair<int, int>>& picturesAndNumbers) {
    rows.Clear();
    for (const auto& [picture, number] : picturesAndNumbers) {
        const Ref<Object> row = rows.Next();
        row->GetInChildren<engine::Image>()->sprite = BoardView::Picture(picture);
        Put(row->GetInChildren<engine::InputField>(), number);
    }
    rows.HideNotUsed();
}
int NumberOf(const ComponentPool& rows, size_t index) {
    return NumberIn(rows.usedObjects[index]->GetInChildren<engine::InputField>());
}

/// The goals that a piece counts for, by their index.
std::vector<int> Goals() {
    std::vector<int> goals;
    for (auto goal : engine::MembersOf<CollectElemTypeIndex>())
        if (MatchTypeTool::PictureOf(int(goal)) > 0) goals.push_back(int(goal));
    return goals;
}

ComponentPool PoolOf(const Ref<Object>& parent) {
    ComponentPool pool;
    pool.parent = parent;
    pool.prefab = parent->Children().front();
    return pool;
}
}  // namespace

void Editor::Begin() {
    pieces_ = PoolOf(palette);
    weightRows_ = PoolOf(weights);
    targetRows_ = PoolOf(targets);
    board->draft = &draft_;
    board->picked.Add(this, &Editor::Clicked);
    kinds->onChange.Add(this, [this](const auto&) { ShowPalette(); });
    modes->onChange.Add(this, [this](const Ref<engine::Toggle>& mode) {
        board->mode = engine::EnumFromName<EditMode>(mode->Name()).value_or(EditMode::Pieces);
        Say(hints[int(board->mode)]);
        ShowPalette();
    });
    BtnLoadClicked();
    ShowPalette();
}

void Editor::Say(const std::string& text, bool isProblem) {
    message->text = text;
    message->color = isProblem ? engine::Color(0.75f, 0.1f, 0.1f, 1) : engine::Color(0.2f, 0.45f, 0.1f, 1);
}

// --- the level ---

void Editor::BtnLoadClicked() {
    const int number = NumberIn(levelInput, 1);
    std::string problem;
    if (const auto level = LevelFile::Load(number, &problem)) {
        draft_.level = *level;
        Say(fmt::format("Level {} is open.", number));
    } else {
        draft_ = {};
        draft_.level.move = 25;
        draft_.level.probabilityList = {1, 0, 1, 1, 1, 1, 0};
        draft_.SetBoards(1, 9, 8);
        Say(fmt::format("A new level: {}.", problem), true);
    }
    ShowLevel();
}

void Editor::ShowLevel() {
    LevelData& level = draft_.level;
    level.targetList.resize(engine::MembersOf<CollectElemTypeIndex>().size());
    level.probabilityList.resize(colors);
    Put(moveInput, level.move);
    hardDrop->Set(std::clamp(level.hard, 0, 2));
    std::vector<std::pair<int, int>> rows;
    for (int color = 0; color < colors; ++color) rows.push_back({color + 1, level.probabilityList[color]});
    ShowNumbers(weightRows_, rows);
    rows.clear();
    for (int goal : Goals()) rows.push_back({MatchTypeTool::PictureOf(goal), level.targetList[goal]});
    ShowNumbers(targetRows_, rows);
    ShowBoard(0);
}

void Editor::ShowBoard(int index) {
    const int count = int(draft_.level.boardData.size());
    draft_.shown = std::clamp(index, 0, count - 1);
    pageIndex->text = fmt::format("{} / {}", draft_.shown + 1, count);
    Put(pageInput, count);
    Put(widthInput, draft_.Board().width);
    Put(heightInput, draft_.Board().height);
}

void Editor::BtnPageSetClicked() {
    draft_.SetBoards(NumberIn(pageInput, 1), NumberIn(widthInput, 9), NumberIn(heightInput, 8));
    ShowBoard(0);
}

void Editor::BtnSizeSetClicked() {
    draft_.SetSize(NumberIn(widthInput, 9), NumberIn(heightInput, 8));
    ShowBoard(draft_.shown);
}

void Editor::TakeFields() {
    LevelData& level = draft_.level;
    level.level = NumberIn(levelInput);
    level.move = NumberIn(moveInput);
    level.hard = hardDrop->value;
    for (int color = 0; color < colors; ++color) level.probabilityList[color] = NumberOf(weightRows_, color);
    const std::vector<int> goals = Goals();
    for (size_t i = 0; i < goals.size(); ++i) level.targetList[goals[i]] = NumberOf(targetRows_, i);
}

bool Editor::Save() {
    TakeFields();
    const LevelData level = draft_.Finished();
    std::string problem;
    if (level.level < 1 || level.level > lastLevel)
        problem = fmt::format("Levels have numbers from 1 to {}.", lastLevel);
    else if (const auto problems = FindLevelProblems(level); !problems.empty())
        problem = fmt::format("Not saved: {}{}.", problems.front(),
                              problems.size() > 1 ? fmt::format(", and {} more", problems.size() - 1) : "");
    if (problem.empty()) {
        const std::string file = LevelFile::Save(level, &problem);
        if (!file.empty()) {
            Say("Saved as " + file);
            return true;
        }
    }
    Say(problem, true);
    return false;
}

void Editor::BtnSaveClicked() { Save(); }

void Editor::AddLevel() {
    Start([this]() -> engine::Routine {
        for (int number = 1; !engine::Assets::FindFile(fmt::format("levels/Level_{}.json", number)).empty(); ++number) {
            Put(levelInput, number);
            BtnLoadClicked();
            co_await engine::NextFrame();
            if (!Save()) co_return;
        }
        Say("All levels are written anew.");
    });
}

// --- what clicks place ---

void Editor::ShowPalette() {
    const EditMode mode = board->mode;
    std::vector<int> codes;
    if (mode == EditMode::Pieces) {
        const auto layer = engine::EnumFromName<CellLayer>(kinds->Active()->Name()).value_or(CellLayer::Middle);
        if (layer == CellLayer::Middle) codes = {-1, -2};  // a hole; a port, which pieces fall through
        for (const auto& [name, code] : NamesOf(ElementType()).Members())
            if (code > 0 && code < 1'000'000'000 && CellCode::LayerOf(int(code)) == layer &&
                CellCode::Holds(int(code), int(code)) &&
                (PieceTable::Get().Find(int(code)) ||
                 (code >= ElementType::RandomColor_1 && code <= ElementType::RandomColor_6)))
                codes.push_back(int(code));
    } else if (mode == EditMode::Spawners) {
        for (int kind = 1; kind <= spawnerKinds; ++kind) codes.push_back(kind);
    }
    kinds->SetActive(mode == EditMode::Pieces);
    palette->SetActive(!codes.empty());
    numbers->SetActive(mode != EditMode::Pieces && mode != EditMode::Spawners);
    createrInput->SetActive(mode == EditMode::Spawners);
    pieces_.Clear();
    for (int code : codes) {
        const Ref<Object> item = pieces_.Next();
        const Ref<engine::Sprite> picture = mode == EditMode::Spawners ? BoardView::SpawnerSign(code)
                                            : code > 0                 ? BoardView::Picture(code)
                                                                       : nullptr;
        item->name = std::to_string(code);
        item->Find("Picture")->SetActive(bool(picture));
        if (picture) item->Find("Picture")->Get<engine::Image>()->sprite = picture;
        item->Find("Code")->Get<engine::Label>()->text = picture      ? ""
                                                         : code == -1 ? "hole"
                                                         : code == -2 ? "port"
                                                                      : std::to_string(code);
        const Ref<engine::Button> button = item->Get<engine::Button>();
        button->onClick.RemoveAll(this);
        button->onClick.Add(this, [this, code] { ElementClicked(code); });
    }
    pieces_.HideNotUsed();
    if (!codes.empty()) ElementClicked(std::ranges::find(codes, element_) != codes.end() ? element_ : codes.front());
}

void Editor::ElementClicked(int code) {
    element_ = code;
    if (board->mode == EditMode::Spawners) Say(fmt::format("Click where {} enter.", spawned[code - 1]));
    for (const Ref<Object>& item : pieces_.usedObjects)
        item->Find("Chosen")->SetActive(item->name == std::to_string(code));
}

void Editor::Clicked(IntVector2 at, bool dragged) {
    const Pos cell{at.x, at.y};
    const EditMode mode = board->mode;
    if (mode == EditMode::Pieces) {
        const int code = draft_.Board().map[draft_.Board().IndexOf(cell.y, cell.x)];
        const bool there = CellCode::Holds(code, element_);
        if (!dragged) placing_ = !there;
        if (there != placing_) draft_.TogglePiece(cell, element_);
    } else if (draft_.WaysOf(mode)) {
        draft_.AddToWay(mode, NumberIn(markInput, 1), cell, dragged);
    } else if (!dragged) {
        if (mode == EditMode::Areas)
            draft_.MarkArea(NumberIn(markInput, 1), cell);
        else
            draft_.ToggleSpawner(element_, NumberIn(createrInput, 100), cell);
    }
    Say(fmt::format("Column {}, row {}: {}", cell.x, cell.y,
                    draft_.Board().map[draft_.Board().IndexOf(cell.y, cell.x)]));
}

}  // namespace Match3Core

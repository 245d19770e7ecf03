#include <sstream>

#include <fmt/ranges.h>

#include "engine/input/Input.h"
#include "engine/ui/CanvasGroup.h"
#include "game/Match3Core/levels/editor/Editor.h"
#include "game/Match3Core/levels/GeneralConfig.h"
#include "game/Match3Core/runtime/BoardView.h"

namespace Match3Core {

using engine::Ref;
using engine::Sprite;
using engine::Vec2;

namespace {
constexpr float cellSize = EditorElement::cellSize;

Ref<Sprite> Art(const char* name) { return engine::Assets::Get<Sprite>(name); }

/// Of a marker that points right, for a step from one cell to the next.
float TurnOf(Pos from, Pos to) {
    if (to.y == from.y) return to.x < from.x ? 180 : 0;
    return to.x != from.x ? 0 : to.y > from.y ? 90 : -90;
}

std::vector<int> NumbersIn(std::string text) {
    std::ranges::replace(text, ',', ' ');
    std::istringstream words(text);
    return {std::istream_iterator<int>(words), {}};
}
}  // namespace

// --- showing ---

void Editor::RefreshBoard(int index) {
    if (index < 0 || index >= int(levelData.boardData.size())) return;
    shown_ = index;
    BoardData& data = Shown();
    pageIndex->text = fmt::format("{} / {}", index + 1, levelData.boardData.size());
    widthInput->Set(std::to_string(data.width));
    heightInput->Set(std::to_string(data.height));

    for (const auto& cell : std::exchange(board, {})) engine::Destroy(Ref<engine::Object>(&cell->GetObject()));
    EditorElementGenerator::Instance()->Clear();
    const Vec2 size = Vec2(data.width, data.height) * cellSize, room = boardRoot->Parent()->Size();
    const float scale = std::min({room.x / size.x, room.y / size.y, 1.f});
    boardRoot->SetLocalScale(scale);
    boardRoot->SetAnchoredPosition((Vec2(cellSize) - size) * scale / 2.f);
    for (int row = 0; row < data.height; ++row)
        for (int col = 0; col < data.width; ++col) {
            EditorCell& cell = *board.emplace_back(engine::Clone(cellTemplate, cellTemplate->GetObject().Parent()));
            cell.GetObject().name = fmt::format("bg{}_{}", row, col);
            cell.GetObject().SetAnchoredPosition(Vec2(col, row) * cellSize);
            cell.row = row;
            cell.col = col;
            cell.SetCellElement(data.map[data.IndexOf(row, col)]);
        }

    pathList.Load(data.pathList);
    transList.Load(data.transList);
    transporterPathList.Load(data.transporterPathList);
    catPathList.Load(data.catPathList);
    for (size_t i = 0; i < data.areaList.size(); ++i) data.areaList[i].index = int(i) + 1;
    RefreshMarkers();
}

void Editor::MarkWays() {
    if (currType == EditMode::Paths)
        for (const auto& [number, cells] : pathList.ways)
            for (size_t i = 0; i < cells.size(); ++i)
                CellAt(cells[i]).AddMarker("PathElement")->Write(fmt::format("{}-{}", number, i));
    if (currType == EditMode::Groups)
        for (const auto& [number, cells] : transList.ways)
            for (const Pos& cell : cells) CellAt(cell).AddMarker("TransElement")->Write(std::to_string(number));

    const auto arrows = [&](const NumberedWays& all, const char* name, const char* picture, const char* start) {
        for (const auto& [number, cells] : all.ways)
            for (size_t i = 0; i < cells.size(); ++i)
                CellAt(cells[i]).AddMarker(name)->Show(Art(i ? picture : start), i ? 1 : 0.5f,
                                                       i ? TurnOf(cells[i - 1], cells[i]) : 0);
    };
    arrows(transporterPathList, "TransporterPathElement", "match3/editor_way_gold", "match3/editor_start_gold");
    arrows(catPathList, "CatPathElement", "match3/editor_way_cyan", "match3/editor_start_cyan");
}

void Editor::RefreshMarkers() {
    const BoardData& data = Shown();
    for (const auto& cell : board) {
        cell->ClearMarkers();
        const int index = data.IndexOf(cell->row, cell->col);
        if (const int cube = data.IceCubeMap[index]) cell->AddMarker("IceCube")->CreateStandard(cube);
        const std::string walls = (data.wallMap.empty() ? "" : data.wallMap[index]) + "0000";
        for (int side = 0; side < 4; ++side)
            if (constexpr float turns[] = {0, 180, 90, -90}; walls[side] > '0')
                cell->AddMarker("Wall")->Show(Art("match3/StandByWallUp"), 1, turns[side]);
        if (currType == EditMode::Records)
            cell->AddMarker("Record")->Write(
                fmt::format("{}", fmt::join(BoardDraft::RecordAt(data, cell->Place()), " ")));
    }
    MarkWays();

    for (const Area& area : data.areaList)
        for (const auto& [corner, name, turn] :
             {std::tuple(area.start, "AreaStartElement", 0), {area.end, "AreaEndElement", 180}}) {
            if (BoardDraft::Same(corner, BoardDraft::nowhere)) continue;
            const Ref<EditorElement> marker = CellAt(corner).AddMarker(name);
            marker->Show(Art("match3/editor_corner"), 1, float(turn));
            if (currType == EditMode::Areas) marker->Write(std::to_string(area.index));
        }
    for (const Creater& spawner : data.createrList) {
        const Ref<EditorElement> marker = CellAt(spawner.p).AddMarker("CreaterElement");
        const Ref<Sprite> sign = BoardView::SpawnerSign(spawner.index);
        const Ref<Sprite> picture = sign ? sign : GeneralConfig::Loaded().ItemCollect.at(5);
        if (picture)
            marker->Show(picture, 0.7f);
        else
            engine::Log::Error("No Picture");
        if (currType == EditMode::Spawners) marker->Write(fmt::format("{}: {}%", spawner.index, spawner.probability));
    }
    for (const RingTargetPosData& target : data.ringPositions)
        CellAt(target.Position).AddMarker("RingTarget")->Show(GeneralConfig::Picture(ElementType::Jewel), 0.4f);
}

// --- editing ---

NumberedWays* Editor::WaysOf(EditMode mode) {
    switch (mode) {
        case EditMode::Paths: return &pathList;
        case EditMode::Groups: return &transList;
        case EditMode::Belts: return &transporterPathList;
        case EditMode::Walkers: return &catPathList;
        default: return nullptr;
    }
}

void Editor::SetBoardCellData(const EditorCell& cell) { Shown().map[Shown().IndexOf(cell.row, cell.col)] = cell.flag; }

void Editor::CellPressed(EditorCell& cell) {
    BoardData& data = Shown();
    const Pos place = cell.Place();
    Say(fmt::format("Column {}, row {}: {}", place.x, place.y, cell.flag));
    switch (currType) {
        case EditMode::Pieces: return;
        case EditMode::Areas: BoardDraft::SetBoardAreaData(data, currElement, place); break;
        case EditMode::Spawners: BoardDraft::SetBoardCreaterData(data, place, currElement, currExtra); break;
        case EditMode::Walls: BoardDraft::ToggleWall(data, place, WallDrop->value); break;
        case EditMode::IceCubes: BoardDraft::NextIceCube(data, place); break;
        case EditMode::RingTargets: BoardDraft::ToggleRingTarget(data, place); break;
        case EditMode::Records:
            if (const auto problem = BoardDraft::SetRecord(data, place, NumbersIn(recordInput->Text()));
                !problem.empty())
                Say(problem, true);
            for (const auto& each : board) each->SetCellElement(data.map[data.IndexOf(each->row, each->col)]);
            break;
        default:
            drawing = true;
            pointed_ = &cell;
            WaysOf(currType)->SetPathElement(currElement, place);
    }
    RefreshMarkers();
}

/// Belts and walkers' ways take clicked cells only.
void Editor::CellEntered(EditorCell& cell) {
    if (!drawing || (currType != EditMode::Paths && currType != EditMode::Groups)) return;
    if (WaysOf(currType)->Has(currElement, cell.Place())) return;  // a shaky hand does not wipe what it draws
    WaysOf(currType)->SetPathElement(currElement, cell.Place());
    RefreshMarkers();
}

void Editor::EndDrawing() {
    drawing = false;
    Shown().pathList = pathList.ToSaveData();
    Shown().transList = transList.ToSaveData();
    Shown().transporterPathList = transporterPathList.ToSaveData();
    Shown().catPathList = catPathList.ToSaveData();
}

void Editor::Update() {
    if (!drawing) return;
    const Vec2 at = glm::round(Vec2(boardRoot->ToLocal({engine::Input::Position(), 0})) / cellSize);
    if (at.x < 0 || at.y < 0 || at.x >= float(Shown().width) || at.y >= float(Shown().height)) return;
    EditorCell& cell = CellAt({int(at.x), int(at.y)});
    if (std::exchange(pointed_, &cell).Get() != &cell) cell.OnPointerEnter();
}

}  // namespace Match3Core

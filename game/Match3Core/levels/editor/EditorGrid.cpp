/*
 * Builds the grid of cells for one board of the level and lays markers over it. RefreshBoard makes
 * the cells from the map, loads the ways into their editable lists, numbers the areas and ends
 * with RefreshMarkers. That one can also run alone, as it clears and remakes just the markers and
 * the cells' flags. Both rely on `board` matching the shown data, because CellAt finds a cell by
 * its index in the map.
 */
#include <fmt/ranges.h>

#include "engine/render/Graphics.h"
#include "game/Match3Core/levels/editor/Editor.h"
#include "game/Match3Core/levels/GeneralConfig.h"

namespace Match3Core {

using engine::Ref;
using engine::Sprite;
using engine::Vec2;

namespace {
constexpr float cellSize = EditorElement::cellSize;

Ref<Sprite> Art(const char* name) { return engine::Assets::Get<Sprite>(name); }

/// Of a marker that points right, for a step from one cell to the next.
float TurnOf(Pos from, Pos to) {
    // A step along a row gives 0 or 180, and one along a column 90 towards higher rows or -90
    // towards lower ones: from (2, 1) to (2, 2) it is 90. A diagonal step is not turned.
    if (to.y == from.y) return to.x < from.x ? 180 : 0;
    return to.x != from.x ? 0 : to.y > from.y ? 90 : -90;
}

}  // namespace

Ref<Sprite> Editor::SpawnerPicture(int kind) {
    return engine::Graphics::Current().sprites.Find(fmt::format("match3/shnegchengqi{}", kind));
}

void Editor::RefreshBoard(int index) {
    // An index outside the level is ignored, so "previous" on the first board and "next" on the
    // last do nothing.
    if (index < 0 || index >= int(levelData.boardData.size())) return;
    shown_ = index;
    BoardData& data = Shown();
    pageIndex->text = fmt::format("{} / {}", index + 1, levelData.boardData.size());
    widthInput->Set(std::to_string(data.width));
    heightInput->Set(std::to_string(data.height));

    for (const auto& cell : std::exchange(board, {})) engine::Destroy(Ref<engine::Object>(&cell->GetObject()));
    // The elements are children of the generator's layers and not of the cells, so destroying the
    // cells would leave them behind.
    EditorElementGenerator::Instance()->Clear();
    const Vec2 size = Vec2(data.width, data.height) * cellSize, room = boardRoot->Parent()->Size();
    // A large board shrinks to fit its parent, but a small one is never enlarged. Nine by nine
    // cells take 1152 units; in a room of 576 the scale is 0.5.
    const float scale = std::min({room.x / size.x, room.y / size.y, 1.f});
    boardRoot->SetLocalScale(scale);
    // The root is moved so that the cells lie evenly around the middle. In the same example it
    // sits at (128 - 1152) * 0.5 / 2 = -256, and the ninth cell, 8 * 64 further, at 256.
    boardRoot->SetAnchoredPosition((Vec2(cellSize) - size) * scale / 2.f);
    // Cells are added row by row, which must remain the order of IndexOf, or CellAt would return
    // the wrong cell.
    for (int row = 0; row < data.height; ++row)
        for (int col = 0; col < data.width; ++col) {
            EditorCell& cell = *board.emplace_back(engine::Clone(cellTemplate, cellTemplate->GetObject().Parent()));
            cell.GetObject().name = fmt::format("bg{}_{}", row, col);
            cell.GetObject().SetAnchoredPosition(Vec2(col, row) * cellSize);
            cell.row = row;
            cell.col = col;
            // Comes after row and col, since the new pieces are placed by them and the Editor is
            // told of the cell.
            cell.SetCellElement(data.map[data.IndexOf(row, col)]);
        }

    pathList.Load(data.pathList);
    transList.Load(data.transList);
    transporterPathList.Load(data.transporterPathList);
    catPathList.Load(data.catPathList);
    // Areas are numbered from 1 by their place in the list, as 0 in a cell's flag means none. The
    // markers below copy these numbers.
    for (size_t i = 0; i < data.areaList.size(); ++i) data.areaList[i].index = int(i) + 1;
    RefreshMarkers();
}

// Where ways of one kind share a cell, each adds its marker, but the flag keeps the number of the
// last.
void Editor::MarkWays() {
    for (const auto& [number, cells] : pathList.ways)
        for (size_t i = 0; i < cells.size(); ++i) {
            EditorCell& cell = CellAt(cells[i]);
            cell.pathFlag = number;
            const Ref<EditorElement> label = cell.AddMarker("PathElement");
            label->Write(fmt::format("{}-{}", number, i));
            // Outside their own mode, the labels of paths and groups shrink into different
            // corners, so that both can be read on one cell.
            if (currType != EditMode::Paths) label->Recede({1, -1});
        }
    for (const auto& [number, cells] : transList.ways)
        for (const Pos& place : cells) {
            EditorCell& cell = CellAt(place);
            cell.transFlag = number;
            const Ref<EditorElement> label = cell.AddMarker("TransElement");
            label->Write(fmt::format("({})", number));
            if (currType != EditMode::Groups) label->Recede({-1, -1});
        }

    // The first cell gets the start picture at half size, unturned. Each later one gets an arrow
    // turned along the step that led to it.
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
        // The added zeros let all four sides be read even from an empty or short string: "01"
        // becomes "010000", one wall below.
        const std::string walls = (data.wallMap.empty() ? "" : data.wallMap[index]) + "0000";
        // One picture serves all sides, turned in the order up, down, left, right.
        for (int side = 0; side < 4; ++side)
            if (constexpr float turns[] = {0, 180, 90, -90}; walls[side] > '0')
                cell->AddMarker("Wall")->Show(Art("match3/StandByWallUp"), 1, turns[side]);
        if (currType == EditMode::Records)
            cell->AddMarker("Record")->Write(
                fmt::format("{}", fmt::join(BoardDraft::RecordAt(data, cell->Place()), " ")));
    }
    // Must follow the loop, in which ClearMarkers sets each cell's flags back to 0.
    MarkWays();

    for (const Area& area : data.areaList)
        for (const auto& [corner, flag, name, turn] :
             {std::tuple(area.start, &EditorCell::areaStartFlag, "AreaStartElement", 0),
              {area.end, &EditorCell::areaEndFlag, "AreaEndElement", 180}}) {
            // A half-drawn area shows the one corner it has.
            if (BoardDraft::Same(corner, BoardDraft::nowhere)) continue;
            // EditorCell::ClickArea decides by these flags whether a click sets or removes a
            // corner.
            CellAt(corner).*flag = area.index;
            const Ref<EditorElement> marker = CellAt(corner).AddMarker(name);
            marker->Show(Art("match3/editor_corner"), 1, float(turn));
            if (currType == EditMode::Areas) marker->Write(std::to_string(area.index));
        }
    for (const Creater& spawner : data.createrList) {
        const Ref<EditorElement> marker = CellAt(spawner.p).AddMarker("CreaterElement");
        // A kind without a picture keeps its marker, so in Spawners mode its text, such as "3:
        // 40%", still shows.
        if (const Ref<Sprite> picture = SpawnerPicture(spawner.index))
            marker->Show(picture, 0.7f);
        else
            engine::Log::Error("No Picture");
        if (currType == EditMode::Spawners) marker->Write(fmt::format("{}: {}%", spawner.index, spawner.probability));
    }
    for (const RingTargetPosData& target : data.ringPositions)
        CellAt(target.Position).AddMarker("RingTarget")->Show(GeneralConfig::Picture(ElementType::Jewel), 0.4f);
}

}  // namespace Match3Core

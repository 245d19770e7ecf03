/*
 * Turns presses and pointer moves over the shown board into edits of its map, areas, spawners and
 * ways. CellPressed chooses the edit by currType; in the way modes it also begins a stroke, which
 * CellEntered lengthens for paths and groups. EndDrawing then hands the ways of the current mode
 * on to be saved. While drawing is set, Update walks the cells between the last pointer place and
 * the new one, starting from what CellPressed left in pointer_ and pointed_.
 */
#include <sstream>

#include "engine/core/Log.h"
#include "engine/input/Input.h"
#include "game/Match3Core/levels/editor/Editor.h"

namespace Match3Core {

using BoardDraft::nowhere;
using BoardDraft::Same;
using engine::Log;
using engine::Vec2;

namespace {
// Reading stops at the first word that is no number: "3,5 7" gives 3, 5 and 7, "3,x,5" only 3, and
// an empty text an empty list.
std::vector<int> NumbersIn(std::string text) {
    std::ranges::replace(text, ',', ' ');
    std::istringstream words(text);
    return {std::istream_iterator<int>(words), {}};
}
}  // namespace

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

void Editor::SetBoardAreaData(int number, Pos Area::* corner, Pos cell) {
    std::vector<Area>& areas = Shown().areaList;
    auto own = std::ranges::find(areas, number, &Area::index);
    // Taking what insert returns matters, as growing the list makes the old iterator invalid. The
    // new area starts without corners, so the one not given here stays unset.
    if (own == areas.end()) own = areas.insert(own, {number, nowhere, nowhere});
    (*own).*corner = cell;
}

void Editor::RemoveBoardAreaData(int number, Pos Area::* corner) {
    // A number that is not in the list is added here for a moment and goes again with the erase
    // below, having no corners.
    SetBoardAreaData(number, corner, nowhere);
    std::erase_if(Shown().areaList,
                  [](const Area& area) { return Same(area.start, nowhere) && Same(area.end, nowhere); });
}

void Editor::SetBoardCreaterData(Pos cell, int kind, int probability) {
    std::vector<Creater>& createrList = Shown().createrList;
    Log::Debug("SetBoardCreaterData {} {} {} {}", cell.x, cell.y, kind, probability);
    // The count of erased spawners decides: a cell that had one is only cleared, even if the new
    // kind differs. Otherwise one is added, with a probability of 130 kept as 100.
    if (!std::erase_if(createrList, [&](const Creater& spawner) { return Same(spawner.p, cell); }))
        createrList.push_back({kind, std::clamp(probability, 0, 100), cell});
    Log::Debug("SetBoardCreaterData count {}", createrList.size());
    for (const Creater& spawner : createrList) Log::Debug("SetBoardCreaterData KeyValuePair {}", spawner.index);
}

bool Editor::HasAreaStart(int number) {
    return std::ranges::any_of(Shown().areaList,
                               [&](const Area& area) { return area.index == number && !Same(area.start, nowhere); });
}

void Editor::CellPressed(EditorCell& cell) {
    BoardData& data = Shown();
    const Pos place = cell.Place();
    Say(fmt::format("Column {}, row {}: {}", place.x, place.y, cell.flag));
    switch (currType) {
        case EditMode::Pieces: return;
        case EditMode::Areas:
        case EditMode::Spawners: break;
        case EditMode::Walls: BoardDraft::ToggleWall(data, place, WallDrop->value); break;
        case EditMode::IceCubes: BoardDraft::NextIceCube(data, place); break;
        case EditMode::RingTargets: BoardDraft::ToggleRingTarget(data, place); break;
        case EditMode::Records:
            if (const auto problem = BoardDraft::SetRecord(data, place, NumbersIn(recordInput->Text()));
                !problem.empty())
                Say(problem, true);
            // Runs after a refused record too, since only the message depends on the problem.
            for (const auto& each : board) each->SetCellElement(data.map[data.IndexOf(each->row, each->col)]);
            break;
        default:
            // A mode that ends up here needs its own case in WaysOf, whose null for other modes
            // would be dereferenced below.
            drawing = true;
            pointed_ = &cell;
            pointer_ = {place.x, place.y};
            WaysOf(currType)->SetPathElement(currElement, place);
    }
    RefreshMarkers();
}

/// Belts and walkers' ways take clicked cells only.
void Editor::CellEntered(EditorCell& cell) {
    if (!drawing || (currType != EditMode::Paths && currType != EditMode::Groups)) return;
    WaysOf(currType)->SetPathElement(currElement, cell.Place());
    RefreshMarkers();
}

void Editor::EndDrawing() {
    // currType must still be the mode in which the stroke began, because it alone picks what is
    // written back.
    drawing = false;
    if (currType == EditMode::Paths) PathDataToSaveData();
    if (currType == EditMode::Groups) TransDataToSaveData();
    if (currType == EditMode::Belts) TransporterPathDataToSaveData();
    if (currType == EditMode::Walkers) CatPathDataToSaveData();
}

/// A quick hand crosses several cells between two frames. Each borders on the one before: where a way leaves one out,
/// even at a corner, pieces jump.
void Editor::Update() {
    if (!drawing) return;
    // In units of cells, with whole numbers at their centres, so rounding gives the cell under the
    // pointer.
    const Vec2 to = Vec2(boardRoot->ToLocal({engine::Input::Position(), 0})) / EditorElement::cellSize;
    const Vec2 from = std::exchange(pointer_, to), way = to - from, last = glm::round(to);
    for (Vec2 at = glm::round(from); at != last;) {
        // From (0, 0) to (2, 1) the borders are at 0.25 and 0.5, so x steps first, then y (0.75
        // against 0.5), then x: (1, 0), (1, 1), (2, 1). An axis without movement divides by zero,
        // but the tests against `last` keep that result from being used.
        const Vec2 border = (at + glm::sign(way) * 0.5f - from) / way;  // how far along the way it leaves the cell
        const int axis = at.y == last.y || (at.x != last.x && border.x < border.y) ? 0 : 1;
        at[axis] += glm::sign(way[axis]);
        // Places off the board are walked through without being entered, so a stroke may leave the
        // board and come back.
        if (!Shown().Has(int(at.y), int(at.x))) continue;
        EditorCell& cell = CellAt({int(at.x), int(at.y)});
        if (std::exchange(pointed_, &cell).Get() != &cell) cell.OnPointerEnter();
    }
}

}  // namespace Match3Core

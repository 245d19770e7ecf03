/*
 * Makes empty boards and applies clicks to the shown one. The number of a way or an area is its
 * place in the list plus one, so edits empty an entry rather than erase it, and the others keep
 * their numbers. Finished drops the empty entries from a copy, which leaves the draft ready for
 * more clicks.
 */
#include "game/Match3Core/levels/editor/LevelDraft.h"

#include "game/Match3Core/levels/CellCode.h"

namespace Match3Core {

namespace {
constexpr int largestSide = 64;
constexpr Pos nowhere{-1, -1};

bool Same(const Pos& one, const Pos& two) { return one.x == two.x && one.y == two.y; }
bool IsOn(const Path& way, const Pos& cell) {
    return std::ranges::any_of(way.v, [&](const Pos& at) { return Same(at, cell); });
}

// Sides are held within 1 to 64. Since y grows upwards, a 9 by 9 board gets one area from (0, 8)
// to (8, 0) and nine paths that each run from y = 8 down to 0.
BoardData EmptyBoard(int width, int height) {
    BoardData board;
    board.width = std::clamp(width, 1, largestSide);
    board.height = std::clamp(height, 1, largestSide);
    board.map.assign(size_t(board.width) * board.height, 0);
    board.IceCubeMap = board.map;
    board.areaList.push_back({0, {0, board.height - 1}, {board.width - 1, 0}});
    for (int x = 0; x < board.width; ++x) {
        Path& path = board.pathList.emplace_back();
        for (int y = board.height - 1; y >= 0; --y) path.v.push_back({x, y});
    }
    return board;
}
}  // namespace

void LevelDraft::SetBoards(int count, int width, int height) {
    level.boardData.assign(std::clamp(count, 1, 9), EmptyBoard(width, height));
    // The board shown before may lie past the new count, and Board() does not check its index.
    shown = 0;
}

void LevelDraft::SetSize(int width, int height) { Board() = EmptyBoard(width, height); }

void LevelDraft::TogglePiece(Pos cell, int code) {
    int& there = Board().map[Board().IndexOf(cell.y, cell.x)];
    there = CellCode::Toggle(there, code);
}

std::vector<Path>* LevelDraft::WaysOf(EditMode kind) {
    switch (kind) {
        case EditMode::Paths: return &Board().pathList;
        case EditMode::Groups: return &Board().transList;
        case EditMode::Belts: return &Board().transporterPathList;
        case EditMode::Walkers: return &Board().catPathList;
        default: return nullptr;
    }
}

void LevelDraft::AddToWay(EditMode kind, int number, Pos cell, bool dragged) {
    // Only for the four kinds that have ways: for others the pointer is null.
    std::vector<Path>& ways = *WaysOf(kind);
    const size_t own = size_t(std::max(1, number) - 1);
    for (size_t i = 0; i < ways.size(); ++i) {
        if (!IsOn(ways[i], cell)) continue;
        if (i == own && dragged) return;
        // Emptied, not erased, so that later ways keep their numbers. If the cell was on way 2
        // while way 1 is drawn, way 2 goes and the cell joins way 1; on way 1 itself a click ends
        // here without adding it.
        ways[i].v.clear();
        if (i == own) return;
    }
    if (ways.size() <= own) ways.resize(own + 1);
    ways[own].v.push_back(cell);
}

void LevelDraft::MarkArea(int number, Pos cell) {
    std::vector<Area>& areas = Board().areaList;
    const size_t own = size_t(std::max(1, number) - 1);
    if (areas.size() <= own) areas.resize(own + 1, {0, nowhere, nowhere});
    Area& area = areas[own];
    // With both corners set, a click on one takes it back and leaves the other as the start, so
    // the next click completes the area again.
    if (IsMarked(area.start) && IsMarked(area.end)) {
        if (Same(area.end, cell))
            area.end = nowhere;
        else if (Same(area.start, cell))
            area.start = std::exchange(area.end, nowhere);
        else
            area = {0, cell, nowhere};  // drawn anew
    } else if (!IsMarked(area.start)) {
        area.start = cell;
    } else if (Same(area.start, cell)) {
        area.start = nowhere;
    } else {
        // Clicks on (1, 2) and (5, 6) are stored as (1, 6) and (5, 2). Taking a corner back then
        // needs a click on a stored one.
        const Pos one = area.start;  // it runs from the top left to the bottom right
        area.start = {std::min(one.x, cell.x), std::max(one.y, cell.y)};
        area.end = {std::max(one.x, cell.x), std::min(one.y, cell.y)};
    }
}

void LevelDraft::ToggleSpawner(int kind, int probability, Pos cell) {
    std::vector<Creater>& spawners = Board().createrList;
    if (!std::erase_if(spawners, [&](const Creater& spawner) { return Same(spawner.p, cell); }))
        spawners.push_back({kind, std::clamp(probability, 0, 100), cell});
}

LevelData LevelDraft::Finished() const {
    LevelData result = level;
    for (BoardData& board : result.boardData) {
        for (auto* ways : {&board.pathList, &board.transList, &board.transporterPathList, &board.catPathList})
            std::erase_if(*ways, [](const Path& way) { return way.v.empty(); });
        std::erase_if(board.areaList, [](const Area& area) { return !IsMarked(area.start) && !IsMarked(area.end); });
        // Numbered after the erasing, to leave no gaps: if the first and third of three areas are
        // in use, they get 0 and 1.
        for (size_t i = 0; i < board.areaList.size(); ++i) board.areaList[i].index = int(i);
    }
    return result;
}

}  // namespace Match3Core

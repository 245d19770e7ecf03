#include "game/Match3Core/levels/LevelNeeds.h"

#include "game/Match3Core/levels/CellCode.h"
#include "game/Match3Core/runtime/PieceTable.h"

namespace Match3Core {

using Goal = CollectElemTypeIndex;

namespace {
constexpr int colors = 7, mostMarks = 4, mostFuses = 6;
constexpr int endless = 1'000'000;

bool IsIn(int piece, int first, int last) { return piece >= first && piece <= last; }

template <class Record>
bool HasColors(const std::vector<Record>& records, std::vector<int> Record::* list, Pos cell, size_t most) {
    const auto first = std::ranges::find_if(records, [&](const Record& record) {  // the piece reads no other
        return record.Position.x == cell.x && record.Position.y == cell.y;
    });
    if (first == records.end()) return false;
    const std::vector<int>& given = (*first).*list;
    return !given.empty() && given.size() <= most &&
           std::ranges::all_of(given, [](int color) { return IsIn(color, 0, colors - 1); });
}

bool Covers(const CurtainsData& curtain, Pos cell) {
    return IsIn(cell.x - curtain.Position.x, 0, curtain.Width - 1) &&
           IsIn(curtain.Position.y - cell.y, 0, curtain.Lenth - 1);
}

/// Adds what a piece can bring for its goals.
void AddPiece(int piece, std::map<Goal, int64_t>& supply) {
    const ElementResourceInfo* kind = PieceTable::Get().Find(piece);
    if (!kind) return;
    for (const PieceGoal& goal : kind->goals) {
        const int most = goal.most ? goal.most : endless;
        supply[goal.type] += goal.byLayer ? std::min(kind->elementLevel, most) : most;
    }
}

void AddSupply(const BoardData& board, std::map<Goal, int64_t>& supply) {
    for (int code : board.map)
        for (CellLayer layer : engine::MembersOf<CellLayer>())
            if (const int piece = CellCode::PieceIn(code, layer)) AddPiece(piece, supply);
    supply[Goal::IceCube] += std::ranges::count_if(board.IceCubeMap, [](int cube) { return cube > 0; });
    supply[Goal::Swan] += int(board.catPathList.size());
    for (const Creater& spawner : board.createrList) {
        if (spawner.index == 1) supply[Goal::Jewel] += endless;
        if (spawner.probability < 1) continue;
        if (spawner.index == 13) supply[Goal::Treasure] += endless;
        for (int withShells : {6, 7, 10, 12})
            if (spawner.index == withShells) supply[Goal::Shell] += endless;
    }
}
}  // namespace

std::string LevelNeeds::MissingRecord(const BoardData& board) {
    for (int number = 1; const CurtainsData& curtain : board.curtainsDatas)
        if (curtain.Number != number++) return "curtains that are not numbered 1, 2, 3 and so on";
    for (int index = 0; index < int(board.map.size()); ++index) {
        const Pos cell{index % board.width, index / board.width};
        const int code = board.map[index];
        const int middle = CellCode::PieceIn(code, CellLayer::Middle), top = CellCode::PieceIn(code, CellLayer::Top);
        const char* lack = nullptr;
        if (top == ElementType::Petard && !HasColors(board.petradDatas, &PetardData::PointDtas, cell, mostFuses))
            lack = "a petard without one to six colours";
        if (top == ElementType::ColorBottle &&
            !HasColors(board.colorBottleDatas, &ColorBottleData::PointDatas, cell, mostMarks))
            lack = "a bottle without one to four colours";
        if (IsIn(middle, ElementType::CarUp_0, ElementType::CarRight_6) && middle % 10 > int(board.carList.size()))
            lack = "a car without a count";
        if (CellCode::Holds(code, ElementType::Curtain) &&
            std::ranges::none_of(board.curtainsDatas,
                                 [&](const CurtainsData& curtain) { return Covers(curtain, cell); }))
            lack = "a curtain without its record";
        if (lack) return fmt::format("{} in column {}, row {}", lack, cell.x, cell.y);
    }
    return {};
}

std::string LevelNeeds::UnreachableGoal(const LevelData& level) {
    std::map<Goal, int64_t> supply;
    for (int color = 0; color < std::min(colors, int(level.probabilityList.size())); ++color)
        if (level.probabilityList[color] > 0) supply[Goal(color)] = endless;
    for (const BoardData& board : level.boardData) AddSupply(board, supply);
    for (int goal = 0; goal < int(level.targetList.size()); ++goal)
        if (const int64_t there = supply[Goal(goal)]; level.targetList[goal] > there)
            return there ? fmt::format("only {} pieces count for its goal {}", there, goal)
                         : fmt::format("no piece counts for its goal {}", goal);
    return {};
}

}  // namespace Match3Core

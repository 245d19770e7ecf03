#include "game/Match3Core/runtime/LevelValidator.h"

#include <set>

#include "game/Match3Core/element/CollectElemTypeIndex.h"
#include "game/Match3Core/element/MatchTypeTool.h"
#include "game/Match3Core/levels/CellCode.h"
#include "game/Match3Core/levels/LevelFile.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/runtime/PieceTable.h"

namespace Match3Core {

namespace {
class Problems {
public:
    template <class... A> void Add(fmt::format_string<A...> text, A&&... values) {
        list.push_back(fmt::format(text, std::forward<A>(values)...));
    }
    std::vector<std::string> list;
};

void CheckPaths(const BoardData& board, const std::string& where, Problems& problems) {
    std::vector<int> passes(board.map.size());
    for (const Path& path : board.pathList)
        for (const Pos& at : path.v) ++passes[board.IndexOf(at.y, at.x)];
    for (int row = 0; row < board.height; ++row)
        for (int col = 0; col < board.width; ++col) {
            const int index = board.IndexOf(row, col);
            if (board.map[index] >= 0 && passes[index] != 1)
                problems.Add("{}: column {}, row {} lies on {} falling paths instead of one", where, col, row,
                             passes[index]);
        }
}

void CheckColors(const LevelData& level, Problems& problems) {
    std::set<int> groups;
    for (const BoardData& board : level.boardData)
        for (int code : board.map)
            if (code > 0 && code % 1000 >= ElementType::RandomColor_1 && code % 1000 <= ElementType::RandomColor_6)
                groups.insert(code % 1000);
    const auto& weights = level.probabilityList;
    const int colors = int(std::count_if(weights.begin(), weights.end(), [](int weight) { return weight > 0; }));
    if (colors < 3) problems.Add("{} colours are too few", colors);
    if (int(groups.size()) > colors) problems.Add("{} colour groups, but only {} colours", groups.size(), colors);
}

void CheckPieces(const BoardData& board, const std::string& where, Problems& problems) {
    std::set<int> missing;
    for (int code : board.map) {
        if (code < 1) continue;
        for (CellLayer layer : engine::MembersOf<CellLayer>()) {
            const int piece = CellCode::PieceIn(code, layer);
            const bool group = piece >= ElementType::RandomColor_1 && piece <= ElementType::RandomColor_6;
            if (piece && !group && !PieceTable::Get().Find(piece)) missing.insert(piece);
        }
    }
    for (int piece : missing)
        problems.Add("{}: there is no piece {} ({})", where, piece, engine::NameOf(ElementType(piece)));
}

/// The goal that a piece counts for once its last layer goes, or -1.
int GoalOf(int piece) {
    const ElementResourceInfo* kind = PieceTable::Get().Find(piece);
    for (int level = kind ? kind->elementLevel : 0; level > 0; --level, piece -= kind->levelCoefficient)
        if (const int goal = MatchTypeTool::ElementTypeToTargetIndex(piece); goal >= 0) return goal;
    return -1;
}

/// Whether the player finds a jewel where the level begins, or gets one.
bool BeginsWithJewel(const BoardData& board) {
    const Area& area = board.areaList.front();
    for (int index = 0; index < int(board.map.size()); ++index) {
        const int code = board.map[index], top = CellCode::PieceIn(code, CellLayer::Top);
        if (area.Has(index / board.width, index % board.width) &&
            (CellCode::Holds(code, ElementType::Jewel) ||
             (top >= ElementType::RingGenerator_1 && top <= ElementType::RingGenerator_4)))
            return true;
    }
    return std::ranges::any_of(board.createrList, [&](const Creater& spawner) {
        return spawner.index == 1 && area.Has(spawner.p.y, spawner.p.x);
    });
}

/// The view moves on to the next area or board when the chests are open, or follows the jewels within a board. Whatever
/// else is a goal has to lie where the way ends.
void CheckAdvance(const LevelData& level, Problems& problems) {
    using Goal = CollectElemTypeIndex;
    const size_t boards = level.boardData.size(), areas = level.boardData.front().areaList.size();
    if (boards == 1 && areas == 1) return;
    const auto wants = [&](Goal goal) { return level.CountOf(goal) > 0; };
    if (wants(Goal::Jewel) ? boards > 1 : !wants(Goal::Treasure))
        problems.Add("nothing leads on to its next {}", boards > 1 ? "board" : "area");
    const BoardData& first = level.boardData.front();
    if (const Pos corner = first.areaList.front().start; wants(Goal::Jewel) && areas > 1 && !BeginsWithJewel(first))
        problems.Add("its goal needs a jewel in the first area, which begins in column {}, row {}", corner.x, corner.y);
    std::set<Goal> left;
    for (const BoardData& board : level.boardData)
        for (int index = 0; index < int(board.map.size()); ++index) {
            const bool isAtEnd = board.areaList.back().Has(index / board.width, index % board.width);
            if (&board == &level.boardData.back() && isAtEnd) continue;
            for (CellLayer layer : engine::MembersOf<CellLayer>())
                if (const auto goal = Goal(GoalOf(CellCode::PieceIn(board.map[index], layer)));
                    goal > Goal::Purple && wants(goal))
                    left.insert(goal);
        }
    for (Goal waitedFor : {Goal::Treasure, Goal::Jewel, Goal::Grass, Goal::ButterFly, Goal::Vase})
        left.erase(waitedFor);
    for (Goal goal : left) problems.Add("its goal {} could be left behind", engine::NameOf(goal));
}

/// Obstacles go; holes and walls stay: can pieces get everywhere?
void CheckReach(Board& board, const std::string& where, Problems& problems) {
    std::set<const Cell*> reached;
    for (bool more = true; std::exchange(more, false);)
        for (Cell& cell : board.Cells())
            if (!cell.empty && cell.isShown && !reached.contains(&cell) &&
                board.falls.CouldReach(cell, [&](const Cell& from) { return reached.contains(&from); }))
                more = reached.insert(&cell).second;
    for (const Cell& cell : board.Cells())
        if (!cell.empty && cell.isShown && !reached.contains(&cell))
            problems.Add("{}: no piece can reach column {}, row {}", where, cell.col, cell.row);
}

/// Doors are drawn and saved, but the game has no piece for them: they are no reason to refuse a level.
void RemoveDoors(LevelData& level) {
    for (BoardData& board : level.boardData)
        for (int& code : board.map)
            if (const int first = CellCode::PieceIn(code, CellLayer::First); first <= ElementType::Door_3)
                code -= first;
}
}  // namespace

std::vector<std::string> FindLevelProblems(LevelData level) {
    Problems problems;
    if (const std::string shape = LevelFile::Check(level); !shape.empty()) return {shape};
    RemoveDoors(level);
    bool areas = false;
    for (size_t i = 0; i < level.boardData.size(); ++i) {
        const std::string where = fmt::format("board {}", i + 1);
        CheckPaths(level.boardData[i], where, problems);
        CheckPieces(level.boardData[i], where, problems);
        areas |= level.boardData[i].areaList.size() > 1;
    }
    if (areas && level.boardData.size() > 1) problems.Add("several boards, one of which has several areas");
    CheckColors(level, problems);
    CheckAdvance(level, problems);
    if (!problems.list.empty()) return problems.list;

    const auto logic = engine::Make<Match3Logic>(level);
    for (auto& board : logic->boardArray) CheckReach(*board, fmt::format("board {}", board->index + 1), problems);
    return problems.list;
}

}  // namespace Match3Core

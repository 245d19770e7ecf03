#include "game/Match3Core/runtime/LevelValidator.h"

#include <set>

#include "game/Match3Core/levels/CellCode.h"
#include "game/Match3Core/levels/LevelFile.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/runtime/PieceTable.h"

namespace Match3Core {

namespace {
class Problems {
public:
    template <class... A> void Add(fmt::format_string<A...> text, A&&... values) { list.push_back(fmt::format(text, std::forward<A>(values)...)); }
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
                problems.Add("{}: column {}, row {} lies on {} falling paths instead of one", where, col, row, passes[index]);
        }
}

void CheckColors(const LevelData& level, Problems& problems) {
    std::set<int> groups;
    for (const BoardData& board : level.boardData)
        for (int code : board.map)
            if (code > 0 && code % 1000 >= ElementType::RandomColor_1 && code % 1000 <= ElementType::RandomColor_6) groups.insert(code % 1000);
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
    for (int piece : missing) problems.Add("{}: there is no piece {} ({})", where, piece, engine::NameOf(ElementType(piece)));
}

/// Obstacles go; holes and walls stay: can pieces get everywhere?
void CheckReach(Board& board, const std::string& where, Problems& problems) {
    std::set<const Cell*> reached;
    for (bool more = true; std::exchange(more, false);)
        for (Cell& cell : board.Cells())
            if (!cell.empty && !reached.contains(&cell) && board.falls.CouldReach(cell, [&](const Cell& from) { return reached.contains(&from); }))
                more = reached.insert(&cell).second;
    for (const Cell& cell : board.Cells())
        if (!cell.empty && cell.isShown && !reached.contains(&cell))
            problems.Add("{}: no piece can reach column {}, row {}", where, cell.col, cell.row);
}
}  // namespace

std::vector<std::string> FindLevelProblems(const LevelData& level) {
    Problems problems;
    if (const std::string shape = LevelFile::Check(level); !shape.empty()) return {shape};
    bool areas = false;
    for (size_t i = 0; i < level.boardData.size(); ++i) {
        const std::string where = fmt::format("board {}", i + 1);
        CheckPaths(level.boardData[i], where, problems);
        CheckPieces(level.boardData[i], where, problems);
        areas |= level.boardData[i].areaList.size() > 1;
    }
    if (areas && level.boardData.size() > 1) problems.Add("several boards, one of which has several areas");
    CheckColors(level, problems);
    if (!problems.list.empty()) return problems.list;

    const auto logic = engine::Make<Match3Logic>(level);
    for (auto& board : logic->boardArray) CheckReach(*board, fmt::format("board {}", board->index + 1), problems);
    return problems.list;
}

}  // namespace Match3Core

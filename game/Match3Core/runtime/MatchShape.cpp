#include "game/Match3Core/runtime/MatchShape.h"

namespace Match3Core {

bool MatchGroup::HaveGrass() const {
    return std::any_of(begin(), end(), [](const Element* piece) { return piece->GetCurrentCell()->isHavaGrass; });
}

void MatchGroup::SortFromTop() {
    const auto isHigher = [](const Element* one, const Element* two) { return one->CompareTo(*two) < 0; };
    if (size_ > 2) std::sort(pieces_.begin(), pieces_.begin() + size_, isHigher);
}

namespace {
constexpr int reach = 4;  // cells looked at in each direction

bool IsOnBoard(const Board& board, int row, int col, bool isAllArea) {
    return isAllArea ? row >= 0 && row < board.MaxRow && col >= 0 && col < board.MaxCol
                     : board.IsInCurrentArea(row, col);
}

/// The piece there, when it matches that colour.
Element* Matching(Board& board, int row, int col, int color, bool isAllArea) {
    if (!IsOnBoard(board, row, col, isAllArea)) return nullptr;
    const Cell& cell = board.At(row, col);
    Element* piece = cell.element.Get();
    return piece && !cell.IsHaveCurtain && piece->color == color && !piece->removed && !piece->isWaitForMatch ? piece
                                                                                                              : nullptr;
}

/// The pieces of one colour in line with a piece, from the first end to the other.
MatchGroup Run(Board& board, Element& piece, Direction first, bool isAllArea) {
    MatchGroup run;
    if (!piece.IsStandard() || piece.color < 1 || piece.color > 7 || piece.removed || piece.isWaitForMatch) return run;
    if (board.At(piece.row, piece.col).HaveHoney() || board.At(piece.row, piece.col).IsHaveCurtain) return run;
    const auto scan = [&](IntVector2 step) {
        for (int i = 1; i <= reach; ++i) {
            const int row = piece.row + step.y * i, col = piece.col + step.x * i;
            Element* next = Matching(board, row, col, piece.color, isAllArea);
            if (!next || board.At(row, col).HaveHoney()) break;
            run.Add(next);
        }
    };
    scan(StepOf(first));
    run.Add(&piece);
    scan(-StepOf(first));
    return run;
}
}  // namespace

MatchGroup RemoveMatchTool::CalVertical(Board& board, Element& elem, bool isAllArea) {
    MatchGroup run = Run(board, elem, Direction::Up, isAllArea);
    run.SortFromTop();
    return run;
}
MatchGroup RemoveMatchTool::CalHorizontal(Board& board, Element& elem, bool isAllArea) {
    return Run(board, elem, Direction::Left, isAllArea);
}

MatchGroup RemoveMatchTool::FindFlyBomb(Board& board, Element& elem, bool isAllArea) {
    const auto at = [&](int up, int right) -> Element* {
        const int row = elem.row + up, col = elem.col + right;
        Element* other = Matching(board, row, col, elem.color, isAllArea);
        if (!other) return nullptr;
        const Cell& cell = board.At(row, col);
        return !cell.Blocked() || cell.HaveBramble() ? other : nullptr;
    };
    MatchGroup square;
    if (!elem.IsStandard()) return square;
    for (auto [up, right] : {std::pair{1, -1}, {1, 1}, {-1, -1}, {-1, 1}}) {
        Element *vertical = at(up, 0), *horizontal = at(0, right), *diagonal = at(up, right);
        if (!vertical || !horizontal || !diagonal) continue;
        square.Add(vertical);
        square.Add(horizontal);
        square.Add(diagonal);
        break;
    }
    return square;
}

MatchShape::MatchShape(Board& board, Element& piece, bool isAllArea)
    : vertical(RemoveMatchTool::CalVertical(board, piece, isAllArea)),
      horizontal(RemoveMatchTool::CalHorizontal(board, piece, isAllArea)) {
    const int v = vertical.size(), h = horizontal.size();
    if (v >= 5 || h >= 5)
        type = ElementType::ColorBomb;
    else if (v >= 3 && h >= 3)
        type = ElementType::AreaBomb;
    else if (v == 4)
        type = ElementType::HorizontalBomb;
    else if (h == 4)
        type = ElementType::VerticalBomb;
    else if (h >= 2 && v >= 2 && (square = RemoveMatchTool::FindFlyBomb(board, piece, isAllArea)).size())
        type = ElementType::FlyBomb;
    else if (v == 3 || h == 3)
        type = ElementType::Standard_0;
}

MatchGroup MatchShape::Pieces() const {
    MatchGroup all;
    if (type == ElementType::FlyBomb || vertical.size() >= 3) all.Add(vertical);
    if (type == ElementType::FlyBomb || horizontal.size() >= 3) all.Add(horizontal);
    all.Add(square);
    return all;
}

ElementType MatchShape::Class() const {
    return vertical.size() == 4 && horizontal.size() == 4 ? ElementType::VerticalBomb : type;
}

MatchGroup MatchShape::PiecesOfClass(Element& piece) const {
    if (type == ElementType::ColorBomb) return vertical.size() >= 5 ? vertical : horizontal;
    if (Class() == ElementType::VerticalBomb) return horizontal;
    MatchGroup all = type == ElementType::AreaBomb ? horizontal : square;
    if (type == ElementType::FlyBomb) all.Add(&piece);
    all.Add(Pieces());
    return all;
}

}  // namespace Match3Core

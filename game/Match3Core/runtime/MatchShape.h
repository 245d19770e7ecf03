#pragma once
#include <algorithm>
#include <array>

#include "game/Match3Core/runtime/Board.h"

namespace Match3Core {

/// Pieces in their order, each once. A match never has more than two runs and a square.
class MatchGroup {
public:
    void Add(Element* piece) {
        if (!Has(piece)) pieces_[size_++] = piece;
    }
    void Add(const MatchGroup& others) {
        for (Element* piece : others) Add(piece);
    }
    bool Has(const Element* piece) const { return std::find(begin(), end(), piece) != end(); }
    bool HaveGrass() const;
    void SortFromTop();
    int size() const { return size_; }
    Element* const* begin() const { return pieces_.data(); }
    Element* const* end() const { return pieces_.data() + size_; }

private:
    std::array<Element*, 24> pieces_;
    int size_ = 0;
};

/// With `isAllArea` these look at the whole board, else at the area in play.
namespace RemoveMatchTool {
/// The pieces of its colour in line with a piece, and itself; the highest first.
MatchGroup CalVertical(Board& board, Element& elem, bool isAllArea);
/// The same across: those to its left, the nearest first, then itself and those to its right.
MatchGroup CalHorizontal(Board& board, Element& elem, bool isAllArea);
/// The other three of the first 2 x 2 block that the piece belongs to.
MatchGroup FindFlyBomb(Board& board, Element& elem, bool isAllArea);
}  // namespace RemoveMatchTool

/// What the pieces of one colour around a piece make.
struct MatchShape {
    MatchShape(Board& board, Element& piece, bool isAllArea);

    MatchGroup vertical, horizontal, square;
    ElementType type = ElementType::None;  // the special piece; Standard_0 for a plain match

    /// All that the match takes.
    MatchGroup Pieces() const;
    /// What a look without consequences takes it for: two runs of four count as a rocket there.
    ElementType Class() const;
    /// The pieces that make it that.
    MatchGroup PiecesOfClass(Element& piece) const;
};

}  // namespace Match3Core

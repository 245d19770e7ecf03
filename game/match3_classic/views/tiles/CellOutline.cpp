/*
 * Cuts the outline and the floor of one cell into quads, judged by which of the eight cells around
 * it are occupied. Neighbours collects those eight answers from a provider; Frame turns them into
 * edges, inner corners and outer corners, and InsetFill into a floor that ends where the frame
 * begins. Places are relative to the cell's own lower left corner, so the caller adds the cell's
 * position. Neighbouring cells are worked out apart from each other, so the trimming rules must
 * agree on both sides of a seam.
 */
#include "game/match3_classic/views/tiles/CellOutline.h"

namespace QzMatch3 {

using engine::Rect;
using engine::Vec2;

namespace {
// An edge shows the two middle quarters of its side of the picture, stretched or squeezed to the
// length it gets.
const Rect leftEdge{{0, 0.25f}, {0.25f, 0.5f}}, rightEdge{{0.75f, 0.25f}, {0.25f, 0.5f}};
const Rect bottomEdge{{0.25f, 0}, {0.5f, 0.25f}}, topEdge{{0.25f, 0.75f}, {0.5f, 0.25f}};

// Column and row run from 0 to 3, counted from the lower left: Quarter(2, 1) starts at (0.5,
// 0.25).
Rect Quarter(int column, int row) { return {Vec2(column, row) * 0.25f, Vec2(0.25f)}; }
}  // namespace

Neighbours::Neighbours(const RenderSlotsProvider& provider, IntVector2 position) {
    // Cells on the rim ask about places beyond the board too, so a provider must have an answer
    // for those.
    const auto at = [&](int x, int y) { return provider.IsOccupiedSlot(position + IntVector2{x, y}); };
    upLeft = at(-1, 1);
    up = at(0, 1);
    upRight = at(1, 1);
    left = at(-1, 0);
    right = at(1, 0);
    downLeft = at(-1, -1);
    down = at(0, -1);
    downRight = at(1, -1);
}

std::vector<CellPiece> CellOutline::Frame(const Neighbours& around, Diagonals diagonals) const {
    const float S = slotSize, b = borderSize, o = borderOffset;
    // With S = 1, b = 0.25 and o = 0.05 the left edge spans x from -0.2 to 0.05, the right one
    // from 0.95 to 1.2.
    const float before = o - b, after = S - o;  // where the frame lies on each axis
    // A diagonal neighbour belongs to the shape unless it must touch by a side for that.
    const auto joins = [&](bool diagonal, bool side) {
        return diagonal && (side || diagonals == Diagonals::Connected);
    };
    // An edge leaves room for an inner corner, runs flush into its neighbour's, or stops at an outer corner.
    const auto shortBy = [&](bool diagonal, bool side) { return joins(diagonal, side) ? b - o : side ? 0 : o; };

    std::vector<CellPiece> pieces;
    const auto upright = [&](float x, bool lowDiagonal, bool highDiagonal, Rect uv) {
        // With the same numbers an edge ends at 0.95 under an outer corner, at 1 where the next
        // cell carries it on, and at 0.8 under an inner corner, which itself starts at S + before
        // = 0.8.
        const float from = shortBy(lowDiagonal, around.down), to = S - shortBy(highDiagonal, around.up);
        pieces.push_back({{{x, from}, {b, to - from}}, uv});
    };
    const auto level = [&](float y, bool leftDiagonal, bool rightDiagonal, Rect uv) {
        const float from = shortBy(leftDiagonal, around.left), to = S - shortBy(rightDiagonal, around.right);
        pieces.push_back({{{from, y}, {to - from, b}}, uv});
    };
    if (!around.left) upright(before, around.downLeft, around.upLeft, leftEdge);
    if (!around.right) upright(after, around.downRight, around.upRight, rightEdge);
    if (!around.down) level(before, around.downLeft, around.downRight, bottomEdge);
    if (!around.up) level(after, around.upLeft, around.upRight, topEdge);

    const auto corner = [&](bool isDrawn, float x, float y, Rect uv) {
        if (isDrawn) pieces.push_back({{{x, y}, Vec2(b)}, uv});
    };
    // Only the upper diagonals are asked: where two cells meet at a corner, the lower one draws
    // the inner corners between them, else both would. If neither cell beside them is occupied,
    // that makes two corners, one in each gap.
    corner(!around.up && joins(around.upLeft, around.left), -o, after, Quarter(1, 1));
    corner(!around.left && joins(around.upLeft, around.up), before, S + before, Quarter(2, 2));
    corner(!around.right && joins(around.upRight, around.up), after, S + before, Quarter(1, 2));
    corner(!around.up && joins(around.upRight, around.right), S + before, after, Quarter(2, 1));

    const auto isOuter = [&](bool side1, bool side2, bool diagonal) {
        // Both sides are empty here, so a diagonal neighbour takes the outer corner away only when
        // diagonals are connected.
        return !side1 && !side2 && !joins(diagonal, false);
    };
    corner(isOuter(around.up, around.left, around.upLeft), before, after, Quarter(0, 3));
    corner(isOuter(around.up, around.right, around.upRight), after, after, Quarter(3, 3));
    corner(isOuter(around.down, around.left, around.downLeft), before, before, Quarter(0, 0));
    corner(isOuter(around.down, around.right, around.downRight), after, before, Quarter(3, 0));
    return pieces;
}

std::vector<CellPiece> CellOutline::InsetFill(const Neighbours& around) const {
    const float S = slotSize, o = borderOffset;

    // The cell is cut into three columns and three rows; a piece spans some of them.
    const float cuts[] = {0, o, S - o, S};
    const auto piece = [&](IntVector2 first, IntVector2 last) {
        // The last index is included, hence the + 1: from 1 to 1 spans o to S - o.
        const Vec2 from(cuts[first.x], cuts[first.y]), to(cuts[last.x + 1], cuts[last.y + 1]);
        return CellPiece{{from, to - from}, {from / S, (to - from) / S}};
    };
    // A corner ninth needs both sides and the diagonal, since otherwise the frame reaches into
    // that corner.
    const std::pair<bool, IntVector2> ninths[] = {{around.left, {0, 1}},
                                                  {around.right, {2, 1}},
                                                  {around.up, {1, 2}},
                                                  {around.down, {1, 0}},
                                                  {around.up && around.left && around.upLeft, {0, 2}},
                                                  {around.down && around.left && around.downLeft, {0, 0}},
                                                  {around.up && around.right && around.upRight, {2, 2}},
                                                  {around.down && around.right && around.downRight, {2, 0}},
                                                  {true, {1, 1}}};
    std::vector<CellPiece> pieces;
    for (const auto& [isFilled, ninth] : ninths)
        if (isFilled) pieces.push_back(piece(ninth, ninth));

    const IntVector2 first{around.left ? 0 : 1, around.down ? 0 : 1}, last{around.right ? 2 : 1, around.up ? 2 : 1};
    // Only corner ninths can be absent from the span, so comparing counts is enough. With just a
    // left neighbour, 2 pieces fill 2 x 1 ninths and become one quad; with left and up but no
    // upLeft, 3 pieces do not fill 2 x 2 and stay apart.
    const bool isOneRectangle = int(pieces.size()) == (last.x - first.x + 1) * (last.y - first.y + 1);
    return isOneRectangle ? std::vector{piece(first, last)} : pieces;
}

}  // namespace QzMatch3

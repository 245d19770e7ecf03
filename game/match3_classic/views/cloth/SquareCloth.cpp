/*
 * Builds a grid of points at rest and ties it together with springs and side keepers. The cloth
 * owns all three lists, while its pointWorld holds pointers into them and does the simulation.
 * Init therefore goes in a fixed order: forget old pointers, make the points, place them, derive
 * the constraints from their places and only then register these.
 */
#include "game/match3_classic/views/cloth/SquareCloth.h"

#include "engine/core/Random.h"

namespace QzCloth {

using engine::Vec3;
using Direction = PointPositionConstraint::Direction;

void SquareCloth::Init(int columns, int rows, Vec3 size, float howDamped, float howStiff, Vec3 globalOffset) {
    columnCount = columns;
    rowCount = rows;
    damping = howDamped;
    stiffness = howStiff;
    pointWorld.Clear();
    springs_.clear();
    orderKeepers_.clear();
    // Negative counts leave an empty cloth; a count of 0 still gives one line of points.
    if (rows < 0 || columns < 0) return;

    const auto eachPoint = [&](auto visit) {
        for (int row = 0; row <= rows; ++row)
            for (int column = 0; column <= columns; ++column) visit(column, row);
    };
    // Gets its full size at once, since pointers to the points are taken next. They lie row by
    // row, as GetPointIndex expects: 4 by 4 cells make 25 points, and column 1 of row 1 is number
    // 6.
    points_.assign(size_t((columns + 1) * (rows + 1)), {.dampingFactor = damping});
    for (PointMass& point : points_) pointWorld.AddPoint(point);
    eachPoint([&](int column, int row) {
        // Column 1 of 4 is 0.25, less 0.5 gives -0.25 of the width from the centre. The 0.5 for z
        // cancels out and keeps the cloth flat.
        const Vec3 part(float(column) / float(std::max(columns, 1)), float(row) / float(std::max(rows, 1)), 0.5f);
        GetPoint(column, row).SetRestingPostion(globalOffset + size * (part - 0.5f));
    });
    // Needs the points in place, because springs measure their resting distance and keepers their
    // side from them.
    eachPoint([&](int column, int row) { AddSprings(column, row); });
    eachPoint([&](int column, int row) { AddPositionConstraints(column, row); });
    // Only now that the lists grow no more do their items stay where they are.
    for (SpringLink& spring : springs_) pointWorld.AddConstraint(spring);
    // After the springs, so that the order of the points is restored last in each pass.
    for (PointPositionConstraint& keeper : orderKeepers_) pointWorld.AddConstraint(keeper);
}

// Looks right and upward only, so each pair is joined once. The springs over two cells resist
// bending; they stop two short of the edge, so with 4 columns they start at 0, 1 and 2.
void SquareCloth::AddSprings(int c, int r) {
    const bool hasRight = c < columnCount, hasAbove = r < rowCount;
    if (hasRight) AddSpring(c, r, c + 1, r);
    if (hasAbove) AddSpring(c, r, c, r + 1);
    if (hasAbove && hasRight) AddSpring(c, r, c + 1, r + 1);
    if (hasAbove && c > 0) AddSpring(c, r, c - 1, r + 1);
    if (c < columnCount - 1) AddSpring(c, r, c + 2, r);
    if (r < rowCount - 1) AddSpring(c, r, c, r + 2);
}

void SquareCloth::AddPositionConstraints(int c, int r) {
    const bool hasRight = c < columnCount, hasAbove = r < rowCount;
    if (hasRight) AddPositionConstraint(c, r, c + 1, r, Direction::X);
    if (hasAbove) AddPositionConstraint(c, r, c, r + 1, Direction::Y);
    if (hasAbove && hasRight) AddPositionConstraint(c, r, c + 1, r + 1, Direction::XY);
    // The falling diagonal, from the left point to its lower right neighbour. In every pair the
    // left or lower point is thus the reference.
    if (r > 0 && hasRight) AddPositionConstraint(c, r, c + 1, r - 1, Direction::XY);
}

void SquareCloth::AddSpring(int column1, int row1, int column2, int row2) {
    // A stiffness of 0.5 with a stiffnessRandom of 0.05 ends up between 0.475 and 0.525.
    const float spread = engine::Random::Effects().Range(-stiffnessRandom, stiffnessRandom);
    springs_.emplace_back().InitWithPointsAtRest(GetPoint(column1, row1), GetPoint(column2, row2),
                                                 stiffness + stiffness * spread);
}

void SquareCloth::AddPositionConstraint(int column1, int row1, int column2, int row2, Direction direction) {
    // The second point comes first here: it is the one that gets moved, held by the first.
    orderKeepers_.emplace_back().Init(GetPoint(column2, row2), GetPoint(column1, row1), direction);
}

}  // namespace QzCloth

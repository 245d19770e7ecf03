#pragma once
#include "game/match3_classic/views/cloth/PointWorld.h"

namespace QzCloth {

/// Pulls two points toward the distance at which they rest.
struct SpringLink : Constraint {
    PointMass *p1 = nullptr, *p2 = nullptr;
    float stiffness = 0.5f, restingDistance = 1;

    void InitWithPointsAtRest(PointMass& first, PointMass& second, float howStiff);
    void Solve(PointWorld& fieldWorld) override;
};

/// Keeps a point on its side of a neighbour, so that a cloth never folds over itself.
struct PointPositionConstraint : Constraint {
    enum class Direction { X, Y, XY };
    PointMass *point = nullptr, *pointToConstrainBy = nullptr;
    float minDistance = 0.1f;
    int initialXSign = 1, initialYSign = 1;
    Direction constrainDirection = Direction::X;

    void Init(PointMass& constrained, PointMass& reference, Direction direction);
    void Solve(PointWorld& fieldWorld) override;
};

/// Pins points around a centre that moves.
struct MultiPointAttachConstraint : Constraint {
    struct PointPosition {
        PointMass* point;
        engine::Vec3 localPosition;
    };
    engine::Vec3 centralPosition{0};
    std::vector<PointPosition> points;

    void Init(engine::Vec3 center);
    void FixPoint(PointMass& point) { points.push_back({&point, point.currentPosition - centralPosition}); }
    void Solve(PointWorld& fieldWorld) override;
};

}  // namespace QzCloth

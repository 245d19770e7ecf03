#pragma once
#include "engine/core/Object.h"
#include "game/match3_classic/views/cloth/Constraints.h"

namespace QzCloth {

/// A grid of points, joined by springs along, across and over two cells.
class SquareCloth {
public:
    SquareCloth() = default;
    SquareCloth(SquareCloth&&) = default;  // never copied: its rules point at its points
    SquareCloth& operator=(SquareCloth&&) = default;

    engine::Ref<engine::Object> localPositionTransform;  // where its mesh has its origin, unless it lies in the world
    bool isWorldPosition = false;
    float stiffnessRandom = 0;
    PointWorld pointWorld;
    int rowCount = 0, columnCount = 0;  // of cells
    float damping = 0.5f, stiffness = 0.5f;

    int GetPointIndex(int column, int row) const { return column + row * (columnCount + 1); }
    PointMass& GetPoint(int column, int row) const { return pointWorld.GetPoint(GetPointIndex(column, row)); }
    /// Builds it at rest around `globalOffset`.
    void Init(int columns, int rows, engine::Vec3 size, float howDamped, float howStiff, engine::Vec3 globalOffset);

private:
    void AddSprings(int column, int row);
    void AddPositionConstraints(int column, int row);
    void AddSpring(int column1, int row1, int column2, int row2);
    void AddPositionConstraint(int column1, int row1, int column2, int row2,
                               PointPositionConstraint::Direction direction);

    std::vector<PointMass> points_;
    std::vector<SpringLink> springs_;
    std::vector<PointPositionConstraint> orderKeepers_;
};

}  // namespace QzCloth

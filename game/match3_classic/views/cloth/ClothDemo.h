#pragma once
#include "engine/core/Fields.h"
#include "game/match3_classic/views/cloth/SquareClothRenderer.h"

namespace QzMatch3 {

ENUM(AttachPos, int, Bottom, Center, BottomCenter, Top, WholeCenter)

/// Hangs a cloth on an object and lets it follow, so that a chip sways when it moves and settles when it stops.
class ClothDemo : public engine::Component {
    FIELDS(ClothDemo, engine::Component, useLocalPosition, useMaxDifferenceMagnitude, maxDifferenceMagnitudeLocal,
           maxTimeBeforeSleep, sleepAfterTime, attachPos, centralTarget, localPositionTarget, stiffnessRandom,
           constraintRelaxationSteps, clothRenderer, size, gravity, damping, stiffness, rowCount, columnCount,
           minMoveDistance, row, column, directlyFollow, boardScale)
public:
    bool useLocalPosition = false;  // follows localPositionTarget in its parent, not centralTarget in the world
    bool isSleeping = false;
    bool useMaxDifferenceMagnitude = false;  // is dragged along by a target that runs away
    float maxDifferenceMagnitudeLocal = 0.25f;
    float maxTimeBeforeSleep = 4;
    bool sleepAfterTime = false;
    AttachPos attachPos = AttachPos::Bottom;
    engine::Ref<engine::Object> centralTarget, localPositionTarget;  // without the first, nothing is pinned
    float stiffnessRandom = 0.05f;
    int constraintRelaxationSteps = 1;
    QzCloth::SquareCloth cloth;
    engine::Ref<SquareClothRenderer> clothRenderer;
    engine::Vec3 size{1, 1, 0}, gravity{0, -9.81f, 0};
    float damping = 0.5f, stiffness = 0.5f;
    int rowCount = 4, columnCount = 4;
    float minMoveDistance = 0.001f;
    bool directlyFollow = false;  // is carried without any sway
    float boardScale = 1;

    /// Builds it at rest around its target.
    void Init();
    void Step(float deltaTime);
    engine::Vec3 centralTargetPosition() const;
    float maxDifferenceMagnitude() const { return maxDifferenceMagnitudeLocal * boardScale; }

    void Begin() override;
    void LateUpdate() override;
    void OnDestroy() override;

    // --- the game itself calls none of these ---
    // Pushes: the points get a speed by them.
    void MoveBy(engine::Vec3 offset);
    float row = 0, column = 0;  // of the point that MoveBy pushes, 0 to 1
    void ScaleOutBy(float scaleOut);
    void MoveAllBy(engine::Vec3 offset);

private:
    void Pin();
    void Follow(engine::Vec3 way);

    float lastMoveTime = -100;
    QzCloth::MultiPointAttachConstraint positionConstraint;
};

}  // namespace QzMatch3

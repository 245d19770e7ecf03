/*
 * Drives a cloth from the place of a target. Each LateUpdate measures how far the target has gone,
 * carries or drags the points after it, advances the simulation and marks the mesh as old. Init
 * must have built points and pins before that; Begin sees to it unless there are points already.
 * Pins and Follow both work from positionConstraint.centralPosition, the place the target was last
 * seen at.
 */
#include "game/match3_classic/views/cloth/ClothDemo.h"

#include "engine/core/Time.h"

namespace QzMatch3 {

REGISTER(ClothDemo)

using engine::Vec3;
using QzCloth::PointMass;

Vec3 ClothDemo::centralTargetPosition() const {
    if (useLocalPosition) return localPositionTarget ? localPositionTarget->LocalPosition() : Vec3(0);
    return centralTarget ? centralTarget->Position() : Vec3(0);
}

void ClothDemo::Begin() {
    if (cloth.pointWorld.points.empty()) Init();
}

void ClothDemo::OnDestroy() {
    // The renderer keeps a plain pointer to the cloth inside this component, so it has to let go
    // of it here.
    if (clothRenderer.Identity()) clothRenderer->SetCloth(nullptr);
}

void ClothDemo::Init() {
    cloth.isWorldPosition = !useLocalPosition;
    if (useLocalPosition) cloth.localPositionTransform = localPositionTarget;
    // Must be set before cloth.Init, which draws the spread of every spring from it.
    cloth.stiffnessRandom = stiffnessRandom;
    cloth.Init(columnCount, rowCount, size, damping, stiffness, centralTargetPosition());
    cloth.pointWorld.SetGravity(gravity);
    // Sets the centre before Pin, which stores offsets from it, and drops the pins of an earlier
    // Init.
    positionConstraint.Init(centralTargetPosition());
    if (centralTarget && !cloth.pointWorld.points.empty()) Pin();
    if (!clothRenderer) return;
    clothRenderer->SetCloth(&cloth);
    clothRenderer->DoUpdateMesh();
}

void ClothDemo::Pin() {
    // With 4 cells the points run from 0 to 4 and the middle is 2 alone; with 5 cells it is both 2
    // and 3.
    const auto isMiddle = [](int index, int count) { return index >= count / 2 && index <= count / 2 + count % 2; };
    const auto isPinned = [&](int c, int r) {
        switch (attachPos) {
            case AttachPos::Bottom: return r == 0;
            case AttachPos::Center: return isMiddle(c, columnCount) && isMiddle(r, rowCount);
            case AttachPos::BottomCenter: return isMiddle(c, columnCount) && r == 0;
            case AttachPos::Top: return r == rowCount && (c == 0 || c == columnCount);
            case AttachPos::WholeCenter: return isMiddle(r, rowCount);
        }
        return false;
    };
    for (int r = 0; r <= rowCount; ++r)
        for (int c = 0; c <= columnCount; ++c)
            if (isPinned(c, r)) positionConstraint.FixPoint(cloth.GetPoint(c, r));
    // In front of the springs, so that these already pull from the new place of the pinned points.
    cloth.pointWorld.Prepend(positionConstraint);
}

void ClothDemo::LateUpdate() { Step(engine::Time::Delta()); }

void ClothDemo::Step(float deltaTime) {
    const Vec3 target = centralTargetPosition();
    const Vec3 way(engine::Vec2(target - positionConstraint.centralPosition), 0);
    if (sleepAfterTime) {
        const float now = float(engine::Time::Now());
        // The centre stays put during sleep, so slow drift adds up: at 0.0004 a frame the third
        // frame gives 0.0012, above 0.001, and wakes the cloth.
        if (std::max(std::abs(way.x), std::abs(way.y)) > minMoveDistance) lastMoveTime = now;
        isSleeping = now - lastMoveTime > maxTimeBeforeSleep;
        if (isSleeping) return;
    }
    Follow(way);
    if (centralTarget) positionConstraint.centralPosition = target;
    cloth.pointWorld.SetGravity(gravity);
    // With no pass at all, not even the pins would be applied.
    cloth.pointWorld.constraintRelaxationSteps = std::max(1, constraintRelaxationSteps);
    cloth.pointWorld.Step(deltaTime);
    if (clothRenderer) clothRenderer->DoUpdateMesh();
}

void ClothDemo::Follow(Vec3 way) {
    if (directlyFollow) {
        for (PointMass* point : cloth.pointWorld.points) point->SetRestingPostion(point->currentPosition + way);
        return;
    }
    const float length = glm::length(way);
    // The floor of 1e-5 keeps a zero length out of the division below.
    if (!useMaxDifferenceMagnitude || length <= std::max(maxDifferenceMagnitude(), 1e-5f)) return;
    // A target 1 away with a limit of 0.25 drags the points by 0.75. Both of their positions shift
    // alike, so their speed stays as it was.
    const Vec3 drag = way / length * (length - maxDifferenceMagnitude());
    for (PointMass* point : cloth.pointWorld.points) {
        point->currentPosition += drag;
        point->previosPosition += drag;
    }
}

void ClothDemo::ScaleOutBy(float scaleOut) {
    // Scales about the origin of the points' space. The previous positions stay, so a point at 2
    // scaled by 1.1 gains a speed of 0.2 a step.
    for (PointMass* point : cloth.pointWorld.points) point->currentPosition *= scaleOut;
}

void ClothDemo::MoveAllBy(Vec3 offset) {
    for (PointMass* point : cloth.pointWorld.points) point->currentPosition += offset;
}

void ClothDemo::MoveBy(Vec3 offset) {
    if (cloth.pointWorld.points.empty()) return;
    // Cuts down to a whole index: of 4 cells, 0.5 gives point 2, 0.99 gives 3 and only 1 gives 4.
    const auto index = [](float part, int count) { return int(glm::clamp(part, 0.f, 1.f) * float(count)); };
    cloth.GetPoint(index(column, cloth.columnCount), index(row, cloth.rowCount)).currentPosition += offset;
}

}  // namespace QzMatch3

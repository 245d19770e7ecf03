/*
 * Corrects the positions of points after they have moved freely. Springs shift current positions
 * only, so a correction turns into speed at the next integration; side keepers and pins set a
 * point to rest and so take its speed away.
 */
#include "game/match3_classic/views/cloth/Constraints.h"

namespace QzCloth {

using engine::Vec3;

void SpringLink::InitWithPointsAtRest(PointMass& first, PointMass& second, float howStiff) {
    p1 = &first;
    p2 = &second;
    stiffness = howStiff;
    restingDistance = glm::distance(first.currentPosition, second.currentPosition);
}

void SpringLink::Solve(PointWorld&) {
    const Vec3 between = p2->currentPosition - p1->currentPosition;
    const float length = glm::length(between);
    if (length == 0) return;  // there is no direction to push in
    // Each end takes half of the correction. With stiffness 0.5, rest 1 and length 2 each moves by
    // 0.25, which leaves 1.5. A spring that is too short gives a negative factor and pushes apart.
    const Vec3 pull = between * (stiffness * (length - restingDistance) / length * 0.5f);
    p1->currentPosition += pull;
    p2->currentPosition -= pull;
}

void PointPositionConstraint::Init(PointMass& constrained, PointMass& reference, Direction direction) {
    point = &constrained;
    pointToConstrainBy = &reference;
    constrainDirection = direction;
    // The side is read once, from the positions at this moment, so the points must already lie in
    // their grid. Equal coordinates count as the positive side.
    const Vec3 between = constrained.currentPosition - reference.currentPosition;
    initialXSign = between.x >= 0 ? 1 : -1;
    initialYSign = between.y >= 0 ? 1 : -1;
}

void PointPositionConstraint::Solve(PointWorld&) {
    const Vec3 &now = point->currentPosition, &reference = pointToConstrainBy->currentPosition;
    // With sign 1, a reference at 0.5 and a minDistance of 0.1 the value is held at 0.6 or more;
    // with sign -1 at 0.4 or less.
    const auto onItsSide = [&](float value, float other, int sign) {
        return sign < 0 ? std::min(other - minDistance, value) : std::max(other + minDistance, value);
    };
    const float x = constrainDirection == Direction::Y ? now.x : onItsSide(now.x, reference.x, initialXSign);
    const float y = constrainDirection == Direction::X ? now.y : onItsSide(now.y, reference.y, initialYSign);
    // Acts only on a shift of about 1e-5 or more, so a point on its proper side keeps its speed.
    // The reference is not moved.
    if ((x - now.x) * (x - now.x) + (y - now.y) * (y - now.y) >= 1e-10f) point->SetRestingPostion({x, y, now.z});
}

void MultiPointAttachConstraint::Init(Vec3 center) {
    points.clear();
    centralPosition = center;
}

void MultiPointAttachConstraint::Solve(PointWorld&) {
    for (const PointPosition& pinned : points) pinned.point->SetRestingPostion(centralPosition + pinned.localPosition);
}

}  // namespace QzCloth

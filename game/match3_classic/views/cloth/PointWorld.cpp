/*
 * Moves points by Verlet integration: free motion first, then the constraints, once per fixed
 * step. Speed is not stored but follows from the two positions of a point, so whatever changes
 * just one of them changes the speed.
 */
#include "game/match3_classic/views/cloth/PointWorld.h"

namespace QzCloth {

void PointMass::VerletIntegrate(float milliseconds, const PointWorld& world) {
    const engine::Vec3 way = currentPosition - previosPosition;
    previosPosition = currentPosition;
    // Gravity of -9.81 a second squared is -0.00000981 a millisecond squared, so a step of 10 ms
    // adds -0.000981.
    currentPosition += way * (1 - dampingFactor) + (acceleration + world.gravityMS) * (milliseconds * milliseconds);
}

void PointWorld::Clear() {
    points.clear();
    constraints.clear();
}

void PointWorld::Step(float deltaTime) {
    // A frame of 25 ms makes 2 steps of 10 and leaves 5; a next one of 16 ms gives 21, so 2 steps
    // again and 1 left. A short frame may make none.
    const float time = deltaTime * 1000 + leftOverTimeMS;
    const int steps = int(time / fixedTimeStepMilliseconds);
    leftOverTimeMS = time - float(steps) * fixedTimeStepMilliseconds;
    for (int step = 0; step < steps; ++step) {
        VerletIntegrate();
        SatisfyConstraints();
    }
}

void PointWorld::VerletIntegrate() {
    for (PointMass* point : points) point->VerletIntegrate(fixedTimeStepMilliseconds, *this);
}

void PointWorld::SatisfyConstraints() {
    // Each constraint sees what those before it have moved, so more passes bring the cloth nearer
    // to obeying them all.
    for (int pass = 0; pass < constraintRelaxationSteps; ++pass)
        for (Constraint* constraint : constraints) constraint->Solve(*this);
}

}  // namespace QzCloth

#pragma once
#include <vector>

#include "engine/math/Math.h"

namespace QzCloth {

class PointWorld;

/// A point of a cloth. Its speed is the way from where it was to where it is.
struct PointMass {
    engine::Vec3 currentPosition{0}, previosPosition{0};
    float dampingFactor = 0;  // the part of its speed that it loses in a step
    engine::Vec3 acceleration{0};

    void SetRestingPostion(engine::Vec3 position) { currentPosition = previosPosition = position; }
    void VerletIntegrate(float milliseconds, const PointWorld& world);
};

/// A rule that points obey: it moves them to where it holds better.
struct Constraint {
    virtual ~Constraint() = default;
    virtual void Solve(PointWorld& fieldWorld) {}
};

/// Points and their rules, advanced in fixed steps so that they behave alike at any frame rate. Whoever adds points and
/// rules keeps them.
class PointWorld {
public:
    std::vector<PointMass*> points;
    std::vector<Constraint*> constraints;  // solved in this order
    float fixedTimeStepMilliseconds = 10;
    float leftOverTimeMS = 0;
    int constraintRelaxationSteps = 1;
    engine::Vec3 gravityMS{0};  // units a millisecond squared

    PointMass& GetPoint(int index) const { return *points[size_t(index)]; }
    void AddPoint(PointMass& point) { points.push_back(&point); }
    void AddConstraint(Constraint& constraint) { constraints.push_back(&constraint); }
    void Prepend(Constraint& constraint) { constraints.insert(constraints.begin(), &constraint); }
    void Clear();
    void SetGravity(engine::Vec3 perSecondSquared) { gravityMS = perSecondSquared / 1'000'000.f; }

    void Step(float deltaTime);
    void VerletIntegrate();
    void SatisfyConstraints();
};

}  // namespace QzCloth

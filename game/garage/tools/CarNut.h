#pragma once
#include "engine/core/Routine.h"
#include "game/shared/ComponentPool.h"

/// A bolt that turns about its own up axis as it goes in.
class CarNut : public engine::Component {
    FIELDS(CarNut, engine::Component, screwInTransform, tailTransfrom, headTransfrom, rotationsTillLength)
    engine::Ref<engine::Object> screwInTransform;              // the part that turns
    engine::Ref<engine::Object> tailTransfrom, headTransfrom;  // mark its ends
    float rotationsTillLength = 20;                            // turns for each length that it goes

    void Init() { screwInTransform->SetLocalAngles(engine::Vec3(0)); }
    float nutSize() const { return glm::distance(headTransfrom->Position(), tailTransfrom->Position()); }
    /// Its head looks where z does after that rotation.
    void SetRotation(engine::Quat rotation);
    /// From 0, at `from`, to 1, at `to`; under a finger it turns a tenth as fast as by itself.
    void SetRotateIn(engine::Vec3 from, engine::Vec3 to, float n) { Place(from, to, n, 0.1f); }

    // --- the game itself calls none of these ---
    /// By itself: players turn nuts with a tool.
    engine::Routine DoRotateIn(engine::Vec3 from, engine::Vec3 to, float duration) {
        return RotateInRoutine(from, to, duration);
    }

private:
    engine::Routine RotateInRoutine(engine::Vec3 from, engine::Vec3 to, float duration);
    void Place(engine::Vec3 from, engine::Vec3 to, float part, float turning);
};

/// The nuts of a car, which are used again and again.
class CarNutsPool {
public:
    /// Not shown yet.
    engine::Ref<CarNut> NextNut(engine::Object& car);
    void Clear();

private:
    ComponentPool nutComponents;
};

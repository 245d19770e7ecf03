#pragma once
#include "engine/core/Fields.h"
#include "engine/render/ParticleSystem.h"

/// A tool as it is seen at the car. Its tip is at its place, and it points along its z axis.
class DrillModel : public engine::Component {
    FIELDS(DrillModel, engine::Component, variants, isNut)
    std::vector<engine::Ref<engine::Object>> variants;  // bodies, of which one is shown
    bool isNut = false;                                 // turns nuts: heard and felt while it is seen

    /// `up` says how it is held.
    void Show(engine::Vec3 position, engine::Vec3 forward, engine::Vec3 up = {0, 1, 0});
    void Hide() { SetActive(false); }
    /// What comes out of it has the colour.
    void InitWithVariant(size_t index, engine::Color particles);
    /// Lets it spray, heard as well, or stop.
    void SetPressed(bool pressed);

    void OnEnable() override;
    void OnDisable() override;

private:
    bool pressed_ = false;
};

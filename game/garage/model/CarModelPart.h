#pragma once
#include "engine/core/Routine.h"
#include "game/garage/model/CarModelInfo.h"
#include "game/garage/model/CarPartInfo.h"

class CarModelSubpart;
class CarWorkbench;
class PaintTransformation;

/// Marks where the button sits with which a part is bought.
class WorldButtonHandle : public engine::Component {
    FIELDS(WorldButtonHandle, engine::Component, sprite, alwaysShow)
public:
    engine::Ref<engine::Sprite> sprite;
    bool alwaysShow = false;  // seen from behind too
};

/// A part that is bought as one and fitted piece by piece.
class CarModelPart : public engine::Component {
    FIELDS(CarModelPart, engine::Component, partInfo)
public:
    using Subparts = std::vector<engine::Ref<CarModelSubpart>>;

    CarPartInfo partInfo;
    engine::Ref<CarModel> model;
    Subparts subparts;  // in the order of fitting
    engine::Ref<engine::Object> buttonHandleTransform;
    std::vector<engine::Ref<WorldButtonHandle>> worldButtonHandles;
    std::vector<engine::Ref<PaintTransformation>> paintTransformations;  // a part that is sprayed has these
    engine::Ref<engine::Object> colliderRoot;                            // its branch of the car's colliders

    void Init(CarModel& car);
    void InitForRuntime();

    /// Whether it is on the car now.
    bool shouldShow() const;
    /// All that must come first is there.
    bool MayBeBuilt() const;
    void SetActiveIfOwned();
    /// Puts on a piece what was chosen for the groups that concern this part.
    void ApplySavedColors(const CarModelSubpart& subpart) const;

    engine::Vec3 buttonHandlePosition() const;
    engine::Vec3 directionHandlePosition() const;
    engine::Ref<engine::Sprite> Picture() const;
    /// Null when no piece has one.
    const CarModelInfo::VariantGroup* firstVariantGroup() const;

    void SetExplodeOffset(float nTime);
    /// Old pieces are on the car until they are taken off.
    void ShowSubpartsIfRemoving();
    void HideSubparts();

    /// The player fits it, from the first sub-part to the choice of a look.
    engine::Routine AnimateIn(engine::Ref<CarWorkbench> screen);
    engine::Routine RemoveSubpart(engine::Ref<CarModelSubpart> subpart, engine::Ref<CarWorkbench> screen);

    // --- the game itself calls none of these ---
    Subparts subpartsWithVariantHandles() const;
    Subparts subpartsWithInteraction() const;

private:
    engine::Routine FitSubpart(engine::Ref<CarModelSubpart> subpart, engine::Ref<CarWorkbench> screen);
};

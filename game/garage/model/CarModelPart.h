#pragma once
#include "engine/core/Routine.h"
#include "engine/render/Sprite.h"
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
    CarPartInfo partInfo;
    engine::Ref<CarModel> model;
    std::vector<engine::Ref<CarModelSubpart>> subparts;  // in the order of fitting
    std::vector<engine::Ref<WorldButtonHandle>> worldButtonHandles;
    std::vector<engine::Ref<PaintTransformation>> paintTransformations;  // a part that is sprayed has these

    void Init(CarModel& car);
    void InitForRuntime();

    /// Whether it is on the car now.
    bool shouldShow() const;
    void SetActiveIfOwned();
    /// The name of the first group that has a say in how it looks; none: empty.
    std::string firstVariantGroup() const;

    void SetExplodeOffset(float time);
    bool isExploded = false;
    /// Old pieces are on the car until they are taken off.
    void ShowSubpartsIfRemoving();
    void HideSubparts();

    /// The player fits it, from the first sub-part to the choice of a look.
    engine::Routine AnimateIn(engine::Ref<CarWorkbench> workbench);

private:
    engine::Routine FitSubpart(engine::Ref<CarWorkbench> workbench, engine::Ref<CarModelSubpart> subpart);
    engine::Routine RemoveSubpart(engine::Ref<CarWorkbench> workbench, engine::Ref<CarModelSubpart> subpart);
    void ApplyColors(std::string_view group);
};

#pragma once
#include "engine/core/Routine.h"
#include "engine/render/Sprite.h"
#include "game/garage/model/CarSubPartInfo.h"
#include "game/garage/model/SubpartSettings.h"
#include "game/garage/model/SubpartVariant.h"

class CarModelPart;
class CarWorkbench;

/// A piece of a part. It knows its seat, comes in from where it floats, and shows the look that was chosen.
class CarModelSubpart : public engine::Component {
    FIELDS(CarModelSubpart, engine::Component, subpartInfo, picture, defaultVariantGroupName, variantModifications,
           ChangeRotation)
    using Settings = SubpartInSettings;
    using BlinkSettings = SubpartBlinkSettings;
    static constexpr float NutDuration = 0.4f;  // of pressing for the first nut, and of all others together

    CarSubPartInfo subpartInfo;
    engine::Ref<engine::Sprite> picture;  // on its handle; none: that of its part
    std::string defaultVariantGroupName;  // of variants that name none
    std::vector<VariantModification> variantModifications;

    engine::Ref<CarModelPart> part;
    engine::Vec3 localPositionAtStart{0}, scaleAtStart{1};
    std::vector<engine::Ref<SubpartVariant>> variants;
    std::vector<engine::Ref<engine::Object>> nutTransforms;
    engine::Ref<engine::Object> handleTransform_, variantHandle;
    bool isOpen = false;

    void Init(CarModelPart& part);

    static const Settings& settings();
    static const BlinkSettings& blinkSettings();
    const std::string& displayName() const;
    const engine::Object& handleTransform() const { return handleTransform_ ? *handleTransform_ : GetObject(); }
    engine::Vec3 buttonHandlePosition() const { return handleTransform().Position(); }
    /// Where its handle is while it floats.
    engine::Vec3 floatingHandlePosition() const;

    // --- its looks ---
    /// Old pieces show only by force.
    void Show(bool force = false);
    void Hide() { SetActive(false); }
    void ShowActiveVariant();
    void RemoveAllModificationsOfVariant(int variant);
    bool HasVariantForGroup(const CarModelInfo::VariantGroup& group) const;
    /// Null when nothing has a say in how it looks.
    const CarModelInfo::VariantGroup* firstVariantGroup() const;

    // --- where it is ---
    /// From 0, its seat, to 1, where it floats.
    void SetOffsetPosition(float part = 1);
    void SetExplodeOffset(float nTime, float distance);
    static void ShowChange(const std::vector<engine::Ref<CarModelSubpart>>& subparts, float scale);
    void ShowChange(float scale);  // nothing while it is hidden
    engine::Routine DoShowChange(float scaleMult);
    engine::Routine InAnimation(float delay);
    engine::Routine InAnimationScaleBounce();
    engine::Routine InAnimationOffset(float percent);
    engine::Routine InAnimationScaleOffset() { return InAnimationOffset(1); }
    /// Hops off and is gone.
    engine::Routine OutAnimation();
    void ChangeRotation();

    // --- nuts ---
    bool HasNutAnimations() const { return !nutTransforms.empty(); }
    /// The player screws them in, or out.
    engine::Routine ShowNutAnimations(engine::Ref<CarWorkbench> screen);
    engine::Routine ShowRemoveNutAnimations(engine::Ref<CarWorkbench> screen);

    void Update() override { openAnimation.Step(); }

    // --- the game itself calls none of these ---
    /// They go in by themselves, one after the other.
    engine::Routine ShowNutAnimations();
    void ApplyVariantModification(int index, bool useSharedMaterial) const;

private:
    void GatherOwnMesh();
    engine::Routine DoChangeRotation();
    engine::Vec3 NutDirection() const;
    engine::Routine TurnNuts(engine::Ref<CarWorkbench> screen, bool in);

    engine::Routine openAnimation;
    engine::Ref<engine::RunningRoutine> change_;
};

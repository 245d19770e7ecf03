#pragma once
#include "engine/core/Routine.h"
#include "game/garage/model/CarModelInfo.h"
#include "game/garage/model/CarSubPartInfo.h"

class CarModelPart;
class CarWorkbench;
class SubpartVariant;

/// A piece of a part. It knows its seat, comes in from where it floats, and shows the look that was chosen.
class CarModelSubpart : public engine::Component {
    FIELDS(CarModelSubpart, engine::Component, subpartInfo)

    CarSubPartInfo subpartInfo;
    engine::Ref<CarModelPart> part;
    engine::Vec3 localPositionAtStart{0}, scaleAtStart{1};
    std::vector<engine::Ref<SubpartVariant>> variants;
    std::vector<engine::Ref<engine::Object>> nutTransforms;
    engine::Ref<engine::Object> handleTransform;  // its own object when it has no handle

    void Init(CarModelPart& part);

    const std::string& displayName() const;
    engine::Vec3 buttonHandlePosition() const { return handleTransform->Position(); }
    /// Where its handle is while it floats.
    engine::Vec3 floatingHandlePosition() const { return handleTransform->ToWorld(subpartInfo.offset); }
    bool HasNutAnimations() const { return !nutTransforms.empty(); }
    bool HasVariantForGroup(std::string_view group) const;
    std::string firstVariantGroup() const;
    /// A hinge moves all that is seen of it, while it keeps its seat.
    void MoveBy(PartHinge& hinge) const;
    void Apply(const MaterialChangeByTag& change, engine::Color color) const;

    /// Old pieces show only by force.
    void Show(bool force = false);
    void Hide() { SetActive(false); }
    /// From 0, its seat, to 1, where it floats.
    void SetOffsetPosition(float part = 1);
    void SetExplodeOffset(float time, float distance);

    static void ShowChange(const std::vector<engine::Ref<CarModelSubpart>>& subparts, float scale);
    void ShowChange(float scale);  // nothing while it is hidden
    engine::Routine DoShowChange(float scale);
    engine::Routine InAnimation(float delay);
    engine::Routine InAnimationOffset();  // from where it is to its seat

    /// The player screws its nuts in, or out.
    engine::Routine ShowNutAnimations(engine::Ref<CarWorkbench> workbench);
    engine::Routine ShowRemoveNutAnimations(engine::Ref<CarWorkbench> workbench);

private:
    engine::Routine TurnNuts(engine::Ref<CarWorkbench> workbench, bool in);
    engine::Ref<engine::RunningRoutine> change_;
};

/// One look of a sub-part. It shows itself while it is the chosen one.
class SubpartVariant : public engine::Component {
    FIELDS(SubpartVariant, engine::Component, groupName, notHinge)
public:
    std::string groupName;
    bool notHinge = false;  // stays when the sub-part's hinge opens
    int index = 0;
    engine::Ref<CarModelSubpart> subpart;

    void ShowIfInActiveVariant();
};

#pragma once
#include "engine/core/Ease.h"
#include "engine/core/Routine.h"
#include "engine/render/MeshRenderer.h"
#include "game/garage/model/CarSubPartInfo.h"

class CarModelPart;
class CarWorkbench;
class SubpartVariant;

/// A piece of a part. It knows its seat, comes in from where it floats, and shows the look that was chosen.
class CarModelSubpart : public engine::Component {
public:
    /// How pieces come in. Curves may leave 0 to 1: then they overshoot.
    struct Settings {
        FIELDS(Settings, engine::Record, inDuration, fromScale, toScale, scaleCurve, moveDuration, moveCurve, openDuration)
        float inDuration = 1, fromScale = 0, toScale = 1;
        engine::Curve scaleCurve;
        float moveDuration = 0;
        engine::Curve moveCurve;
        float openDuration = 1;
    };
    /// How they jump when their look changes.
    struct BlinkSettings {
        FIELDS(BlinkSettings, engine::Record, inDuration, toScale, scaleCurve, fromScaleChange, changeOffset, moveCurve)
        float inDuration = 1, toScale = 1;
        engine::Curve scaleCurve;
        float fromScaleChange = 0.99f, changeOffset = 0.1f;
        engine::Curve moveCurve;
    };
    /// A mesh and the name that its material has in the model.
    struct MeshMaterialTag {
        std::string tagName;
        engine::Ref<engine::MeshRenderer> meshRenderer;
    };
    FIELDS(CarModelSubpart, engine::Component, subpartInfo)

    CarSubPartInfo subpartInfo;
    engine::Ref<CarModelPart> part;
    engine::Vec3 localPositionAtStart{0}, scaleAtStart{1};
    std::vector<engine::Ref<SubpartVariant>> variants;
    std::vector<engine::Ref<engine::Object>> nutTransforms;
    std::vector<MeshMaterialTag> meshMaterialTags;
    engine::Ref<engine::Object> handleTransform;  // its own object when it has no handle
    bool isOpen = false;

    void Init(CarModelPart& part);

    const std::string& displayName() const;
    engine::Vec3 buttonHandlePosition() const { return handleTransform->Position(); }
    /// Where its handle is while it floats.
    engine::Vec3 floatingHandlePosition() const { return handleTransform->ToWorld(subpartInfo.offset); }
    bool HasNutAnimations() const { return !nutTransforms.empty(); }
    bool HasVariantForGroup(std::string_view group) const;
    std::string firstVariantGroup() const;

    /// Old pieces show only by force.
    void Show(bool force = false);
    void Hide() { SetActive(false); }
    /// From 0, its seat, to 1, where it floats.
    void SetOffsetPosition(float part = 1);
    void SetExplodeOffset(float time, float distance);

    static void ShowChange(const std::vector<engine::Ref<CarModelSubpart>>& subparts, float scale);
    void ShowChange(float scale);
    engine::Routine DoShowChange(float scale);
    engine::Routine InAnimation(float delay);
    engine::Routine InAnimationOffset(float part = 1);  // from a place on the way to its seat
    /// Opens or closes it.
    void ChangeRotation();

    /// The player screws its nuts in, or out.
    engine::Routine ShowNutAnimations(engine::Ref<CarWorkbench> workbench);
    engine::Routine ShowRemoveNutAnimations(engine::Ref<CarWorkbench> workbench);

private:
    engine::Routine InAnimationScaleBounce();
    engine::Routine DoChangeRotation();
    engine::Routine TurnNuts(engine::Ref<CarWorkbench> workbench, bool in);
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

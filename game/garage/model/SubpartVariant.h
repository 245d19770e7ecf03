#pragma once
#include "game/garage/model/CarModelInfo.h"
#include "game/garage/model/MeshMaterialTag.h"

class CarModelCustomization;
class CarModelSubpart;

struct CarSubPartVariantInfo {
    FIELDS(CarSubPartVariantInfo, engine::Record, groupName, index, meshMaterialTags)
    std::string groupName;                          // none: the default of its sub-part
    int index = 0;                                  // among the variants of its sub-part
    std::vector<MeshMaterialTag> meshMaterialTags;  // none: they are found when the car comes
};

/// One look of a sub-part. It shows itself while it is the chosen one.
class SubpartVariant : public engine::Component {
    FIELDS(SubpartVariant, engine::Component, info, partOfCustomization, notHinge)
public:
    CarSubPartVariantInfo info;
    engine::Ref<CarModelCustomization> partOfCustomization;  // chooses it, whatever group it names
    bool notHinge = false;                                   // stays when a hinge of its part opens
    engine::Ref<CarModelSubpart> subpart;

    void Init(CarModelSubpart& owner);
    /// Null when nothing chooses it.
    const CarModelInfo::VariantGroup* variantGroup() const;
    void ShowIfInActiveVariant();
};

/// Puts a material on a mesh while a variation is chosen.
struct VariantModification {
    FIELDS(VariantModification, engine::Record, variantIndex, groupName, materialToApply, materialIndex,
           rendererToApplyTo)
    int variantIndex = 0;
    std::string groupName;
    engine::Ref<engine::Material> materialToApply;
    int materialIndex = 0;
    engine::Ref<engine::MeshRenderer> rendererToApplyTo;

    bool IsApplicable(int index) const { return index == variantIndex; }
    /// Without `useSharedMaterial` the mesh gets a copy of its own.
    void Apply(bool useSharedMaterial) const;
};

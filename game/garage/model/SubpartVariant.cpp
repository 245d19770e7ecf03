#include "game/garage/model/SubpartVariant.h"

#include "game/garage/model/CarModel.h"
#include "game/garage/model/CarModelCustomization.h"
#include "game/garage/model/CarModelPart.h"
#include "game/garage/model/CarModelSubpart.h"

REGISTER(SubpartVariant)

using namespace engine;

void SubpartVariant::Init(CarModelSubpart& owner) {
    subpart = &owner;
    if (info.groupName.empty()) info.groupName = owner.defaultVariantGroupName;
    if (info.meshMaterialTags.empty()) info.meshMaterialTags = MarkMeshMaterialsWithTag::TagsOf(GetObject());
}

const CarModelInfo::VariantGroup* SubpartVariant::variantGroup() const {
    return partOfCustomization ? &partOfCustomization->variantGroup
                               : subpart->part->model->modelInfo.GetVariantGroup(info.groupName);
}

void SubpartVariant::ShowIfInActiveVariant() {
    const auto* group = variantGroup();
    const int count = int(subpart->variants.size()), chosen = group ? group->selectedVariationIndex() : 0;
    SetActive(count < 2 || info.index == (chosen < count ? chosen : 0));
}

void VariantModification::Apply(bool useSharedMaterial) const {
    if (!materialToApply || !rendererToApplyTo) return;
    rendererToApplyTo->SetMaterial(size_t(std::max(materialIndex, 0)),
                                   useSharedMaterial ? materialToApply : Make<Material>(*materialToApply));
}

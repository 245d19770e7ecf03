// The colours and materials that the player chose, on the meshes of a part.
#include "game/garage/model/CarModel.h"
#include "game/garage/model/CarModelCustomization.h"
#include "game/garage/model/CarModelPart.h"
#include "game/garage/model/CarModelSubpart.h"

using namespace engine;
using VariantGroup = CarModelInfo::VariantGroup;

namespace {

void Apply(const MaterialChangeByTag& change, Color color, MeshRenderer& mesh, size_t section) {
    if (change.change == MaterialChange::ReplaceColor) return mesh.MaterialAt(section)->values.Set("base", color);
    const bool replaces = change.change == MaterialChange::ReplaceMaterial;
    if (replaces && !change.material) return;
    const Ref<Material> copy = Make<Material>(replaces ? *change.material : *mesh.MaterialAt(section));
    if (!replaces)
        copy->values.Set("base", color);
    else if (copy->queue % 1000 == 0)
        copy->queue += 10;
    mesh.SetMaterial(section, copy);
}

/// `group` knows what was chosen, `offer` what that means.
void ColorPass(const CarModelSubpart& subpart, const VariantGroup& group, const VariantGroup& offer) {
    const int index = offer.Offered(group.selectedVariationIndex());
    const auto* variation = offer.VariationAt(index);
    if (!variation) return;
    ChangeColor::PresetColor chosen;
    if (const ChangeColor* colors = variation->Colors())
        chosen = colors->GetPresetColor(group.selectedColorIndex(index));
    chosen.changesByTag.insert(chosen.changesByTag.end(), variation->changesByTag.begin(),
                               variation->changesByTag.end());
    for (const auto& variant : subpart.GetObject().GetAllInChildren<SubpartVariant>())
        for (const MaterialChangeByTag& change : chosen.changesByTag)
            for (const MeshMaterialTag& tag : variant->info.meshMaterialTags)
                if (tag.tagName == change.tagName && tag.meshRenderer && tag.meshRenderer->IsActive())
                    Apply(change, chosen.color, *tag.meshRenderer, size_t(tag.materialIndex));
}

/// The last customisation of that very name, or else the first whose name holds it or is held by it.
const VariantGroup* OfferFor(const CarModel& car, const std::string& name) {
    const VariantGroup* found = nullptr;
    for (const auto& customization : car.customizations) {
        const std::string& other = customization->variantGroup.name;
        const bool isAlike = !other.empty() && (other.find(name) != other.npos || name.find(other) != name.npos);
        if (other == name || (!found && isAlike)) found = &customization->variantGroup;
    }
    return found;
}

}  // namespace

void CarModelPart::ApplySavedColors(const CarModelSubpart& subpart) const {
    if (!subpart.GetObject().IsActive()) return;
    if (const auto own = partInfo.customizationToShowAfterPurchase)
        ColorPass(subpart, own->variantGroup, own->variantGroup);
    for (const std::string& name : partInfo.animateChangeWithVariations) {
        const VariantGroup *group = model->modelInfo.GetVariantGroup(name), *offer = OfferFor(*model, name);
        if (group && offer) ColorPass(subpart, *group, *offer);
    }
}

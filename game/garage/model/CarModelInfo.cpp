/*
 * Finds the variant groups of a car and keeps what was chosen in them. The variation goes through
 * the room's accessor, the colour into the local preferences. Init has to hand each group its
 * accessor first, because both ways dereference it.
 */
#include "game/garage/model/CarModelInfo.h"

#include "engine/core/Application.h"
#include "engine/storage/Storage.h"

using namespace engine;
using VariantGroup = CarModelInfo::VariantGroup;

int VariantGroup::selectedVariationIndex() const { return variantGroupModel().selectedVariationIndex(); }
void VariantGroup::SetSelectedVariationIndex(int index) const { variantGroupModel().SetSelectedVariationIndex(index); }

// Car, group and variation all go into the key, so each variation remembers its own colour:
// variation 2 of "rims" ends in "_rims_2".
std::string VariantGroup::ColorKey(int variation) const {
    return fmt::format("carColorCache_{}_{}_{}", backendAccessor->name(), name, variation);
}
int VariantGroup::selectedColorIndex(int variation) const {
    return Application::Current().storage->preferences.GetInt(ColorKey(variation));
}
void VariantGroup::SetSelectedColorIndex(int variation, int color) const {
    Application::Current().storage->preferences.SetInt(ColorKey(variation), color);
}

void CarModelInfo::RemoveVariantGroup(std::string_view name) {
    std::erase_if(variantGroups, [&](const VariantGroup& group) { return group.name == name; });
}

void CarModelInfo::Init(const RoomsBackend::RoomAccessor& room) {
    for (VariantGroup& group : variantGroups) group.Init(room);
}

// Points into variantGroups, so adding or removing a group can leave the pointer dangling.
const VariantGroup* CarModelInfo::GetVariantGroup(std::string_view name) const {
    const auto found = std::ranges::find(variantGroups, name, &VariantGroup::name);
    return found == variantGroups.end() ? nullptr : &*found;
}

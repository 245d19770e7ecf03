#include "game/garage/authoring/VariantAuthoring.h"

#include "engine/core/World.h"
#include "game/garage/model/CarModel.h"
#include "game/garage/model/CarModelSubpart.h"
#include "game/shared/QzUtil.h"

REGISTER(VariantGroupSetup)
REGISTER(CarLook)
REGISTER(MaterialChangeVariation)
REGISTER(CopyMaterialChangeVariation)
REGISTER(ChangeMaterialCreation)
REGISTER(PartTemplate)

using namespace engine;

CarModelInfo::VariantGroup VariantGroupSetup::Group() const {
    CarModelInfo::VariantGroup group = settings;
    for (const auto& look : GetObject().GetAllInChildren<CarLook>(true)) group.variations.push_back(look->Variation());
    return group;
}

void VariantGroupSetup::Apply() {
    const Ref<CarModel> car = GetInParents<CarModel>();
    if (!QzUtil::HasText(settings.name)) return Log::Info("VARIANT GROUP NAME EMPTY {}", Name());
    if (!car) return;
    car->modelInfo.RemoveVariantGroup(settings.name);
    car->modelInfo.AddGroup(Group());
}

CarModelInfo::VariantGroup::Variation CarLook::Variation() const {
    CarModelInfo::VariantGroup::Variation variation{.itemSprite = itemSprite};
    std::vector<MaterialChangeByTag> changes;
    if (!material.empty())
        changes.push_back({tagName, MaterialChange::ReplaceMaterial, Assets::Get<Material>(material)});
    if (colors.empty()) {
        variation.changesByTag = changes;
        return variation;
    }
    changes.push_back({tagName, MaterialChange::ReplaceMaterialKeepAO});
    ChangeColor& offered = variation.changeColor.emplace_back();
    for (const Color color : colors) offered.presetColors.push_back({color, changes});
    return variation;
}

std::string MaterialVariation::groupName() const {
    const auto setup = GetInParents<VariantGroupSetup>();
    return QzUtil::HasText(OwnGroupName()) || !setup ? OwnGroupName() : setup->settings.name;
}

void MaterialVariation::Apply() {
    const auto subpart = Get<CarModelSubpart>();
    if (!subpart) return Log::Info("NEED TO BE ON THE SAME OBJECT AS SUBPART");
    subpart->RemoveAllModificationsOfVariant(VariantIndex());
    for (const auto& mesh : GetObject().GetAllInChildren<MeshRenderer>(true))
        for (size_t i = 0; mesh->model && i < mesh->model->Sections().size(); ++i)
            subpart->variantModifications.push_back(
                {VariantIndex(), groupName(), For(mesh->MaterialAt(i)), int(i), mesh});
}

Ref<Material> CopyMaterialChangeVariation::For(const Ref<Material>& present) const {
    const size_t at = present ? present->assetName.find(config.replace) : std::string::npos;
    if (at == std::string::npos) return present;
    return Assets::Get<Material>(
        std::string(present->assetName).replace(at, config.replace.size(), config.replaceWith));
}

void ChangeMaterialCreation::Awake() {
    Object& target = transformToConnect ? *transformToConnect : GetObject();
    const auto connector = target.GetOrAdd<GeometryConnector>();
    connector->connections = connections;
    connector->Connect();
    for (const auto& mesh : target.GetAllInChildren<MeshRenderer>(true))
        for (size_t i = 0; mesh->model && i < mesh->model->Sections().size(); ++i)
            if (mesh->MaterialAt(i) == fromMaterial) mesh->SetMaterial(i, toMaterial);
}

std::string PartTemplate::linkName() const {
    std::string name = path.substr(0, path.find('/'));
    std::erase_if(name, [](char letter) { return letter == '[' || letter == ']'; });
    return name;
}

void PartTemplate::Awake() {
    const auto settings = GetInParents<GeometryConnectorSettings>();
    if (!settings || !GetObject().Children().empty()) return;
    const Ref<Object> copy = settings->InstantiateLinkedObject(path, &GetObject());
    if (!copy || copyType == CopyType::CopyRoot) return;
    for (const Ref<Object>& child : std::vector(copy->Children())) child->SetParent(&GetObject(), true);
    Destroy(copy);
}

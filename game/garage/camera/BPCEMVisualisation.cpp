#include "game/garage/camera/BPCEMVisualisation.h"

#include "engine/core/Application.h"
#include "engine/render/Graphics.h"

using namespace engine;

REGISTER(ReflectionProbe)
REGISTER(BPCEMVisualisation)

namespace {
PerRun<Ref<BPCEMVisualisation>> instance;
}

Ref<BPCEMVisualisation> BPCEMVisualisation::Instance() { return *instance; }

void BPCEMVisualisation::OnEnable() {
    instance = this;
    UpdateMaterials();
}

void BPCEMVisualisation::UpdateMaterials() {
    MaterialValues& scene = Graphics::Current().list.scene;
    scene.Set("_Qz_AMBIENT_SKY_", ambientSky);
    scene.Set("_Qz_AMBIENT_EQUADOR_", ambientEquador);
    scene.Set("_Qz_AMBIENT_GROUND_", ambientGround);
    const LightAmounts& amounts = imageBasedLighting ? static_cast<const LightAmounts&>(*imageBasedLighting) : *this;
    scene.Set("_Qz_DiffuseAmount_", amounts.diffuseLightAmmount * mainLightFactor);
    scene.Set("_Qz_SpecularAmount_", amounts.specularLightAmmount * mainLightFactor);
    scene.Set("_Qz_Min_Luminosity_", amounts.minLuminosityInCubemap);
    scene.Set("_Qz_Luminosity_Pow_", amounts.luminosityPower);
    scene.Set("_Qz_Irradiance_Luminosity_", amounts.irradianceLuminosity);
    if (imageBasedLighting) scene.Set("_Qz_LightCube_", imageBasedLighting->cubemap);

    if (setParamsFromReflectionProbe) SetParamsFromReflectionProbe();
    if (materialsList.empty()) SetBoxes(scene, sceneBox);
    for (const Ref<Material>& material : materialsList)
        if (material) SetBoxes(material->values, sceneBox);
}

void BPCEMVisualisation::UpdateMaterials(const std::vector<Ref<Material>>& materials) const {
    for (const Ref<Material>& material : materials)
        if (material) SetBoxes(material->values, ownBox);
}

void BPCEMVisualisation::SetBoxes(MaterialValues& values, const BoxNames& names) const {
    SetBox(values, {center, size, position}, names);
    if (values.Has(secondBox.high)) SetBox(values, params1, secondBox);
}

void BPCEMVisualisation::SetBox(MaterialValues& values, const Params& box, const BoxNames& names) const {
    const Vec3 middle = GetPosition(box.center), half = (GetPosition(box.center + box.size) - middle) / 2.f;
    values.Set(names.low, Vec4(middle - half, 0));
    values.Set(names.high, Vec4(middle + half, 0));
    values.Set(names.eye, Vec4(usePosition ? GetPosition(box.position) : middle, 0));
}

BPCEMVisualisation::Params BPCEMVisualisation::BoxOf(const ReflectionProbe& probe) const {
    const Vec3 middle = probe.Position() + probe.center;
    return {GetPositionToSet(middle), (GetPositionToSet(middle + probe.size / 2.f) - GetPositionToSet(middle)) * 2.f,
            GetPositionToSet(probe.Position())};
}

void BPCEMVisualisation::SetParamsFromReflectionProbe() {
    if (!reflectionProbe) return;
    const Params box = BoxOf(*reflectionProbe);
    center = box.center;
    size = box.size;
    position = box.position;
    if (reflectionProbe1) params1 = BoxOf(*reflectionProbe1);
}

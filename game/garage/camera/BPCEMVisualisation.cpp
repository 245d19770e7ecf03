#include "game/garage/camera/BPCEMVisualisation.h"

#include "engine/core/Application.h"
#include "engine/render/Graphics.h"

using namespace engine;

REGISTER(BPCEMVisualisation)

namespace {
PerRun<Ref<BPCEMVisualisation>> instance;
}

Ref<BPCEMVisualisation> BPCEMVisualisation::Instance() { return *instance; }

void BPCEMVisualisation::OnEnable() {
    instance = this;
    UpdateMaterials();
}

void BPCEMVisualisation::UpdateMaterials() const {
    MaterialValues& scene = Graphics::Current().list.scene;
    scene.Set("_Qz_AMBIENT_SKY_", ambientSky);
    scene.Set("_Qz_AMBIENT_EQUADOR_", ambientEquador);
    scene.Set("_Qz_AMBIENT_GROUND_", ambientGround);
    if (imageBasedLighting) {
        scene.Set("_Qz_DiffuseAmount_", imageBasedLighting->diffuseLightAmmount * mainLightFactor);
        scene.Set("_Qz_SpecularAmount_", imageBasedLighting->specularLightAmmount * mainLightFactor);
        scene.Set("_Qz_LightCube_", imageBasedLighting->cubemap);
    }
    const auto set = [&](const char* name, Vec3 local) { scene.Set(name, Vec4(GetObject().ToWorld(local), 0)); };
    set("_BBoxMin_G", center - size * 0.5f);
    set("_BBoxMax_G", center + size * 0.5f);
    set("_EnviCubeMapPos_G", position);
}

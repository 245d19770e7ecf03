/*
 * Keeps one of several lighting setups switched on and steps through them in a circle. Begin
 * switches all off and then the starting one on; CycleTreatments moves on from there. Both rely on
 * switching off before switching on, because Switch sets the sun in either case and the last call
 * wins.
 */
#include "engine/render/Graphics.h"
#include "engine/render/MeshRenderer.h"
#include "game/shared/QzUtil.h"

using namespace engine;

/// Goes through whole ways of lighting a scene.
class LightingSwitcher : public Component {
public:
    struct SkyboxLightingPair {
        FIELDS(SkyboxLightingPair, Record, skyBoxMaterial, lighting, camera, sunEulerAngles)
        Ref<Material> skyBoxMaterial;
        Ref<Object> lighting, camera;
        Vec3 sunEulerAngles{0};
    };
    FIELDS(LightingSwitcher, Component, startingIndex, sunTransform, skyBox, treatments, CycleTreatments)

    int startingIndex = 0;
    Ref<Object> sunTransform;  // shines along its z
    Ref<MeshRenderer> skyBox;
    std::vector<SkyboxLightingPair> treatments;

    void Begin() override {
        for (const SkyboxLightingPair& treatment : treatments) Switch(treatment, false);
        currentIndex = size_t(startingIndex);
        // An index outside the list, or an empty list, throws here.
        Switch(treatments.at(currentIndex), true);
    }

    void CycleTreatments() {
        // Going first also keeps an object lit that both the old and the new setup use.
        Switch(treatments.at(currentIndex), false);
        // With three setups, index 2 is followed by 0.
        currentIndex = (currentIndex + 1) % treatments.size();
        Switch(treatments[currentIndex], true);
    }

private:
    void Switch(const SkyboxLightingPair& treatment, bool on) const {
        QzUtil::SetActive(treatment.lighting, on);
        QzUtil::SetActive(treatment.camera, on);
        if (on && skyBox && treatment.skyBoxMaterial) skyBox->SetMaterial(0, treatment.skyBoxMaterial);
        if (!sunTransform) return;
        sunTransform->SetLocalAngles(treatment.sunEulerAngles);
        // Read after the local angles are set, and in world space, so a turned parent counts too.
        Graphics::Current().list.light.direction = sunTransform->Rotation() * Vec3(0, 0, 1);
    }

    size_t currentIndex = 0;
};

REGISTER(LightingSwitcher)

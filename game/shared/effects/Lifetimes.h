// Unused: objects outlive scenes by KeepAcrossScenes, and particles end with whenDone=Destroy.
#pragma once
#include "engine/render/ParticleSystem.h"

/// Its object outlives scene changes.
class DontDestroyObject : public engine::Component {
    FIELDS(DontDestroyObject, engine::Component)
    void Awake() override { GetObject().KeepAcrossScenes(); }
};

/// Objects that outlive scenes.
class DestroyUtil {
public:
    static void KeepAcrossScenes(const engine::Ref<engine::Object>& object);
    static const std::vector<engine::Ref<engine::Object>>& allObjects();
};

/// Takes its object away once its particles are over, or when it is hidden.
class DestroyParticleSystemAfterFinish : public engine::Component {
    FIELDS(DestroyParticleSystemAfterFinish, engine::Component, ps)

    engine::Ref<engine::ParticleSystem> ps;  // the one beside it when not set

    void Begin() override;
    void Update() override;
    void OnDisable() override;
};

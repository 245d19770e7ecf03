/*
 * Clones particle templates, places and starts the copies, and remembers them for a common
 * clean-up. A name is looked up in the settings, the matching effect goes through Create, and
 * Create adds each copy to `createdObjects`. Copies stay listed there until DestroyCreatedObjects
 * runs, even when their particles have ended.
 */
#include "game/shared/effects/UIQzParticleCreator.h"

#include "engine/core/World.h"
#include "engine/render/ParticleSystem.h"

using namespace engine;

// The first match wins. The pointer leads into `settings` and holds only until that list changes;
// an unknown name gives null, which makes the call by name do nothing.
const UIQzParticleCreator::ParticleSettings* UIQzParticleCreator::GetSettings(std::string_view name) const {
    for (const ParticleSettings& one : settings)
        if (one.name == name) return &one;
    return nullptr;
}

void UIQzParticleCreator::CreateAndRunParticles(std::string_view name, const Ref<Object>& origin) {
    if (const ParticleSettings* effect = GetSettings(name)) CreateAndRunParticles(*effect, origin);
}

void UIQzParticleCreator::CreateAndRunParticles(const ParticleSettings& effect, const Ref<Object>& origin) {
    if (!effect.particlePrefab) return;
    const Ref<Object> made = Create(effect.particlePrefab, effect.parent);
    made->SetLocalPosition(Vec3(0));
    made->SetLocalScale(1);
    made->SetLocalAngles(Vec3(0));
    // Later steps override earlier ones: the template's world pose replaces the zeroed one, then
    // `origin` replaces the position but leaves the template's rotation. The scale stays 1 locally
    // in either case.
    if (effect.keepTransform) {
        made->SetPosition(effect.particlePrefab->Position());
        made->SetRotation(effect.particlePrefab->Rotation());
    }
    if (origin) made->SetPosition(origin->Position());
    if (const Ref<ParticleSystem> particles = made->Get<ParticleSystem>()) particles->Play();
}

Ref<Object> UIQzParticleCreator::Create(const Ref<Object>& particlePrefab, const Ref<Object>& parent) {
    return createdObjects.emplace_back(Clone(particlePrefab, parent));
}

void UIQzParticleCreator::DestroyCreatedObjects() {
    for (const Ref<Object>& made : createdObjects) Destroy(made);
    createdObjects.clear();
}

// Unused: objects outlive scenes by KeepAcrossScenes, and particles end with whenDone=Destroy.
#include "game/shared/effects/Lifetimes.h"

#include "engine/core/Application.h"

using namespace engine;

REGISTER(DontDestroyObject)
REGISTER(DestroyParticleSystemAfterFinish)

static PerRun<std::vector<Ref<Object>>> kept;

// An object given twice is listed twice, and nothing here takes an entry out again.
// DontDestroyObject calls the object directly, so its objects do not appear in this list.
void DestroyUtil::KeepAcrossScenes(const Ref<Object>& object) {
    if (!object) return;
    object->KeepAcrossScenes();
    kept->push_back(object);
}

const std::vector<Ref<Object>>& DestroyUtil::allObjects() { return *kept; }

void DestroyParticleSystemAfterFinish::Begin() {
    // A system set in the fields wins over the one beside it.
    if (!ps) ps = Get<ParticleSystem>();
}

void DestroyParticleSystemAfterFinish::Update() {
    if (ps && !ps->IsGoing()) Destroy(Ref<Object>(&GetObject()));
}

// Hiding the object even for a moment destroys it, whether or not its particles are over.
void DestroyParticleSystemAfterFinish::OnDisable() { Destroy(Ref<Object>(&GetObject())); }

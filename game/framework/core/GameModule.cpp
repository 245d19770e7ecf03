/*
 * Drives the module registry from the engine's callbacks.
 */
#include "game/framework/core/GameModule.h"

#include "engine/core/Time.h"
#include "game/framework/event/GameEvents.h"

using namespace engine;

REGISTER(GameModule)

void GameModule::Awake() { GetObject().KeepAcrossScenes(); }

void GameModule::Begin() {
    // Getting it makes it and enters it in the registry, which must happen before Init for its
    // OnInit to be called.
    Event.Get();  // the one module that no scene holds
    FrameworkEntry::Init();
    Event->Subscribe(this, &GameModule::TestEvent);
    Event->Fire(this, TestEventArgs::Create());
}

void GameModule::Update() { FrameworkEntry::Update(Time::Delta(), Time::RealDelta()); }
void GameModule::OnDestroy() { FrameworkEntry::Shutdown(); }
